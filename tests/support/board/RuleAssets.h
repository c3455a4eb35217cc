#pragma once

#include "board/model/spawning/FixtureDefinition.h"
#include "content/descriptors/Descriptors.h"
#include "engine/assets/Resources.h"
#include "shell/GameTypes.h"

namespace Testing {

/// The game's types, for a board that is played without the rest of the game.
inline void RegisterTypesOnce()
{
    [[maybe_unused]] static const bool registered = (Tessarine::RegisterGameTypes(), true);
}

/// One of the game's own assets.
template <typename T>
T& Rule(std::string_view name)
{
    RegisterTypesOnce();
    return Engine::Resources::Get<T>(name);
}

/// The names of all fixtures that fit into one cell, and that the test accepts.
template <typename Test>
std::vector<std::string> FixturesWhere(const Test& accepts)
{
    RegisterTypesOnce();
    std::vector<std::string> names;
    for (const auto* fixture : Engine::Resources::Library().LoadAll<Tessarine::Model::FixtureDefinition>()) {
        const Tessarine::DescriptorSet kinds(fixture->BehaviorDescriptors);
        if (!kinds.Contains(Tessarine::Descriptors::dAccordion()) && accepts(kinds)) {
            names.push_back(fixture->Name());
        }
    }
    return names;
}

} // namespace Testing

#pragma once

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

} // namespace Testing

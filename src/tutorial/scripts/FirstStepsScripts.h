#pragma once

#include "engine/core/Math.h"
#include "tutorial/scripts/DialogSequenceController.h"

#include <vector>

// The scripts of a new player's first level and first look at the map.
namespace Tessarine {

using EffectTemplates = std::vector<Engine::Handle<Engine::SceneObject>>;

/// Makes the very first swap shake the world.
class SuperFirstLevelFUECustomScript : public DialogSequenceController {
public:
    static void Describe(Engine::Fields<SuperFirstLevelFUECustomScript>& fields);

private:
    void OnFirstRun() override;
    void Celebrate();

    EffectTemplates effectPrefabs;
    Engine::Vec3 effectPosition{};
};

/// Leads from the end of the first level to the intro pages.
class FUECustomScript_Level1_End : public Engine::Component {
public:
    static void Describe(Engine::Fields<FUECustomScript_Level1_End>& fields);

private:
    void OnEnable() override;

    EffectTemplates effectPrefabs;
    Engine::Vec3 effectPosition{};
};

/// Welcomes the player to the map with a few seconds of effects.
class FUECustomScript_Map1 : public Engine::Component {
public:
    static void Describe(Engine::Fields<FUECustomScript_Map1>& fields);

private:
    void OnCreate() override;
    void OnFirstRun() override;

    EffectTemplates effectPrefabs;
    Engine::Vec3 effectPosition{};
};

} // namespace Tessarine

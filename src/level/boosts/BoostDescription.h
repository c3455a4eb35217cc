#pragma once

#include "content/items/InventoryItem.h"
#include "content/items/StatDescription.h"
#include "engine/core/Math.h"
#include "level/boosts/IBoostEffect.h"

namespace Tessarine {

class BoostEffect;

/// A power that the player spends during a level. It is also the counter, and the statistic, of its own uses.
class BoostDescription : public UnlockableInventoryItem, public ICounter, public IStatistic {
public:
    static void Describe(Engine::Fields<BoostDescription>& fields);

    /// Never null: a boost without an effect of its own has one that never acts.
    IBoostEffect* Effect() const;
    bool UseCustomCellIndicator() const { return static_cast<bool>(CustomCellIndicator); }

    /// What the player is told to do while the boost waits for its cells.
    std::string UsePrompt() const;
    std::string GenerateUsePromptStringID() const { return Name() + "_UsePrompt"; }

    const ICounter* Counter() const override { return this; }
    Scope Lifetime() const override { return Scope::Profile; }
    Track TrackAs() const override { return Track::Max; }

    BoostEffect* BoostEffectAsset = nullptr;
    /// Never used by hand.
    bool Passive = false;
    /// Where the level's HUD shows the prompt.
    Engine::Vec2 PromptLocation{};
    /// Marks each picked cell in place of the usual marker.
    View::ObjectHandle CustomCellIndicator;

    /// Notes for authors; play reads none of the three.
    bool UberGem = false;
    LevelDescription* TutorialLevel = nullptr;
    std::string UsePromptNote;
};

} // namespace Tessarine

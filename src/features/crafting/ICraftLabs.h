#pragma once

#include "engine/core/Event.h"
#include "engine/time/DateTime.h"

namespace Tessarine {
class RecipeDescription;
}

namespace Tessarine::Crafting {

class ICraftLab;

using OnCraftDelegate = Engine::Event<ICraftLab&, const RecipeDescription*>;
using OnCraftDelegateWithMetrics = Engine::Event<ICraftLab&, const RecipeDescription*, bool>;
using OnCraftDelegateWithInstantBuy = Engine::Event<ICraftLab&, const RecipeDescription*, bool>;

/// One slot of the laboratory: it runs a recipe on real time, and then holds the result until it is redeemed.
class ICraftLab {
public:
    virtual ~ICraftLab() = default;

    virtual int Slot() const = 0;
    /// Running, or holding a result.
    virtual bool IsBusy() const = 0;
    virtual bool IsComplete() const = 0;
    /// Null for a free lab.
    virtual const RecipeDescription* CurrentRecipe() const = 0;

    /// Negative once the end has passed.
    virtual Engine::TimeSpan TimeRemaining() const = 0;
    /// In UTC.
    virtual Engine::DateTime TimeStarted() const = 0;
    virtual Engine::TimeSpan TimeTotal() const = 0;

    /// False when the lab is busy. The caller spends the ingredients.
    virtual bool BeginCrafting(const RecipeDescription& recipe, bool sendMetrics) = 0;
    /// Restores a saved craft, and raises nothing. Without a recipe the lab is free.
    virtual void Load(const RecipeDescription* recipe, Engine::DateTime start, Engine::TimeSpan duration,
                      bool complete) = 0;
    /// Pays the craft out, even one that is still running, and frees the lab.
    virtual void Redeem() = 0;
    /// Finishes a running craft now. The caller takes the payment.
    virtual void Hurry(bool isInstantBuy) = 0;
    /// A craft that is over by this finishes at the next heartbeat.
    virtual void ReduceTimeRemaining(Engine::TimeSpan timeToDeduct) = 0;
    virtual void SetForImmediateRedemption() = 0;

    OnCraftDelegate OnCraftRedeemed;
    OnCraftDelegateWithInstantBuy OnCraftFinished;
    OnCraftDelegateWithMetrics OnCraftStarted;
    OnCraftDelegate OnCraftStartTimeChanged;
};

/// The labs that the player may use.
class ICraftLabs {
public:
    virtual ~ICraftLabs() = default;

    virtual int UnlockedLabCount() const = 0;
    /// Null for a lab that is not unlocked.
    virtual ICraftLab* GetLab(int index) = 0;
    virtual ICraftLab* FindFreeLab() = 0;

    OnCraftDelegate OnCraftRedeemed;
    OnCraftDelegate OnCraftFinished;
    OnCraftDelegate OnCraftStarted;
};

} // namespace Tessarine::Crafting

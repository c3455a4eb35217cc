#pragma once

#include "features/crafting/ICraftLabs.h"

#include <vector>

namespace Tessarine {
class IHeartbeatProvider;
}

namespace Tessarine::Crafting {

/// The row of labs, and their timers. It knows nothing of ingredients, prices or saving: others follow its events.
class CraftingLaboratory : public ICraftLabs, public Engine::Tracked {
public:
    static constexpr int MAX_LAB_COUNT = 5;

    /// One lab.
    class CraftLab : public ICraftLab {
    public:
        explicit CraftLab(int position) : slot(position) {}

        int Slot() const override { return slot; }
        bool IsBusy() const override { return recipe != nullptr; }
        bool IsComplete() const override { return complete; }
        const RecipeDescription* CurrentRecipe() const override { return recipe; }
        Engine::TimeSpan TimeRemaining() const override;
        Engine::DateTime TimeStarted() const override { return startTime; }
        Engine::TimeSpan TimeTotal() const override { return totalTime; }

        bool BeginCrafting(const RecipeDescription& newRecipe, bool sendMetrics) override;
        void Load(const RecipeDescription* savedRecipe, Engine::DateTime start, Engine::TimeSpan duration,
                  bool isComplete) override;
        void Redeem() override;
        void Hurry(bool isInstantBuy) override;
        void ReduceTimeRemaining(Engine::TimeSpan timeToDeduct) override;
        void SetForImmediateRedemption() override;

        /// Finishes the craft once its end lies in the past.
        void Update();

    private:
        bool IsRunning() const { return recipe && !complete; }
        void Finish(bool instantBuy);

        int slot;
        const RecipeDescription* recipe = nullptr;
        Engine::DateTime startTime;
        Engine::TimeSpan totalTime;
        bool complete = false;
    };

    explicit CraftingLaboratory(IHeartbeatProvider& heartbeatProvider);
    CraftingLaboratory(const CraftingLaboratory&) = delete;
    CraftingLaboratory& operator=(const CraftingLaboratory&) = delete;

    /// All of them, unlocked or not.
    std::vector<CraftLab>& Labs() { return labs; }

    int UnlockedLabCount() const override;
    ICraftLab* GetLab(int index) override;
    ICraftLab* FindFreeLab() override;

    OnCraftDelegate OnCraftStartTimeChanged;

private:
    void UpdateLabs();
    void HandleCraftFinished(ICraftLab& lab, const RecipeDescription* recipe, bool instantBuy);
    void HandleCraftStarted(ICraftLab& lab, const RecipeDescription* recipe, bool sendMetrics);
    void HandleCraftRedeemed(ICraftLab& lab, const RecipeDescription* recipe);
    void HandleCraftStartTimeChanged(ICraftLab& lab, const RecipeDescription* recipe);

    std::vector<CraftLab> labs;
};

} // namespace Tessarine::Crafting

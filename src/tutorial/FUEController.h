#pragma once

#include "content/levels/CampaignDescription.h"

namespace Tessarine {

/// Chooses the tutorials that are due on the map: those of an island after a level, or those of a button.
class FUEController : public IFUEController {
public:
    /// A button's controller has no island.
    explicit FUEController(const CampaignDescription* parent = nullptr) : parent(parent) {}

    /// Whether ads must keep away: a tutorial shows or waits its turn, or a feature's first lesson is due or has begun
    /// since the last win.
    static bool IsLessonAtHand();

    bool ShouldShowFUE(std::span<const FUETrigger> triggers) override;
    bool ShouldShowButtonFUE(std::span<const FUETrigger> triggers) override;
    bool ShowFUE(std::span<const FUETrigger> triggers) override;
    bool ShowButtonFUE(std::span<const FUETrigger> triggers) override;

private:
    /// Those of the triggers, with one new feature at most; without any, those that winning the latest level should
    /// have told.
    std::vector<DialogSequence*> DueOnIsland(std::span<const FUETrigger> triggers) const;

    const CampaignDescription* parent;
};

} // namespace Tessarine

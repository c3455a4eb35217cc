#pragma once

#include "tutorial/triggers/BaseFUEAdvancementTrigger.h"

// The triggers that wait for something to be done in a level.
namespace Tessarine {

class RecipeIcon;

/// A swap that works. The board is free until then.
class MatchTrigger : public BaseFUEAdvancementTrigger {
    void Watch() override;
};

/// The lifting of a cloud. The board is free from then on, but for swaps.
class CloudPickedUpTrigger : public BaseFUEAdvancementTrigger {
    void Watch() override;
};

/// A cloud coming to rest on the anchor at that cell. Other drops are let pass.
class CloudDroppedTrigger : public BaseFUEAdvancementTrigger {
public:
    std::string GetParameterUsageString() const override
    {
        return "0: int - X cell position of the target anchor\n1: int - Y cell position of target anchor";
    }

private:
    void Watch() override;
    void CheckCloudPosition();
};

/// A tap on a boost's button, which it lifts. It leaves the board deaf, for an ActiveBoostUsedTrigger to wake.
/// The sequence ends if there is no such boost, as when another device has used it up meanwhile.
class BoostTappedTrigger : public BaseFUEAdvancementTrigger {
public:
    std::string GetParameterUsageString() const override { return "0: string - name of the boost to be tapped"; }

private:
    void Watch() override;
    void EndWithoutBoost();
    void OnIconClicked();

    Engine::Handle<RecipeIcon> targetIcon;
};

/// The use of a boost, which it keeps armed until then. It goes on if there is none to use.
class ActiveBoostUsedTrigger : public BaseFUEAdvancementTrigger {
public:
    void Abort() override;
    std::string GetParameterUsageString() const override { return "0: string - name of the boost to be tapped"; }

private:
    void Watch() override;
    void KeepArmed();
};

/// Turns the boost wheel to a boost, and advances.
class CenterBoostWheelOnBoost : public BaseFUEAdvancementTrigger {
public:
    std::string GetParameterUsageString() const override { return "0: string - boostName"; }

private:
    void Watch() override;
};

} // namespace Tessarine

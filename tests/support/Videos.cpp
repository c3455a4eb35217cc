/*
 * Acts as the viewer of a rewarded video, stepping a frame after each action so the game can
 * respond.
 */
#include "support/Videos.h"

#include "support/engine/Finger.h"
#include "support/engine/FrameWatch.h"

namespace Testing {

StandIns::VideoSdk& Videos()
{
    return static_cast<StandIns::VideoSdk&>(Tessarine::IRewardedVideoSdk::Get());
}

void AcceptVideo()
{
    TapNamed("VideoAdConfimationDialog/Panel/Content/Buttons/YesButton");
    StepFrame();
    if (!Videos().Screen()) {
        throw std::runtime_error("No video began");
    }
}

void FinishVideo()
{
    Videos().Screen()->End(StandIns::AdScreen::Ending::PlayedToEnd);
    StepFrame();
}

void CloseVideoEarly()
{
    TapNamed("StandInVideo/CloseButton");
    StepFrame();
}

} // namespace Testing

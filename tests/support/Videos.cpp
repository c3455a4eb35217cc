#include "support/Videos.h"

#include "engine/scene/World.h"
#include "support/engine/Finger.h"

namespace Testing {

StandIns::VideoSdk& Videos()
{
    return static_cast<StandIns::VideoSdk&>(Tessarine::IRewardedVideoSdk::Get());
}

void AcceptVideo()
{
    TapNamed("VideoAdConfimationDialog/Panel/Content/Buttons/YesButton");
    Engine::World::Instance().Step();
    if (!Videos().Screen()) {
        throw std::runtime_error("No video began");
    }
}

void FinishVideo()
{
    Videos().Screen()->End(StandIns::AdScreen::Ending::PlayedToEnd);
    Engine::World::Instance().Step();
}

void CloseVideoEarly()
{
    TapNamed("StandInVideo/CloseButton");
    Engine::World::Instance().Step();
}

} // namespace Testing

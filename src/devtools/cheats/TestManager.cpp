/*
 * Sets up a small application for a test scene and plays a level's countdown in it. OnCreate
 * installs the services, which must come first because CountMove sends its events through App.
 * OnFirstRun then counts one move and repeats that on a timer, and each count updates the label
 * and sends MovesRemainingChanged.
 */
#include "devtools/cheats/TestManager.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/platform/MobilePlatform.h"
#include "app/platform/TimeOfDayClock.h"
#include "app/platform/notifications/MobileLocalNotifications.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/events/EventSystem.h"
#include "shell/AppServices.h"

namespace Tessarine {
namespace {

constexpr int WARN_BELOW_MOVES = 5;

} // namespace

void TestManager::Describe(Engine::Fields<TestManager>& fields)
{
    fields.Add("repeatTime", &TestManager::repeatTime);
    fields.Add("maxMoves", &TestManager::maxMoves);
    fields.Add("mBackground", &TestManager::mBackground);
    fields.Add("mSlider", &TestManager::mSlider);
    fields.Add("mTextOut", &TestManager::mTextOut);
}

void TestManager::OnCreate()
{
    const auto services = std::make_shared<AppServices>();
    App::SetInstance(services);
    services->isInitialized = true;
    services->platform = std::make_shared<Platform::MobilePlatform>(
        std::make_unique<Platform::MobileHardwareDevice>(), std::make_unique<Platform::TimeOfDayClock>(),
        std::make_unique<Platform::MobileLocalNotifications>());
    // In the game, the Hud makes it.
    Engine::EventSystem::Instance();
}

void TestManager::OnFirstRun()
{
    mBackground->SetActive(true);
    movesRemaining = maxMoves;
    mSlider->SetMaxValue(static_cast<float>(maxMoves));
    // Equals the initial mOldSliderValue, so the first CountMove takes a move off instead of
    // reading the slider as moved.
    mSlider->SetValue(0);
    CountMove();
    CallEvery(repeatTime, repeatTime, [this] { CountMove(); });
}

void TestManager::CountMove()
{
    const float sliderValue = mSlider->Value();
    // The exchange stores the new value while comparing the old one. With 50 moves, dragging the
    // slider to 20 leaves 30 and shows "20"; the next tick without a drag leaves 29 and shows
    // "21".
    if (sliderValue != std::exchange(mOldSliderValue, sliderValue)) {
        movesRemaining = maxMoves - static_cast<int>(sliderValue);
    } else {
        // Stops at 0, though the timer goes on and the event is still sent.
        movesRemaining = std::max(0, movesRemaining - 1);
    }
    mTextOut->SetText(std::to_string(maxMoves - movesRemaining));
    App::EventManager().SendEvent(Events::MovesRemainingChanged{
        .MovesRemaining = movesRemaining, .MaxMoves = maxMoves, .ShouldWarn = movesRemaining < WARN_BELOW_MOVES});
}

} // namespace Tessarine

/*
 * Runs the tutorial as a chain in which coroutines and event listeners start one another. Begin
 * enters at WaitForStart, or at WaitForConstellationsReady if the panel is already showing. From
 * the first, the path leads through the opening and opened events to the picture; from there both
 * go on to the second wait for control and end with the closing event. The steps share the
 * whitelist of FUEHelper, so what one step lifts is cleared before the next lifts something else.
 */
#include "features/constellations/screens/ConstellationFUE.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "engine/ui/Label.h"
#include "features/constellations/ConstellationEvents.h"
#include "features/constellations/screens/panel/ConstellationsHUD.h"
#include "features/constellations/screens/prototype/UIConstellation.h"
#include "shell/hud/Hud.h"
#include "tutorial/DialogBubble.h"
#include "tutorial/DialogSequence.h"
#include "tutorial/FUEHelper.h"

namespace Tessarine {
namespace {

constexpr float SECONDS_BEFORE_PICTURE = 0.5f;

/// Asked each time: the panel comes and goes with its scene.
Engine::Handle<ConstellationsHUD> Panel()
{
    return Hud::Instance()->GetConstellations();
}

} // namespace

void ConstellationFUE::OnCreate()
{
    // The tutorial leads from the map into the constellations' scene.
    Owner().KeepAcrossScenes();
}

void ConstellationFUE::Begin()
{
    // A missing panel counts as closed.
    const bool isOpen = Panel() && Panel()->IsShowing();
    StartRoutine(isOpen ? WaitForConstellationsReady() : WaitForStart());
}

Engine::Routine ConstellationFUE::WaitForStart()
{
    // The tab is lifted and the listener registered only after this wait, so an opening during it
    // does not move the tutorial on.
    co_await WaitForControl();
    LiftTab();
    App::EventManager().RegisterListenerForEvent<Events::ConstellationsDialogOpening>(
        this, &ConstellationFUE::OnConstellationsOpening);
}

void ConstellationFUE::OnConstellationsOpening(const Events::ConstellationsDialogOpening&)
{
    IEventManager& events = App::EventManager();
    FUEHelper::Instance()->ClearWhitelist();
    // The listeners of this chain remove themselves when they fire. If this one stayed, a second
    // opening would advance the dialog again.
    events.UnregisterListenerForEvent<Events::ConstellationsDialogOpening>(this,
                                                                           &ConstellationFUE::OnConstellationsOpening);
    Advance();
    events.RegisterListenerForEvent<Events::ConstellationsDialogOpened>(this,
                                                                        &ConstellationFUE::OnConstellationsOpened);
}

void ConstellationFUE::OnConstellationsOpened(const Events::ConstellationsDialogOpened&)
{
    App::EventManager().UnregisterListenerForEvent<Events::ConstellationsDialogOpened>(
        this, &ConstellationFUE::OnConstellationsOpened);
    StartRoutine(WaitForConstellationsReady());
}

Engine::Routine ConstellationFUE::WaitForConstellationsReady()
{
    co_await Engine::Seconds(SECONDS_BEFORE_PICTURE);
    // The sequence may have ended during the half second before. Then nothing is lifted and the
    // chain stops here, with no listener left behind.
    if (!dialogSequence->IsRunning()) {
        co_return;
    }
    LiftPicture();
    if (const auto bubble = dialogSequence->CurrentDialog()) {
        bubble->Owner().SetAsLastSibling();
    }
    co_await Engine::Until([&] { return HasControl(); });
    OnConstellationFinishedFilling();
}

void ConstellationFUE::OnConstellationFinishedFilling()
{
    // Takes the picture off the whitelist before WaitForFillFinish puts the tab on it; otherwise
    // both would be lifted together.
    FUEHelper::Instance()->ClearWhitelist();
    StartRoutine(WaitForFillFinish());
}

Engine::Routine ConstellationFUE::WaitForFillFinish()
{
    co_await WaitForControl();
    LiftTab();
    App::EventManager().RegisterListenerForEvent<Events::ConstellationsDialogClosing>(
        this, &ConstellationFUE::OnConstellationsClosing);
}

void ConstellationFUE::OnConstellationsClosing(const Events::ConstellationsDialogClosing&)
{
    App::EventManager().UnregisterListenerForEvent<Events::ConstellationsDialogClosing>(
        this, &ConstellationFUE::OnConstellationsClosing);
    FUEHelper::Instance()->ClearWhitelist();
    // The last step of the chain: its listeners are all gone and the whitelist is empty before the
    // dialog moves on.
    Advance();
}

void ConstellationFUE::LiftTab()
{
    // Without a panel there is no tab to lift, but the calling routine still registers its
    // listener and waits.
    if (Panel()) {
        FUEHelper::Instance()->WhitelistGameObject(Panel()->fueObjects.MainTab);
    }
}

void ConstellationFUE::LiftPicture()
{
    if (!Panel()) {
        return;
    }
    const auto area = Panel()->fueObjects.Constellation;
    FUEHelper::Instance()->WhitelistGameObject(area);
    // The whole area is whitelisted first, and then the name label inside it is taken off again,
    // so the order of the two calls matters.
    if (const auto prototype = area->FindInChildren<Proto::Constellations::UIConstellation>()) {
        FUEHelper::Instance()->RemoveGameObjectFromWhitelist(prototype->NameLabel->Owner());
    }
}

} // namespace Tessarine

/*
 * Runs the two intro pages, each of which waits for one tap and then moves on to another scene.
 * The base class looks for the tap in OnUpdate and calls OnUserTap, which the pages override to
 * choose where to go. A simulated tap takes the same path: FakeTouch sends an event, the listener
 * sets a flag, and an update reads it.
 */
#include "tutorial/intro/CinematicControllers.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "app/flow/ISceneNavigator.h"
#include "audio/SoundManager.h"
#include "content/levels/CampaignList.h"
#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "shell/hud/Hud.h"

namespace Tessarine {

void CinematicControllerBase::Describe(Engine::Fields<CinematicControllerBase>& fields)
{
    fields.Add("RequireEnabledBeforeUserTap", &CinematicControllerBase::RequireEnabledBeforeUserTap);
    fields.Method("OnClick", &CinematicControllerBase::FakeTouch);
}

void CinematicControllerBase::OnEnable()
{
    // A simulated tap from before the page was disabled must not count now. hasBeenTapped is kept,
    // so a page that has answered stays silent.
    isFakeTouchTriggered = false;
    if (const auto hud = Hud::Instance()) {
        hud->DoCinematicLoadingOutro();
        App::EventManager().RegisterListenerForEvent<Events::FakeCinematicTouchEvent>(
            this, &CinematicControllerBase::OnFakeTouch);
    }
}

void CinematicControllerBase::OnDisable()
{
    // The App may be gone before its components are disabled at shutdown.
    if (App::HasInstance()) {
        App::EventManager().UnregisterListenerForEvent<Events::FakeCinematicTouchEvent>(
            this, &CinematicControllerBase::OnFakeTouch);
    }
}

void CinematicControllerBase::OnFirstRun()
{
    // Stays false if the page runs without an initialized App, and OnUpdate then ignores taps.
    CanNavigate = App::HasInstance() && App::Instance().IsInitialized();
    if (CanNavigate) {
        App::EventManager().SendEvent<Events::CinematicLoaded>();
    }
}

void CinematicControllerBase::OnUpdate()
{
    if (CanNavigate && !hasBeenTapped && IsTimeToAllowUserInput() && DidUserTap()) {
        // Set before moving on, since a finger stays down for several frames and would otherwise
        // count in each.
        hasBeenTapped = true;
        OnUserTap();
        Kestro::Audio::PlaySound(Kestro::Audio::AudioEventList::PLAY_UI_ANIMATIC_BUTTON_CONTINUE);
    }
}

bool CinematicControllerBase::DidUserTap() const
{
    // Exactly one finger counts, not two. The flag stays set, so a simulated tap that comes too
    // early takes effect as soon as input is allowed.
    return isFakeTouchTriggered || Engine::Input::Instance().TouchCount() == 1;
}

bool CinematicControllerBase::IsTimeToAllowUserInput() const
{
    // If no object is set, the page takes no taps at all.
    return RequireEnabledBeforeUserTap && RequireEnabledBeforeUserTap->IsActiveInHierarchy();
}

void CinematicControllerBase::FakeTouch()
{
    App::EventManager().SendEvent<Events::FakeCinematicTouchEvent>();
}

void IntroPage1Controller::OnUserTap()
{
    App::SceneNavigator().GoToCinematic(Cinematic::IntroPage2);
}

void IntroPage2Controller::Describe(Engine::Fields<IntroPage2Controller>& fields)
{
    fields.Base<CinematicControllerBase>();
    fields.Method("HandleBackButtonTapped", &IntroPage2Controller::HandleBackButtonTapped);
}

void IntroPage2Controller::OnUserTap()
{
    Hud::Instance()->ShowedPregameDialog();
    App::SceneNavigator().GoToLevel(Metagame().ActiveCampaign()->AllLevelDescriptions().at(1), true);
}

void IntroPage2Controller::HandleBackButtonTapped()
{
    // A disabled page gets no updates, so the touch on the button cannot also start the level.
    SetEnabled(false);
    App::SceneNavigator().GoToMap();
}

} // namespace Tessarine

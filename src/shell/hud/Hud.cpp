/*
 * Sets up the one Hud, which outlives scene changes, and ties it to the events of the game.
 * Creation claims the global handle and builds the overlays; the first run then registers the
 * listeners and hides the level and map objects until a load event arrives. Loads start routines,
 * while unloads are handled on the spot. Input can be stopped in two ways: BlockUI for the end of
 * a level, which also pauses the back button and tells the rest of the game, and EnableMainInput
 * for the two scaling canvas groups alone.
 */
#include "shell/hud/Hud.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "app/platform/IPlugIns.h"
#include "board/view/BoardViewEvents.h"
#include "engine/platform/Screen.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/events/EventSystem.h"
#include "shell/loading/LoadingScreen.h"
#include "social/SocialFactory.h"
#include "store/StoreEvents.h"
#include "ui/BackButton.h"
#include "ui/ScreenFade.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {
namespace {

// Dividing the screen width by this gives the part of the drag threshold that grows with the
// screen.
constexpr int SCREEN_WIDTHS_PER_DRAG_PIXEL = 200;
// Added to the scaled part, so that even a very narrow screen needs a few pixels of movement
// before a press becomes a drag.
constexpr int LEAST_DRAG_PIXELS = 3;

// Initialized at compile time, so it is already empty and usable before any other static object is
// constructed.
constinit Engine::Handle<Hud> theHud;

// Reacts to failed logins alone; other login changes pass without a message. The strings are keys
// for localized text, not the text itself.
void HandleOnSocialNetworkLoginChanged(SocialNetwork, SocialLoginType type)
{
    if (type == SocialLoginType::Error) {
        DialogManager::Instance()->ShowLocalizedErrorDialog("FBConnectErrorTitle", "FBConnectErrorDesc",
                                                            "PersistenceNoConnectionButtonContinue");
    }
}

} // namespace

// Names the members that the Hud's template fills in. The constellations host is not among them,
// so OnCreate hands it its prefab and parent, while the crafting host is described as a member
// with fields of its own.
void Hud::Describe(Engine::Fields<Hud>& fields)
{
    fields.Add("UICamera", &Hud::UICamera);
    fields.Add("referenceScaler", &Hud::referenceScaler);
    fields.Add("LimitedScalingAnchor", &Hud::LimitedScalingAnchor);
    fields.Add("BoostWheelParent", &Hud::BoostWheelParent);
    fields.Add("CraftingParent", &Hud::CraftingParent);
    fields.Add("CraftingDisabledParent", &Hud::CraftingDisabledParent);
    fields.Add("ConstellationsParent", &Hud::ConstellationsParent);
    fields.Add("ScalingAnchor", &Hud::ScalingAnchor);
    fields.Add("EndOfLevelInputBlocker", &Hud::EndOfLevelInputBlocker);
    fields.Add("ModalDialogAnchor", &Hud::ModalDialogAnchor);
    fields.Add("TooltipAnchors", &Hud::TooltipAnchors);
    fields.Add("ErrorDialogAnchor", &Hud::ErrorDialogAnchor);
    fields.Add("scalingCanvasGroup", &Hud::scalingCanvasGroup);
    fields.Add("limitedScalingCanvasGroup", &Hud::limitedScalingCanvasGroup);
    fields.Add("simpleFadeTransitionTime", &Hud::simpleFadeTransitionTime);

    fields.Add("LoadingScreenPrefab", &Hud::LoadingScreenPrefab);
    fields.Add("SimpleFadeLoadingPrefab", &Hud::SimpleFadeLoadingPrefab);
    fields.Add("TestPrefab", &Hud::TestPrefab);
    fields.Add("AchievementToasterPrefab", &Hud::AchievementToasterPrefab);
    fields.Add("LevelHUDPrefab", &Hud::LevelHUDPrefab);
    fields.Add("crafting", &Hud::crafting);
    fields.Add("ConstellationsPrefab", &Hud::ConstellationsPrefab);
    fields.Add("PregameDialogPrefab", &Hud::PregameDialogPrefab);
    fields.Add("PregameDialogForDailyChallengePrefab", &Hud::PregameDialogForDailyChallengePrefab);
    fields.Add("SingleBoostUnlockConceptID", &Hud::SingleBoostUnlockConceptID);
    fields.Add("CoinStorePrefab", &Hud::CoinStorePrefab);
    fields.Add("OutOfLivesDialogPrefab", &Hud::OutOfLivesDialogPrefab);
    fields.Add("InterstitialPrefab", &Hud::InterstitialPrefab);
    fields.Add("CharmsHubPrefab", &Hud::CharmsHubPrefab);
    fields.Add("DailyHubPrefab", &Hud::DailyHubPrefab);
    fields.Add("FriendSelectorDialogPrefab", &Hud::FriendSelectorDialogPrefab);
    fields.Add("MessageCenterPrefab", &Hud::MessageCenterPrefab);
    fields.Add("NotConnectedPrefab", &Hud::NotConnectedPrefab);
    fields.Add("InviteFriendsPrefab", &Hud::InviteFriendsPrefab);
    fields.Add("ProfileDialogPrefab", &Hud::ProfileDialogPrefab);
    fields.Add("friendProfileDialogPrefab", &Hud::friendProfileDialogPrefab);
    fields.Add("MapSettingsDialogPrefab", &Hud::MapSettingsDialogPrefab);
    fields.Add("MapSettingsDialogPrefabWebGL", &Hud::MapSettingsDialogPrefabWebGL);
}

// The handle is empty until a Hud has been created, so code that can run earlier must test it.
Engine::Handle<Hud> Hud::Instance()
{
    return theHud;
}

void Hud::OnCreate()
{
    // A second Hud, such as one placed in a scene that loads later, removes its own object and
    // stops before it builds overlays or changes the drag threshold. The first one stays in
    // charge.
    if (theHud) {
        Destroy(Owner());
        return;
    }
    theHud = this;
    CreateOrreryUIEventSystem();
    CreateOverlays();
    // Has to come before the first request for the panel, which is built from these two.
    constellations.Setup(ConstellationsPrefab, ConstellationsParent);
    // Only the Hud that won the check above gets here, so just one is carried from scene to scene.
    Owner().KeepAcrossScenes();
}

// Integer division drops the remainder: a width of 1080 gives 5 + 3 = 8 pixels, and a width of 150
// gives 0 + 3 = 3.
void Hud::CreateOrreryUIEventSystem()
{
    const int threshold = Engine::Screen::Instance().Width() / SCREEN_WIDTHS_PER_DRAG_PIXEL + LEAST_DRAG_PIXELS;
    Engine::EventSystem::Instance()->SetDragThreshold(threshold);
}

void Hud::CreateOverlays()
{
    // A loading screen may exist before the Hud does; it is then reused and its visibility left as
    // it is. One made here starts hidden.
    loadingScreen = LoadingScreen::Instance();
    if (!loadingScreen) {
        loadingScreen = Instantiate(LoadingScreenPrefab, ModalDialogAnchor)->Find<LoadingScreen>();
        loadingScreen->Owner().SetActive(false);
    }
    // Created inactive, so the fade does not show before it is asked for.
    simpleFade = InstantiateInactive(SimpleFadeLoadingPrefab, ModalDialogAnchor)->Find<ScreenFade>();
    // Optional, like the toaster below: a template that leaves the prefab empty simply gets no
    // such object.
    if (TestPrefab) {
        Instantiate(TestPrefab, ScalingAnchor);
    }
    if (AchievementToasterPrefab) {
        Instantiate(AchievementToasterPrefab, TooltipAnchors);
    }
}

void Hud::OnFirstRun()
{
    RegisterListeners();
    SocialFactory::Facebook().OnSocialNetworkLoginChanged.Add(this, HandleOnSocialNetworkLoginChanged);
    // Neither a level nor a map has been announced yet, so both sets start hidden.
    HideLevelObjects();
    HideMapObjects();
    rewardDialogManager.Initialize();
}

void Hud::RegisterListeners()
{
    IEventManager& events = App::EventManager();
    // Map and level loads run as routines because their sequences can stretch over several frames.
    // The unload handlers finish within the event, before the sender goes on.
    events.RegisterListenerForEvent<Events::MapLoaded>(this, [this](auto&) { StartRoutine(DoMapLoadSequence()); });
    events.RegisterListenerForEvent<Events::MapUnLoaded>(this, [this](auto&) { HandleMapUnloadEvent(); });
    events.RegisterListenerForEvent<Events::LevelLoaded>(this, [this](auto&) { StartRoutine(DoLevelLoadSequence()); });
    events.RegisterListenerForEvent<Events::LevelUnloaded>(this, [this](auto&) { HandleLevelUnloadEvent(); });
    events.RegisterListenerForEvent<Events::CinematicLoaded>(this, [this](auto&) { HandleCinematicLoadEvent(); });
    // Lifts the block that GameOver set, since the accepted offer lets the same level continue.
    events.RegisterListenerForEvent<Events::PointOfLossOfferAccepted>(this, [this](auto&) { BlockUI(false); });
    events.RegisterListenerForEvent<Events::GameOver>(this, [this](auto&) { BlockUI(true); });
}

void Hud::HandleMapUnloadEvent()
{
    HideMapObjects();
    // Called on leaving the map, but it keeps the template if a crafting panel still exists.
    crafting.UnloadAssetBundles();
}

void Hud::HandleLevelUnloadEvent()
{
    HideLevelObjects();
    // The exchange clears CurrentDialog at once, so no later code reaches for a dialog that is
    // being destroyed.
    Destroy(std::exchange(CurrentDialog, {}));
}

// A cinematic uses neither set of objects, so both go, whichever scene came before.
void Hud::HandleCinematicLoadEvent()
{
    HideLevelObjects();
    HideMapObjects();
}

void Hud::OnApplicationPause(bool paused)
{
    // Runs on return to the app, not on leaving it. A player in the middle of a game is not
    // interrupted, and the version is asked for only when the first two tests pass.
    if (!paused && !UserIsInGame() && !App::PlugIns().IsCurrentVersionSupported()) {
        App::PlugIns().ShowUpgradeDialog(false);
    }
}

// Keeps three things in step: the back button, the input blocker and the veil events. Calls are
// meant to come in pairs, as a block without its release leaves the back button paused.
void Hud::BlockUI(bool block)
{
    Meta::BackButtonMonitor::Pause(block);
    EndOfLevelInputBlocker->SetActive(block);
    // The pause and the blocker need no App and are already applied; only the event is skipped
    // when there is none.
    if (!App::HasInstance()) {
        return;
    }
    if (block) {
        App::EventManager().SendEvent<Events::ScreenVeilEnabled>();
    } else {
        App::EventManager().SendEvent<Events::ScreenVeilDisabled>();
    }
}

// Both groups are switched together so that neither stays responsive by itself. Unlike BlockUI, it
// leaves the back button alone and sends no event.
void Hud::EnableMainInput(bool enable)
{
    scalingCanvasGroup->SetInteractable(enable);
    limitedScalingCanvasGroup->SetInteractable(enable);
}

} // namespace Tessarine

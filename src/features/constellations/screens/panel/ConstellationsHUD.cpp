/*
 * Opens and closes the panel that shows the constellations, and announces the steps through
 * events. Show and Hide each run from start to finish in one call: they set the state to Opening
 * or Closing, send the sliding and dialog events, and go straight on to CompleteOpening or
 * CompleteClosing. The state decides which input and buttons are allowed, so changes go through
 * SetState. The flag isRewardOwed marks a full ring that is not committed yet, and closing rolls
 * that ring back. A completion tutorial left unfinished opens the panel again once the map has
 * loaded.
 */
#include "features/constellations/screens/panel/ConstellationsHUD.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/events/SceneEvents.h"
#include "app/flow/ISceneNavigator.h"
#include "app/platform/IPlugIns.h"
#include "audio/SoundManager.h"
#include "engine/animation/Animator.h"
#include "engine/scene/World.h"
#include "features/constellations/ConstellationEvents.h"
#include "features/constellations/Constellations.h"
#include "features/constellations/ConstellationsController.h"
#include "features/constellations/screens/panel/ConstellationButtons.h"
#include "features/constellations/screens/panel/ConstellationsHeader.h"
#include "level/dialogs/ObjectiveBanner.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "profile/cloud/VarnokStorage.h"
#include "tutorial/DialogSequence.h"
#include "tutorial/FUEHelper.h"
#include "ui/BackButton.h"
#include "ui/dialogs/LeavingPicture.h"
#include "ui/widgets/TabSparkle.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {
namespace {

constexpr float PULSE_SCALE = 0.2f;
constexpr float PULSE_SECONDS = 0.75f;

} // namespace

void ConstellationsHUD::FUEObjects::Describe(Engine::Fields<FUEObjects>& fields)
{
    fields.Add("MainTab", &FUEObjects::MainTab);
    fields.Add("Constellation", &FUEObjects::Constellation);
}

// Each member is paired with a string that the compiler does not check against it. Renaming a
// member leaves its key behind, and whatever looks it up by name depends on that key.
void ConstellationsHUD::Describe(Engine::Fields<ConstellationsHUD>& fields)
{
    using Panel = ConstellationsHUD;
    fields.Add("ConstellationAnchor", &Panel::ConstellationAnchor);
    fields.Add("BannerAnchor", &Panel::BannerAnchor);
    fields.Add("NextButton", &Panel::NextButton);
    fields.Add("PreviousButton", &Panel::PreviousButton);
    fields.Add("ShowHUDBUtton", &Panel::ShowHUDBUtton);
    fields.Add("ZoomInButton", &Panel::ZoomInButton);
    fields.Add("ZoomOutButton", &Panel::ZoomOutButton);
    fields.Add("showHideButton", &Panel::showHideButton);
    fields.Add("subConstellationsHeader", &Panel::subConstellationsHeader);
    fields.Add("incompleteConstellationsHeader", &Panel::incompleteConstellationsHeader);
    fields.Add("completeConstellationsHeader", &Panel::completeConstellationsHeader);
    fields.Add("IntroduceConstellationDialogPrefab", &Panel::IntroduceConstellationDialogPrefab);
    fields.Add("SubConstellationCompleteDialogPrefab", &Panel::SubConstellationCompleteDialogPrefab);
    fields.Add("fueObjects", &Panel::fueObjects);
    fields.Add("MapScreenButton", &Panel::MapScreenButton);
    fields.Add("ZoomArea", &Panel::ZoomArea);
    fields.Add("ZoomInTime", &Panel::ZoomInTime);
    fields.Add("ZoomOutTime", &Panel::ZoomOutTime);
    fields.Add("FadeInTime", &Panel::FadeInTime);
    fields.Add("PanningOffset", &Panel::PanningOffset);
    fields.Add("PanningTime", &Panel::PanningTime);
    fields.Add("PanningZoomScale", &Panel::PanningZoomScale);
    fields.Add("ZoomInCurve", &Panel::ZoomInCurve);
    fields.Add("ZoomOutCurve", &Panel::ZoomOutCurve);
    fields.Add("ShowHideStarCurve", &Panel::ShowHideStarCurve);
    fields.Add("PanningTranslationCurve", &Panel::PanningTranslationCurve);
    fields.Add("PanningZoomCurve", &Panel::PanningZoomCurve);
    fields.Add("ZoomAnimator", &Panel::ZoomAnimator);
    fields.Add("backButton", &Panel::backButton);
    fields.Add("HUDHeader", &Panel::HUDHeader);
    fields.Add("HUDHeaderNotch", &Panel::HUDHeaderNotch);
    fields.Add("arrivalFUE", &Panel::arrivalFUE);
    fields.Add("departureFUE", &Panel::departureFUE);

    fields.Method("ToggleShowing", &Panel::ToggleShowing);
    fields.Method("HideIfAllowed", &Panel::HideIfAllowed);
    fields.Method("ShowIfInteresting", &Panel::ShowIfInteresting);
    fields.Method("ShowPrevious", &Panel::ShowPrevious);
    fields.Method("ShowNext", &Panel::ShowNext);
    fields.Method("OnZoomInClick", &Panel::OnZoomInClick);
    fields.Method("OnZoomOutClick", &Panel::OnZoomOutClick);
    fields.Method("PulseStarButton", &Panel::PulseStarButton);
    fields.Method("UpdateHUDButton", &Panel::UpdateHUDButton);
    fields.Method("OnSlideComplete", &Panel::OnSlideComplete);
    fields.Method("CompleteSubConstellation", &Panel::CompleteSubConstellation);
    fields.Method("BeginFillingNewConstellation", &Panel::BeginFillingNewConstellation);
}

void ConstellationsHUD::Initialize(Callback /*onInitialized*/)
{
    SetState(State::Hidden);
    // Not a binding, which would not find the panel while a tutorial has lifted the tab out of it.
    fueObjects.MainTab->Find<Engine::Button>()->Clicked.Add(this, &ConstellationsHUD::ToggleShowing);
    IEventManager& events = App::EventManager();
    events.RegisterListenerForEvent<Events::NetworkDataLoaded>(this, [this](auto&) { OnNetworkDataLoaded(); });
    events.RegisterListenerForEvent<Events::MapLoadedComplete>(this, [this](auto&) { OnMapLoadedComplete(); });
    if (App::PlugIns().GetTopNotchDisplayHeight() > 0) {
        HUDHeader->SetActive(false);
        HUDHeaderNotch->SetActive(true);
    }
}

// Covers a panel destroyed without Hide. After Hide the flag is already cleared and the call does
// nothing. Outside play the records are left alone.
void ConstellationsHUD::OnDestroy()
{
    if (Engine::World::Instance().IsPlaying()) {
        DropUncommittedProgress();
    }
}

/// Or else the next win would commit a full ring whose reward was never paid.
void ConstellationsHUD::DropUncommittedProgress()
{
    // The exchange reads and clears the flag in one step, so Hide followed by OnDestroy rolls back
    // once. Stars short of a full ring are committed by OnFillComplete without setting the flag.
    if (std::exchange(isRewardOwed, false)) {
        LocalConstellations().SynchronizeFromData(nullptr);
    }
}

const ConstellationDescription& ConstellationsHUD::DescriptionAt(int position)
{
    return *Constellations::All()->Items().at(static_cast<std::size_t>(position));
}

int ConstellationsHUD::CurrentIndex()
{
    return LocalConstellations().state().constellationIndex();
}

int ConstellationsHUD::CurrentRingIndex()
{
    return LocalConstellations().state().GetCurrentConstellationState().subConstellationIndex();
}

// Progress of the constellation on screen, which may lie before the current one while the player
// browses.
const ConstellationState& ConstellationsHUD::ShowingState() const
{
    return LocalConstellations().state().GetConstellationState(showingConstellationIndex);
}

const ConstellationDescription& ConstellationsHUD::GetCurrentConstellationDescription()
{
    return DescriptionAt(CurrentIndex());
}

std::string ConstellationsHUD::GetConceptId(const ConstellationDescription& description)
{
    return description.BackgroundConceptId();
}

// Needs a state at rest or a drag, no unpaid ring and no objective banner. Hidden counts as rest
// because MayToggle asks this before opening too. Panning, zooming and StarsFilling are not in the
// list, so taps are ignored until they end.
bool ConstellationsHUD::allowInput() const
{
    const bool isAtRest = dragActive() || StateIsOneOf({State::Hidden, State::IdleZoomedIn, State::IdleZoomedOut});
    return isAtRest && !isRewardOwed && !ObjectiveBanner::Instance();
}

bool ConstellationsHUD::currentlySliding() const
{
    return dragActive() ||
           StateIsOneOf({State::Opening, State::Closing, State::CancelingDraggingOpen, State::CancelingDraggingClosed});
}

bool ConstellationsHUD::isUnlocked()
{
    return Metagame().ShouldShowConstellationsUI();
}

// Refreshes after the assignment, because the button checks read the state. Conditions outside the
// state, such as isRewardOwed, need their own RefreshButtonState call when they change.
void ConstellationsHUD::SetState(State newState)
{
    state = newState;
    RefreshButtonState();
}

// The first flag depends on position and zoom, the second also on allowInput. With progress at 3
// and position 1 at rest, both arrows get true twice; during a pan the first flag stays true and
// the second turns false. At position 0 the previous arrow gets false for both.
void ConstellationsHUD::RefreshButtonState()
{
    const bool showsArrows = !initialShowing && !zooming() && !isZoomedIn();
    PreviousButton->UpdateButtonState(showsArrows && showingConstellationIndex > 0, CanShowPreviousConstellation());
    NextButton->UpdateButtonState(showsArrows && showingConstellationIndex < CurrentIndex(),
                                  CanShowNextConstellation());
    ZoomInButton->UpdateButtonState(!isZoomedIn(), allowInput() && CanZoomIn());
    ZoomOutButton->UpdateButtonState(isZoomedIn(), allowInput() && CanZoomOut());
}

// Returns true every time. An automatic opening differs only in leaving out the UIBehavior event,
// which stands for an opening by the player.
bool ConstellationsHUD::Show(bool isAuto)
{
    IEventManager& events = App::EventManager();
    if (!isAuto) {
        events.SendEvent(Events::UIBehavior{.Source = "Map",
                                            .Subtype = "ConstellationCheck",
                                            .Subtype2 = GetCurrentConstellationDescription().Key(),
                                            .EventType = "OpenConstellationViewer"});
    }
    events.SendEvent(Events::ConstellationsTabSlidingBegin{Owner()});
    events.SendEvent<Events::ConstellationsDialogOpening>();
    Kestro::Audio::PlaySound("Play_UI_Constellations_Menu_Open");
    // Set before SetState, whose refresh holds back the arrows by it, and before CompleteOpening,
    // where it makes ShowConstellation load directly instead of panning off a picture that does
    // not exist yet.
    initialShowing = true;
    SetState(State::Opening);
    BeginSparkle();
    CompleteOpening();
    if (backButton) {
        backButton->RegisterBackButton();
    }
    return true;
}

// Leaves the state at Opening. The panel comes to rest later, once the picture has loaded and
// faded in.
void ConstellationsHUD::CompleteOpening()
{
    App::EventManager().SendEvent<Events::ConstellationsDialogOpened>();
    App::EventManager().SendEvent(Events::ConstellationsTabSlidingComplete{.isShowing = true});
    if (resumedFUEConstellationDescription) {
        ShowConstellation(CurrentIndex() - 1);
        ResumeCompletionFUE();
    } else {
        ShowConstellation(CurrentIndex());
    }
    EndSparkle();
    UIUtils::SafeSetActive(MapScreenButton, false);
}

// At position 0 there is no earlier constellation. With progress at 2, the one at position 1 is
// asked for a tutorial that is not complete.
void ConstellationsHUD::OnMapLoadedComplete()
{
    if (CurrentIndex() == 0) {
        return;
    }
    const ConstellationDescription& previous = DescriptionAt(CurrentIndex() - 1);
    if (previous.FUEToTriggerOnComplete && !previous.FUEToTriggerOnComplete->IsComplete()) {
        // Must be set before Show, which reaches CompleteOpening in the same call and chooses the
        // picture by it.
        resumedFUEConstellationDescription = &previous;
        Show(true);
    }
}

// A tutorial that closes the panel gets no listener, and the pointer is dropped at once so that
// the next opening shows the current constellation. For the others the pointer stays until
// OnFinished, and the listener is added before Begin so that an early finish is not missed.
void ConstellationsHUD::ResumeCompletionFUE()
{
    DialogSequence& tutorial = *resumedFUEConstellationDescription->FUEToTriggerOnComplete;
    if (resumedFUEConstellationDescription->DoesFUEOnCompleteCloseConstellations) {
        resumedFUEConstellationDescription = nullptr;
    } else {
        tutorial.OnFinished.Add(this, &ConstellationsHUD::OnResumedFUEFinished);
    }
    tutorial.Begin("ConstellationResume");
}

void ConstellationsHUD::OnResumedFUEFinished()
{
    // Clears the member, then uses the old pointer to take the listener off. Otherwise a later run
    // of the same tutorial would come back here and find a null pointer.
    std::exchange(resumedFUEConstellationDescription, nullptr)->FUEToTriggerOnComplete->OnFinished.RemoveAll(this);
    if (FUEHelper::IsTutorialShowing()) {
        FUEHelper::Instance()->EndFUE();
    }
}

void ConstellationsHUD::Hide()
{
    // Has to come before CompleteClosing, which destroys the content and the parent passed here.
    LeavePictureToScene(*Owner().Parent());
    UIUtils::SafeSetActive(MapScreenButton, true);
    Kestro::Audio::PlaySound("Play_UI_Constellations_Menu_Close");
    // Rolled back before the network save at the end, so that an unpaid ring is out of the local
    // records by then.
    DropUncommittedProgress();
    if (showHideButton) {
        showHideButton->Refresh();
    }
    App::EventManager().SendEvent<Events::ConstellationsDialogClosing>();
    // Set before BeginSparkle, which tells opening from closing by the state.
    SetState(State::Closing);
    BeginSparkle();
    App::EventManager().SendEvent(Events::ConstellationsTabSlidingBegin{Owner()});
    if (backButton) {
        backButton->UnregisterBackButton();
    }
    CompleteClosing();
    App::SceneNavigator().GoToMap();
    // Not before, since what another device has saved closes the sky. Until the cloud knows, that one pays again.
    Persistence::VarnokStorage::Instance().DoNetworkSavesImmediately(false);
}

void ConstellationsHUD::CompleteClosing()
{
    // EndFade and PlayTutorial may be waiting for a tutorial; left running, they would go on to
    // fill or commit on a closed panel.
    StopAllRoutines();
    SetState(State::Hidden);
    DestroyContent();
    showingConstellationIndex = NONE;
    App::EventManager().SendEvent(Events::ConstellationsTabSlidingComplete{.isShowing = false});
    App::EventManager().SendEvent<Events::ConstellationsDialogClosed>();
    BannerAnchor->SetActive(false);
    // It lasts to the end of the frame, so callers may go on using it.
    Destroy(Owner().Parent());
}

// Does not ask MayToggle, so the panel closes even in the middle of a fill or with a reward owed,
// which Hide then rolls back.
void ConstellationsHUD::OnNetworkDataLoaded()
{
    if (IsShowing()) {
        // A tutorial may have lifted the panel out of the parent that goes with it.
        FUEHelper::Instance()->ClearWhitelist();
        Hide();
    }
}

// Both branches ask MayToggle, so a tap during a fill, a zoom or a pan does nothing.
void ConstellationsHUD::ToggleShowing()
{
    if (IsShowing()) {
        HideIfAllowed();
    } else if (MayToggle()) {
        Show(false);
    }
}

void ConstellationsHUD::HideIfAllowed()
{
    if (MayToggle()) {
        Hide();
    }
}

bool ConstellationsHUD::IsInteresting()
{
    return LocalConstellations().CanCompleteSubConstellation();
}

// Asks neither MayToggle nor whether the panel is already open, so the caller chooses the moment.
// The result tells whether it opened.
bool ConstellationsHUD::ShowIfInteresting()
{
    if (!IsInteresting()) {
        return false;
    }
    if (showHideButton) {
        showHideButton->Refresh();
    }
    return Show(true);
}

void ConstellationsHUD::OnSlideComplete()
{
    EndSparkle();
    App::EventManager().SendEvent(Events::ConstellationsTabSlidingComplete{.isShowing = IsShowing()});
}

void ConstellationsHUD::BeginSparkle()
{
    Owner().Find<Ui::TabSparkle>()->Begin(StateIs(State::Opening));
}

void ConstellationsHUD::EndSparkle()
{
    Owner().Find<Ui::TabSparkle>()->End();
}

void ConstellationsHUD::PulseStarButton()
{
    if (Engine::Tween::IsTweening(ShowHUDBUtton)) {
        // A pulse cut short would leave the button at an in-between size, so the scale goes back
        // to 1 before the next one starts.
        Engine::Tween::CancelAll(ShowHUDBUtton);
        ShowHUDBUtton->SetLocalScale(1);
    }
    Engine::Tween::Scale(ShowHUDBUtton, Engine::Vec3(PULSE_SCALE), PULSE_SECONDS).SetEase(Engine::Ease::Punch);
}

void ConstellationsHUD::UpdateHUDButton()
{
    ShowHUDBUtton->Parent()->Find<ConstellationShowHideButton>()->UpdateStatus();
}

} // namespace Tessarine

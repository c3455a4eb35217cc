/*
 * Runs tutorial mode: it blocks input with an overlay, locks the board and keeps the queue of
 * sequences that wait for their turn. BeginFUE takes the mode for one sequence; EndFUE gives it
 * back and, if others wait, starts a routine that begins the next one when it can. Scene changes,
 * a won level and loaded network data also alter this state through the listeners set in OnCreate.
 * The overlay, the lifted objects and the board lock are separate pieces, so EndFUE has to undo
 * each of them.
 */
#include "tutorial/FUEHelper.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/flow/IGameStateProvider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasGroup.h"
#include "level/input/BoardTouchControl.h"
#include "shell/hud/Hud.h"
#include "tutorial/CellHighlightController.h"
#include "tutorial/DialogBubble.h"
#include "tutorial/DialogSequence.h"
#include "tutorial/LessonShade.h"
#include "tutorial/LiftedObjects.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"

#include <algorithm>

namespace Tessarine {

namespace {

constexpr int CHICKEN_PAGE = 0;
constexpr int QUESTION_PAGE = 1;
constexpr int CHALLENGE_PAGE = 2;
// The same number as CHICKEN_PAGE, which does no harm because each hub has its own method to read
// it.
constexpr int EMOJI_PAGE = 0;

constinit Engine::Handle<FUEHelper> helper;

} // namespace

void FUEHelper::Describe(Engine::Fields<FUEHelper>& fields)
{
    fields.Add("MainObject", &FUEHelper::MainObject);
    fields.Add("shade", &FUEHelper::shade);
    fields.Add("WhitelistParent", &FUEHelper::WhitelistParent);
    fields.Add("FUEInputBlocker", &FUEHelper::FUEInputBlocker);
    fields.Add("FUEInputBlockerTransparent", &FUEHelper::FUEInputBlockerTransparent);
    fields.Add("FUEInputBlockerMap", &FUEHelper::FUEInputBlockerMap);
    fields.Add("DialogBubbleParent", &FUEHelper::DialogBubbleParent);
    fields.Add("DialogBubbleGroup", &FUEHelper::DialogBubbleGroup);
    fields.Method("DeactivateTheChicken", &FUEHelper::DeactivateTheChicken);
    fields.Method("DeactivateTheQuestion", &FUEHelper::DeactivateTheQuestion);
    fields.Method("DeactivateTheChallenge", &FUEHelper::DeactivateTheChallenge);
    fields.Method("DeactivateTheEmoji", &FUEHelper::DeactivateTheEmoji);
    fields.Method("DeactivateTheDaily", &FUEHelper::DeactivateTheDaily);
    fields.Method("DeactivateEmojiHub", &FUEHelper::DeactivateEmojiHub);
}

Engine::Handle<FUEHelper> FUEHelper::Instance()
{
    return helper;
}

bool FUEHelper::IsTutorialShowing()
{
    return helper && helper->InFUEMode();
}

void FUEHelper::OnCreate()
{
    // The first helper stays; a second one returns before it registers any listener, so it does
    // not react to these events.
    if (helper) {
        return;
    }
    helper = this;
    Engine::World::Instance().SceneUnloaded.Add(this, &FUEHelper::OnSceneUnloaded);
    Engine::World::Instance().SceneLoaded.Add(this, &FUEHelper::OnSceneLoaded);
    App::EventManager().RegisterListenerForEvent<Events::PlayerWonLevel>(
        this, [this](auto&) { hasIntroducedFeature = false; });
    App::EventManager().RegisterListenerForEvent<Events::NetworkDataLoaded>(
        this, [this](auto&) { DropWaitingNoLongerDue(); });
}

void FUEHelper::OnSceneUnloaded(const std::string& /*sceneName*/)
{
    if (!currentDialogSequence) {
        waitingSequences.clear();
        return;
    }
    const DialogElement* element = currentDialogSequence->GetCurrentElement();
    if (!element) {
        // Only the last bubble's outro was left.
        waitingSequences.clear();
        // The queue is emptied first, so that an ending reached through Finish finds nothing to
        // begin in a scene that is going away.
        currentDialogSequence->Finish();
    } else if (element->triggerToAdvance != AdvancementTrigger::SceneLoaded) {
        AbortFUE();
    }
}

void FUEHelper::OnSceneLoaded(const std::string& /*sceneName*/)
{
    if (currentDialogSequence) {
        currentDialogSequence->OnSceneLoaded();
    }
    // The list is emptied before the actions run, so an action that registers another adds it for
    // the next load and does not disturb this loop.
    for (const Action& action : std::exchange(sceneLoadActions, {})) {
        action();
    }
    // The new scene may bring another board, which needs the lock, or none, which needs the old
    // handle dropped.
    LockBoard(InFUEMode());
}

void FUEHelper::BeginFUE(DialogSequence& sequence, InputBlockerType blockerType)
{
    currentDialogSequence = &sequence;
    // Only raised here, so an ordinary lesson after a feature lesson does not clear the way for a
    // second one.
    hasIntroducedFeature |= sequence.introducesFeature;
    MainObject->SetActive(true);
    SetBlockerType(blockerType);
    LockBoard(true);
}

void FUEHelper::BeginLater(DialogSequence& sequence, std::string metricsLocation)
{
    // A second request for a sequence that already waits is ignored; the location and flags of the
    // first one stand.
    if (std::ranges::count(waitingSequences, &sequence, &WaitingSequence::sequence) == 0) {
        waitingSequences.push_back(
            {&sequence, std::move(metricsLocation), DialogManager::Instance()->AreDialogsOpen(), sequence.IsDue()});
    }
}

void FUEHelper::DropWaiting(const DialogSequence& sequence)
{
    std::erase_if(waitingSequences, [&](const WaitingSequence& waiting) { return waiting.sequence == &sequence; });
}

void FUEHelper::DropWaitingNoLongerDue()
{
    // A sequence that was not due when it was asked for is kept, since its not being due now shows
    // no change.
    std::erase_if(waitingSequences,
                  [](const WaitingSequence& waiting) { return waiting.wasDue && !waiting.sequence->IsDue(); });
}

void FUEHelper::EndFUE()
{
    currentDialogSequence = nullptr;
    ClearWhitelist();
    HideInMotion(MainObject);
    shade->Cover(InputBlockerType::Transparent);
    if (const auto touch = BoardTouchControl::Instance()) {
        touch->BlockAllBoardInput(false);
    }
    LockBoard(false);
    if (!waitingSequences.empty()) {
        StartRoutine(BeginNextWaiting());
    }
}

Engine::Routine FUEHelper::BeginNextWaiting()
{
    const auto isFree = [this] { return !currentDialogSequence && NextWaiting() != waitingSequences.end(); };
    // An empty queue also ends the wait; otherwise the routine would linger after AbortFUE or
    // DropWaiting took the last entry.
    co_await Engine::Until([&] { return waitingSequences.empty() || isFree(); });
    if (const auto turn = NextWaiting(); turn != waitingSequences.end()) {
        // Moved out and erased before Begin, so that a change to the queue during that call cannot
        // invalidate what is in use.
        const WaitingSequence next = std::move(*turn);
        waitingSequences.erase(turn);
        next.sequence->Begin(next.metricsLocation);
    }
}

std::vector<FUEHelper::WaitingSequence>::iterator FUEHelper::NextWaiting()
{
    // The overlay would lie over the dialog, which in turn keeps the map's buttons from doing what a lesson asks.
    if (Hud::Instance()->IsShowingBoostUnlockDialog()) {
        return waitingSequences.end();
    }
    const bool isCovered = DialogManager::Instance()->AreDialogsOpen();
    // The entry found need not be the first in the queue. With a dialog open, one asked for while
    // none was open is passed over for a later one asked for under a dialog; once the dialogs
    // close, the order of asking holds again.
    return std::ranges::find_if(waitingSequences, [isCovered](const WaitingSequence& waiting) {
        return waiting.belongsToDialog || !isCovered;
    });
}

const DialogSequence* FUEHelper::Successor()
{
    const auto next = NextWaiting();
    return next == waitingSequences.end() ? nullptr : next->sequence;
}

Engine::Handle<DialogBubble> FUEHelper::LastBubbleOverBoard() const
{
    // The held lock doubles as the test for a board. A waiting sequence rules the bubble out,
    // because its last tap would not end the lessons.
    if (!currentDialogSequence || !lockedControl || HasWaitingSequence() ||
        currentBlockerType == InputBlockerType::Dark) {
        return {};
    }
    const auto bubble = currentDialogSequence->IsAtLastElement() ? currentDialogSequence->CurrentDialog() : nullptr;
    return bubble && bubble->TakesTaps() ? bubble : nullptr;
}

void FUEHelper::AbortFUE()
{
    // Emptied before EndFUE, which would otherwise start the routine for the next one.
    waitingSequences.clear();
    if (currentDialogSequence) {
        currentDialogSequence->Abort();
    }
    // An empty handle matches none of the three blockers, so all of them go off.
    SetActiveBlocker({});
    CellHighlightController::Instance()->ClearHighlights();
    EndFUE();
}

bool FUEHelper::InFUEMode() const
{
    return MainObject->IsActiveSelf();
}

void FUEHelper::LockBoard(bool locked)
{
    const Engine::Handle<BoardTouchControl> wanted = locked ? BoardTouchControl::Instance() : nullptr;
    // Repeated calls end here: two calls with true disable the control once, and a single false
    // releases it.
    if (wanted == lockedControl) {
        return;
    }
    // The field is updated before the old control is enabled, so a call that comes back in here
    // sees the new state.
    if (const auto previous = std::exchange(lockedControl, wanted); previous && previous->EnableControl()) {
        // An effect that ended under the tutorial's lock has not told the boost wheel.
        App::GameState().NotifyControlDisabled(false);
    }
    if (wanted) {
        wanted->DisableControl();
    }
}

bool FUEHelper::IsBlocked(bool DialogElement::MapInputDisabler::*input) const
{
    if (!currentDialogSequence) {
        return false;
    }
    // A tap too many must not reach the map behind a bubble that leaves.
    const DialogElement* element = currentDialogSequence->GetCurrentElement();
    // The order matters: a missing element ends the test before its flag is read.
    return !element || currentDialogSequence->IsMovingOn() || element->mapInputDisabler.*input;
}

void FUEHelper::SetBlockerType(InputBlockerType blockerType)
{
    currentBlockerType = blockerType;
    shade->Cover(blockerType);
    switch (blockerType) {
    case InputBlockerType::Transparent:
    // These two share one input blocker; the difference lies in the type handed to the shade.
    case InputBlockerType::DarkExceptBoard:
        SetActiveBlocker(FUEInputBlockerTransparent);
        break;
    case InputBlockerType::Dark:
        SetActiveBlocker(FUEInputBlocker);
        break;
    case InputBlockerType::DarkExceptMap:
        SetActiveBlocker(FUEInputBlockerMap);
        break;
    }
}

void FUEHelper::SetActiveBlocker(ObjectHandle blocker) const
{
    for (const ObjectHandle& each : {FUEInputBlocker, FUEInputBlockerTransparent, FUEInputBlockerMap}) {
        each->SetActive(each == blocker);
    }
}

void FUEHelper::LightenUnless(InputBlockerType nextType)
{
    // Dark followed by Dark stays dark without a flash; Dark followed by DarkExceptBoard goes
    // through Transparent.
    if (currentBlockerType != nextType) {
        SetBlockerType(InputBlockerType::Transparent);
    }
}

void FUEHelper::ResetColors()
{
    shade->DimHud(false);
}

void FUEHelper::EnableBubbleClicks(bool enable)
{
    DialogBubbleGroup->SetTakesHits(enable);
    DialogBubbleGroup->SetInteractable(enable);
}

void FUEHelper::WhitelistGameObject(ObjectHandle object)
{
    WhitelistParent->Lift(object);
}

bool FUEHelper::IsObjectWhitelisted(ObjectHandle object) const
{
    return WhitelistParent->Contain(object);
}

void FUEHelper::RemoveGameObjectFromWhitelist(ObjectHandle object)
{
    WhitelistParent->PutBack(object);
}

void FUEHelper::ClearWhitelist()
{
    WhitelistParent->PutAllBack();
    ResetColors();
}

void FUEHelper::DelayedActionHelper(Action action, float delay)
{
    StartRoutine(DelayedActionCoroutine(std::move(action), delay));
}

// The action is taken by value so that the routine's frame owns it across the wait; a reference
// could dangle by then.
Engine::Routine FUEHelper::DelayedActionCoroutine(Action action, float delay)
{
    co_await Engine::Seconds(delay);
    action();
}

void FUEHelper::DeactivateLiveHub(int page)
{
    if (page == CHICKEN_PAGE) {
        DeactivateTheChicken();
    } else if (page == QUESTION_PAGE) {
        DeactivateTheQuestion();
    } else if (page == CHALLENGE_PAGE) {
        DeactivateTheChallenge();
    }
}

void FUEHelper::DeactivateEmojiHub(int page)
{
    if (page == EMOJI_PAGE) {
        DeactivateTheEmoji();
    }
}

} // namespace Tessarine

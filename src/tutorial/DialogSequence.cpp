/*
 * Plays a tutorial from its first element to its last and keeps the saved progress in step.
 * `Begin` resets the run's state and calls `Advance`. Each move goes through `FastAdvance`, which
 * closes the bubble, then `TransitionComplete`, which cleans up after the old element, and then
 * `ShowElement`, which installs the trigger that asks for the next move. An index equal to the
 * element count means the end and leads to `Finish`. The `step` counter rises with each move and
 * teardown, so callbacks and delayed work can tell that they are out of date.
 */
#include "tutorial/DialogSequence.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/flow/IGameStateProvider.h"
#include "app/flow/ISceneNavigator.h"
#include "board/view/ViewBoard.h"
#include "content/items/StatDescription.h"
#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/ScreenSpace.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/events/EventSystem.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "tutorial/CellHighlightController.h"
#include "tutorial/DialogBubble.h"
#include "tutorial/FUEHelper.h"
#include "tutorial/scripts/DialogSequenceController.h"
#include "tutorial/triggers/FUEAdvancementTriggerFactory.h"

#include <algorithm>

namespace Tessarine {

namespace {

/// As the player would: not if another lesson has begun, or if something covers it by now.
void ClickButtonOf(const DialogSequence::ObjectHandle& object)
{
    // The hit test at the object's centre has to return something inside the object; a cover there
    // is hit instead, and no click follows. The button is then looked up from the part that was
    // hit, through its parents.
    const bool isFree = object && !FUEHelper::IsTutorialShowing();
    const auto seen = isFree ? Engine::EventSystem::HitTop(Engine::ScreenCenterOf(*object)) : nullptr;
    const auto button = seen && seen->IsWithin(*object) ? seen->FindInParents<Engine::Button>() : nullptr;
    if (button) {
        button->Click();
    }
}

} // namespace

void DialogSequence::StatValuePair::Describe(Engine::Fields<StatValuePair>& fields)
{
    fields.Add("stat", &StatValuePair::stat);
    fields.Add("maxValue", &StatValuePair::maxValue);
}

void DialogSequence::Describe(Engine::Fields<DialogSequence>& fields)
{
    fields.Add("RandomSeed", &DialogSequence::RandomSeed);
    fields.Add("ExternalControlStartIndex", &DialogSequence::ExternalControlStartIndex);
    fields.Add("ExtraScriptPrefab", &DialogSequence::ExtraScriptPrefab);
    fields.Add("HighlightDefault", &DialogSequence::HighlightDefault);
    fields.Add("BubbleTemplateDefault", &DialogSequence::BubbleTemplateDefault);
    fields.Add("CharacterLayoutDefault", &DialogSequence::CharacterLayoutDefault);
    fields.Add("completeByProxySequences", &DialogSequence::completeByProxySequences);
    fields.Add("maxAllowedStatToTrigger", &DialogSequence::maxAllowedStatToTrigger);
    fields.Add("introducesFeature", &DialogSequence::introducesFeature);
    fields.Add("Elements", &DialogSequence::Elements);
    fields.Add("repeatElements", &DialogSequence::repeatElements);
    fields.Add("repeatStartIndex", &DialogSequence::repeatStartIndex);
}

// A restart of its own run only tears down, so neither `OnFinished` nor the ended event is raised
// for the run that is replaced. If another sequence is current, nothing here changes and the
// helper keeps the request.
void DialogSequence::Begin(const std::string& metricsLocation)
{
    const auto helper = FUEHelper::Instance();
    if (isRunning) {
        TearDown();
    } else if (helper->CurrentSequence()) {
        helper->BeginLater(*this, metricsLocation);
        return;
    }

    isRunning = true;
    forceFinish = false;
    // One before the first element: `Advance` adds 1 and lands on 0, and `GetCurrentElement` gives
    // null until then.
    currentIndex = -1;
    lastTapped = {};
    startTime.reset();
    metricsData = {};
    metricsData.Location = metricsLocation;
    metricsData.FUEEventName = Name();
    metricsData.Level = App::SceneNavigator().CurrentLevel();
    if (const auto board = View::ViewBoard::Instance()) {
        board->DisableHint();
    }
    StartExtraScript();
    App::EventManager().SendEvent<Events::DialogSequenceStarted>();
    // `isRunning` is already set, as `Finish` would return at once without it. The started event
    // has gone out too, so it is paired with the ended event that `Finish` sends.
    if (HasReachedStatCap()) {
        Finish();
        return;
    }

    if (repeatElements) {
        App::GameState().OnSwapSuccessful.Add(this, &DialogSequence::HandleSwapSuccessful);
    }
    // Must come before the unlock below, because a locked sequence is what marks a first run.
    // Unlocked first, it would restore 0 instead of -1, and `HasPaid(0)` would then withhold the
    // first element's reward.
    RestoreProgress();
    Inventory().Unlock(this);
    OnBeginSequence();
    helper->BeginFUE(*this, InputBlockerType::Transparent);
    Advance();
}

// Clears the old handle first, since a self-destructing script from an earlier run may still
// exist. The controller gets its `dialogSequence` here, before `Resume` or `Begin` is called on
// it.
void DialogSequence::StartExtraScript()
{
    externalController = {};
    if (!ExtraScriptPrefab) {
        return;
    }
    extraScriptObject = Instantiate(ExtraScriptPrefab);
    externalController = extraScriptObject->Find<DialogSequenceController>();
    if (externalController) {
        externalController->dialogSequence = this;
    }
}

bool DialogSequence::HasReachedStatCap() const
{
    const auto& [stat, maxValue] = maxAllowedStatToTrigger;
    return stat && Profile().GetStats().Value(stat) >= maxValue;
}

// Saved progress alone doesn't move the start: without a controller the run begins at element 0
// again. With one, `Resume` names the index before the one to show, so a result of 2 leads to
// element 3.
void DialogSequence::RestoreProgress()
{
    highestCompletedIndex = Inventory().IsUnlocked(this) ? Inventory().QuantityInInventory(this) : -1;
    if (externalController && highestCompletedIndex > 0 && highestCompletedIndex >= ExternalControlStartIndex) {
        currentIndex = externalController->Resume();
    }
}

// Example: 0 is stored, the run moves to 3 and element 2 has a reward. The loop stops at 1, and 1
// is stored; `GrantRewards` raises the mark itself when it pays. Moving backwards stores nothing.
void DialogSequence::StoreProgress() const
{
    // A reward counts as reached only when it is paid: the run may end while the last bubble leaves, or jump past it.
    const auto isDue = [this](int index) {
        // `currentIndex` may be one past the last element, so the bound has to be tested before
        // the lookup.
        return index < ElementCount() && !Elements[static_cast<size_t>(index)].ItemRewards.empty();
    };
    int reached = Inventory().QuantityInInventory(this);
    while (reached < currentIndex && !isDue(reached + 1)) {
        ++reached;
    }
    StoreReached(reached);
}

// The inventory takes differences: with 2 stored, index 5 adds 3, while index 1 adds nothing.
void DialogSequence::StoreReached(int index) const
{
    if (const int stored = Inventory().QuantityInInventory(this); index > stored) {
        Inventory().AddInventory(this, index - stored);
    }
}

void DialogSequence::Advance()
{
    FastAdvance(currentIndex + 1);
}

// Raising `step` first makes work still waiting for the old element void. The new element appears
// only once the bubble has closed; until then `IsMovingOn` is true.
void DialogSequence::FastAdvance(int newIndex)
{
    if (!isRunning) {
        return;
    }
    const int thisStep = ++step;
    advancementTrigger.reset();
    const DialogElement* last = GetCurrentElement();
    // Has to be read before `currentIndex` changes, which `IsAtLastElement` depends on, and before
    // `TransitionComplete` empties the list of lifted objects.
    lastTapped = last && last->AdvancesOnTap() && IsAtLastElement() ? TappedObject() : nullptr;
    // The upper bound is the count itself, not the last index: with 5 elements, 9 becomes 5 and
    // ends the run, and -2 becomes 0.
    currentIndex = std::clamp(newIndex, 0, ElementCount());
    if (externalController && currentIndex == ExternalControlStartIndex) {
        externalController->Begin();
        // A nested move has already stored its progress and dealt with the bubble, so going on
        // would do both twice.
        if (step != thisStep) {
            // The script has jumped elsewhere.
            return;
        }
    }

    StoreProgress();
    LightenForNext(last && last->EndsInPlay());
    if (currentDialog) {
        currentDialog->CloseBubble([this] { TransitionComplete(); });
    } else {
        TransitionComplete();
    }
}

// Highlights are only dimmed if the next element has its own, and cleared otherwise. With no next
// element the cover is treated as transparent.
void DialogSequence::LightenForNext(bool isPlaySeen) const
{
    const DialogElement* element = isPlaySeen ? nullptr : NextElement();
    const auto highlights = CellHighlightController::Instance();
    if (element && !element->HighlightCells.empty()) {
        highlights->DimHighlights();
    } else {
        highlights->ClearHighlights();
    }
    FUEHelper::Instance()->LightenUnless(element ? element->blockerType : InputBlockerType::Transparent);
}

const DialogElement* DialogSequence::NextElement() const
{
    if (const DialogElement* element = FirstLasting(IndexToShow())) {
        return element;
    }
    const DialogSequence* successor = FUEHelper::Instance()->Successor();
    return successor ? successor->FirstLasting(0) : nullptr;
}

// An index equal to the element count is allowed: the search range is empty and the result null.
const DialogElement* DialogSequence::FirstLasting(int index) const
{
    const auto lasting =
        std::find_if_not(Elements.begin() + index, Elements.end(), std::mem_fn(&DialogElement::PassesAtOnce));
    return lasting == Elements.end() ? nullptr : &*lasting;
}

// With 4 elements and `repeatStartIndex` 1, index 4 becomes 1. Once a swap has set `forceFinish`
// it stays 4, which has no element and so ends the run.
int DialogSequence::IndexToShow() const
{
    const bool startsOver = repeatElements && !forceFinish && currentIndex == ElementCount();
    return startsOver ? repeatStartIndex : currentIndex;
}

void DialogSequence::TransitionComplete()
{
    if (const auto bubble = std::exchange(currentDialog, {})) {
        bubble->DestroyMe();
    }
    // Measures the element that is leaving, so it must come before `ShowElement` sets a new start
    // time. Before the first element there is no start time, hence no duration.
    if (startTime) {
        metricsData.FUEEventTime = Engine::Clock::UtcNow() - *startTime;
    }
    UnlockCellSwaps();
    RemoveWhitelistObjects();
    currentIndex = IndexToShow();
    metricsData.FUEEventNumber = currentIndex;

    if (const DialogElement* element = GetCurrentElement()) {
        ShowElement(*element);
    } else {
        Finish();
    }
    // Sent last, so that the completed flag set during `Finish` goes out with it.
    if (metricsData.FUEEventTime) {
        App::EventManager().SendEvent(metricsData);
    }
}

void DialogSequence::ShowElement(const DialogElement& element)
{
    const int thisStep = step;
    const auto helper = FUEHelper::Instance();
    startTime = Engine::Clock::UtcNow();
    // An element that passes at once leaves the cover as it is, so the screen doesn't flash
    // between two lasting ones.
    if (!element.PassesAtOnce()) {
        helper->SetBlockerType(element.blockerType);
    }
    Unlock(element);
    GrantRewards(element);
    if (step != thisStep) {
        // Someone who heard of the rewards has restarted or ended the run.
        return;
    }
    PrepareBoard(element);
    LiftObjects(element);

    currentDialog = DialogBubble::Create(*this, element, helper->DialogBubbleParent);
    if (currentDialog) {
        currentDialog->AdjustBubbleDialogPosition(element.DialogXOffset, element.DialogYOffset);
    }
    helper->EnableBubbleClicks(element.AdvancesOnTap());

    // Set before the trigger starts, so that `IsMovingOn` is already false while it initializes.
    shownAtStep = step;
    advancementTrigger = FUEAdvancementTriggerFactory::CreateTrigger(element.triggerToAdvance);
    // The local copy keeps the trigger alive: `Initialize` may advance the sequence at once, and
    // `FastAdvance` then resets the member.
    if (const auto trigger = advancementTrigger) {
        trigger->Initialize(*this, element.triggerParams);
    }
}

void DialogSequence::HandleSwapSuccessful(View::ViewCell* /*first*/, View::ViewCell* /*second*/)
{
    App::GameState().OnSwapSuccessful.RemoveAll(this);
    // Without this, `IndexToShow` would send a repeating sequence back to its start index instead
    // of letting it end.
    forceFinish = true;
    EnableBoardInput(false);
    FastAdvance(ElementCount());
}

// `OnEndSequence` and `OnFinished` run while `isRunning` is still true and before this run is
// marked complete. The recipe award waits until the teardown has cleared the board and the
// overlay.
void DialogSequence::Finish()
{
    if (!isRunning) {
        return;
    }
    OnEndSequence();
    OnFinished();
    CompleteSequence();
    TearDown();
    ShowRecipeAward();
    LeaveTutorialMode();
    if (lastTapped) {
        // Who saw nothing happen at once may have tapped again.
        Engine::Input::Instance().IgnoreHastyPresses();
        // Holds its own copy of the handle, as a new `Begin` clears `lastTapped` before the action
        // may run.
        FUEHelper::Instance()->DelayedActionHelper([tapped = lastTapped] { ClickButtonOf(tapped); }, 0);
    }
}

// Unlike `Finish`, it skips `OnEndSequence` and the recipe award as well.
void DialogSequence::Abort()
{
    if (!isRunning) {
        return;
    }
    TearDown();
    LeaveTutorialMode();
}

void DialogSequence::TearDown()
{
    // Cleared before anything is taken down, so that a trigger or script that calls `Advance` or
    // `Finish` meanwhile has no effect.
    isRunning = false;
    ++step;
    if (const auto trigger = std::exchange(advancementTrigger, {})) {
        trigger->Abort();
    }
    if (const auto bubble = std::exchange(currentDialog, {})) {
        bubble->DestroyMe();
    }
    App::GameState().OnSwapSuccessful.RemoveAll(this);
    CellHighlightController::Instance()->ClearHighlights();
    UnlockCellSwaps();
    RemoveWhitelistObjects();

    const ObjectHandle script = std::exchange(extraScriptObject, {});
    // A self-destructing script outlives the run and removes itself; an object without a
    // controller is destroyed here.
    if (!externalController || !externalController->selfDestructing) {
        Destroy(script);
    }
}

// Undoes what `Begin` set up outside the sequence. A restart doesn't come here, so hints stay off
// between the two runs.
void DialogSequence::LeaveTutorialMode()
{
    if (const auto board = View::ViewBoard::Instance()) {
        board->EnableHint();
    }
    App::EventManager().SendEvent<Events::DialogSequenceEnded>();
    FUEHelper::Instance()->EndFUE();
}

// Although const, it writes to the inventory: a completed proxy is recorded as this sequence's own
// completion, and later calls return at the first test.
bool DialogSequence::IsComplete() const
{
    Meta::IPlayerInventory& inventory = Inventory();
    if (inventory.IsCompleted(this)) {
        return true;
    }
    const auto isCompleted = [&](const DialogSequence* proxy) { return inventory.IsCompleted(proxy); };
    if (std::ranges::none_of(completeByProxySequences, isCompleted)) {
        return false;
    }
    inventory.Complete(this);
    return true;
}

// A sequence that was never unlocked is due even if a proxy is complete, because `IsComplete`
// isn't consulted then.
bool DialogSequence::IsDue() const
{
    return !Inventory().IsUnlocked(this) || !IsComplete();
}

void DialogSequence::CompleteSequence()
{
    Inventory().Complete(this);
    metricsData.FUEEventCompleted = true;
}

const DialogElement* DialogSequence::GetCurrentElement() const
{
    return currentIndex >= 0 && currentIndex < ElementCount() ? &Elements[static_cast<size_t>(currentIndex)] : nullptr;
}

std::string DialogSequence::GetCurrentStringID() const
{
    const std::string other = externalController ? externalController->OtherStringID() : "";
    return other.empty() ? GenerateStringID(currentIndex) : other;
}

std::vector<CharmDescription*> DialogSequence::GetCurrentCharmSpeech() const
{
    const DialogElement* element = GetCurrentElement();
    return element ? element->charmSpeech : std::vector<CharmDescription*>();
}

} // namespace Tessarine

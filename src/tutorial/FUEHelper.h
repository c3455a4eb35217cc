#pragma once

#include "engine/scene/Component.h"
#include "tutorial/DialogElement.h"

#include <functional>

namespace Engine {
class CanvasGroup;
}

namespace Tessarine {

class BoardTouchControl;
class DialogBubble;
class LessonShade;
class LiftedObjects;

/// Tutorial mode: the Hud's overlay that blocks all input but that of the objects lifted above it.
///
/// One sequence has it at a time. A sequence whose scene goes away is aborted, unless it waits for the next one.
class FUEHelper : public Engine::Component {
public:
    using Action = std::function<void()>;

    static void Describe(Engine::Fields<FUEHelper>& fields);
    /// False until the Hud, which carries it, is made.
    static Engine::Handle<FUEHelper> Instance();
    /// As `InFUEMode`, and false while there is no Hud.
    static bool IsTutorialShowing();

    void BeginFUE(DialogSequence& sequence, InputBlockerType blockerType);
    /// Begins the sequence when those before it have ended, unless the scene changes first. One that was asked for
    /// while no dialog was open also waits for those that have opened since.
    void BeginLater(DialogSequence& sequence, std::string metricsLocation);
    /// Forgets that the sequence was asked for.
    void DropWaiting(const DialogSequence& sequence);
    void EndFUE();
    /// Also aborts the sequence, and forgets those that wait.
    void AbortFUE();
    bool InFUEMode() const;
    /// Null outside tutorial mode.
    DialogSequence* CurrentSequence() const { return currentDialogSequence; }
    /// The sequence that could take over now. Null if none could.
    const DialogSequence* Successor();
    /// The bubble that takes the last tap of the last lesson, while the board is in the light. False if there is none.
    Engine::Handle<DialogBubble> LastBubbleOverBoard() const;
    bool HasWaitingSequence() const { return !waitingSequences.empty(); }

    /// Whether a feature's first lesson has begun since the last win. No other follows it, and no ad or offer.
    bool HasIntroducedFeature() const { return hasIntroducedFeature; }

    void SetBlockerType(InputBlockerType blockerType);
    /// While a bubble leaves: lets in the light, unless the next element wants it as it is. Input stays blocked.
    void LightenUnless(InputBlockerType nextType);
    void ResetColors();
    void EnableBubbleClicks(bool enable);
    /// The tutorial holds at most one of the board's locks, so that no order of calls can leave one behind.
    void LockBoard(bool locked);

    // What the current element forbids on the map.
    bool BlockMapSwipeInput() const { return IsBlocked(&DialogElement::MapInputDisabler::MapSwipe); }
    bool BlockMapTapInput() const { return IsBlocked(&DialogElement::MapInputDisabler::MapTap); }
    bool BlockHudInput() const { return IsBlocked(&DialogElement::MapInputDisabler::HudButtons); }

    /// Lifts the object above the overlay, unless it is there already.
    void WhitelistGameObject(ObjectHandle object);
    bool IsObjectWhitelisted(ObjectHandle object) const;
    void RemoveGameObjectFromWhitelist(ObjectHandle object);
    void ClearWhitelist();

    /// After that much game time, and never before the next frame.
    void DelayedActionHelper(Action action, float delay);
    /// Once, after the next scene load.
    void RunActionOnSceneLoad(Action action) { sceneLoadActions.push_back(std::move(action)); }

    // An element can switch on the badges of the live hub. They are not saved.
    void ActivateTheChicken() { activatedChicken = true; }
    void ActivateTheQuestion() { activatedQuestion = true; }
    void ActivateTheChallenge() { activatedChallenge = true; }
    void ActivateTheEmoji() { activatedEmoji = true; }
    void ActivateTheDaily() { activatedDaily = true; }
    bool HasActivatedChicken() const { return activatedChicken; }
    bool HasActivatedQuestion() const { return activatedQuestion; }
    bool HasActivatedChallenge() const { return activatedChallenge; }
    bool HasActivatedEmoji() const { return activatedEmoji; }
    bool HasActivatedDaily() const { return activatedDaily; }
    void DeactivateTheChicken() { activatedChicken = false; }
    void DeactivateTheQuestion() { activatedQuestion = false; }
    void DeactivateTheChallenge() { activatedChallenge = false; }
    void DeactivateTheEmoji() { activatedEmoji = false; }
    void DeactivateTheDaily() { activatedDaily = false; }
    /// Each clears the badge of the page that has been opened.
    void DeactivateLiveHub(int page);
    void DeactivateEmojiHub(int page);

    ObjectHandle DialogBubbleParent;

private:
    struct WaitingSequence {
        DialogSequence* sequence = nullptr;
        std::string metricsLocation;
        bool belongsToDialog = false;
        bool wasDue = false;
    };

    void OnCreate() override;
    void OnSceneUnloaded(const std::string& sceneName);
    void OnSceneLoaded(const std::string& sceneName);
    /// Another device has told them meanwhile.
    void DropWaitingNoLongerDue();
    Engine::Routine BeginNextWaiting();
    /// The first that nothing but the current one keeps from beginning, or the end.
    std::vector<WaitingSequence>::iterator NextWaiting();
    bool IsBlocked(bool DialogElement::MapInputDisabler::*input) const;
    void SetActiveBlocker(ObjectHandle blocker) const;
    static Engine::Routine DelayedActionCoroutine(Action action, float delay);

    ObjectHandle MainObject;
    Engine::Handle<LessonShade> shade;
    Engine::Handle<LiftedObjects> WhitelistParent;
    ObjectHandle FUEInputBlocker;
    ObjectHandle FUEInputBlockerTransparent;
    ObjectHandle FUEInputBlockerMap;
    Engine::Handle<Engine::CanvasGroup> DialogBubbleGroup;

    DialogSequence* currentDialogSequence = nullptr;
    std::vector<WaitingSequence> waitingSequences;
    Engine::Handle<BoardTouchControl> lockedControl;
    InputBlockerType currentBlockerType = InputBlockerType::Transparent;
    std::vector<Action> sceneLoadActions;
    bool hasIntroducedFeature = false;
    bool activatedChicken = false;
    bool activatedChallenge = false;
    bool activatedEmoji = false;
    bool activatedQuestion = false;
    bool activatedDaily = false;
};

} // namespace Tessarine

#pragma once

#include "content/items/ItemInterfaces.h"
#include "engine/assets/Asset.h"
#include "engine/core/Event.h"
#include "engine/time/DateTime.h"
#include "tutorial/DialogElement.h"
#include "tutorial/TutorialEvents.h"

#include <functional>
#include <memory>

namespace Tessarine {

namespace View {
class ViewCell;
}
class BaseFUEAdvancementTrigger;
class DialogBubble;
class DialogSequenceController;
class StatDescription;

/// A tutorial: a list of elements, and the player that shows them one after another.
///
/// It is also an item of the inventory, which is how its progress is saved: unlocked means begun, the quantity is the
/// element reached, and completed means done. A run is in DialogSequence.cpp; what an element grants and what it does
/// to the board and the screen is in DialogSequenceEffects.cpp.
class DialogSequence : public Engine::Asset, public IInventoryItem, public IUnlockableItem {
public:
    using ObjectHandle = Engine::Handle<Engine::SceneObject>;
    using CharacterLayout = DialogElement::CharacterLayout;

    struct StatValuePair {
        static void Describe(Engine::Fields<StatValuePair>& fields);

        StatDescription* stat = nullptr;
        int maxValue = 0;
    };

    static void Describe(Engine::Fields<DialogSequence>& fields);

    /// Starts a run, whether or not the sequence is due, in place of one of its own that is under way. While another
    /// sequence has the screen it waits for its turn. The location goes to telemetry.
    void Begin(const std::string& metricsLocation);
    /// These four do nothing unless it is running.
    void Advance();
    /// Shows that element next. From the number of elements upward, ends the run.
    void FastAdvance(int newIndex);
    void Finish();
    /// Ends the run without completing it; the progress stays.
    void Abort();
    bool IsRunning() const { return isRunning; }

    /// Completing one of its proxies completes it too.
    bool IsComplete() const;
    /// Not begun yet, or not complete.
    bool IsDue() const;
    void CompleteSequence();
    /// Unlocks what all its elements unlock, without showing anything.
    void ProcessUnlocks();

    int CurrentIndex() const { return currentIndex; }
    /// While the last bubble leaves: nothing listens yet for what the current element asks for.
    bool IsMovingOn() const { return isRunning && shownAtStep != step; }
    bool IsAtLastElement() const { return !repeatElements && currentIndex == ElementCount() - 1; }
    int ElementCount() const { return static_cast<int>(Elements.size()); }
    /// The element that an earlier run reached; -1 in the first run.
    int HighestCompletedIndex() const { return highestCompletedIndex; }
    /// Null before the first element and after the last.
    const DialogElement* GetCurrentElement() const;
    /// The script may have other words for an element.
    std::string GetCurrentStringID() const;
    std::string GenerateStringID(int index) const { return Name() + std::to_string(index); }
    std::vector<CharmDescription*> GetCurrentCharmSpeech() const;
    Engine::Handle<DialogBubble> CurrentDialog() const { return currentDialog; }

    // For triggers and scripts. Each lasts until it is undone or the run ends.
    void EnableBoardInput(bool enabled);
    /// Lasts for the current element.
    void LockAllCellSwaps();
    const std::vector<ObjectHandle>& GetWhitelistedObjects() const { return whitelistedObjects; }
    void RemoveWhitelistObjects();
    /// The element's trigger is made only after the previous bubble's outro, and a scene can load before that.
    bool HasSceneLoadedSinceMoving() const { return sceneLoadedAtStep == step; }
    void OnSceneLoaded() { sceneLoadedAtStep = step; }

    const std::string& Key() const override { return Name(); }
    bool InitiallyLocked() const override { return true; }
    std::string DisplayName() const override { return Name(); }
    int InitialQuantity() const override { return 0; }
    int MaximumAllowed() const override { return 0; }
    int CraftingCoinValue() const override { return 0; }
    std::string NamePlural() const override { return {}; }
    std::string NameSingular() const override { return {}; }
    Engine::Sprite* SpriteSupplemental() const override { return nullptr; }

    /// For a level that names the sequence in a RandomSeed trigger, while the sequence is due.
    int RandomSeed = 0;
    /// Instantiated for the length of a run. If it has a DialogSequenceController, that takes part from this index on.
    ObjectHandle ExtraScriptPrefab;
    int ExternalControlStartIndex = 0;
    ObjectHandle HighlightDefault;
    ObjectHandle BubbleTemplateDefault;
    CharacterLayout CharacterLayoutDefault = CharacterLayout::StarCat;
    std::vector<DialogSequence*> completeByProxySequences;
    /// A player whose statistic has reached this needs no telling: the run finishes at once.
    StatValuePair maxAllowedStatToTrigger;
    /// A feature's first lesson on the map. Between two levels the player gets one such lesson at most.
    bool introducesFeature = false;
    std::vector<DialogElement> Elements;
    /// Goes back to `repeatStartIndex` after the last element, until the player makes a swap.
    bool repeatElements = false;
    int repeatStartIndex = 0;

    /// Not raised by an abort.
    Engine::Event<> OnFinished;

protected:
    virtual void OnBeginSequence() {}
    virtual void OnEndSequence() {}

private:
    void StartExtraScript();
    bool HasReachedStatCap() const;
    void RestoreProgress();
    void StoreProgress() const;
    /// Unless an earlier run came further.
    void StoreReached(int index) const;
    void TransitionComplete();
    /// Lets in the light while the last bubble leaves, if there is play to see or the next element wants no dark.
    void LightenForNext(bool isPlaySeen) const;
    /// From that index on. Null if all that is left passes at once.
    const DialogElement* FirstLasting(int index) const;
    /// What the player sees after the last bubble, be it in this lesson or in one that takes over at once.
    const DialogElement* NextElement() const;
    /// The current index, or the one where a repeated sequence goes on.
    int IndexToShow() const;
    void ShowElement(const DialogElement& element);
    void HandleSwapSuccessful(View::ViewCell* first, View::ViewCell* second);
    /// Takes back all that the run has put on the screen and the board.
    void TearDown();
    void LeaveTutorialMode();

    void Unlock(const DialogElement& element);
    void GrantRewards(const DialogElement& element) const;
    bool HasPaid(int index) const;
    void GrantIngredients(const RecipeDescription& recipe, int crafts) const;
    void PrepareBoard(const DialogElement& element);
    void UnlockCellSwaps();
    void LiftObjects(const DialogElement& element);
    /// The lifted object that the player has just tapped. False if there is none.
    ObjectHandle TappedObject() const;
    /// Unless the sequence has moved on by then.
    void OnNextFrame(std::function<void()> action);
    void ShowRecipeAward();

    bool isRunning = false;
    /// Counts every move of every run, so that work for an element can tell that it comes too late.
    int step = 0;
    int sceneLoadedAtStep = -1;
    int shownAtStep = -1;
    int currentIndex = -1;
    int highestCompletedIndex = -1;
    bool forceFinish = false;
    Engine::Handle<DialogBubble> currentDialog;
    std::shared_ptr<BaseFUEAdvancementTrigger> advancementTrigger;
    ObjectHandle extraScriptObject;
    Engine::Handle<DialogSequenceController> externalController;
    std::vector<ObjectHandle> whitelistedObjects;
    /// What the last bubble spoke of, if that is where it was tapped away.
    ObjectHandle lastTapped;
    /// Only those that allowed swaps before.
    std::vector<Engine::Handle<View::ViewCell>> lockedCells;
    RecipeDescription* unlockedRecipe = nullptr;
    Events::FUEEventTriggered metricsData;
    /// When the current element appeared.
    std::optional<Engine::DateTime> startTime;
};

} // namespace Tessarine

#pragma once

#include "engine/core/Handle.h"
#include "engine/core/Math.h"
#include "engine/reflect/Fields.h"

#include <string>
#include <vector>

namespace Engine {
class SceneObject;
class Sprite;
} // namespace Engine

namespace Tessarine {

class BoostDescription;
class CharmDescription;
class CounterDescription;
class DialogSequence;
class InventoryItem;
class RecipeDescription;
class UnlockableInventoryItem;

/// What moves a sequence past an element. The classes in triggers/ say which parameters each takes.
enum class AdvancementTrigger {
    Tap,
    Match,
    ExternallyControlled,
    WhitelistedButtonPress,
    ConstellationsOpened,
    ConstellationsClosed,
    CloudPickedUp,
    CloudDropped,
    SceneLoaded,
    MapNodeClicked,
    BoostTapped,
    ActiveBoostUsed,
    TimeDelay,
    ResumeInsteadOfRestart,
    SkipToIndexWhenConnectedToFB,
    SkipToEndOfSequence,
    SkipToWhenEggIsWaiting,
    CraftingOpened,
    CraftingClosed,
    SetFreeHurryOffer,
    SkipToIndexWhenAlreadyCrafting,
    SkipToIndexIfPowerInInventory,
    SkipToIndexIfCraftComplete,
    FinishInsteadOfRestartTrigger,
    SkipToIndexIfPowerUnlocked,
    SkipToIndexIfFeatureUnlocked,
    SetLiveHubOpeningTab,
    SkipToIndexIfInLevel,
    FueAdvanceOnEvent,
    CenterBoostWheelOnBoost,
    SkipToIndexWhenTooYoung,
};

/// How the screen behind a bubble is covered. The board reads the finger by itself, whatever covers it.
enum class InputBlockerType { Transparent, Dark, DarkExceptBoard, DarkExceptMap };

/// One step of a tutorial: a speech bubble, and the highlights, unlocks and rewards that go with it.
///
/// Assets write a plain remark, which is tapped away, as the name of the speaker's face alone.
struct DialogElement {
    using Template = Engine::Handle<Engine::SceneObject>;
    /// A board cell, by grid column and row.
    using CellPosition = glm::ivec2;

    /// The side that the bubble comes from or leaves to.
    enum class TransitionType { None, Left, Right };
    enum class CharacterLayout { None, StarCat, StormCrow, CharmLlama, SurpriseChicken };

    struct RewardInfo {
        static void Describe(Engine::Fields<RewardInfo>& fields);

        InventoryItem* item = nullptr;
        int quantity = 0;
    };

    /// The input of the map that is ignored while the element is current.
    struct MapInputDisabler {
        static void Describe(Engine::Fields<MapInputDisabler>& fields);

        bool MapSwipe = true;
        bool MapTap = true;
        bool HudButtons = true;
    };

    static void Describe(Engine::Fields<DialogElement>& fields);
    static DialogElement FromJson(const Engine::Json& json, Engine::ReadContext& context);

    bool AdvancesOnTap() const { return triggerToAdvance == AdvancementTrigger::Tap; }
    /// It only decides what comes next, before the player can see anything of it.
    bool PassesAtOnce() const;
    /// The player's deed sets the board in motion.
    bool EndsInPlay() const;

    /// A note for authors. The player reads the string whose id is the sequence's name and the element's index.
    std::string Text;
    /// Shown in place of the text.
    std::vector<CharmDescription*> charmSpeech;
    Template BubbleTemplateOverride;
    AdvancementTrigger triggerToAdvance = AdvancementTrigger::Tap;
    std::vector<std::string> triggerParams;
    InputBlockerType blockerType = InputBlockerType::DarkExceptBoard;
    MapInputDisabler mapInputDisabler;

    TransitionType IntroTransition = TransitionType::Right;
    TransitionType OutroTransition = TransitionType::Left;
    /// A note for authors.
    Engine::Sprite* CharacterSprite = nullptr;
    /// Its name also chooses the voice.
    Engine::Sprite* CharacterFace = nullptr;
    CharacterLayout CharacterLayoutOverride = CharacterLayout::None;
    bool DontShowDialog = false;
    /// Seconds; only with an intro transition.
    float waitToShow = 0;
    float DialogXOffset = 0;
    float DialogYOffset = 0;

    bool ActivateChickenBadge = false;
    bool ActivateEmojiBadge = false;
    bool ActivateDailyBadge = false;
    bool ActivateQuestionBadge = false;
    bool ActivateChallengeBadge = false;

    std::vector<UnlockableInventoryItem*> HaloGemsToUnlock;
    std::vector<DialogSequence*> FUEEventsToUnlock;
    std::vector<RecipeDescription*> RecipesToUnlock;
    std::vector<BoostDescription*> BoostsToUnlock;
    std::vector<CounterDescription*> CountersToIncrement;
    /// Granted only when the element is reached for the first time.
    std::vector<RewardInfo> ItemRewards;
    /// Stands in for `RecipesToUnlock`, when that is empty, as the recipe whose ingredients are granted.
    RecipeDescription* RecipeToGrantIngredients = nullptr;
    /// For this many crafts.
    int GrantBoostIngredients = 0;

    Template HighlightOverride;
    std::vector<CellPosition> HighlightCells;
    /// Unless it is empty, only these cells can be swapped.
    std::vector<CellPosition> WhitelistCells;
    /// The objects that are lifted above the overlay.
    std::vector<std::string> WhitelistObjectNames;
    bool PreservePositionWhitelistItems = false;

    Template ArrowPrefab;
    std::string ArrowTargetNameIfNotCell;
    CellPosition ArrowCellTarget{};
    Engine::Vec3 ArrowOffset{};
    Engine::Vec3 ArrowRotation{};
};

} // namespace Tessarine

#pragma once

#include "features/charms/CharmDescription.h"
#include "features/rewards/screens/prizes/StampProgressWidget.h"

namespace Tessarine {

class CharacterMoodController;
class CharmWidget;
class EggPrizeDialog;
class GiftboxController;
class QuestionDescription;
class QuestionOfTheDayLiveHubWidget;
class RewardEgg;
class SpeechBubbleController;
class SurpriseLootTableDescription;

/// The stamp card of the answers.
class QuestionOfTheDayProgressWidget : public StampProgressWidget {
public:
    static void Describe(Engine::Fields<QuestionOfTheDayProgressWidget>& fields);

    int GetUnlockedCount() const override;
    int GetStampsRequired() const override;

private:
    Engine::Handle<QuestionOfTheDayLiveHubWidget> questionWidget;
};

/// The page of the day's question: the llama asks, the player answers with one charm, and the stamps lead to a prize.
///
/// An answer's stamps and a card's prize are saved at once. What follows on the screen only shows them.
class QuestionOfTheDayLiveHubWidget : public Engine::Component {
public:
    enum class QuestionWidgetViewState { None, QuestionReady, Answered, PrizeReady, PrizeClaimed };

    static void Describe(Engine::Fields<QuestionOfTheDayLiveHubWidget>& fields);

    static bool AlreadyAnsweredToday();

    /// Null on a day without one.
    static const QuestionDescription* GetCurrentQuestion();

    void Reset();
    void Refresh(bool refreshStampCard);

    bool IsInState(QuestionWidgetViewState wanted) const { return state == wanted; }
    bool IsQuestionReady() const { return IsInState(QuestionWidgetViewState::QuestionReady); }
    bool IsPrizeReady() const { return IsInState(QuestionWidgetViewState::PrizeReady); }
    bool IsAnswerVisible() const { return static_cast<bool>(charmWidget); }

    /// The saved stamps, less those that are still on their way to the card.
    int StampsShown() const;

    void AssignLootTable(const SurpriseLootTableDescription* table) { lootTable = table; }
    void SetLlamaReaction(CharmMoodType mood);

    void HandleAnswerClick();

    /// Only the day's first answer counts, and of it only the first charm.
    void HandleAnswerSubmitted(const std::vector<const CharmDescription*>& charms);
    void HandleCollectPrizeClick();

private:
    void OnFirstRun() override;

    void SetState(QuestionWidgetViewState newState);
    void ResetAnswerState();
    bool IsPrizeDue() const;
    void ShowLocked();
    void ShowState();
    void UpdateStampCard() { stampWidget->Refresh(); }

    void OnKeyboardSubmit(const std::vector<std::string>& keys);
    void OnKeyboardCancel() { Reset(); }
    Engine::Routine ShowAnswer(const CharmDescription* charm, bool secretAnswerFound);
    void StopShowingAnswer();
    void AddCharmAnswer(const CharmDescription& charm);
    void ClearCharmAnswer();
    void AddStamp();
    void ShowAnswerReaction(bool secretAnswerFound, const CharmDescription& charm);

    void HandleOnStampCollectionComplete();
    void HandleStampCollectionReset() { Refresh(false); }
    void SelectAndShowReward(const SurpriseLootTableDescription& table);
    void HandleOnPrizeDialogClosed(EggPrizeDialog& dialog);
    void HandleOnTimerComplete();
    void FollowRecord();

    Engine::Handle<Engine::Label> lockedTextField;
    ObjectHandle lockedDescriptionGO;

    /// Despite its name, it shows while the feature is locked.
    ObjectHandle unlockedDescriptionGO;
    ObjectHandle unlockedAreaGO;
    ObjectHandle questionAreaGO;

    ObjectHandle questionTitleGO;
    Engine::Handle<Engine::Label> questionText;
    ObjectHandle answerButtonGO;
    ObjectHandle answerGO;
    ObjectHandle answerInset;
    ObjectHandle answerDisplay;
    ObjectHandle timerGO;
    ObjectHandle prizeGO;

    ObjectHandle llamaContainer;
    Engine::Handle<CharacterMoodController> moodController;
    Engine::Handle<SpeechBubbleController> speechBubbleController;
    std::string answerGivenSpeechKey;
    std::string secretAnswerGivenSpeechKey;
    std::string prizeEarnedSpeechKey;

    Engine::Handle<QuestionOfTheDayProgressWidget> stampWidget;
    Engine::Handle<GiftboxController> giftboxController;
    ObjectHandle keyboardPrefab;
    ObjectHandle charmPrefab;
    ObjectHandle prizeDialogPrefab;
    Engine::Handle<RewardEgg> rewardEggPrefab;

    /// Null while no campaign has prizes. The stamps then wait.
    const SurpriseLootTableDescription* lootTable = nullptr;
    QuestionWidgetViewState state = QuestionWidgetViewState::None;
    Engine::Handle<CharmWidget> charmWidget;
    Engine::RoutineHandle answerRoutine;
    int stampsOnTheirWay = 0;

    /// From the tap on Collect until the egg dialog has closed.
    bool isCollecting = false;
};

} // namespace Tessarine

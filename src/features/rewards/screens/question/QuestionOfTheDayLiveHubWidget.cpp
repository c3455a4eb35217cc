/*
 * Runs the page from question to prize as a small state machine. An answer is saved first and then
 * played out by a routine that puts its stamps on the card one by one, while stampsOnTheirWay
 * holds back those not yet shown. SetState records the state and sets the gift box; Refresh
 * corrects the state against the saved record and switches the page's parts. Collecting a full
 * card stores the chosen prize and resets the stamps in one save, then opens the egg dialog, whose
 * closing returns the page to its normal state.
 */
#include "features/rewards/screens/question/QuestionOfTheDayLiveHubWidget.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/localization/ILocalizer.h"
#include "audio/AudioRTPCList.h"
#include "features/charms/CharmList.h"
#include "features/charms/CharmWidget.h"
#include "features/charms/screens/keyboard/CharmKeyboard.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "features/rewards/daily/QuestionOfTheDayManager.h"
#include "features/rewards/loot/SurpriseLootTableDescription.h"
#include "features/rewards/screens/DailyFeatures.h"
#include "features/rewards/screens/prizes/EggPrizeDialog.h"
#include "features/rewards/screens/prizes/GiftboxController.h"
#include "features/rewards/screens/question/CharacterMoodController.h"
#include "features/rewards/screens/question/SpeechBubbleController.h"
#include "profile/save/SaveTogether.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"

#include <algorithm>

namespace Tessarine {

using Page = QuestionOfTheDayLiveHubWidget;
using enum Page::QuestionWidgetViewState;

namespace {

constexpr int STAMPS_FOR_ANSWER = 1;
constexpr int STAMPS_FOR_PREFERRED_ANSWER = 2;

constexpr float SECONDS_BEFORE_STAMP = 0.5f;
constexpr float BEAT_SECONDS = 0.2f;
constexpr float SECONDS_AFTER_SPEECH = 3.5f;

QuestionOfTheDayManager& Manager()
{
    return *QuestionOfTheDayManager::Instance();
}

const QuestionScheduleDescription& Schedule()
{
    return QuestionOfTheDayManager::QuestionSchedule();
}

} // namespace

void QuestionOfTheDayProgressWidget::Describe(Engine::Fields<QuestionOfTheDayProgressWidget>& fields)
{
    fields.Base<StampProgressWidget>();
    fields.Add("questionWidget", &QuestionOfTheDayProgressWidget::questionWidget);
}

int QuestionOfTheDayProgressWidget::GetUnlockedCount() const
{
    // This is the count on the screen, not the saved one, so the card's fullness and its next
    // empty cell keep pace with the animation.
    return questionWidget->StampsShown();
}

int QuestionOfTheDayProgressWidget::GetStampsRequired() const
{
    // The server can tune the number, and a card without stamps would pay for ever.
    return std::max(1, Schedule().stampsForPrize);
}

void Page::Describe(Engine::Fields<Page>& fields)
{
    fields.Add("lockedTextField", &Page::lockedTextField);
    fields.Add("lockedDescriptionGO", &Page::lockedDescriptionGO);
    fields.Add("unlockedDescriptionGO", &Page::unlockedDescriptionGO);
    fields.Add("unlockedAreaGO", &Page::unlockedAreaGO);
    fields.Add("questionAreaGO", &Page::questionAreaGO);
    fields.Add("questionTitleGO", &Page::questionTitleGO);
    fields.Add("questionText", &Page::questionText);
    fields.Add("answerButtonGO", &Page::answerButtonGO);
    fields.Add("answerGO", &Page::answerGO);
    fields.Add("answerInset", &Page::answerInset);
    fields.Add("answerDisplay", &Page::answerDisplay);
    fields.Add("timerGO", &Page::timerGO);
    fields.Add("prizeGO", &Page::prizeGO);
    fields.Add("llamaContainer", &Page::llamaContainer);
    fields.Add("moodController", &Page::moodController);
    fields.Add("speechBubbleController", &Page::speechBubbleController);
    fields.Add("answerGivenSpeechKey", &Page::answerGivenSpeechKey);
    fields.Add("secretAnswerGivenSpeechKey", &Page::secretAnswerGivenSpeechKey);
    fields.Add("prizeEarnedSpeechKey", &Page::prizeEarnedSpeechKey);
    fields.Add("stampWidget", &Page::stampWidget);
    fields.Add("giftboxController", &Page::giftboxController);
    fields.Add("keyboardPrefab", &Page::keyboardPrefab);
    fields.Add("charmPrefab", &Page::charmPrefab);
    fields.Add("prizeDialogPrefab", &Page::prizeDialogPrefab);
    fields.Add("rewardEggPrefab", &Page::rewardEggPrefab);
    fields.Method("HandleAnswerClick", &Page::HandleAnswerClick);
    fields.Method("HandleCollectPrizeClick", &Page::HandleCollectPrizeClick);
}

bool Page::AlreadyAnsweredToday()
{
    return Manager().HasAnsweredQuestionToday();
}

const QuestionDescription* Page::GetCurrentQuestion()
{
    return Manager().GetCurrentQuestion();
}

int Page::StampsShown() const
{
    // With 5 saved and 2 on their way, the card shows 3. The max keeps the result at zero or above
    // if the saved count drops meanwhile: 0 saved and 2 on their way gives 2 - 2 = 0.
    return std::max(Manager().GetStampProgress(), stampsOnTheirWay) - stampsOnTheirWay;
}

void Page::OnFirstRun()
{
    DailyFeatures::UnlockIfEarned(ConstellationUnlockables::QuestionOfTheDayFeatureUnlock(),
                                  Schedule().unlockAfterLevel);
    QuestionOfTheDayManager::OnTimerComplete().Add(this, &Page::HandleOnTimerComplete);
    QuestionOfTheDayManager::OnPrizeReady().Add(this, &Page::HandleOnStampCollectionComplete);
    QuestionOfTheDayManager::OnStampsReset().Add(this, &Page::HandleStampCollectionReset);
    App::EventManager().RegisterListenerForEvent<Events::NetworkDataLoaded>(this, [this](auto&) { FollowRecord(); });
    giftboxController->LoadContent();
    Reset();
    Refresh(true);
}

void Page::HandleOnTimerComplete()
{
    // The old routine has to end before the reset, or it would go on to stamp and speak for an
    // answer that is no longer on the page. No stamps are lost, since they were saved when the
    // answer was given.
    StopShowingAnswer();
    ClearCharmAnswer();
    Reset();
    Refresh(true);
}

/// The cloud may have brought an answer, or a card that was collected elsewhere.
void Page::FollowRecord()
{
    // Refresh can enter PrizeReady but does not leave it, so a prize that is no longer due has to
    // be dropped here first.
    if (IsPrizeReady() && !IsPrizeDue()) {
        ResetAnswerState();
    }
    Refresh(true);
}

void Page::Reset()
{
    // The table comes first because IsPrizeDue depends on it. The state set next leaves out a
    // waiting prize; a later Refresh brings it back.
    AssignLootTable(Manager().GetPrizeTable());
    ResetAnswerState();
    SetLlamaReaction(CharmMoodType::Neutral);
    answerDisplay->SetActive(false);
}

void Page::ResetAnswerState()
{
    SetState(AlreadyAnsweredToday() ? Answered : QuestionReady);
}

void Page::SetState(QuestionWidgetViewState newState)
{
    state = newState;
    if (charmWidget) {
        charmWidget->SendCharmToAudioAux(true);
    }
    giftboxController->SetState(IsPrizeReady() ? GiftboxState::ReadyToCollect : GiftboxState::IdleClosed);
}

void Page::SetLlamaReaction(CharmMoodType mood)
{
    moodController->PlayMood(mood, true);
}

bool Page::IsPrizeDue() const
{
    // A pending reward is a prize already chosen but not yet handed out, so it is due even on an
    // empty card. While one is being collected, nothing is due, which blocks a second tap and
    // keeps Refresh from offering the prize again.
    return lootTable && !isCollecting && (lootTable->HasPendingReward() || stampWidget->IsFull());
}

void Page::Refresh(bool refreshStampCard)
{
    const bool isUnlocked = DailyFeatures::IsQuestionUnlocked();
    lockedDescriptionGO->SetActive(!isUnlocked);
    unlockedDescriptionGO->SetActive(!isUnlocked);
    unlockedAreaGO->SetActive(isUnlocked);
    questionAreaGO->SetActive(isUnlocked);
    llamaContainer->SetActive(isUnlocked);
    if (!isUnlocked) {
        ShowLocked();
        return;
    }
    // The prize goes before the answer, so a full card shows its prize even if today's question is
    // answered. The second branch catches an answer that reached the record without passing
    // through this page, such as one from loaded network data.
    if (IsPrizeDue() && !IsPrizeReady()) {
        SetState(PrizeReady);
        speechBubbleController->ShowSpeechBubble(prizeEarnedSpeechKey);
    } else if (!IsPrizeReady() && !IsInState(Answered) && AlreadyAnsweredToday()) {
        SetState(Answered);
    }
    ShowState();
    if (refreshStampCard) {
        UpdateStampCard();
    }
}

void Page::ShowLocked()
{
    const Replacements replacements{
        {ILocalizer::COUNT, std::to_string(Schedule().stampsForPrize)},
        {ILocalizer::LEVELNUMBER, std::to_string(Schedule().unlockAfterLevel + 1LL)},
    };
    App::Localizer().UpdateTextWithLocalizedString(*lockedTextField, "QuestionOfTheDayLiveHubLocked", replacements);
}

void Page::ShowState()
{
    const QuestionDescription* question = GetCurrentQuestion();
    const bool isAsking = question && IsQuestionReady();
    ShowOrHideInMotion(questionTitleGO, isAsking);
    ShowOrHideInMotion(questionText, isAsking);
    questionText->SetText(question ? question->Question() : "");
    ShowOrHideInMotion(answerButtonGO, isAsking);
    // The answer area stays up after answering only while a charm widget exists. On a page opened
    // after the answer was given there is none, so the area is hidden.
    ShowOrHideInMotion(answerGO, isAsking || (IsAnswerVisible() && IsInState(Answered)));
    ShowOrHideInMotion(answerDisplay, IsInState(Answered));
    ShowOrHideInMotion(answerInset, !IsPrizeReady());
    ShowOrHideInMotion(prizeGO, IsPrizeReady());
    // The timer fills the gap when there is nothing to ask and nothing to collect.
    ShowOrHideInMotion(timerGO, !IsPrizeReady() && (!question || AlreadyAnsweredToday()));
}

void Page::HandleAnswerClick()
{
    const auto keyboard = DialogManager::Instance()->ShowDialog<CharmKeyboard>(keyboardPrefab);
    // The callbacks hold a handle and test it, as the page may be gone by the time the keyboard
    // closes.
    const Engine::Handle<Page> page = this;
    keyboard->SetInputLimit(1);
    keyboard->SetKeyboardClosedCallback([page](const auto& keys) {
        if (page) {
            page->OnKeyboardSubmit(keys);
        }
    });
    keyboard->SetKeyboardCancelCallback([page](const auto&) {
        if (page) {
            page->OnKeyboardCancel();
        }
    });
}

void Page::OnKeyboardSubmit(const std::vector<std::string>& keys)
{
    std::vector<const CharmDescription*> charms;
    std::ranges::transform(keys, std::back_inserter(charms), CharmList::GetCharmDescription);
    HandleAnswerSubmitted(charms);
}

void Page::HandleAnswerSubmitted(const std::vector<const CharmDescription*>& charms)
{
    const QuestionDescription* question = GetCurrentQuestion();
    // The day may have changed, or an answer may have arrived, while the keyboard was open, so
    // both are checked again before anything is saved.
    if (!question || AlreadyAnsweredToday() || charms.empty() || !charms.front()) {
        return;
    }
    const bool secretAnswerFound = std::ranges::count(question->PreferredAnswers, charms.front()) > 0;
    // This has to be set before the save raises the stamp count, or the card could show the new
    // stamps too early. With 4 saved and a preferred answer, the record goes to 6 while the card
    // stays at 4.
    stampsOnTheirWay = secretAnswerFound ? STAMPS_FOR_PREFERRED_ANSWER : STAMPS_FOR_ANSWER;
    Persistence::SaveTogether([this] {
        Manager().SetQuestionAnswered();
        Manager().AddStamp(stampsOnTheirWay);
    });
    answerRoutine = StartRoutine(ShowAnswer(charms.front(), secretAnswerFound));
}

Engine::Routine Page::ShowAnswer(const CharmDescription* charm, bool secretAnswerFound)
{
    // The answer is already saved, so this moves the page to Answered before the charm appears.
    ResetAnswerState();
    AddCharmAnswer(*charm);
    co_await Engine::Seconds(SECONDS_BEFORE_STAMP);

    AddStamp();
    if (secretAnswerFound) {
        co_await Engine::Seconds(BEAT_SECONDS);
        AddStamp();
    }
    ShowAnswerReaction(secretAnswerFound, *charm);
    co_await Engine::Seconds(BEAT_SECONDS);

    Refresh(true);
    const std::string answerKey = secretAnswerFound ? secretAnswerGivenSpeechKey : answerGivenSpeechKey;
    // AddStamp may have made the prize ready without a word, so the prize line is spoken here in
    // place of the answer line. Without a prize key, the answer line is used.
    speechBubbleController->ShowSpeechBubble(IsPrizeReady() && !prizeEarnedSpeechKey.empty() ? prizeEarnedSpeechKey
                                                                                             : answerKey);
    co_await Engine::Seconds(SECONDS_AFTER_SPEECH);
    Refresh(true);
}

void Page::StopShowingAnswer()
{
    answerRoutine.Stop();
    // A stopped routine no longer counts this down, and what remained would keep StampsShown too
    // low.
    stampsOnTheirWay = 0;
}

void Page::AddCharmAnswer(const CharmDescription& charm)
{
    ClearCharmAnswer();
    answerDisplay->SetActive(true);
    charmWidget = CharmWidget::CreateCharmWidget(charmPrefab, &charm, answerDisplay);
    charmWidget->SetCharmAudioAux(Kestro::Audio::AudioCharmsAuxSends::CHARMS_AUX_QOTD);
    // ShowAnswer set the state before this widget existed, so SetState could not do this for it.
    charmWidget->SendCharmToAudioAux(true);
    Refresh(false);
}

void Page::ClearCharmAnswer()
{
    // The member is emptied before the widget is destroyed, so IsAnswerVisible is false at once
    // and a second call does nothing.
    if (const auto shown = std::exchange(charmWidget, {})) {
        Destroy(shown->Owner());
    }
}

void Page::AddStamp()
{
    // The cell is picked by the count shown, so it has to be stamped before the count moves on.
    // With 3 shown, cell 3 bounces and then 4 are shown.
    stampWidget->UnlockNextStamp();
    --stampsOnTheirWay;
    HandleOnStampCollectionComplete();
}

void Page::ShowAnswerReaction(bool secretAnswerFound, const CharmDescription& charm)
{
    // This asks the manager's saved count, not the card's. A charm without a reaction of its own
    // makes the llama happy.
    if (secretAnswerFound || Manager().IsStampGoalComplete()) {
        SetLlamaReaction(CharmMoodType::Celebration);
    } else {
        SetLlamaReaction(charm.llamaReaction == CharmMoodType::None ? CharmMoodType::Happy : charm.llamaReaction);
    }
}

void Page::HandleOnStampCollectionComplete()
{
    // The manager's count is ahead of the card's.
    if (IsPrizeDue()) {
        // Both the manager's event and AddStamp lead here; with stamps still on their way the card
        // may not be full yet, and the call then does nothing. Setting the state before Refresh
        // skips the speech there, which leaves it to ShowAnswer.
        SetState(PrizeReady);
        Refresh(true);
    }
}

void Page::HandleCollectPrizeClick()
{
    if (!IsPrizeDue()) {
        return;
    }
    isCollecting = true;
    // This also releases stamps still on their way, so the clearing below starts from the full
    // saved count.
    StopShowingAnswer();
    ClearCharmAnswer();
    SetState(PrizeClaimed);
    SetLlamaReaction(CharmMoodType::Celebration);
    // A pending reward was paid for by an earlier card, so it is handed out without taking stamps
    // again. Otherwise the removal has to start before the reset, while the count still tells how
    // many stamps to take off. Choosing the prize and resetting the card share one save, so that
    // neither is stored alone.
    if (!lootTable->HasPendingReward()) {
        stampWidget->ClearAllStampsVisually();
        Persistence::SaveTogether([this] {
            lootTable->SetPendingReward(*lootTable->ChooseRewardFromAvailableLoot(true));
            Manager().ResetStampProgress();
        });
    }
    // Refreshing the card here would clear it at once and spoil the removal one by one.
    Refresh(false);
    // The table is captured because a Reset during the wait may assign another, and the pending
    // reward belongs to this one.
    CallAfter(BEAT_SECONDS, [this, table = lootTable] { SelectAndShowReward(*table); });
}

void Page::SelectAndShowReward(const SurpriseLootTableDescription& table)
{
    const auto dialog = EggPrizeDialog::Show(prizeDialogPrefab, table, rewardEggPrefab, false);
    dialog->OnClosed.Add(this, &Page::HandleOnPrizeDialogClosed);
    dialog->GrantPrize("QuestionOfTheDay");
}

void Page::HandleOnPrizeDialogClosed(EggPrizeDialog& /*dialog*/)
{
    // This has to come before Refresh, or a further prize that is due would not be offered.
    isCollecting = false;
    SetLlamaReaction(CharmMoodType::Neutral);
    ResetAnswerState();
    Refresh(true);
}

} // namespace Tessarine

/*
 * Decides when the daily hub's pages show a badge and when their navigation buttons are locked.
 * The shared base class listens for the events that concern every page, and each badge checker
 * adds its own on top. Any of these leads to RefreshController, while CheckBadge works out the
 * answer afresh from the managers and keeps no state of its own.
 */
#include "features/rewards/screens/hub/DailyCheckers.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "features/rewards/chicken/SurpriseChickenManager.h"
#include "features/rewards/daily/DailyChallengesManager.h"
#include "features/rewards/daily/DailyTimer.h"
#include "features/rewards/daily/QuestionOfTheDayManager.h"
#include "features/rewards/screens/DailyFeatures.h"
#include "features/rewards/screens/prizes/EggPrizeDialog.h"
#include "tutorial/FUEHelper.h"
#include "tutorial/TutorialEvents.h"

namespace Tessarine {

void DailyFeatureBadgeChecker::OnFirstRun()
{
    IEventManager& events = App::EventManager();
    Inventory().OnInventoryItemUnlocked.Add(this, [this](auto) { RefreshController(); });
    events.RegisterListenerForEvent<Events::EggPrizeGranted>(this, [this](auto&) { RefreshController(); });
    events.RegisterListenerForEvent<Events::NetworkDataLoaded>(this, [this](auto&) { RefreshController(); });
    // The lesson still counts as showing while this event is sent.
    events.RegisterListenerForEvent<Events::DialogSequenceEnded>(
        this, [this](auto&) { CallAfter(0, [this] { RefreshController(); }); });
    // Sets the first state, as none of the events need have come yet.
    RefreshController();
}

void SurpriseChickenLiveHubBadgeChecker::OnFirstRun()
{
    // The base class must run too, or the shared events would no longer refresh this badge.
    DailyFeatureBadgeChecker::OnFirstRun();
    App::EventManager().RegisterListenerForEvent<Events::SurpriseChickenFreeTreatsUpdated>(
        this, [this](auto&) { RefreshController(); });
}

bool SurpriseChickenLiveHubBadgeChecker::CheckBadge() const
{
    // An egg whose prize is still unpaid keeps the badge up, even when the manager itself wants
    // none.
    return SurpriseChickenManager::Instance().WantsBadge() || DailyFeatures::IsEggWaiting();
}

void QuestionOfTheDayLiveHubBadgeChecker::OnFirstRun()
{
    DailyFeatureBadgeChecker::OnFirstRun();
    // An answer takes the badge away, and the end of the timer can bring it back.
    QuestionOfTheDayManager::Instance()->OnPlayerAnswered.Add(this, &LiveHubBadgeChecker::RefreshController);
    QuestionOfTheDayManager::OnTimerComplete().Add(this, &LiveHubBadgeChecker::RefreshController);
}

bool QuestionOfTheDayLiveHubBadgeChecker::CheckBadge() const
{
    const QuestionOfTheDayManager& questions = *QuestionOfTheDayManager::Instance();
    const bool isOpen = questions.GetCurrentQuestion() && !questions.HasAnsweredQuestionToday();
    // An activated lesson shows the badge even if the page is locked or the question is answered.
    return FUEHelper::Instance()->HasActivatedQuestion() || (DailyFeatures::IsQuestionUnlocked() && isOpen);
}

void DailyChallengeLiveHubBadgeChecker::OnFirstRun()
{
    DailyFeatureBadgeChecker::OnFirstRun();
    DailyTimer::OnTimerComplete().Add(this, &LiveHubBadgeChecker::RefreshController);
    DailyChallengesManager::OnResetPrize().Add(this, &LiveHubBadgeChecker::RefreshController);
}

bool DailyChallengeLiveHubBadgeChecker::CheckBadge() const
{
    using namespace DailyFeatures;
    const bool isOpen = TodaysLevel() && !HasWonTodaysLevel();
    // A won level alone does not clear the badge: with the challenge unlocked, level won and prize
    // uncollected, isOpen is false but the waiting prize keeps it on. Without a level for today,
    // only the prize or the lesson can.
    return FUEHelper::Instance()->HasActivatedChallenge() ||
           (IsChallengeUnlocked() && (isOpen || IsChallengePrizeWaiting()));
}

bool SurpriseChickenNavButtonLockChecker::IsLocked() const
{
    return SurpriseChickenManager::IsLocked();
}

bool QuestionOfTheDayNavButtonLockChecker::IsLocked() const
{
    return !DailyFeatures::IsQuestionUnlocked();
}

bool DailyChallengeNavButtonLockChecker::IsLocked() const
{
    return !DailyFeatures::IsChallengeUnlocked();
}

} // namespace Tessarine

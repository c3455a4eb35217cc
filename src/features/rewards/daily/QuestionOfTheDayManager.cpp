/*
 * Offers one question a day from dated campaigns and keeps the player's stamps towards a prize.
 * GetCurrentDayWithCheats supplies the date for choosing the question and campaign and for
 * recording and checking an answer, so these agree. Initialize must run first, as the answer day
 * and the stamps live in the saved record that it fetches. A change to the record is reported
 * through OnDataChanged before an event or OnPlayerAnswered follows.
 */
#include "features/rewards/daily/QuestionOfTheDayManager.h"

#include "content/meta/MetagameDescription.h"
#include "engine/time/Clock.h"
#include "features/rewards/daily/DailySchedule.h"
#include "features/rewards/daily/DailyTimer.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "profile/save/GamePersistableManager.h"

#include <ranges>

namespace Tessarine {

using Engine::DateTime;
using Manager = QuestionOfTheDayManager;

namespace {

Engine::Handle<Manager> questionManager;

} // namespace

void Manager::Describe(Engine::Fields<Manager>& fields)
{
    fields.Add("cheatAdvanceDays", &Manager::cheatAdvanceDays);
}

Engine::Handle<Manager> Manager::Instance()
{
    return questionManager;
}

Engine::Event<>& Manager::OnStampsReset()
{
    static Engine::Event<> event;
    return event;
}

Engine::Event<>& Manager::OnTimerComplete()
{
    static Engine::Event<> event;
    return event;
}

Engine::Event<>& Manager::OnPrizeReady()
{
    static Engine::Event<> event;
    return event;
}

QuestionScheduleDescription& Manager::QuestionSchedule()
{
    return *Metagame().Description().QuestionSchedule;
}

DateTime Manager::GetCampaignStart(const DailyChallengeCampaignStartDate& startDate)
{
    return DailySchedule::StartOf(startDate);
}

QuestionDescription* Manager::GetCurrentQuestionFromCampaign(const QuestionCampaignDescription& campaign,
                                                             DateTime campaignStart, DateTime now)
{
    if (!campaign.campaign) {
        return nullptr;
    }
    // The start date gives the first question. With three questions from 1 March, the 3rd has the
    // last one; on the 4th a looping campaign begins again and another gives null.
    return DailySchedule::ItemFor(now, campaign.campaign->QuestionDescriptions, campaignStart, campaign.loop);
}

Engine::TimeSpan Manager::GetTimeToExpiration()
{
    return DailyTimer::GetLocalTimeToTomorrow();
}

void Manager::Initialize(std::function<void()> onInitialized)
{
    questionManager = this;
    persistentData = Persistence::GamePersistableManager::GetPersistable<QuestionOfTheDayData>(this);
    DailyTimer::OnTimerComplete().Add(this, &Manager::HandleOnTimerComplete);
    if (onInitialized) {
        onInitialized();
    }
}

void Manager::OnNetworkDataLoaded(const Persistence::PersistableType&,
                                  const std::shared_ptr<Persistence::IPersistable>& newData)
{
    // Replaces the record from Initialize; the unchecked cast relies on the manager having asked
    // for this type alone.
    persistentData = std::static_pointer_cast<QuestionOfTheDayData>(newData);
}

DateTime Manager::GetCurrentDayWithCheats() const
{
    // A negative number of cheat days counts as none. The time of day is cut off so that dates can
    // be compared for equality.
    return Engine::Clock::LocalNow().AddDays(std::max(0, cheatAdvanceDays)).Date();
}

QuestionDescription* Manager::GetCurrentQuestion() const
{
    const DateTime today = GetCurrentDayWithCheats();
    // Later entries win, so the search runs from the back and stops at the first question found.
    for (const auto& campaign : QuestionSchedule().CampaignDescriptions | std::views::reverse) {
        if (auto* question = GetCurrentQuestionFromCampaign(campaign, GetCampaignStart(campaign.startDate), today)) {
            return question;
        }
    }
    return nullptr;
}

QuestionCampaignDescription Manager::GetCurrentCampaign() const
{
    for (const auto& campaign : QuestionSchedule().CampaignDescriptions | std::views::reverse) {
        if (IsValidCampaign(campaign)) {
            return campaign;
        }
    }
    return {};
}

SurpriseLootTableDescription* Manager::GetPrizeTable() const
{
    if (SurpriseLootTableDescription* table = GetCurrentCampaign().lootTable) {
        return table;
    }
    // On its start day a campaign has a question but does not yet pass IsValidCampaign, so this
    // second search goes by the question instead.
    for (const auto& campaign : QuestionSchedule().CampaignDescriptions | std::views::reverse) {
        if (GetCurrentQuestionFromCampaign(campaign, GetCampaignStart(campaign.startDate), GetCurrentDayWithCheats())) {
            return campaign.lootTable;
        }
    }
    return nullptr;
}

bool Manager::IsValidCampaign(const QuestionCampaignDescription& campaign) const
{
    const DateTime start = GetCampaignStart(campaign.startDate);
    const DateTime today = GetCurrentDayWithCheats();
    // Strictly later: a campaign starting on the 1st becomes valid on the 2nd. A looping one then
    // stays valid without end, even with no questions.
    return today > start && (campaign.loop || GetCurrentQuestionFromCampaign(campaign, start, today));
}

bool Manager::HasAnsweredQuestionToday() const
{
    return persistentData->GetLastDayAnswered() == GetCurrentDayWithCheats();
}

void Manager::SetQuestionAnswered()
{
    persistentData->SetLastAnswerDay(GetCurrentDayWithCheats());
    persistentData->OnDataChanged();
    OnPlayerAnswered();
}

void Manager::AddStamp(int amount)
{
    // A damaged record may hold any number.
    const std::int64_t sum = std::int64_t{std::max(0, GetStampProgress())} + amount;
    // The sum is 64 bits wide, so a full int plus 1 is capped instead of overflowing.
    persistentData->currentStampCount = static_cast<int>(std::min<std::int64_t>(sum, std::numeric_limits<int>::max()));
    persistentData->OnDataChanged();
    if (IsStampGoalComplete()) {
        // Raised at every addition that leaves the goal complete, not just the one that reaches
        // it.
        OnPrizeReady()();
    }
}

void Manager::ResetStampProgress()
{
    // The last answer day stays, so a new card does not open today's question again.
    persistentData->currentStampCount = 0;
    persistentData->OnDataChanged();
    OnStampsReset()();
}

} // namespace Tessarine

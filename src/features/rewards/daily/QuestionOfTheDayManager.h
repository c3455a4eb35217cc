#pragma once

#include "app/IInitialize.h"
#include "content/meta/QuestionDescription.h"
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "features/rewards/daily/DailyRecords.h"

namespace Tessarine {

/// Chooses the day's question, takes one answer a day, and counts the stamps that lead to a prize.
class QuestionOfTheDayManager : public Engine::Component, public Persistence::IPersistableConsumer, public IInitialize {
public:
    static void Describe(Engine::Fields<QuestionOfTheDayManager>& fields);

    /// False until start-up has reached it.
    static Engine::Handle<QuestionOfTheDayManager> Instance();
    static Engine::Event<>& OnStampsReset();
    /// A new day has begun.
    static Engine::Event<>& OnTimerComplete();
    /// Raised for every stamp at or beyond the goal.
    static Engine::Event<>& OnPrizeReady();

    static QuestionScheduleDescription& QuestionSchedule();
    static Engine::DateTime GetCampaignStart(const DailyChallengeCampaignStartDate& startDate);
    static QuestionDescription* GetCurrentQuestionFromCampaign(const QuestionCampaignDescription& campaign,
                                                               Engine::DateTime campaignStart, Engine::DateTime now);
    static Engine::TimeSpan GetTimeToExpiration();

    void Initialize(std::function<void()> onInitialized) override;
    void OnNetworkDataLoaded(const Persistence::PersistableType& type,
                             const std::shared_ptr<Persistence::IPersistable>& newData) override;

    Engine::DateTime GetCurrentDayWithCheats() const;
    /// Null on a day for which no campaign has a question.
    QuestionDescription* GetCurrentQuestion() const;
    /// The campaign whose table pays the prize; an empty one when none is valid.
    QuestionCampaignDescription GetCurrentCampaign() const;
    /// That campaign's table, or else that of the campaign which asks today's question; null without either.
    SurpriseLootTableDescription* GetPrizeTable() const;

    /// A campaign asks its first question on its start date, but is valid only from the day after.
    bool IsValidCampaign(const QuestionCampaignDescription& campaign) const;

    bool HasAnsweredQuestionToday() const;
    void SetQuestionAnswered();

    void AddStamp(int amount);
    int GetStampProgress() const { return persistentData->currentStampCount; }
    bool IsStampGoalComplete() const { return GetStampProgress() >= QuestionSchedule().stampsForPrize; }
    void ResetStampProgress();

    Engine::Event<> OnPlayerAnswered;

private:
    void HandleOnTimerComplete() { OnTimerComplete()(); }

    int cheatAdvanceDays = 0;
    std::shared_ptr<QuestionOfTheDayData> persistentData;
};

} // namespace Tessarine

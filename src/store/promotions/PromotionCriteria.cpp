/*
 * Decides whether a promotion may run and in which levels it acts. Activation criteria look at the
 * player's progress or at server dates, and a level criterion looks at the wins already recorded
 * for the event. The event's name ties these together, as part of the tunables' keys and as the
 * key of the wins. The timer reads the same end date as the activation check, so countdown and
 * activation agree.
 */
#include "store/promotions/PromotionCriteria.h"

#include "app/App.h"
#include "app/IPlayer.h"
#include "app/events/EventManager.h"
#include "engine/time/Clock.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "store/StoreEvents.h"

namespace Tessarine {

using Engine::DateTime;

void LevelRangeActivationCriterion::LevelRange::Describe(Engine::Fields<LevelRange>& fields)
{
    fields.Add("range", &LevelRange::range);
    fields.Add("value1", &LevelRange::value1);
    fields.Add("value2", &LevelRange::value2);
}

bool LevelRangeActivationCriterion::LevelRange::Contains(int level) const
{
    switch (range) {
    case RangeOperator::BeforeLevel:
        return level < value1;
    case RangeOperator::AfterLevel:
        return level >= value1;
    case RangeOperator::BetweenLevels:
        // The two values may come in either order: 20 and 10 hold levels 10 to 19, just as 10 and
        // 20 do.
        return std::min(value1, value2) <= level && level < std::max(value1, value2);
    }
    return false;
}

void LevelRangeActivationCriterion::Describe(Engine::Fields<LevelRangeActivationCriterion>& fields)
{
    fields.Add("levelRange", &LevelRangeActivationCriterion::levelRange);
}

bool LevelRangeActivationCriterion::IsMet(const std::string& /*eventName*/) const
{
    if (!App::Instance().HasLocalPlayer()) {
        return false;
    }
    const Meta::IMetagame& metagame = Metagame();
    // This is the last level completed, not the one to play next: AfterLevel with 20 is met as
    // soon as level 20 is won.
    return levelRange.Contains(metagame.GetHighestLevelCompleted(metagame.MainCampaign()));
}

void ServerSettingActivationCriterion::Describe(Engine::Fields<ServerSettingActivationCriterion>& fields)
{
    fields.Add("eventStartPrefix", &ServerSettingActivationCriterion::eventStartPrefix);
    fields.Add("eventEndPrefix", &ServerSettingActivationCriterion::eventEndPrefix);
}

bool ServerSettingActivationCriterion::IsMet(const std::string& eventName) const
{
    if (eventStartPrefix.empty() || eventEndPrefix.empty() || eventName.empty()) {
        return false;
    }
    // A missing start date counts as the far future and a missing end date as the far past, so an
    // event needs both dates on the server to run.
    const DateTime start =
        ServerSideTunablesManager::Instance().GetDateTimeProperty(eventStartPrefix + eventName, DateTime::MaxValue());
    const DateTime now = Engine::Clock::UtcNow();
    return start < now && now <= EndOf(eventName);
}

Engine::TimeSpan ServerSettingActivationCriterion::GetTimeRemaining(const std::string& eventName) const
{
    const Engine::TimeSpan remaining = EndOf(eventName) - Engine::Clock::UtcNow();
    // At exactly zero nothing is sent, because IsMet still holds at the very end. After that each
    // call sends the event again.
    if (remaining < Engine::TimeSpan::Zero()) {
        App::EventManager().SendEvent<Events::PromotionCriteriaChanged>();
    }
    return remaining;
}

DateTime ServerSettingActivationCriterion::EndOf(const std::string& eventName) const
{
    return ServerSideTunablesManager::Instance().GetDateTimeProperty(eventEndPrefix + eventName, DateTime::MinValue());
}

bool OncePerLevelCriterion::IsValidLevel(const std::string& eventName, const LevelDescription* level) const
{
    return !Metagame().HasCompletedLevelForEvent(eventName, level);
}

void PromotionTimerWrapper::Describe(Engine::Fields<PromotionTimerWrapper>& fields)
{
    fields.Add("promotionKey", &PromotionTimerWrapper::promotionKey);
    fields.Add("promotionCriterion", &PromotionTimerWrapper::promotionCriterion);
    fields.Add("OverrideDisplayToAlwaysUseHours", &PromotionTimerWrapper::OverrideDisplayToAlwaysUseHours);
}

Engine::TimeSpan PromotionTimerWrapper::GetTimeRemaining() const
{
    return promotionCriterion ? promotionCriterion->GetTimeRemaining(promotionKey) : Engine::TimeSpan::Zero();
}

} // namespace Tessarine

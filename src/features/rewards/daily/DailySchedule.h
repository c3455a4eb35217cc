#pragma once

#include "content/meta/QuestionDescription.h"
#include "engine/time/DateTime.h"

/// The calendar arithmetic of a campaign that offers one thing a day. All its times are local.
namespace Tessarine::DailySchedule {

/// Midnight of that date; the earliest date when it is incomplete or does not exist.
inline Engine::DateTime StartOf(const DailyChallengeCampaignStartDate& date)
{
    return Engine::DateTime::IsValidDate(date.year, date.month, date.day)
               ? Engine::DateTime(date.year, date.month, date.day, 0, 0, 0, Engine::DateTimeKind::Local)
               : Engine::DateTime::MinValue();
}

/// The start date is day 0. Null before it, and after the last item of a campaign that does not loop.
template <class Item>
Item* ItemFor(Engine::DateTime now, const std::vector<Item*>& items, Engine::DateTime start, bool loop)
{
    if (now < start || items.empty()) {
        return nullptr;
    }
    const auto day = static_cast<std::size_t>((now - start).Days());
    return loop || day < items.size() ? items[day % items.size()] : nullptr;
}

} // namespace Tessarine::DailySchedule

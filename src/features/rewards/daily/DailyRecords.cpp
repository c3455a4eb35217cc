#include "features/rewards/daily/DailyRecords.h"

#include "engine/time/Clock.h"

namespace Tessarine {
namespace {

/// A day further ahead than any time zone was saved by a clock that was wrong. It counts as today, or its record would
/// win every merge until then.
Engine::DateTime NoLaterThanToday(Engine::DateTime day)
{
    const Engine::DateTime today = Engine::Clock::LocalNow().Date();
    return day > today.AddDays(1) ? today : day;
}

template <class Record>
Record LaterOf(const Record& sent, const Record& onServer, Engine::DateTime (Record::*dayOf)() const)
{
    return NoLaterThanToday((onServer.*dayOf)()) > NoLaterThanToday((sent.*dayOf)()) ? onServer : sent;
}

/// Answers only add stamps, so a card that has none left, or fewer than the devices last agreed on, was collected.
bool WasCollected(const QuestionOfTheDayData& card, const QuestionOfTheDayData& last)
{
    return card.currentStampCount == 0 || card.currentStampCount < last.currentStampCount;
}

int StampsAfterSameDay(const QuestionOfTheDayData& last, const QuestionOfTheDayData& sent,
                       const QuestionOfTheDayData& onServer)
{
    const bool isSentCollected = WasCollected(sent, last);
    if (isSentCollected != WasCollected(onServer, last)) {
        return isSentCollected ? sent.currentStampCount : onServer.currentStampCount;
    }
    return std::max(sent.currentStampCount, onServer.currentStampCount);
}

} // namespace

void DailyChallengeData::Describe(Engine::Fields<DailyChallengeData>& fields)
{
    fields.Add("activeDayString", &DailyChallengeData::activeDayString);
    fields.Add("activeDay", &DailyChallengeData::activeDay);
}

DailyChallengeData DailyChallengeData::OnResolve(const DailyChallengeData&, const DailyChallengeData& dataSent,
                                                 const DailyChallengeData& dataOnServer)
{
    return LaterOf(dataSent, dataOnServer, &DailyChallengeData::GetActiveDay);
}

void QuestionOfTheDayData::Describe(Engine::Fields<QuestionOfTheDayData>& fields)
{
    fields.Add("lastDayAnsweredString", &QuestionOfTheDayData::lastDayAnsweredString);
    fields.Add("currentStampCount", &QuestionOfTheDayData::currentStampCount);
}

QuestionOfTheDayData QuestionOfTheDayData::OnResolve(const QuestionOfTheDayData& lastSuccessfulSave,
                                                     const QuestionOfTheDayData& dataSent,
                                                     const QuestionOfTheDayData& dataOnServer)
{
    QuestionOfTheDayData merged = LaterOf(dataSent, dataOnServer, &QuestionOfTheDayData::GetLastDayAnswered);
    if (dataSent.GetLastDayAnswered() == dataOnServer.GetLastDayAnswered()) {
        merged.currentStampCount = StampsAfterSameDay(lastSuccessfulSave, dataSent, dataOnServer);
    }
    return merged;
}

} // namespace Tessarine

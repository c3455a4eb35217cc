#include "features/rewards/daily/DailyRecords.h"

namespace Tessarine {

void DailyChallengeData::Describe(Engine::Fields<DailyChallengeData>& fields)
{
    fields.Add("activeDayString", &DailyChallengeData::activeDayString);
    fields.Add("activeDay", &DailyChallengeData::activeDay);
}

DailyChallengeData DailyChallengeData::OnResolve(const DailyChallengeData&, const DailyChallengeData& dataSent,
                                                 const DailyChallengeData& dataOnServer)
{
    return dataOnServer.GetActiveDay() > dataSent.GetActiveDay() ? dataOnServer : dataSent;
}

void QuestionOfTheDayData::Describe(Engine::Fields<QuestionOfTheDayData>& fields)
{
    fields.Add("lastDayAnsweredString", &QuestionOfTheDayData::lastDayAnsweredString);
    fields.Add("currentStampCount", &QuestionOfTheDayData::currentStampCount);
}

QuestionOfTheDayData QuestionOfTheDayData::OnResolve(const QuestionOfTheDayData&, const QuestionOfTheDayData& dataSent,
                                                     const QuestionOfTheDayData& dataOnServer)
{
    return dataOnServer.GetLastDayAnswered() > dataSent.GetLastDayAnswered() ? dataOnServer : dataSent;
}

} // namespace Tessarine

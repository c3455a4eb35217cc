#pragma once

#include "profile/save/Persistable.h"
#include "profile/save/PersistableValues.h"

namespace Tessarine {

/// The saved record of the daily challenge: the day that it was last set up for. In a conflict the later day wins.
class DailyChallengeData : public Persistence::BundledPersistable<DailyChallengeData> {
public:
    static constexpr std::string_view TypeName = "DailyChallengeData";
    static constexpr int CURRENT_DATA_VERSION = 1;

    static void Describe(Engine::Fields<DailyChallengeData>& fields);
    static DailyChallengeData OnResolve(const DailyChallengeData& lastSuccessfulSave,
                                        const DailyChallengeData& dataSent, const DailyChallengeData& dataOnServer);
    bool IsReceipt() const override { return true; }
    BundledResolveCallback GetBundledResolveCallback() const override { return OnResolve; }

    /// A local date; the earliest date for none.
    Engine::DateTime GetActiveDay() const { return Persistence::ParseSavedDate(activeDayString); }
    void SetActiveDay(Engine::DateTime day) { activeDayString = day.ToString(); }
    void Reset() { activeDayString.clear(); }

    std::string activeDayString;
    /// Reserved.
    Engine::DateTime activeDay;
};

/// The saved record of the question of the day. In a conflict the later answer wins, with its stamps. Of two cards that
/// were last stamped on one day the fuller one counts, unless the other has been collected.
class QuestionOfTheDayData : public Persistence::BundledPersistable<QuestionOfTheDayData> {
public:
    static constexpr std::string_view TypeName = "QuestionOfTheDayData";
    static constexpr int CURRENT_DATA_VERSION = 1;

    static void Describe(Engine::Fields<QuestionOfTheDayData>& fields);
    static QuestionOfTheDayData OnResolve(const QuestionOfTheDayData& lastSuccessfulSave,
                                          const QuestionOfTheDayData& dataSent,
                                          const QuestionOfTheDayData& dataOnServer);
    bool IsReceipt() const override { return true; }
    BundledResolveCallback GetBundledResolveCallback() const override { return OnResolve; }

    /// A local date; the earliest date for none.
    Engine::DateTime GetLastDayAnswered() const { return Persistence::ParseSavedDate(lastDayAnsweredString); }
    void SetLastAnswerDay(Engine::DateTime day) { lastDayAnsweredString = day.ToString(); }
    /// Leaves the stamps.
    void Reset() { lastDayAnsweredString.clear(); }

    std::string lastDayAnsweredString;
    int currentStampCount = 0;
};

} // namespace Tessarine

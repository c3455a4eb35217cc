#pragma once

#include "engine/time/DateTime.h"
#include "profile/save/Persistable.h"

namespace Tessarine {

/// The telemetry's figures that follow the player from device to device. Dates are texts in UTC, or empty.
class WendermoorData : public Persistence::BundledPersistable<WendermoorData> {
public:
    static constexpr std::string_view TypeName = "WendermoorData";
    static constexpr int CURRENT_DATA_VERSION = 1;

    static void Describe(Engine::Fields<WendermoorData>& fields);
    static WendermoorData OnResolve(const WendermoorData& last, const WendermoorData& sent,
                                    const WendermoorData& server);

    /// The earlier or the later of two dates. A text that is no date never wins against one that is.
    static std::string ResolveDateTimeString(const std::string& local, const std::string& server, bool earliest);

    BundledResolveCallback GetBundledResolveCallback() const override { return OnResolve; }

    void Reset();

    bool FUECompleted = false;
    bool RatedTheGame = false;
    float TotalPurchases = 0;
    int NumOfPurchases = 0;
    int CurrencyAmount = -1;
    std::int64_t TotalSpend = 0;
    std::string LastFailedLevel;
    int ConsecutiveLoss = 0;
    int TotalPowerSpent = 0;
    std::string DateOfLastGamePlayedString;
    std::string LastPurchaseDateString;
    std::string LastSpendDateString;
    std::string DateOfInstallationString;

    /// Older saves kept the dates here.
    std::optional<Engine::DateTime> DateOfLastGamePlayed;
    std::optional<Engine::DateTime> LastPurchaseDate;
    std::optional<Engine::DateTime> LastSpendDate;
    std::optional<Engine::DateTime> DateOfInstallation;
};

} // namespace Tessarine

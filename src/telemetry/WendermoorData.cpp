/*
 * Names the saved telemetry figures and merges two copies of them when a device and the server
 * disagree. OnResolve starts from the server's copy, then replaces chosen fields by the larger
 * value or by the date that ResolveDateTimeString picks. The last common copy plays no part in the
 * result.
 */
#include "telemetry/WendermoorData.h"

#include "engine/time/DateTime.h"

namespace Tessarine {

void WendermoorData::Describe(Engine::Fields<WendermoorData>& fields)
{
    fields.Add("FUECompleted", &WendermoorData::FUECompleted);
    fields.Add("RatedTheGame", &WendermoorData::RatedTheGame);
    fields.Add("TotalPurchases", &WendermoorData::TotalPurchases);
    fields.Add("NumOfPurchases", &WendermoorData::NumOfPurchases);
    fields.Add("CurrencyAmount", &WendermoorData::CurrencyAmount);
    fields.Add("TotalSpend", &WendermoorData::TotalSpend);
    fields.Add("LastFailedLevel", &WendermoorData::LastFailedLevel);
    fields.Add("ConsecutiveLoss", &WendermoorData::ConsecutiveLoss);
    fields.Add("TotalPowerSpent", &WendermoorData::TotalPowerSpent);
    fields.Add("DateOfLastGamePlayedString", &WendermoorData::DateOfLastGamePlayedString);
    fields.Add("LastPurchaseDateString", &WendermoorData::LastPurchaseDateString);
    fields.Add("LastSpendDateString", &WendermoorData::LastSpendDateString);
    fields.Add("DateOfInstallationString", &WendermoorData::DateOfInstallationString);
    // The optional dates stay listed beside the text ones so that older saves can still be read.
    fields.Add("DateOfLastGamePlayed", &WendermoorData::DateOfLastGamePlayed);
    fields.Add("LastPurchaseDate", &WendermoorData::LastPurchaseDate);
    fields.Add("LastSpendDate", &WendermoorData::LastSpendDate);
    fields.Add("DateOfInstallation", &WendermoorData::DateOfInstallation);
}

void WendermoorData::Reset()
{
    *this = {};
    // Called after the assignment, so that whatever reacts to the change finds the defaults in
    // place.
    OnDataChanged();
}

WendermoorData WendermoorData::OnResolve(const WendermoorData& /*last*/, const WendermoorData& sent,
                                         const WendermoorData& server)
{
    // Fields not named below keep the server's value: LastFailedLevel, ConsecutiveLoss and the
    // four optional dates.
    WendermoorData merged = server;
    // The larger value is taken rather than the sum, since both copies may include the same
    // purchases: 3 and 5 give 5. For a bool, true wins, so a flag set on either side stays set.
    const auto takeLarger = [&](auto member) { merged.*member = std::max(sent.*member, server.*member); };
    takeLarger(&WendermoorData::FUECompleted);
    takeLarger(&WendermoorData::RatedTheGame);
    takeLarger(&WendermoorData::TotalPurchases);
    takeLarger(&WendermoorData::NumOfPurchases);
    takeLarger(&WendermoorData::CurrencyAmount);
    takeLarger(&WendermoorData::TotalSpend);
    takeLarger(&WendermoorData::TotalPowerSpent);

    const auto takeDate = [&](auto member, bool earliest) {
        merged.*member = ResolveDateTimeString(sent.*member, server.*member, earliest);
    };
    takeDate(&WendermoorData::DateOfLastGamePlayedString, false);
    takeDate(&WendermoorData::LastPurchaseDateString, false);
    takeDate(&WendermoorData::LastSpendDateString, false);
    // The installation date is the one that keeps the earliest, as a later device must not move it
    // forward.
    takeDate(&WendermoorData::DateOfInstallationString, true);
    return merged;
}

std::string WendermoorData::ResolveDateTimeString(const std::string& local, const std::string& server, bool earliest)
{
    const std::optional<Engine::DateTime> localDate = Engine::DateTime::Parse(local);
    const std::optional<Engine::DateTime> serverDate = Engine::DateTime::Parse(server);
    if (!localDate || !serverDate) {
        // With at most one readable date, that one wins. If neither can be read, the server's text
        // is kept unless it is empty, in which case the local text is returned.
        return localDate || server.empty() ? local : server;
    }
    // Looking for the later date, with local on the 5th and server on the 3rd, "local is earlier"
    // is false and equals earliest, so local wins. Equal dates give local when the later is wanted
    // and server when the earlier is.
    return (*localDate < *serverDate) == earliest ? local : server;
}

} // namespace Tessarine

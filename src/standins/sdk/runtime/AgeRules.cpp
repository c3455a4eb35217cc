#include "standins/sdk/runtime/AgeRules.h"

#include "standins/sdk/runtime/Runtime.h"

#include <chrono>

namespace StandIns::Corvel {

namespace {

using namespace std::chrono;

/// Keeps a wild number within the calendar's range.
constexpr double FURTHEST_SECONDS = 1e11;

year_month_day DateOf(double seconds)
{
    const auto whole = static_cast<int64_t>(std::clamp(seconds, -FURTHEST_SECONDS, FURTHEST_SECONDS));
    return floor<days>(sys_seconds(std::chrono::seconds(whole)));
}

} // namespace

int MinimumAge()
{
    static const std::map<std::string, int> ages = {{"AT", 14}, {"DE", 16}, {"ES", 14}, {"FR", 15}, {"IE", 16},
                                                    {"IT", 14}, {"KR", 14}, {"NL", 16}, {"PL", 16}};
    constexpr int USUAL_AGE = 13;
    const auto found = ages.find(Sdk()->Fact("countryCode"));
    return found == ages.end() ? USUAL_AGE : found->second;
}

std::optional<double> Birthdate()
{
    const Json saved = Parse(Sdk()->Recall("birthdate"));
    return saved.is_number() ? std::optional(saved.get<double>()) : std::nullopt;
}

void SetBirthdate(double seconds)
{
    Sdk()->Remember("birthdate", Print(seconds));
}

Compliance CheckAge()
{
    const std::optional<double> birthdate = Birthdate();
    if (!birthdate) {
        return Compliance::NoBirthdate;
    }
    const bool isOldEnough = DateOf(*birthdate) + years(MinimumAge()) <= DateOf(Sdk()->host.Now());
    return isOldEnough ? Compliance::OldEnough : Compliance::TooYoung;
}

} // namespace StandIns::Corvel

/*
 * Asks the SDK library about the player's age: the stored birthdate, whether the player is
 * compliant, and the requirements that apply. The birthdate comes back at once, while the other
 * two return a handle and answer later through a static function, which uses the token to find the
 * caller's callback.
 */
#include "sdk/environment/CorvelBridge_AgeCompliance.h"

#include "engine/core/Json.h"
#include "engine/util/Numbers.h"
#include "sdk/frame/CorvelBridge_CallbackHelper.h"

namespace Tessarine {

namespace {

using Age = CorvelBridge_AgeCompliance;
using Sdk::Base2;
using Sdk::Callbacks;

// Stands for an unset birthdate. Zero would not do, as it is a real date, 1 January 1970, and
// earlier birthdates are negative.
constexpr double NO_BIRTHDATE = INT32_MIN;

void CorvelBridge_AgeCompliance_checkAgeComplianceCallback(int32_t isCompliant, void* error, void* token)
{
    // The library's flag is an integer, and any value but 0 counts as compliant.
    Callbacks::Relay<Age::CheckComplianceCallback>(token, isCompliant != 0, CorvelBridge_Error(error));
}

void CorvelBridge_AgeCompliance_requestRequirementsCallback(const char* geoAgeRequirementsStr, void* error, void* token)
{
    // Text that does not parse becomes null, and the callback still runs with the error beside it.
    const Engine::Json requirements = Engine::TryParseJson(Sdk::Borrowed(geoAgeRequirementsStr)).value_or(nullptr);
    Callbacks::Relay<Age::RequestRequirementsCallback>(token, requirements, CorvelBridge_Error(error));
}

} // namespace

std::optional<Engine::DateTime> CorvelBridge_AgeCompliance::GetBirthdate()
{
    // Rounded to whole seconds before the comparison, with halves going to the even number: 2.5
    // gives 2 and 3.5 gives 4.
    const double seconds =
        Engine::Numbers::RoundToEven(Base2::Call<"CorvelBridge_AgeCompliance_getBirthdate", double>());
    if (seconds == NO_BIRTHDATE) {
        return std::nullopt;
    }
    return MarshalUtility::UnixTimeStampToDateTime(seconds);
}

Age::CheckComplianceHandle CorvelBridge_AgeCompliance::CheckCompliance(CheckComplianceCallback callback)
{
    return {Base2::Call<"CorvelBridge_AgeCompliance_checkAgeCompliance", void*>(
        &CorvelBridge_AgeCompliance_checkAgeComplianceCallback, Callbacks::MakeCallbackData(callback))};
}

Age::CheckComplianceHandle CorvelBridge_AgeCompliance::CheckCompliance(Engine::DateTime birthdate,
                                                                       CheckComplianceCallback callback)
{
    // Uses the given birthdate in the check, with the same answer function as the overload above.
    return {Base2::Call<"CorvelBridge_AgeCompliance_checkAgeComplianceWithBirthdate", void*>(
        birthdate, &CorvelBridge_AgeCompliance_checkAgeComplianceCallback, Callbacks::MakeCallbackData(callback))};
}

Age::RequestRequirementsHandle CorvelBridge_AgeCompliance::RequestRequirements(RequestRequirementsCallback callback)
{
    return {Base2::Call<"CorvelBridge_AgeCompliance_requestRequirements", void*>(
        &CorvelBridge_AgeCompliance_requestRequirementsCallback, Callbacks::MakeCallbackData(callback))};
}

} // namespace Tessarine

/*
 * Offers the SDK's configuration and its age check as plain C functions. The getters share one
 * lookup and differ in the JSON type they accept. The age functions work on one stored birth date,
 * and those that answer through a callback can be made to fail once by a code set on the SDK.
 */
#include "standins/sdk/runtime/AgeRules.h"
#include "standins/sdk/runtime/Runtime.h"

#include <utility>

using namespace StandIns::Corvel;

namespace {

using CheckCallback = Callback<int32_t, Ref>;
using RequirementsCallback = Callback<CText, Ref>;

// A missing name gives a null value, which fails the type test of each getter.
Json ConfigValue(CText name)
{
    return Sdk()->configuration.value(In(name), Json());
}

ErrorPtr TakeScriptedFailure()
{
    // Reads the code and resets it to 0 in one step, so a scripted failure hits one call and the
    // next one succeeds.
    const int32_t code = std::exchange(Sdk()->age.failNextWith, 0);
    return code == 0 ? nullptr : Failure(code, "The age check was told to fail");
}

/// The rules are built in, so that a player with no connection gets past the gate too.
void* Check(const CheckCallback& callback)
{
    // A missing birth date wins over a scripted failure, which then stays in place for a later
    // call. Being too young is no error: the answer is just false.
    const Compliance compliance = CheckAge();
    const ErrorPtr error = compliance == Compliance::NoBirthdate ? Failure(NOT_AVAILABLE, "There is no birth date")
                                                                 : TakeScriptedFailure();
    Answer(callback, !error && compliance == Compliance::OldEnough, error);
    return callback.Data();
}

} // namespace

extern "C" {

int32_t CorvelBridge_ApplicationConfiguration_getConfigValueInt(CText name, int32_t* result)
{
    // The result is written only if the type fits; otherwise the caller's variable keeps its value
    // and 0 is returned. A stored 3.0 is refused here, while the getter for doubles also takes a
    // 3.
    const Json value = ConfigValue(name);
    if (value.is_number_integer()) {
        *result = value.get<int32_t>();
    }
    return value.is_number_integer();
}

int32_t CorvelBridge_ApplicationConfiguration_getConfigValueDouble(CText name, double* result)
{
    const Json value = ConfigValue(name);
    if (value.is_number()) {
        *result = value.get<double>();
    }
    return value.is_number();
}

int32_t CorvelBridge_ApplicationConfiguration_getConfigValueBool(CText name, int32_t* result)
{
    const Json value = ConfigValue(name);
    if (value.is_boolean()) {
        *result = value.get<bool>();
    }
    return value.is_boolean();
}

int32_t CorvelBridge_ApplicationConfiguration_getConfigValueString(CText name, char** result)
{
    const Json value = ConfigValue(name);
    if (value.is_string()) {
        *result = Out(value.get<std::string>());
    }
    return value.is_string();
}

void CorvelBridge_AgeCompliance_setBirthdate(double seconds)
{
    SetBirthdate(seconds);
}

double CorvelBridge_AgeCompliance_getBirthdate()
{
    // INT32_MIN stands for a birth date that is not set.
    return Birthdate().value_or(INT32_MIN);
}

void* CorvelBridge_AgeCompliance_checkAgeCompliance(CheckCallback::Function function, void* token)
{
    return Check({function, token});
}

void* CorvelBridge_AgeCompliance_checkAgeComplianceWithBirthdate(double seconds, CheckCallback::Function function,
                                                                 void* token)
{
    // The date is stored before the check and stays in force afterwards.
    SetBirthdate(seconds);
    return Check({function, token});
}

void* CorvelBridge_AgeCompliance_requestRequirements(RequirementsCallback::Function function, void* token)
{
    const Json requirements = {{"country", Sdk()->Fact("countryCode")}, {"minLegalRegAge", MinimumAge()}};
    Answer(RequirementsCallback(function, token), Print(requirements), TakeScriptedFailure());
    return token;
}

Compliance CorvelBridge_AgeCompliance_getComplianceStatus()
{
    // Leaves a scripted failure untouched, unlike the calls with a callback.
    return CheckAge();
}

} // extern "C"

/*
 * Starts the push service, enabled or disabled, with four callbacks that each take a status code
 * and a text. Both starts go through one template, which makes a token for each callback; the
 * token alone tells the shared C function which callback to run.
 */
#include "sdk/notifications/CorvelBridge_PushQLM.h"

#include "sdk/frame/CorvelBridge_CallbackHelper.h"

namespace Tessarine {

namespace {

using Sdk::Callbacks;

/// The four callbacks have one shape, so one function receives them all.
void OnPushCallback(int32_t statusCode, const char* text, void* token)
{
    // The other three delegate types are aliases of this same std::function type, so one name fits
    // their tokens too. A delegate with another signature would need its own receiver.
    Callbacks::Relay<OnRegistrationSuccessDelegate>(token, statusCode, Sdk::Borrowed(text));
}

template <Sdk::Name entry, class... Args>
void CallWith(const PushCallbacks& callbacks, const Args&... arguments)
{
    const auto registration = Callbacks::MakeCallbackData(callbacks.onRegistrationSuccess);
    const auto connectionError = Callbacks::MakeCallbackData(callbacks.onConnectionError);
    const auto tracking = Callbacks::MakeCallbackData(callbacks.onTrackingSuccess);
    const auto inApp = Callbacks::MakeCallbackData(callbacks.onGetInAppSuccess);
    // The function and token pairs look alike to the compiler, so swapping two tokens would still
    // build but report to the wrong callback.
    Sdk::Core::Call<entry>(arguments..., &OnPushCallback, registration, &OnPushCallback, connectionError,
                           &OnPushCallback, tracking, &OnPushCallback, inApp);
}

} // namespace

void CorvelBridge_PushQLM::Start(const Text& userAlias, double dateOfBirth, bool sandbox,
                                 const PushCallbacks& callbacks) const
{
    CallWith<"CorvelBridge_PushQLM_start">(callbacks, userAlias, dateOfBirth, sandbox);
}

void CorvelBridge_PushQLM::StartDisabled(const Text& userAlias, double dateOfBirth, DisabledReason disabledReason,
                                         bool sandbox, const PushCallbacks& callbacks) const
{
    CallWith<"CorvelBridge_PushQLM_startDisabled">(callbacks, userAlias, dateOfBirth, disabledReason, sandbox);
}

} // namespace Tessarine

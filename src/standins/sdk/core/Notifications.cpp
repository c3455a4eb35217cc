#include "standins/sdk/runtime/Runtime.h"

using namespace StandIns::Corvel;

namespace {

using Listener = NotificationCenter::Listener;
using PushCallback = Callback<int32_t, CText>;
using PushFunction = PushCallback::Function;

constexpr int32_t HTTP_OK = 200;

/// No message is ever pushed to a desktop, so only the first two callbacks can be called.
void StartPush(PushState state, const std::array<PushCallback, 4>& callbacks)
{
    const Sdk sdk;
    state.starts = sdk->push.starts + 1;
    sdk->push = state;
    if (!sdk->IsOnline()) {
        Answer(callbacks[1], NETWORK_NO_CONNECTION, std::string("There is no connection"));
    } else if (state.disabledReason.empty()) {
        Answer(callbacks[0], HTTP_OK, NewId());
    }
    sdk->notifications.Post("corvel.pushqlm.componentSetupComplete");
}

std::string ReasonName(int32_t reason)
{
    constexpr std::array NAMES = {"opt_out", "game_server", "register_failure"};
    return reason >= 0 && reason < std::ssize(NAMES) ? NAMES[reason] : "unknown";
}

ErrorPtr UnlessRemindersAreEnabled()
{
    return Sdk()->reminders.isEnabled ? nullptr : Failure(NOT_AVAILABLE, "Local notifications are disabled");
}

} // namespace

extern "C" {

Ref CorvelBridge_NotificationListener_NotificationListener(Listener::Function function, void* token)
{
    return Reference::ToCopy(Listener(function, token));
}

void CorvelBridge_NotificationListener_Dispose(Ref reference)
{
    const auto listener = Reference::Get<Listener>(reference);
    Sdk()->notifications.Unregister(listener);
    listener->Invalidate();
    delete reference;
}

void CorvelBridge_NotificationCenter_registerListener(CText name, Ref listener)
{
    Sdk()->notifications.Register(In(name), Reference::Get<Listener>(listener));
}

void CorvelBridge_NotificationCenter_unregisterListener(Ref listener)
{
    Sdk()->notifications.Unregister(Reference::Get<Listener>(listener));
}

void CorvelBridge_PushQLM_start(CText alias, double dateOfBirth, int32_t sandbox, PushFunction onRegistered,
                                void* registeredToken, PushFunction onError, void* errorToken, PushFunction onTracked,
                                void* trackedToken, PushFunction onInApp, void* inAppToken)
{
    StartPush(
        {0, In(alias), dateOfBirth, sandbox != 0},
        {{{onRegistered, registeredToken}, {onError, errorToken}, {onTracked, trackedToken}, {onInApp, inAppToken}}});
}

void CorvelBridge_PushQLM_startDisabled(CText alias, double dateOfBirth, int32_t reason, int32_t sandbox,
                                        PushFunction onRegistered, void* registeredToken, PushFunction onError,
                                        void* errorToken, PushFunction onTracked, void* trackedToken,
                                        PushFunction onInApp, void* inAppToken)
{
    StartPush(
        {0, In(alias), dateOfBirth, sandbox != 0, ReasonName(reason)},
        {{{onRegistered, registeredToken}, {onError, errorToken}, {onTracked, trackedToken}, {onInApp, inAppToken}}});
}

int32_t CorvelBridge_PushQLM_getRegistrationStatus()
{
    const PushState push = Sdk()->push;
    return push.starts > 0 && push.disabledReason.empty();
}

char* CorvelBridge_PushQLM_getDisableStatus()
{
    return Out(Sdk()->push.disabledReason);
}

void CorvelBridge_CorvelLocalNotifications_registerForLocalNotifications()
{
    Sdk()->reminders.isEnabled = true;
}

Ref CorvelBridge_CorvelLocalNotifications_scheduleNotification(CText /*title*/, CText /*message*/, double fireDate,
                                                               CText id)
{
    const ErrorPtr error = UnlessRemindersAreEnabled();
    if (!error) {
        Sdk()->reminders.fireDates[In(id)] = fireDate;
    }
    return Out(error);
}

void CorvelBridge_CorvelLocalNotifications_cancelAllNotifications()
{
    Sdk()->reminders.fireDates.clear();
}

void CorvelBridge_CorvelLocalNotifications_cancelNotification(CText id)
{
    Sdk()->reminders.fireDates.erase(In(id));
}

int32_t CorvelBridge_CorvelLocalNotifications_isEnabled()
{
    return Sdk()->reminders.isEnabled;
}

void CorvelBridge_CorvelLocalNotifications_setEnabled(int32_t enable)
{
    Sdk()->reminders.isEnabled = enable != 0;
}

uint32_t CorvelBridge_CorvelLocalNotifications_getBadgeCount()
{
    return Sdk()->reminders.badgeCount;
}

Ref CorvelBridge_CorvelLocalNotifications_setBadgeCount(uint32_t count, CText /*title*/, CText /*message*/)
{
    const ErrorPtr error = UnlessRemindersAreEnabled();
    if (!error) {
        Sdk()->reminders.badgeCount = count;
    }
    return Out(error);
}

} // extern "C"

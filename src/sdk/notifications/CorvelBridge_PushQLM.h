#pragma once

#include "sdk/frame/Library.h"

namespace Tessarine {

using OnRegistrationSuccessDelegate = std::function<void(int statusCode, const std::string& registrationToken)>;
using OnConnectionErrorDelegate = std::function<void(int statusCode, const std::string& errorMessage)>;
using OnTrackingSuccessDelegate = std::function<void(int statusCode, const std::string& trackingData)>;
using OnGetInAppSuccessDelegate = std::function<void(int statusCode, const std::string& inAppNotificationData)>;

/// How the push service reports back. Any of them may be left out.
struct PushCallbacks {
    OnRegistrationSuccessDelegate onRegistrationSuccess;
    OnConnectionErrorDelegate onConnectionError;
    OnTrackingSuccessDelegate onTrackingSuccess;
    OnGetInAppSuccessDelegate onGetInAppSuccess;
};

/// The SDK's push service. A date of birth is in seconds from 1970, and 0 when the age is not known.
class CorvelBridge_PushQLM : public Sdk::Wrapper<CorvelBridge_PushQLM> {
public:
    enum class DisabledReason : int32_t { OPT_OUT, GAME_SERVER, REGISTER_FAILURE };

    void Start(const Text& userAlias, double dateOfBirth, bool sandbox, const PushCallbacks& callbacks = {}) const;
    void StartDisabled(const Text& userAlias, double dateOfBirth, DisabledReason disabledReason, bool sandbox,
                       const PushCallbacks& callbacks = {}) const;

    bool getRegistrationStatus() const { return Core::Call<"CorvelBridge_PushQLM_getRegistrationStatus", bool>(); }
    Text getDisableStatus() const { return Core::Call<"CorvelBridge_PushQLM_getDisableStatus", Text>(); }
};

} // namespace Tessarine

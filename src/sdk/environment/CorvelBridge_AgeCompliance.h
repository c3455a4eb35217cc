#pragma once

#include "sdk/frame/CorvelBridge_Error.h"

namespace Tessarine {

/// Whether the player is old enough by the rules of their country. Callbacks come on the main thread, on a later frame.
class CorvelBridge_AgeCompliance {
public:
    enum class ComplianceStatus : int32_t {
        AGE_REQUIREMENTS_NOT_AVAILABLE = 0,
        USER_DOB_NOT_AVAILABLE = 1,
        NOT_COMPLIANT = 2,
        COMPLIANT = 3,
    };

    /// The SDK's name for a check. It needs no release.
    struct CheckComplianceHandle {
        void* handle;
    };

    /// The SDK's name for a request of the requirements. It needs no release.
    struct RequestRequirementsHandle {
        void* handle;
    };

    /// `isCompliant` means nothing unless the error IsNull.
    using CheckComplianceCallback = std::function<void(bool isCompliant, const CorvelBridge_Error& error)>;
    using RequestRequirementsCallback =
        std::function<void(const Engine::Json& geoAgeRequirements, const CorvelBridge_Error& error)>;

    static void SetBirthdate(Engine::DateTime birthdate)
    {
        Sdk::Base2::Call<"CorvelBridge_AgeCompliance_setBirthdate">(birthdate);
    }
    /// In local time; nothing when the SDK has none.
    static std::optional<Engine::DateTime> GetBirthdate();

    /// Checks the birth date that the SDK has.
    static CheckComplianceHandle CheckCompliance(CheckComplianceCallback callback);
    static CheckComplianceHandle CheckCompliance(Engine::DateTime birthdate, CheckComplianceCallback callback);
    static RequestRequirementsHandle RequestRequirements(RequestRequirementsCallback callback);
    static ComplianceStatus GetComplianceStatus()
    {
        return Sdk::Base2::Call<"CorvelBridge_AgeCompliance_getComplianceStatus", ComplianceStatus>();
    }
};

} // namespace Tessarine

#pragma once

namespace Tessarine {

/// The run's one registration with the push service.
class PushRegistration {
public:
    static constexpr int ANDROID_O_API_LEVEL = 26;

    enum class Mode { Enabled, OptedOut, RegisterFailure };

    /// An age below 1 means that it is not known.
    explicit PushRegistration(int ageInYears);

    /// The push service cannot register on newer Android versions, whatever the player wants.
    static Mode ChooseMode();

    /// Call once the SDK has its backend id.
    void Start() const;

    /// The estimated date of birth, in seconds from 1970.
    double ageFromEpochInSec = 0;
    bool ApplicationSandboxType;
};

} // namespace Tessarine

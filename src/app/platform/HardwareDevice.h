#pragma once

#include "engine/core/Math.h"

#include <vector>

namespace Tessarine::Platform {

/// The device's performance class, which decides how rich effects are, and its frame rate.
class HardwareDevice {
public:
    /// None is the answer of the device list when it has no override.
    enum class DeviceCaps { Low, Medium, High, None };
    enum class FrameRates { Low, High };

    virtual ~HardwareDevice() = default;

    DeviceCaps PerfCaps() const { return perfCaps; }
    /// Also moves the engine to the matching quality level.
    void SetPerfCaps(DeviceCaps caps);

    virtual int HighFrameRate() const { return 60; }
    virtual int LowFrameRate() const { return 30; }
    /// Where the screen is touched, in pixels.
    virtual std::vector<Engine::Vec3> GetTouches() const = 0;

    /// While locked, the platform's default rate applies whatever is asked for.
    void LockFrameRate(bool lock);
    void SetFrameRate(FrameRates frameRate);

private:
    void UpdateTargetFrameRate() const;

    bool locked = false;
    FrameRates currentFrameRate = FrameRates::Low;
    DeviceCaps perfCaps = DeviceCaps::High;
};

/// A phone: starts in the class that the engine's quality level suggests.
class MobileHardwareDevice final : public HardwareDevice {
public:
    MobileHardwareDevice();

    std::vector<Engine::Vec3> GetTouches() const override;
};

/// A computer: starts in the high class, and its one touch is the held mouse button.
class DesktopHardwareDevice final : public HardwareDevice {
public:
    std::vector<Engine::Vec3> GetTouches() const override;
};

/// Between performance classes and the engine's quality levels.
namespace Extensions {

int GetQualityLevel(HardwareDevice::DeviceCaps caps);
void Apply(HardwareDevice::DeviceCaps caps);
HardwareDevice::DeviceCaps Current();

} // namespace Extensions

} // namespace Tessarine::Platform

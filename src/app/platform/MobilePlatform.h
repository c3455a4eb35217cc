/*
 * Implements IPlatform by owning the three services that it is built with and lending them out.
 * The other platform names are aliases of the same class, so whoever constructs it decides how it
 * behaves.
 */
#pragma once

#include "app/platform/HardwareDevice.h"
#include "app/platform/IPlatform.h"
#include "app/platform/TimeOfDayClock.h"
#include "app/platform/notifications/ILocalNotifications.h"

#include <memory>

namespace Tessarine::Platform {

/// Owns the device's services.
class MobilePlatform final : public IPlatform {
public:
    // Takes over all three services. None may be null, because the getters dereference them.
    MobilePlatform(std::unique_ptr<Platform::HardwareDevice> device, std::unique_ptr<ITimeOfDayClock> clock,
                   std::unique_ptr<ILocalNotifications> notifications)
        : hardwareDevice(std::move(device)), timeOfDayClock(std::move(clock)),
          localNotifications(std::move(notifications))
    {
    }

    // The reference is valid only while this platform lives. A const platform still lends a
    // service that can be changed.
    Platform::HardwareDevice& HardwareDevice() const override { return *hardwareDevice; }
    ITimeOfDayClock& TimeOfDayClock() const override { return *timeOfDayClock; }
    ILocalNotifications& LocalNotifications() const override { return *localNotifications; }

private:
    // Members are destroyed in reverse order, so the notifications go first and the device last.
    std::unique_ptr<Platform::HardwareDevice> hardwareDevice;
    std::unique_ptr<ITimeOfDayClock> timeOfDayClock;
    std::unique_ptr<ILocalNotifications> localNotifications;
};

// Platforms differ only in the services that they are given.
using EditorPlatform = MobilePlatform;
using NullPlatform = MobilePlatform;

} // namespace Tessarine::Platform

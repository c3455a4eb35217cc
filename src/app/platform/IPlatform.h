/*
 * Declares the interface that lends out the device's services by reference, with forward
 * declarations in place of their headers.
 */
#pragma once

namespace Tessarine::Platform {

class HardwareDevice;
class ILocalNotifications;
class ITimeOfDayClock;

/// The device's services.
class IPlatform {
public:
    virtual ~IPlatform() = default;

    // The type is qualified because the method has the same name and hides it within the class.
    virtual Platform::HardwareDevice& HardwareDevice() const = 0;
    virtual ITimeOfDayClock& TimeOfDayClock() const = 0;
    virtual ILocalNotifications& LocalNotifications() const = 0;
};

} // namespace Tessarine::Platform

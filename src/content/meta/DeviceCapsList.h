#pragma once

#include "app/platform/HardwareDevice.h"
#include "content/maps/ContentList.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Tessarine {

/// The performance class of one device model.
struct DeviceEntry {
    static void Describe(Engine::Fields<DeviceEntry>& fields);

    std::string ItemName() const { return Key.empty() ? "(null)" : Key; }

    std::string Key;
    Platform::HardwareDevice::DeviceCaps Value = Platform::HardwareDevice::DeviceCaps::Low;
};

/// The performance classes of known device models.
class DeviceCapsList : public Engine::Asset, public IContentList<DeviceEntry> {
public:
    using DeviceCaps = Platform::HardwareDevice::DeviceCaps;

    static constexpr std::string_view ResourceFile = "DeviceCapsList";

    static void Describe(Engine::Fields<DeviceCapsList>& fields);

    /// The class that start-up forces on a device, or `None`. The table has no say in it.
    static DeviceCaps GetPerfCapsOverride(std::string_view deviceId);

    /// The class by the table. An unlisted device gets the entry "default", or `Low` on an old system.
    DeviceCaps CapsForDevice(const std::string& deviceId) const;

    /// Merges in the tunable "DeviceCapsListOverride": `{"devices": [{"key": ID, "value": 0}]}`.
    void InitializeServerTunables();

    const std::vector<DeviceEntry>& Items() const override { return AllItems; }

    int HighestAPIToForceLow = 0;
    std::vector<DeviceEntry> AllItems;

private:
    void OnLoaded() override;

    std::map<std::string, DeviceCaps> cachedCaps;
};

} // namespace Tessarine

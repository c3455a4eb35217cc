/*
 * Looks up a device's performance class in a map that is filled from the asset's entries and can
 * be extended by a server tunable. Both sources write to the same map, so for a shared key the one
 * applied later wins; the tunable has to follow `OnLoaded` to override the asset.
 */
#include "content/meta/DeviceCapsList.h"

#include "engine/core/Json.h"
#include "engine/util/Text.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "shell/platform/PlugIns.h"

namespace Tessarine {

void DeviceEntry::Describe(Engine::Fields<DeviceEntry>& fields)
{
    fields.Add("Key", &DeviceEntry::Key);
    fields.Add("Value", &DeviceEntry::Value);
}

void DeviceCapsList::Describe(Engine::Fields<DeviceCapsList>& fields)
{
    fields.Add("HighestAPIToForceLow", &DeviceCapsList::HighestAPIToForceLow);
    fields.Add("AllItems", &DeviceCapsList::AllItems);
}

DeviceCapsList::DeviceCaps DeviceCapsList::GetPerfCapsOverride(std::string_view deviceId)
{
    constexpr std::string_view SLOW_FAMILY = "samsung SM-G920";
    // Compares only the prefix, so "samsung SM-G920F" matches too. An ID shorter than the prefix
    // is cut to its own length and cannot match.
    const bool isSlow = Engine::Text::EqualsIgnoreCase(deviceId.substr(0, SLOW_FAMILY.size()), SLOW_FAMILY);
    return isSlow ? DeviceCaps::Low : DeviceCaps::None;
}

DeviceCapsList::DeviceCaps DeviceCapsList::CapsForDevice(const std::string& deviceId) const
{
    auto entry = cachedCaps.find(deviceId);
    // A listed device keeps its class at any API level. With a limit of 22, an unlisted device at
    // level 22 gets `Low`, while one at 23 gets the "default" entry, or `Low` if there is none.
    if (entry == cachedCaps.end() && PlugIns::Instance().GetAndroidAPILevel() > HighestAPIToForceLow) {
        entry = cachedCaps.find("default");
    }
    return entry != cachedCaps.end() ? entry->second : DeviceCaps::Low;
}

void DeviceCapsList::InitializeServerTunables()
{
    const auto& tunables = ServerSideTunablesManager::Instance();
    auto table = Engine::TryParseJson(tunables.GetStringProperty("DeviceCapsListOverride", R"({"devices":[]})"));
    if (!table || !table->is_object() || !(*table)["devices"].is_array()) {
        return;
    }
    for (Engine::Json& device : (*table)["devices"]) {
        if (!device.is_object() || !device["key"].is_string()) {
            continue;
        }
        const Engine::Json& caps = device["value"];
        // The unsigned test rejects negative numbers, fractions and text before the cast, and the
        // upper bound keeps out values above `None`.
        if (caps.is_number_unsigned() && caps <= static_cast<int>(DeviceCaps::None)) {
            cachedCaps[device["key"].get<std::string>()] = static_cast<DeviceCaps>(caps.get<int>());
        }
    }
}

void DeviceCapsList::OnLoaded()
{
    for (const DeviceEntry& entry : AllItems) {
        cachedCaps[entry.Key] = entry.Value;
    }
}

} // namespace Tessarine

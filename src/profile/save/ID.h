#pragma once

#include "profile/save/Persistable.h"

#include <string>

namespace Tessarine::Persistence {

/// The name of the player's data in the cloud: an id made for this device, until a social login replaces it.
class ID : public Persistable<ID> {
public:
    static constexpr std::string_view TypeName = "ID";

    static void Describe(Engine::Fields<ID>& fields);

    /// The id made for this device.
    static std::string GetGeneratedGUID();
    static void ForgetGeneratedGUID();
    static std::string GetLocalUID();
    /// Every id made for a device has a hyphen.
    static bool IsSocialID(std::string_view id) { return id.find('-') == std::string_view::npos; }

    bool SupportsOrreryJson() const override { return false; }
    bool IsSecurityEnabled() const override { return false; }

    /// An id that is still empty becomes the device's.
    std::string StringValue();
    void SetID(const std::string& id);
    std::string GeneratedID() const { return GetGeneratedGUID(); }
    bool IsSocial() const { return !playerID.empty() && IsSocialID(playerID); }

    int timesIDChanged = 0;

private:
    std::string playerID;
};

} // namespace Tessarine::Persistence

/*
 * Joins the profile, metagame and display identity of the device's user into one player. The
 * player shares ownership of the first two, and the identity refers to the same profile.
 */
#pragma once

#include "app/IPlayer.h"

#include <utility>

namespace Tessarine {

/// The player of this device.
class LocalPlayer final : public IPlayer {
public:
    /// The local player has no picture and is simply "You".
    class LocalIdentity final : public IIdentity {
    public:
        // Keeps a reference, so the profile must outlive this identity.
        explicit LocalIdentity(Meta::IPlayerProfile& profile) : playerProfile(profile) {}

        Meta::IPlayerProfile& Profile() const override { return playerProfile; }
        std::shared_ptr<Engine::Texture> Picture() const override { return nullptr; }
        std::string FirstName() const override { return "You"; }

    private:
        Meta::IPlayerProfile& playerProfile;
    };

    // Neither pointer may be null: the profile is dereferenced here, the metagame in its accessor.
    LocalPlayer(std::shared_ptr<Meta::IMetagame> playerMetagame, std::shared_ptr<Meta::IPlayerProfile> playerProfile)
        : profile(std::move(playerProfile)), metagame(std::move(playerMetagame)), identity(*profile)
    {
    }

    IIdentity& Identity() override { return identity; }
    Meta::IMetagame& Metagame() const override { return *metagame; }
    Meta::IPlayerProfile& Profile() const override { return *profile; }

private:
    std::shared_ptr<Meta::IPlayerProfile> profile;
    std::shared_ptr<Meta::IMetagame> metagame;
    // Must stay below `profile`: members are built in declaration order, and this one is made from
    // `*profile`.
    LocalIdentity identity;
};

} // namespace Tessarine

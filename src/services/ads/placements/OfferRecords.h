#pragma once

#include "profile/save/Persistable.h"

// The offers that the ad server has made, as they are saved. Copying one, as a merge does, leaves its `adID` behind.
namespace Tessarine {

/// The offer that stands until it is bought.
class StaticFennixOfferPersistedData : public Persistence::Persistable<StaticFennixOfferPersistedData> {
public:
    using Self = StaticFennixOfferPersistedData;

    static constexpr std::string_view TypeName = "StaticFennixOfferPersistedData";

    static void Describe(Engine::Fields<Self>& fields);
    static void Copy(Self& destination, const Self& source);

    Persistence::NetworkSavePolicy GetNetworkSavePolicy() const override
    {
        return Persistence::NetworkSavePolicy::Independent;
    }
    /// The cloud's offer if it is complete, else this device's, else the one that both had last.
    ResolveCallback GetResolveCallback() const override;

    void Reset();
    /// For testers: also forgets the ad, and gives the device a new name.
    void ResetStaticOffer();
    std::string ToString() const;

    std::string iconURL;
    std::string interstitialURL;
    std::string key;
    std::string adID;
    bool hasBeenShown = false;
};

/// The offer that runs out.
class TimedFennixOfferPersistedData : public Persistence::Persistable<TimedFennixOfferPersistedData> {
public:
    using Self = TimedFennixOfferPersistedData;

    static constexpr std::string_view TypeName = "TimedFennixOfferPersistedData";

    static void Describe(Engine::Fields<Self>& fields);
    static void Copy(Self& destination, const Self& source);

    Persistence::NetworkSavePolicy GetNetworkSavePolicy() const override
    {
        return Persistence::NetworkSavePolicy::Independent;
    }
    /// The offer that lasts longer, unless both are over.
    ResolveCallback GetResolveCallback() const override;

    void Reset();
    /// For testers: also forgets the ad, and gives the device a new name.
    void ResetLTOOffer();
    std::string ToString() const;

    std::string iconURL;
    std::string interstitialURL;
    /// Date text, in local time.
    std::string expiryDate;
    std::string key;
    std::string adID;
    /// Its timer is not shown.
    bool untimed = false;
    bool hasBeenShown = false;
};

} // namespace Tessarine

#pragma once

#include "profile/save/Persistable.h"

// The offers that the ad server has made, as they are saved.
namespace Tessarine {

/// What the two kinds of offer share.
template <class Offer>
class FennixOfferPersistedData : public Persistence::Persistable<Offer> {
public:
    /// Leaves the `adID` behind, and so does a merge.
    static void Copy(Offer& destination, const Offer& source)
    {
        destination.iconURL = source.iconURL;
        destination.interstitialURL = source.interstitialURL;
        destination.key = source.key;
        destination.hasBeenShown = source.hasBeenShown;
    }

    Persistence::NetworkSavePolicy GetNetworkSavePolicy() const override
    {
        return Persistence::NetworkSavePolicy::Independent;
    }

    void Reset()
    {
        Offer::Copy(static_cast<Offer&>(*this), {});
        this->OnDataChanged();
    }

    std::string iconURL;
    std::string interstitialURL;
    std::string key;
    std::string adID;
    bool hasBeenShown = false;
};

/// The offer that stands until it is bought.
class StaticFennixOfferPersistedData final : public FennixOfferPersistedData<StaticFennixOfferPersistedData> {
public:
    using Self = StaticFennixOfferPersistedData;

    static constexpr std::string_view TypeName = "StaticFennixOfferPersistedData";

    static void Describe(Engine::Fields<Self>& fields);

    /// The cloud's offer if it is complete, else this device's, else the one that both had last.
    ResolveCallback GetResolveCallback() const override;

    /// For testers: also forgets the ad, and gives the device a new name.
    void ResetStaticOffer();
    std::string ToString() const;
};

/// The offer that runs out.
class TimedFennixOfferPersistedData final : public FennixOfferPersistedData<TimedFennixOfferPersistedData> {
public:
    using Self = TimedFennixOfferPersistedData;

    static constexpr std::string_view TypeName = "TimedFennixOfferPersistedData";

    static void Describe(Engine::Fields<Self>& fields);
    static void Copy(Self& destination, const Self& source);

    /// The offer that lasts longer, unless both are over.
    ResolveCallback GetResolveCallback() const override;

    /// For testers: also forgets the ad, and gives the device a new name.
    void ResetLTOOffer();
    std::string ToString() const;

    /// Date text, in local time.
    std::string expiryDate;
    /// From its arrival to its expiry. Empty in the records of earlier versions.
    std::string offerLength;
    /// Its timer is not shown.
    bool untimed = false;
};

} // namespace Tessarine

#include "services/ads/placements/OfferRecords.h"

#include "profile/save/PersistableValues.h"
#include "services/ads/placements/AdRegistry.h"

namespace Tessarine {

using StaticOffer = StaticFennixOfferPersistedData;
using TimedOffer = TimedFennixOfferPersistedData;
using Engine::Text::FromBool;

namespace {

void RenameDevice()
{
    AdRegistry::GUID.Write(std::to_string(Engine::Clock::LocalNow().Ticks()));
}

template <class Offer>
Offer CopyOf(const Offer& source)
{
    Offer copy;
    Offer::Copy(copy, source);
    return copy;
}

StaticOffer ResolveStaticOffer(const StaticOffer& lastSuccessfulSave, const StaticOffer& local,
                               const StaticOffer& server)
{
    for (const StaticOffer* offer : {&server, &local}) {
        if (!offer->key.empty() && !offer->interstitialURL.empty()) {
            return CopyOf(*offer);
        }
    }
    return CopyOf(lastSuccessfulSave);
}

TimedOffer ResolveTimedOffer(const TimedOffer& /*lastSuccessfulSave*/, const TimedOffer& local,
                             const TimedOffer& server)
{
    const auto expiryOf = [](const TimedOffer& offer) { return Persistence::ParseSavedDate(offer.expiryDate); };
    const TimedOffer& later = expiryOf(server) > expiryOf(local) ? server : local;
    return expiryOf(later) > Engine::Clock::LocalNow() ? CopyOf(later) : TimedOffer();
}

} // namespace

void StaticOffer::Describe(Engine::Fields<Self>& fields)
{
    fields.Add("iconURL", &Self::iconURL);
    fields.Add("interstitialURL", &Self::interstitialURL);
    fields.Add("key", &Self::key);
    fields.Add("adID", &Self::adID);
    fields.Add("hasBeenShown", &Self::hasBeenShown);
}

void StaticOffer::Copy(Self& destination, const Self& source)
{
    destination.iconURL = source.iconURL;
    destination.interstitialURL = source.interstitialURL;
    destination.key = source.key;
    destination.hasBeenShown = source.hasBeenShown;
}

StaticOffer::ResolveCallback StaticOffer::GetResolveCallback() const
{
    return ResolveStaticOffer;
}

void StaticOffer::Reset()
{
    Copy(*this, {});
    OnDataChanged();
}

void StaticOffer::ResetStaticOffer()
{
    Reset();
    adID.clear();
    RenameDevice();
}

std::string StaticOffer::ToString() const
{
    return fmt::format("[LTOPersistedData]\n\ticonURL: {}\n\tinterstitialURL: {}\n\tkey: {}\n\thasBeenShown: {}",
                       iconURL, interstitialURL, key, FromBool(hasBeenShown));
}

void TimedOffer::Describe(Engine::Fields<Self>& fields)
{
    fields.Add("iconURL", &Self::iconURL);
    fields.Add("interstitialURL", &Self::interstitialURL);
    fields.Add("expiryDate", &Self::expiryDate);
    fields.Add("key", &Self::key);
    fields.Add("adID", &Self::adID);
    fields.Add("untimed", &Self::untimed);
    fields.Add("hasBeenShown", &Self::hasBeenShown);
}

void TimedOffer::Copy(Self& destination, const Self& source)
{
    destination.iconURL = source.iconURL;
    destination.interstitialURL = source.interstitialURL;
    destination.expiryDate = source.expiryDate;
    destination.key = source.key;
    destination.untimed = source.untimed;
    destination.hasBeenShown = source.hasBeenShown;
}

TimedOffer::ResolveCallback TimedOffer::GetResolveCallback() const
{
    return ResolveTimedOffer;
}

void TimedOffer::Reset()
{
    Copy(*this, {});
    OnDataChanged();
}

void TimedOffer::ResetLTOOffer()
{
    Reset();
    adID.clear();
    RenameDevice();
}

std::string TimedOffer::ToString() const
{
    return fmt::format("[LTOPersistedData]\n\ticonURL: {}\n\tinterstitialURL: {}\n\texpiryDate: {}\n\tkey: {}\n"
                       "\tuntimed: {}\n\thasBeenShown: {}",
                       iconURL, interstitialURL, expiryDate, key, FromBool(untimed), FromBool(hasBeenShown));
}

} // namespace Tessarine

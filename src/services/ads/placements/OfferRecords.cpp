/*
 * Defines how the two kinds of saved ad offer, static and timed, are described, copied and reset,
 * and which version survives when the last save, the local data and the server's data differ. Each
 * type hands out its own resolver through GetResolveCallback: the static one goes by completeness,
 * the timed one by expiry date. Both resolvers return a new object and leave their inputs as they
 * were.
 */
#include "services/ads/placements/OfferRecords.h"

#include "profile/save/PersistableValues.h"
#include "services/ads/placements/AdRegistry.h"

namespace Tessarine {

using StaticOffer = StaticFennixOfferPersistedData;
using TimedOffer = TimedFennixOfferPersistedData;
using Engine::Text::FromBool;

namespace {

template <class Offer>
Offer CopyOf(const Offer& source)
{
    Offer copy;
    Offer::Copy(copy, source);
    return copy;
}

// All three parameters have the same type, so swapping them would still compile but change which
// offer wins.
StaticOffer ResolveStaticOffer(const StaticOffer& lastSuccessfulSave, const StaticOffer& local,
                               const StaticOffer& server)
{
    // The server's offer is tried before the local one, and either needs both a key and an
    // interstitialURL. A server offer with a key alone loses to a complete local one; if neither
    // is complete, the last save is taken unchecked.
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
    // On equal dates the local offer wins. If the server's ends at 18:00 and the local one at
    // 17:00, the server's is kept until 18:00; from then on the result is a blank offer.
    const TimedOffer& later = expiryOf(server) > expiryOf(local) ? server : local;
    return expiryOf(later) > Engine::Clock::LocalNow() ? CopyOf(later) : TimedOffer();
}

template <class Offer>
void ResetWithAdAndDevice(Offer& offer)
{
    offer.Reset();
    offer.adID.clear();
    // Both kinds of offer write this same registry entry, so resetting either one replaces its
    // value.
    AdRegistry::GUID.Write(std::to_string(Engine::Clock::LocalNow().Ticks()));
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

StaticOffer::ResolveCallback StaticOffer::GetResolveCallback() const
{
    return ResolveStaticOffer;
}

void StaticOffer::ResetStaticOffer()
{
    ResetWithAdAndDevice(*this);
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
    fields.Add("offerLength", &Self::offerLength);
}

// Resolving returns copies made here, so a new field of the timed offer has to be added to this
// method as well as to Describe, or it is lost when offers are resolved.
void TimedOffer::Copy(Self& destination, const Self& source)
{
    FennixOfferPersistedData::Copy(destination, source);
    destination.expiryDate = source.expiryDate;
    destination.offerLength = source.offerLength;
    destination.untimed = source.untimed;
}

TimedOffer::ResolveCallback TimedOffer::GetResolveCallback() const
{
    return ResolveTimedOffer;
}

void TimedOffer::ResetLTOOffer()
{
    ResetWithAdAndDevice(*this);
}

// Starts with the same tag as the static offer's text; the expiryDate and untimed lines tell them
// apart. The adID and offerLength are not printed.
std::string TimedOffer::ToString() const
{
    return fmt::format("[LTOPersistedData]\n\ticonURL: {}\n\tinterstitialURL: {}\n\texpiryDate: {}\n\tkey: {}\n"
                       "\tuntimed: {}\n\thasBeenShown: {}",
                       iconURL, interstitialURL, expiryDate, key, FromBool(untimed), FromBool(hasBeenShown));
}

} // namespace Tessarine

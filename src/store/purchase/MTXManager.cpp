/*
 * Finds an offer by key among those given to InitializeOfferItems; the first match wins, and an
 * unknown key gives null.
 */
#include "store/purchase/MTXManager.h"

#include "store/OfferDescription.h"

namespace Tessarine {

OfferDescription* MTXManager::GetOfferForKey(const std::string& offerKey) const
{
    const auto found = std::ranges::find(availableOffers, offerKey, &OfferDescription::Key);
    return found != availableOffers.end() ? *found : nullptr;
}

} // namespace Tessarine

/*
 * Prices coin offers by the unit, and checks the balance before a dialog starts a purchase.
 */
#include "store/offers/CoinPurchase.h"

#include "engine/util/Numbers.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "shell/hud/Hud.h"
#include "store/OfferDescription.h"

namespace Tessarine {

int UnitCost(const OfferDescription& offer)
{
    const int quantity = offer.InventoryItems.at(0).Quantity;
    return quantity == 0 ? 0 : offer.Cost() / quantity;
}

int TunedCost(const OfferDescription& offer, std::string_view unitCostTunable, int count)
{
    const int tuned = ServerSideTunablesManager::Instance().GetIntProperty(unitCostTunable, -1);
    // A tuned 0 counts and makes the units free; the default of -1 selects the offer's own price.
    // The product is formed as a double, so a huge one is clamped instead of overflowing int.
    const double unitCost = tuned >= 0 ? tuned : UnitCost(offer);
    return Engine::Numbers::Saturate<int>(unitCost * count);
}

bool CanAffordElseShowStore(const IOffer& offer, const std::string& source)
{
    const bool canAfford = Profile().CanPurchaseOffer(&offer);
    if (!canAfford) {
        Hud::Instance()->ShowCoinStore(source, true);
    }
    return canAfford;
}

} // namespace Tessarine

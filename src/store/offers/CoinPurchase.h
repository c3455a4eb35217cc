#pragma once

#include <string>

#include "store/purchase/MTXDecider.h"

// What the dialogs that sell something for coins have in common.

namespace Tessarine {

class OfferDescription;

/// The price of one unit of the offer's first inventory entry, rounded down; 0 when it grants none.
int UnitCost(const OfferDescription& offer);

/// The price of `count` units by that tunable, or by the offer's own where the tunable is absent or negative.
int TunedCost(const OfferDescription& offer, std::string_view unitCostTunable, int count);

/// Opens the coin store, naming `source`, when the player cannot pay for the offer.
bool CanAffordElseShowStore(const IOffer& offer, const std::string& source);

} // namespace Tessarine

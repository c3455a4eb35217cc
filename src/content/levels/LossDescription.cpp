/*
 * Ties the names that assets use to the fields of a loss reason; the two offers are marked
 * tunable, while the texts are not.
 */
#include "content/levels/LossDescription.h"

#include "store/OfferDescription.h"

namespace Tessarine {

void LossDescription::Describe(Engine::Fields<LossDescription>& fields)
{
    fields.Add("FriendlyName", &LossDescription::FriendlyName);
    fields.Add("UserFacingLossString", &LossDescription::UserFacingLossString);
    fields.Add("PointOfLossFiveMovesOffer", &LossDescription::PointOfLossFiveMovesOffer).Tunable();
    fields.Add("PointOfLossTenMovesOffer", &LossDescription::PointOfLossTenMovesOffer).Tunable();
}

} // namespace Tessarine

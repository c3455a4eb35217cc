#pragma once

#include "content/maps/IContentItem.h"
#include "engine/assets/Asset.h"

#include <string>

namespace Tessarine {

class OfferDescription;

/// One reason for losing a level, with the offers that let the player go on.
class LossDescription : public Engine::Asset, public IContentItem {
public:
    static void Describe(Engine::Fields<LossDescription>& fields);

    const std::string& Key() const override { return Name(); }
    std::string GetUserFacingLossStringID() const { return Name() + "_User_Facing_Loss_String"; }

    std::string FriendlyName;

    /// A note for authors; the player reads the localized text.
    std::string UserFacingLossString;

    /// The point-of-loss dialog appears only when both are set.
    OfferDescription* PointOfLossFiveMovesOffer = nullptr;
    OfferDescription* PointOfLossTenMovesOffer = nullptr;
};

} // namespace Tessarine

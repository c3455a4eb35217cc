#include "content/levels/LossDescription.h"

namespace Tessarine {

void LossDescription::Describe(Engine::Fields<LossDescription>& fields)
{
    fields.Add("FriendlyName", &LossDescription::FriendlyName);
    fields.Add("UserFacingLossString", &LossDescription::UserFacingLossString);
    // TODO(store): list both point-of-loss offers, and give them to OutOfMoves and ButterfliesEscaped in the assets.
}

} // namespace Tessarine

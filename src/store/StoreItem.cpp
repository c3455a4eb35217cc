#include "store/StoreItem.h"

#include "engine/util/Text.h"
#include "store/OfferDescription.h"

namespace Tessarine {

void StoreItem::Describe(Engine::Fields<StoreItem>& fields)
{
    fields.Add("offer", &StoreItem::offer);
    fields.Add("upsellType", &StoreItem::upsellType);
}

StoreItem StoreItem::FromString(std::string_view text)
{
    const std::vector<std::string> parts = Engine::Text::Split(text, ',');
    const auto upsellType =
        parts.size() > 1 ? Engine::ParseEnum<UpsellType>(Engine::Text::Trim(parts[1])) : std::nullopt;
    return {OfferDescription::FromOfferKey(parts.front()), upsellType.value_or(UpsellType::None)};
}

} // namespace Tessarine

/*
 * Turns a short text into a store entry, looking its offer up by key and reading the badge after
 * the comma, if there is one.
 */
#include "store/StoreItem.h"

#include "engine/core/Log.h"
#include "engine/util/Text.h"
#include "store/OfferDescription.h"

namespace Tessarine {
namespace {

StoreItem::UpsellType ParseUpsellType(const std::string& name)
{
    // Trimmed, so "key, Popular" works. An unknown badge is logged and becomes None, and the offer
    // is still listed.
    const auto type = Engine::ParseEnum<StoreItem::UpsellType>(Engine::Text::Trim(name));
    if (!type) {
        Engine::Log::Error("Cannot parse store item upsell type {}", name);
    }
    return type.value_or(StoreItem::UpsellType::None);
}

} // namespace

void StoreItem::Describe(Engine::Fields<StoreItem>& fields)
{
    fields.Add("offer", &StoreItem::offer);
    fields.Add("upsellType", &StoreItem::upsellType);
}

StoreItem StoreItem::FromString(std::string_view text)
{
    if (text.empty()) {
        return {};
    }
    const std::vector<std::string> parts = Engine::Text::Split(text, ',');
    std::string key = parts.front();
    if (parts.size() > 1) {
        return {OfferDescription::FromOfferKey(key), ParseUpsellType(parts[1])};
    }
    // Only a key without a comma loses its stars: "gold*" looks up "gold".
    std::erase(key, '*');
    return {OfferDescription::FromOfferKey(key)};
}

} // namespace Tessarine

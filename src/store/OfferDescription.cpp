/*
 * Makes offers from content or from a tunable's JSON, and works out what they grant and what price
 * text they show. FromOfferKey looks for a tunable first and falls back on the store's manager.
 * Offers made here are adopted by the resource library, which is why plain pointers and references
 * to them can be handed out. CostString asks the store again at each call, so a label follows the
 * catalogue.
 */
#include "store/OfferDescription.h"

#include "app/localization/LocalText.h"
#include "content/items/InventoryItem.h"
#include "content/items/TemporalItem.h"
#include "content/maps/Currencies.h"
#include "content/meta/ContentItemParser.h"
#include "engine/assets/Resources.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/render/Sprite.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "store/purchase/IMTX.h"
#include "store/purchase/MTXDecider.h"

namespace Tessarine {

void OfferDescription::Describe(Engine::Fields<OfferDescription>& fields)
{
    fields.Add("_Key", &OfferDescription::key);
    fields.Add("_Currency", &OfferDescription::currency).Tunable();
    fields.Add("_Cost", &OfferDescription::cost).Tunable();
    fields.Add("_IsDurable", &OfferDescription::isDurable).Tunable();
    fields.Add("InventoryItems", &OfferDescription::InventoryItems).Tunable();
    fields.Add("AdditionalContentItems", &OfferDescription::AdditionalContentItems).Tunable();
    fields.Add("TemporalItems", &OfferDescription::TemporalItems).Tunable();
    fields.Add("OverrideCost", &OfferDescription::OverrideCost).Tunable();
    fields.Add("CostOverrideString", &OfferDescription::CostOverrideString).Tunable();
    fields.Add("SupplementalSprite", &OfferDescription::SupplementalSprite);
}

OfferDescription* OfferDescription::FromOfferKey(const std::string& offerKey)
{
    // A missing tunable and an empty one count alike: both lead to the store's own offer.
    const std::string json = ServerSideTunablesManager::Instance().GetOfferString(offerKey).value_or("");
    return json.empty() ? MTX::GetManager().GetOfferForKey(offerKey)
                        : &CreateHardCurrencyOfferFromInventoryItemJSON(offerKey, json);
}

OfferDescription& OfferDescription::CreateHardCurrencyOfferFromInventoryItemJSON(const std::string& key,
                                                                                 const std::string& json)
{
    // The text is part of the key. The same pair gives the same offer back, while a changed text
    // under an old key makes a second offer and leaves holders of the first undisturbed.
    static std::map<std::pair<std::string, std::string>, OfferDescription*> made;
    OfferDescription*& offer = made[{key, json}];
    if (!offer) {
        offer = &Engine::Resources::Library().Adopt(std::make_unique<OfferDescription>());
        // The key member stays empty, so Key() answers with this name, and the localized texts are
        // looked up by it too.
        offer->SetName(key);
        offer->currency = Currencies::Dollars();
        offer->OverrideCost = true;
        offer->AdditionalContentItems = CreateContentItemEntriesFromJSON(json);
    }
    return *offer;
}

OfferDescription& OfferDescription::AsItStands() const
{
    // Nothing is cached here: each call adopts another copy for the rest of the run.
    OfferDescription& copy = Engine::Resources::Library().Adopt(std::make_unique<OfferDescription>());
    copy.SetName(Name());
    Engine::RecordTypeOf<OfferDescription>().Copy(&copy, this, Engine::CloneMap());
    return copy;
}

std::vector<OfferDescription::ContentItemEntry>
OfferDescription::CreateContentItemEntriesFromJSON(const std::string& json)
{
    std::vector<ContentItemEntry> entries;
    // Text that does not parse becomes a single JSON string. That is no integer, so it ends in the
    // warning below instead of vanishing silently.
    const Engine::Json members = Engine::TryParseJson(json).value_or(json);
    for (const auto& member : members.items()) {
        IContentItem* item = ContentItemParser::FromString(member.key());
        if (item && member.value().is_number_integer()) {
            entries.push_back({item, member.value().get<int>()});
        } else {
            Engine::Log::Warning("An offer cannot grant \"{}\": {}", member.key(), Engine::ToText(member.value()));
        }
    }
    return entries;
}

std::string OfferDescription::DisplayName() const
{
    return Localized(Name() + "_Name");
}

std::string OfferDescription::Description() const
{
    return Localized(Name() + "_Description");
}

IOffer::ItemCounts OfferDescription::Items() const
{
    ItemCounts items;
    // Generic because the three lists hold different Entry types.
    const auto add = [&](const auto& entries) {
        for (const auto& entry : entries) {
            items.emplace(entry.Item, entry.Quantity);
        }
    };
    add(InventoryItems);
    add(AdditionalContentItems);
    add(TemporalItems);
    return items;
}

std::string OfferDescription::CostString() const
{
    RefreshCost();
    return CostOverrideString.empty() ? IOffer::CostString() : CostOverrideString;
}

// Without a catalogue price the string is emptied, and CostString falls back on the number, which
// is "0" for an offer made from JSON. When the condition fails, the string keeps what it had, such
// as a tuned text.
void OfferDescription::RefreshCost() const
{
    const Engine::Handle<MTXDecider> decider = MTXDecider::GetInstance();
    if (OverrideCost && decider && !decider->IsFakePurchaseLoopEnabled()) {
        CostOverrideString = MTX::GetManager().TryGetMTXItemPriceWithCurrencyAndFormat(Key()).value_or("");
    }
}

} // namespace Tessarine

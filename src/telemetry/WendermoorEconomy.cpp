/*
 * Turns purchases, crafting, boosts, loot, charms and gifts into telemetry records.
 * SubscribeToEconomy connects the handlers of game events, while other reports, such as those for
 * gifts and tokens, are called directly. A report collects its fields in a Record, passes it to
 * SendCurrencyEvent, and hands the returned ID to the detail senders, which is what ties the
 * records together. Balances are read from the inventory at the moment of sending, so the timing
 * of a call matters. Some handlers also leave state for later reports, such as the count of
 * dropped ingredients.
 */
#include "app/platform/IPlugIns.h"
#include "board/view/BoardViewEvents.h"
#include "content/maps/InventoryItems.h"
#include "engine/util/Numbers.h"
#include "engine/util/Text.h"
#include "features/charms/CharmDescription.h"
#include "features/charms/CharmEvents.h"
#include "features/constellations/ConstellationDescription.h"
#include "features/constellations/ConstellationEvents.h"
#include "features/crafting/CraftingEvents.h"
#include "features/crafting/CraftingOffers.h"
#include "features/crafting/ICraftLabs.h"
#include "features/crafting/RecipeDescription.h"
#include "level/boosts/BoostDescription.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/ProfileEvents.h"
#include "sdk/store/CorvelBridge_MTXCatalogItem.h"
#include "store/purchase/MTXDecider.h"
#include "telemetry/Reporting.h"
#include "telemetry/WendermoorObject.h"

// What is bought, earned and spent. Each deed is one event record and then a detail record for every item that it
// changed. The reports come after the change, and "CurrentBalance" is worked back to the balance before it.

namespace Tessarine {

using namespace Reporting;
using Crafting::ICraftLab;
using Engine::Numbers::WrapAdd;
using Engine::Numbers::WrapSub;
using Ingredients = Meta::IPassiveCrafter::Ingredients;
using Record = WendermoorObject::Record;

namespace {

constexpr const char* gameCurrencyEventKey = "GameCurrencyEvent";
constexpr const char* gameCurrencyEventDetailsKey = "GameCurrencyEventDetails";
constexpr const char* ecommKey = "ecomm";
// Indexed by the value of a charm event's type, so the order must match that enum.
constexpr std::array CHARM_AWARD_NAMES{"TreasureChest", "SetCompletion", "Achievement", "Cheat", "PurchasedChest"};

int Quantity(const IInventoryItem* item)
{
    return Profile().GetInventory().QuantityInInventory(item);
}

/// 0 for what is not kept in the inventory.
int BalanceBefore(const IContentItem* item, int amount)
{
    // The cast gives null for a null item as well as for one of another kind, and both end as 0.
    const auto* held = dynamic_cast<const IInventoryItem*>(item);
    // The amount is signed. Holding 12 after gaining 5 gives 12 - 5 = 7, and holding 9 after
    // spending 3 gives 9 - (-3) = 12.
    return held ? WrapSub(Quantity(held), amount) : 0;
}

bool IsExtraMoves(const IContentItem* item)
{
    // Compares identity, not keys: the item must be the very object that InventoryItems returns.
    return item == InventoryItems::ExtraMoves() || item == InventoryItems::PlayWithExtraMoves();
}

Ingredients RequiredIngredients(const RecipeDescription& recipe)
{
    return Metagame().RequiredIngredients(recipe);
}

// Sorts a copy by item key, so that detail records go out in an order that doesn't depend on how
// the container iterates.
std::vector<Ingredients::value_type> InKeyOrder(const Ingredients& ingredients)
{
    std::vector sorted(ingredients.begin(), ingredients.end());
    std::ranges::stable_sort(sorted, {}, [](const auto& entry) { return entry.first->Key(); });
    return sorted;
}

std::string FormatRecipe(const RecipeDescription& recipe)
{
    std::vector<std::string> entries;
    for (const auto& [item, count] : RequiredIngredients(recipe)) {
        // Two ingredients read like "Ruby x 2|Pearl x 1", and a recipe without ingredients gives
        // an empty text.
        entries.push_back(Engine::Text::Format("{0} x {1}", item->Key(), count));
    }
    return Engine::Text::Join(entries, "|");
}

// The craft's start in milliseconds since the Unix epoch serves as its ID, so the records of one
// craft share it as long as the lab reports the same start. Two labs started in the same
// millisecond would share it too.
std::uint64_t CraftingID(const ICraftLab& lab)
{
    const Engine::TimeSpan sinceEpoch = lab.TimeStarted() - Engine::DateTime::UnixEpoch();
    // A start before the epoch is raised to 0 first, because a negative number would become a huge
    // one in the unsigned cast.
    return static_cast<std::uint64_t>(std::max<std::int64_t>(0, sinceEpoch.Ticks()) /
                                      Engine::TimeSpan::TICKS_PER_MILLISECOND);
}

double MinutesRemaining(const ICraftLab& lab)
{
    // Whole minutes, with a half going to the even neighbour: 2.5 gives 2 and 3.5 gives 4.
    return Engine::Numbers::RoundToEven(static_cast<float>(lab.TimeRemaining().TotalMinutes()));
}

const char* SubtypeForOffer(const IOffer& offer)
{
    return offer.IsDurable() ? "Durable" : "Consumable";
}

/// The fields of something that the player is given.
Record Gain(const std::string& type, const std::string& subtype)
{
    return {{"Type", type}, {"Subtype", subtype}, {"Driver", ""}, {"CraftingStationUsed", -1},
            {"Recipe", ""}, {"TimeRemaining", 0}};
}

/// The fields of something that the player does, in a lab or outside.
Record Deed(const std::string& type, const std::string& subtype, const ICraftLab* lab = nullptr)
{
    Record fields = Gain(type, subtype);
    // Both branches are made Json on purpose. With plain numbers the -1 would be converted to the
    // ID's unsigned type and sent as 18446744073709551615.
    fields["CraftID"] = lab ? Engine::Json(CraftingID(*lab)) : Engine::Json(-1);
    fields["CraftingStationUsed"] = lab ? lab->Slot() : -1;
    fields["TimeSinceCrafted"] = 0;
    return fields;
}

// The recipe may be null, which leaves its text empty, and a null lab gives the -1 values of a
// deed done outside.
Record CraftPurchase(const IOffer& offer, const RecipeDescription* recipe, const ICraftLab* lab)
{
    Record fields = Deed("Purchase", SubtypeForOffer(offer), lab);
    fields["Recipe"] = recipe ? FormatRecipe(*recipe) : "";
    return fields;
}

Record Gift(const std::string& type, const std::string& giftKey)
{
    Record fields = Deed(type, giftKey);
    fields["Driver"] = "Gift";
    return fields;
}

std::string CurrencyOf(const CorvelBridge_MTXCatalogItem& item)
{
    // A missing entry yields a null Json, which fails the string test below and so falls back to
    // the platform's currency code, as an empty text does.
    const Engine::Json local = item.GetAdditionalInfoDictionary().value("localCurrency", Engine::Json());
    return local.is_string() && local != "" ? local.get<std::string>() : App::PlugIns().GetCurrencyCode();
}

// Expects the figures as they were before this purchase. With NumOfPurchases at 0 it reports
// FirstPurchase as true and TransactionCount as 1.
Record Sale(const CorvelBridge_MTXCatalogItem& item, const WendermoorData& figuresBefore)
{
    Record record{
        {"Original", true},
        {"FirstPurchase", figuresBefore.NumOfPurchases == 0},
        {"TransactionCount", WrapAdd(figuresBefore.NumOfPurchases, 1)},
        {"SKU", item.GetSku()},
        {"Type", item.GetTitle()},
        {"Quantity", 1},
        {"DollarAmount", Engine::Numbers::Format(Single(item.GetPriceDecimal()), "0.##")},
        {"Restored", false},
        {"Received", true},
        {"NumAppUserFriends", 0},
        {"NumFBFriends", 0},
        {"PaidOrOrganic", "unknown"},
        {"LastPurchaseDate", figuresBefore.LastPurchaseDateString},
        {"Gender", "unknown"},
        {"Age", 0},
    };
    // The transaction ID and the currency are left out of the record when unknown, rather than
    // sent empty.
    if (const std::optional<std::string>& transactionId = MTX::GetManager().GetLastTransactionId()) {
        record["TransactionID"] = *transactionId;
    }
    if (const std::string currency = CurrencyOf(item); !currency.empty()) {
        record["CurrencyType"] = currency;
    }
    return record;
}

} // namespace

void WendermoorObject::SubscribeToEconomy()
{
    // Listen takes the event type from the handler's parameter, so changing that parameter changes
    // what is listened for.
    Listen(this, &WendermoorObject::HandleInventoryDrop);
    Listen(this, &WendermoorObject::HandleLootAwarded);
    Listen(this, &WendermoorObject::HandleCraftingBuyIngredients);
    Listen(this, &WendermoorObject::HandleCraftingStarted);
    Listen(this, &WendermoorObject::HandleCraftingHurried);
    Listen(this, &WendermoorObject::HandleCraftingRedeemed);
    Listen(this, &WendermoorObject::HandleCraftingInstaCraft);
    Listen(this, &WendermoorObject::HandleBoostSpent);
    Listen(this, &WendermoorObject::HandleVirtualSpend);
    Listen(this, &WendermoorObject::HandleConstellationComplete);
    Listen(this, &WendermoorObject::HandleCharmAwarded);
}

std::uint64_t WendermoorObject::SendCurrencyEvent(const Record& fields)
{
    const std::uint64_t eventId = UniqueIDForDevice();
    Record record;
    AddSharedGameCurrencyMetrics(record);
    record["CurrencyEventID"] = eventId;
    // Merged last, so a caller's field replaces a shared one of the same name.
    record.update(fields);
    SendMetric(gameCurrencyEventKey, std::move(record));
    return eventId;
}

// The amount is Json because items are counted in whole numbers while a real-money price has a
// fraction.
void WendermoorObject::SendCurrencyDetails(std::uint64_t eventId, const std::string& itemName,
                                           const Engine::Json& amount, int balance)
{
    Record record{
        {"CurrencyEventID", eventId}, {"ItemName", itemName}, {"Amount", amount}, {"CurrentBalance", balance}};
    AddCurrencyDetailsSharedStats(record);
    SendMetric(gameCurrencyEventDetailsKey, std::move(record));
}

// The amount must carry its sign, and the inventory must already include the change, or the
// balance worked back from it is wrong.
void WendermoorObject::SendChange(std::uint64_t eventId, const IInventoryItem& item, int amount)
{
    SendCurrencyDetails(eventId, item.Key(), amount, BalanceBefore(&item, amount));
}

void WendermoorObject::SendPayment(std::uint64_t eventId, const IOffer& offer)
{
    if (offer.Currency()) {
        // The cost is negated to show a loss: paying 30 with 70 left sends -30 and a balance of
        // 100. An offer without a currency sends no payment detail.
        SendChange(eventId, *offer.Currency(), WrapSub(0, offer.Cost()));
    }
}

void WendermoorObject::SendIngredientsUsed(std::uint64_t eventId, const RecipeDescription& recipe)
{
    for (const auto& [item, count] : InKeyOrder(RequiredIngredients(recipe))) {
        SendChange(eventId, *item, -count);
    }
}

void WendermoorObject::OnMTXSuccessEvent(IOffer* offer)
{
    // Limited to offers priced in a currency with no virtual item behind it, so purchases with
    // in-game currency don't enter the sales figures.
    if (offer && offer->Currency() && !offer->Currency()->VirtualItem) {
        // Must come before CountPurchase, because the sale record expects figures that don't
        // include this purchase yet. The purchase is counted even if the report returns early.
        ReportECommData(*offer);
        CountPurchase(*offer);
    }
}

void WendermoorObject::ReportECommData(const IOffer& offer)
{
    const CorvelBridge_MTXCatalogItem* catalogItem = MTX::GetManager().GetMTXItemForOfferKey(offer.Key());
    // Without a catalogue item there is no price to report, and fake purchases must not appear as
    // sales. Neither the sale nor the currency records are sent then.
    if (!catalogItem || MTXDecider::GetInstance()->IsFakePurchaseLoopEnabled()) {
        return;
    }
    Record sale = Sale(*catalogItem, GetTrackedData());
    sale["WherePurchased"] = inGameLevel ? "ingame" : "map";
    AddSharedGameCurrencyMetrics(sale);
    SendMetric(ecommKey, std::move(sale));

    const std::uint64_t eventId = SendCurrencyEvent(Deed("Purchase", SubtypeForOffer(offer)));
    for (const auto& [item, count] : offer.Items()) {
        SendCurrencyDetails(eventId, item->Key(), count, BalanceBefore(item, count));
    }
    // The money paid is listed like an item, with a negative price. Its balance is 0 since it
    // isn't held in the inventory.
    SendCurrencyDetails(eventId, "DollarCurrency", -Single(catalogItem->GetPriceDecimal()), 0);
}

// Shared by virtual purchases, ingredient purchases and crafts redeemed through an offer. The
// items gained and the price paid go under one event ID, which lets the two sides of the deal be
// matched.
void WendermoorObject::ReportGameCurrencySpend(const IOffer& offer, const Record& fields)
{
    const std::uint64_t eventId = SendCurrencyEvent(fields);
    for (const auto& [item, count] : offer.Items()) {
        // Extra moves are used up as they are bought.
        SendCurrencyDetails(eventId, item->Key(), count, IsExtraMoves(item) ? 0 : BalanceBefore(item, count));
    }
    SendPayment(eventId, offer);
}

void WendermoorObject::HandleVirtualSpend(const Events::VirtualCurrencySpent& event)
{
    const IOffer& offer = *event.Offer;
    // A subtype given by the event takes precedence over the one derived from the offer.
    ReportGameCurrencySpend(offer, Deed("Purchase", event.SubType.empty() ? SubtypeForOffer(offer) : event.SubType));
}

void WendermoorObject::HandleCraftingBuyIngredients(const Events::CraftingBuyIngredients& event)
{
    ReportGameCurrencySpend(*event.Offer, CraftPurchase(*event.Offer, event.Recipe, event.Lab));
}

void WendermoorObject::HandleCraftingStarted(const Events::CraftingStarted& event)
{
    if (!event.useForMetrics) {
        return;
    }
    // Remembered so that a later collection in this session isn't credited to the crafting
    // notification.
    craftedOrPlayedSinceSessionStart = true;
    Record fields = Deed("Craft", event.Recipe->Key(), event.Lab);
    fields["Recipe"] = FormatRecipe(*event.Recipe);
    fields["TimeRemaining"] = MinutesRemaining(*event.Lab);
    // The event record goes out first, since its ID is the argument that the details need.
    SendIngredientsUsed(SendCurrencyEvent(fields), *event.Recipe);
}

void WendermoorObject::HandleCraftingHurried(const Events::CraftingHurried& event)
{
    if (!event.useForMetrics) {
        return;
    }
    // The subtype is the key of the recipe's output, whereas the Craft and Collect records carry
    // the key of the recipe itself. The ingredients were reported when the craft started, so just
    // the payment follows.
    Record fields = Deed("SpeedUp", event.Recipe->Output->Key(), event.Lab);
    fields["TimeRemaining"] = MinutesRemaining(*event.Lab);
    SendPayment(SendCurrencyEvent(fields), *event.Offer);
}

void WendermoorObject::HandleCraftingRedeemed(const Events::CraftingRedeemed& event)
{
    // An offer makes this a purchase, even if a recipe is present. Without one, a recipe makes it
    // a plain collection, and with neither nothing is sent.
    if (event.Offer) {
        ReportGameCurrencySpend(*event.Offer, CraftPurchase(*event.Offer, event.Recipe, event.Lab));
    } else if (event.Recipe) {
        ReportGameCurrencyCraftingRedeemed(*event.Lab, *event.Recipe);
    }
}

void WendermoorObject::ReportGameCurrencyCraftingRedeemed(const ICraftLab& lab, const RecipeDescription& recipe)
{
    Record fields = Deed("Collect", recipe.Key(), &lab);
    // The notification gets the credit for one collection at most, and not once the player has
    // crafted or played in the session. Clearing the flag here keeps the next collection from
    // being credited again.
    if (launchedWithCraftingNote && !craftedOrPlayedSinceSessionStart) {
        launchedWithCraftingNote = false;
        fields["Driver"] = "LocalNote";
    }
    SendChange(SendCurrencyEvent(fields), *recipe.Output, 1);
}

// Buys the missing ingredients and uses up the whole recipe in one step, so one event holds three
// groups of details: bought, used and paid.
void WendermoorObject::HandleCraftingInstaCraft(const Events::CraftingInstaCraftUsed& event)
{
    const RecipeDescription& recipe = event.buyOffer->GetRecipeDescription();
    const Ingredients required = RequiredIngredients(recipe);
    const std::uint64_t eventId = SendCurrencyEvent({{"Type", "InstaCraft"}, {"Subtype", recipe.Key()}});
    for (const auto& [item, bought] : InKeyOrder(event.buyOffer->InventoryItems())) {
        // The inventory already shows both the purchase and the use, so the net change is undone.
        // Needing 5, holding 2 and buying 3 leaves 0, and 0 - (3 - 5) = 2 is the balance before.
        // SendIngredientsUsed then reports -5 from a balance of 5, which is 2 + 3.
        SendCurrencyDetails(eventId, item->Key(), bought, BalanceBefore(item, bought - required.ValueOr(item)));
    }
    SendIngredientsUsed(eventId, recipe);
    SendPayment(eventId, *event.buyOffer);
}

void WendermoorObject::HandleBoostSpent(const Events::BoostSpent& event)
{
    if (!event.Boost) {
        return;
    }
    // This boost is kept out of TotalPowerSpent, but its use is still reported below.
    if (event.Boost->Key() != "BronzeTreat") {
        // Held by reference so that the stored figures change, not a copy. OnDataChanged has to
        // follow the change.
        WendermoorData& figures = GetTrackedData();
        figures.TotalPowerSpent = WrapAdd(figures.TotalPowerSpent, 1);
        figures.OnDataChanged();
    }
    SendChange(SendCurrencyEvent(Deed("UseBoost", "")), *event.Boost, -1);
}

void WendermoorObject::HandleConstellationComplete(const Events::ConstellationComplete& event)
{
    Record fields = Gain("ConstellationComplete", event.ConstellationDesc->Key());
    fields["Location"] = "Map";
    // Set here because Gain, unlike Deed, has no CraftID. No item changes hands, so no detail
    // follows.
    fields["CraftID"] = -1;
    SendCurrencyEvent(fields);
}

void WendermoorObject::HandleInventoryDrop(const Events::IngredientDropped& event)
{
    if (event.Item) {
        // Just counted here, so that many drops end in one event when
        // ReportGameCurrencyHaloGemsCollected runs.
        ++ingredientsDropped[event.Item];
    }
}

void WendermoorObject::ReportGameCurrencyHaloGemsCollected()
{
    if (ingredientsDropped.empty()) {
        return;
    }
    const std::uint64_t eventId = SendCurrencyEvent(Gain("Collect", "HaloGems"));
    for (const auto& [item, count] : ingredientsDropped) {
        // The drops must be in the inventory by now: 4 dropped with 10 held sends 4 and a balance
        // of 6.
        SendChange(eventId, *item, count);
    }
}

void WendermoorObject::HandleLootAwarded(const Events::LootAwarded& event)
{
    Record fields = Gain("Collect", "Gold");
    fields["Location"] = event.Location;
    SendChange(SendCurrencyEvent(fields), *event.Currency, event.Award);
}

void WendermoorObject::HandleCharmAwarded(const Events::CharmAwarded& event)
{
    Record fields = Gain(event.firstUnlock ? "Unlock" : "Collect", "Charm");
    // at() throws for a type beyond the list of names, before anything is sent.
    fields["Driver"] = CHARM_AWARD_NAMES.at(static_cast<size_t>(event.type));
    fields["Location"] = "Map";
    const std::uint64_t eventId = SendCurrencyEvent(fields);
    SendChange(eventId, *event.charm, event.quantity);
    // A charm that came through an offer also reports its price, under the same event ID as the
    // gain.
    if (event.offer) {
        SendPayment(eventId, *event.offer);
    }
}

// The item is known by name alone, so its balance can't be looked up and the caller has to supply
// it.
void WendermoorObject::ReportTokensCollected(const std::string& key, const std::string& itemName, int amount,
                                             int balance)
{
    SendCurrencyDetails(SendCurrencyEvent(Gain("Collect", key)), itemName, amount, balance);
}

// Each item still gets a detail record, and its amount of 0 makes the balance the quantity held
// now.
void WendermoorObject::ReportSendGift(const std::string& giftKey, const GiftItems& items)
{
    const std::uint64_t eventId = SendCurrencyEvent(Gift("Send", giftKey));
    for (const auto& [item, quantity] : items) {
        // A gift costs its sender nothing.
        SendChange(eventId, *item, 0);
    }
}

void WendermoorObject::ReportReceiveGift(const std::string& giftKey, const GiftItems& items)
{
    const std::uint64_t eventId = SendCurrencyEvent(Gift("Receive", giftKey));
    for (const auto& [item, quantity] : items) {
        SendCurrencyDetails(eventId, item->Key(), quantity, Quantity(item));
    }
}

} // namespace Tessarine

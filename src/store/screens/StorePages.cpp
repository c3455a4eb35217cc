/*
 * Fills the store's real-money pages with cells. Populate checks whether buying is possible, then
 * either shows an error text or calls the page's own AddCells, which picks the items and hands
 * them to the shared AddCell. The list set up on the page is the default, and a text from the
 * server's tunables can replace an item by its index. Results of confirmations travel from the
 * cells back through storeConfirmed. The coin page also follows a sale timer while it is enabled.
 */
#include "store/screens/StorePages.h"

#include <fmt/format.h>

#include "app/App.h"
#include "app/IHeartbeatProvider.h"
#include "app/localization/ILocalizer.h"
#include "app/localization/TimeText.h"
#include "content/maps/UpgradeItems.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/Label.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "store/OfferDescription.h"
#include "store/purchase/MTXDecider.h"
#include "store/screens/SSTTimerActivationCriterion.h"
#include "store/widgets/SaleTag.h"

namespace Tessarine {
namespace {

/// The offer of the first upgrade is named for the number of hearts that it leads to.
constexpr int HEARTS_AFTER_FIRST_UPGRADE = 6;

// Builds the key from the list and the index, so the third coin item is looked up as
// coinStoreItem[2]. The callers bring their own fallback for a missing text.
std::optional<std::string> FindItemText(std::string_view list, std::integral auto index)
{
    return ServerSideTunablesManager::Instance().FindStringProperty(fmt::format("{}[{}]", list, index));
}

} // namespace

void StoreItemsPage::Describe(Engine::Fields<StoreItemsPage>& fields)
{
    fields.Add("CellGrid", &StoreItemsPage::CellGrid);
    fields.Add("StoreCellPrefab", &StoreItemsPage::StoreCellPrefab);
    fields.Add("StoreItems", &StoreItemsPage::StoreItems);
    fields.Add("storeErrorText", &StoreItemsPage::storeErrorText);
}

const char* StoreItemsPage::GetStoreConnectionErrorLocalizationKey()
{
    const auto problem = StoreCell::FindConnectionProblem();
    // No network comes first and blocks even the fake purchase loop. That loop passes over every
    // other problem; without it, a problem or a service that is not ready ends in the second
    // message.
    if (problem == StoreConfirmationDialog::Type::FailedWithNoNetwork) {
        return StoreConfirmationDialog::DESCRIPTION_FAILED_NO_NETWORK;
    }
    const Engine::Handle<MTXDecider> decider = MTXDecider::GetInstance();
    const bool canSell = decider->IsFakePurchaseLoopEnabled() || (!problem && decider->IsServiceReady());
    return canSell ? nullptr : StoreConfirmationDialog::DESCRIPTION_FAILED_NO_TARQUEL;
}

void StoreItemsPage::Populate(const std::string& source)
{
    // Stored before AddCells runs, because AddCell passes it on to each cell.
    sourceForMetrics = source;
    const char* errorKey = GetStoreConnectionErrorLocalizationKey();
    // Set both ways, so a message from an earlier call goes away once buying works.
    storeErrorText->Owner().SetActive(errorKey != nullptr);
    if (errorKey) {
        App::Localizer().UpdateTextWithLocalizedString(*storeErrorText, errorKey);
    } else {
        AddCells();
    }
}

Engine::Handle<StoreCell> StoreItemsPage::AddCell(StoreCell::ObjectHandle prefab, const StoreItem& item,
                                                  bool nameIsQuantity)
{
    if (!item.offer) {
        return {};
    }
    const auto cell = StoreCell::Create(
        prefab, item, nameIsQuantity, [this](auto result) { storeConfirmed(result); }, sourceForMetrics);
    cell->Owner().SetParent(CellGrid, Engine::Keep::Local);
    cell->Owner().SetLayerRecursively(CellGrid->Layer());
    return cell;
}

void StorePage::Describe(Engine::Fields<StorePage>& fields)
{
    fields.Base<StoreItemsPage>();
    fields.Add("saleActivationCriteria", &StorePage::saleActivationCriteria);
    fields.Add("timerText", &StorePage::timerText);
    fields.Add("timerTag", &StorePage::timerTag);
}

void StorePage::OnEnable()
{
    saleActivationCriteria->Init();
    App::Heartbeat().OnHeartbeatPerSecond.Add(this, &StorePage::ShowSaleTime);
    // Shows the time at once instead of waiting for the first beat. Init has to come before, since
    // this already asks the criterion.
    ShowSaleTime();
}

void StorePage::OnDisable()
{
    App::Heartbeat().OnHeartbeatPerSecond.RemoveAll(this);
}

void StorePage::AddCells()
{
    const bool isSaleOn = saleActivationCriteria->IsActive() && SaleTag::IsSaleDeclared();
    timerTag->SetActive(isSaleOn);
    for (size_t index = 0; index < StoreItems.size(); ++index) {
        const StoreItem& usual = StoreItems[index];
        const StoreItem sale = StoreItem::FromString(isSaleOn ? FindItemText("coinStoreItem", index).value_or("") : "");
        // A sale item counts only if its text gives an offer; otherwise the usual pack stays, with
        // no slashed text. When a pack is replaced, its usual quantity is what appears slashed.
        if (const auto cell = AddCell(StoreCellPrefab, sale.offer ? sale : usual, true)) {
            cell->ShowSlashedPrice(sale.offer ? StoreCell::QuantityText(*usual.offer) : "");
        }
    }
}

void StorePage::ShowSaleTime()
{
    if (saleActivationCriteria->IsActive()) {
        timerText->SetText(ClockText(saleActivationCriteria->GetTimeRemaining()));
    }
}

void StoreHeartsPage::Describe(Engine::Fields<StoreHeartsPage>& fields)
{
    fields.Base<StoreItemsPage>();
    fields.Add("InfiniteStoreCellPrefab", &StoreHeartsPage::InfiniteStoreCellPrefab);
}

void StoreHeartsPage::AddCells()
{
    AddHeartUpgradeCell();
    for (size_t index = 0; index < StoreItems.size(); ++index) {
        // Unlike on the coin page, a text from the server wins even if it holds no offer. AddCell
        // then makes no cell, so the item disappears.
        const std::optional<std::string> replacement = FindItemText("infiniteHeartsStoreItem", index);
        AddLivesCell(InfiniteStoreCellPrefab, replacement ? StoreItem::FromString(*replacement) : StoreItems[index]);
    }
}

void StoreHeartsPage::AddHeartUpgradeCell()
{
    const UpgradeItem* upgrade = UpgradeItems::HeartUpgrade();
    const int level = Inventory().QuantityInInventory(upgrade);
    if (level >= upgrade->MaximumAllowed()) {
        return;
    }
    std::string text = FindItemText("heartUpgradeItem", level).value_or("");
    if (text.empty()) {
        // Reached for a missing text as well as for an empty one. Level 0 gives heart_6, level 2
        // gives heart_8.
        text = fmt::format("heart_{}", level + HEARTS_AFTER_FIRST_UPGRADE);
    }
    // Only the offer is taken from the text; the upsell type is fixed here.
    AddLivesCell(StoreCellPrefab, {StoreItem::FromString(text).offer, StoreItem::UpsellType::BestValue});
}

void StoreHeartsPage::AddLivesCell(StoreCell::ObjectHandle prefab, const StoreItem& item)
{
    if (const auto cell = AddCell(prefab, item, false)) {
        cell->SubtypeOverride = "Lives";
    }
}

} // namespace Tessarine

/*
 * Sells one chest whose colour and rarity are read from the offer's key. CreateChest builds the
 * chest's data and its model, and runs at first and again after each successful purchase. The buy
 * button starts the payment through the profile; on success a reward is drawn from the current
 * chest, handed to the reveal dialog and awarded. The chest's data and model are shared by these
 * steps, so they must stay in place until the award is done.
 */
#include "features/charms/screens/store/StoreChestCell.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/util/Text.h"
#include "features/charms/CharmColor.h"
#include "features/charms/CharmDescription.h"
#include "features/charms/CharmWidget.h"
#include "features/charms/chests/CharmRewardChest.h"
#include "features/charms/chests/CharmRewardChestControlData.h"
#include "features/charms/screens/chests/CharmPrizeReward.h"
#include "features/charms/screens/chests/TreasureChest.h"
#include "features/rewards/loot/SurpriseLootTableDescription.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/save/SaveTogether.h"
#include "store/IOffer.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"

#include <charconv>

namespace Tessarine {

void StoreChestCell::Describe(Engine::Fields<StoreChestCell>& fields)
{
    fields.Base<StoreCell>();
    fields.Add("rewardMomentPrefab", &StoreChestCell::rewardMomentPrefab);
    fields.Add("treasureChestPrefab", &StoreChestCell::treasureChestPrefab);
    fields.Add("emojiInfoText", &StoreChestCell::emojiInfoText);
    fields.Add("darkOverlay", &StoreChestCell::darkOverlay);
    fields.Method("ActivateEmojiInfo", &StoreChestCell::ActivateEmojiInfo);
    fields.Method("DeactivateEmojiInfo", &StoreChestCell::DeactivateEmojiInfo);
}

void StoreChestCell::CreateChest()
{
    chestInstance = std::make_shared<TreasureChestInstance>();
    chestInstance->inStore = true;
    // Has to come before the info text, which reads the rarity and the loot table that this sets
    // up.
    KeyToChest(offer->Key());

    if (emojiInfoText) {
        App::Localizer().UpdateTextWithLocalizedString(
            *emojiInfoText, "EmojiChestInfo",
            {{ILocalizer::RARITY, TreasureChestInstance::RarityName(chestInstance->rarity)},
             {ILocalizer::TOTAL, std::to_string(chestInstance->LootTable().GetAvailableLoot(false).size())}});
    }
    // Empties the flat icon but keeps its object, which is handed to the chest model below.
    ItemIcon->SetFillAmount(0);
    treasureChest = Instantiate(treasureChestPrefab);
    treasureChest->Initialize(chestInstance, ItemIcon->Owner());
}

void StoreChestCell::KeyToChest(const std::string& offerKey)
{
    const CharmColorList& colors = *CharmColorList::Instance();
    const CharmColor* color = colors.Items.front();
    int rarity = 0;
    // "chest_blue_2_base" splits into chest, blue, 2 and base, giving the colour blue and rarity
    // 2. StoreChestsPage writes the slot's number as the third part, so the slot decides the
    // rarity. A key of fewer than three parts gets the first colour and rarity 0.
    if (const std::vector<std::string> parts = Engine::Text::Split(offerKey, '_'); parts.size() >= 3) {
        color = colors.GetCharmColor(parts[1]);
        std::from_chars(parts[2].data(), parts[2].data() + parts[2].size(), rarity);
    }
    chestInstance->chestDescription = CharmChestList::Instance()->GetChestForColor(color);
    // A third part that isn't a number leaves the rarity at 0, and one that is too high becomes
    // the last rarity.
    chestInstance->rarity = std::clamp(rarity, 0, CharmRewardChestControlData::RARITY_COUNT - 1);
}

void StoreChestCell::ShowEmojiInfo(bool isShown)
{
    ShowOrHideInMotion(emojiInfoText->Owner().Parent(), isShown);
    ShowOrHideInMotion(darkOverlay, isShown);
}

void StoreChestCell::HandleBuyButtonClicked()
{
    SubtypeOverride = "Chest";
    Report("Purchase ");
    // Checked before PurchaseOffer, so no payment starts while charm downloads have failed. The
    // click has been reported by then, so refused attempts are reported too.
    if (CharmWidget::GetAllCharmsDownloadFailure()) {
        DialogManager::Instance()->ShowLocalizedErrorDialog("AssetBundleStandardErrorTitle",
                                                            "AssetBundleStandardErrorMessage", "ButtonContinue");
        return;
    }
    const auto [accepted, rejected, deferred] = Answers();
    Profile().PurchaseOffer(offer, accepted, rejected, deferred);
}

void StoreChestCell::OnOfferSuccessful(IOffer* bought)
{
    OnSuccess(bought);
    // Drawn once, so the charm revealed is the charm awarded. A store chest's loot must be a
    // charm: the reference cast below throws for any other item.
    const SurpriseLootDescription& pendingLoot = *chestInstance->LootTable().ChooseReward(false);
    DialogManager::Instance()->ShowDialog<CharmPrizeReward>(rewardMomentPrefab)->Load(pendingLoot, treasureChest);

    // For coins, this is a part of the payment's transaction.
    const auto& charm = dynamic_cast<const CharmDescription&>(*pendingLoot.LootItem);
    Persistence::SaveTogether([&] { charm.AwardThisCharm(1, Events::CharmAwarded::Type::PurchasedChest, bought); });
    // Comes last because it replaces chestInstance and treasureChest, which the draw and the
    // dialog above use.
    CreateChest();
}

void StoreChestCell::OnOfferFailed(IOffer* refused, int code)
{
    OnCancelled(refused, code);
    ShowFailure(code);
}

} // namespace Tessarine

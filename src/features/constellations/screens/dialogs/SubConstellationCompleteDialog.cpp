/*
 * Shows the rewards of a full ring and leads the player out through the egg, if the pack has one.
 * Initialize stores the ring, settles the egg's prize and fills the row of cells. A press then
 * either closes the dialog or opens the egg dialog, whose closing closes this one. Both ways end
 * in Close, which raises OnDismiss. The loot table's pending reward links the two dialogs, so it
 * has to be settled before the eggs open.
 */
#include "features/constellations/screens/dialogs/SubConstellationCompleteDialog.h"

#include "content/items/InventoryItem.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Label.h"
#include "features/constellations/ConstellationDescription.h"
#include "features/constellations/ConstellationsController.h"
#include "features/constellations/screens/StarRatio.h"
#include "features/constellations/screens/dialogs/ConstellationRewardItemCell.h"
#include "features/rewards/loot/SurpriseLootTableItems.h"
#include "features/rewards/screens/prizes/EggPrizeDialog.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine::Ui {
namespace {

using RingDialog = SubConstellationCompleteDialog;

// Adds up the counts of entries with the same key and keeps the order of first appearance: A x2, B
// x1, A x3 becomes A x5, B x1. Entries without an item are dropped, which is also what lets the
// search read the key of everything already merged.
std::vector<ItemCount> MergedByKey(const std::vector<ItemCount>& rewards)
{
    std::vector<ItemCount> merged;
    for (const ItemCount& reward : rewards) {
        if (!reward.item) {
            continue;
        }
        const auto same =
            std::ranges::find(merged, reward.item->Key(), [](const ItemCount& each) { return each.item->Key(); });
        if (same == merged.end()) {
            merged.push_back(reward);
        } else {
            same->count += reward.count;
        }
    }
    return merged;
}

/// A waiting prize that has become useless is replaced now, so that the one shown is the one paid.
void SettleEggPrize()
{
    const SurpriseLootTableDescription& table = *SurpriseLootTableItems::SubconstellationLootTable();
    // Either way the result is stored as the table's pending reward, and the egg dialog is later
    // given this same table. A prize that is already waiting is kept instead of being drawn again.
    table.SetPendingReward(table.HasPendingReward() ? *table.GetPendingReward()
                                                    : *table.ChooseRewardFromAvailableLoot(true));
}

} // namespace

void RingDialog::Describe(Engine::Fields<RingDialog>& fields)
{
    fields.Base<Dialog>();
    fields.Add("titleText", &RingDialog::titleText);
    fields.Add("bodyText", &RingDialog::bodyText);
    fields.Add("starCountText", &RingDialog::starCountText);
    fields.Add("rewardCellsParent", &RingDialog::rewardCellsParent);
    fields.Add("rewardCellPrefab", &RingDialog::rewardCellPrefab);
    fields.Add("rewardDialogPrefab", &RingDialog::rewardDialogPrefab);
    fields.Add("rewardEggPrefab", &RingDialog::rewardEggPrefab);
    fields.Method("OnDismissClicked", &RingDialog::OnDismissClicked);
}

void RingDialog::PopulateRewards(ConstellationRewardItemCell& rewardCellPrefab,
                                 Engine::Handle<RewardEgg> rewardEggPrefab, ObjectHandle rewardCellsParent,
                                 const RewardPack& rewardPack)
{
    // Hides the template itself, so that only its copies show.
    rewardCellPrefab.Owner().SetActive(false);
    for (const ItemCount& reward : MergedByKey(rewardPack.ItemCounts)) {
        rewardCellPrefab.AddCopyTo(rewardCellsParent, reward.item->SpriteSupplemental(), reward.count);
    }
    // The egg is a flag of the pack and not one of its items, so it gets its own cell, after the
    // others and with a count of 1.
    if (rewardPack.IncludesSilverEgg) {
        rewardCellPrefab.AddCopyTo(rewardCellsParent, rewardEggPrefab->RewardSprite(), 1);
    }
}

void RingDialog::Initialize(const ConstellationDescription& description, int index, std::string_view title,
                            std::string_view body)
{
    constellationDescription = &description;
    subConstellationIndex = index;
    App::Localizer().UpdateTextWithString(*titleText, title);
    App::Localizer().UpdateTextWithString(*bodyText, body);
    const int stars = description.GetSubConstellationStarCount(index);
    // The ring is full, so one number serves as both halves of the ratio: a ring of 7 stars passes
    // 7 and 7.
    ShowStarRatio(*starCountText, stars, stars);
    // HasRewardEgg reads the description and the index, so both must be set before this point.
    if (HasRewardEgg()) {
        SettleEggPrize();
    }
    if (rewardCellsParent && rewardCellPrefab && HasValidSubconstellationRewardData()) {
        PopulateRewards(*rewardCellPrefab, rewardEggPrefab, rewardCellsParent, GetRewardPack());
    }
}

bool RingDialog::HasValidSubconstellationRewardData() const
{
    // Before Initialize there is no description and the answer is false, without a look at the
    // index.
    return constellationDescription &&
           ConstellationsController::IsValidConstellation(subConstellationIndex, *constellationDescription);
}

const RewardPack& RingDialog::GetRewardPack() const
{
    // Call this only while HasValidSubconstellationRewardData is true: the description is
    // dereferenced unchecked, and the cast turns a negative index into a huge one.
    return constellationDescription->SubConstellationRewards.at(static_cast<std::size_t>(subConstellationIndex));
}

bool RingDialog::HasRewardEgg() const
{
    return HasValidSubconstellationRewardData() && GetRewardPack().IncludesSilverEgg;
}

void RingDialog::OnDismissClicked()
{
    // Once the egg dialog is open, further presses are ignored, so a second one cannot be stacked
    // on it. From then on OnPrizeDialogClose does the closing.
    if (IsClosing() || prizeDialog) {
        return;
    }
    if (HasRewardEgg()) {
        OpenPrizeDialogAndImmediatelyGrantReward();
    } else {
        Close();
    }
}

void RingDialog::OpenPrizeDialogAndImmediatelyGrantReward()
{
    const auto eggs = DialogManager::Instance()->ShowDialog<EggPrizeDialog>(rewardDialogPrefab);
    prizeDialog = eggs->Owner();
    // Both listeners are added before Initialize, so nothing that the egg dialog raises from there
    // on is missed.
    eggs->OnClosed.Add(this, &RingDialog::OnPrizeDialogClose);
    // By then the eggs cover this dialog, and it should not come to light again as they leave.
    eggs->OnPrizeRevealed.Add(this, [this] { Owner().SetActive(false); });
    // It only shows the prize, which is paid with the ring's commit.
    eggs->Initialize(*SurpriseLootTableItems::SubconstellationLootTable(), rewardEggPrefab, false);
}

void RingDialog::Close()
{
    // The event goes out before the base class closes the dialog, and the check keeps a repeated
    // Close from raising it again.
    if (!IsClosing()) {
        OnDismiss();
    }
    Dialog::Close();
}

/// The egg would show a prize that nobody is left to pay.
void RingDialog::OnDestroy()
{
    Destroy(prizeDialog);
}

} // namespace Tessarine::Ui

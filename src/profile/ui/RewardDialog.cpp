/*
 * Shows the items of an offer in a dialog and tells the caller when the player closes it.
 * Initialize keeps the callback and has the widget build one cell per item that has an icon, and
 * OnCloseClick runs the callback before it closes the dialog.
 */
#include "profile/ui/RewardDialog.h"

#include "content/items/ItemInterfaces.h"
#include "engine/core/Log.h"
#include "store/IOffer.h"
#include "store/StoreConfirmationCell.h"

namespace Tessarine {

void RewardBundleWidget::Describe(Engine::Fields<RewardBundleWidget>& fields)
{
    fields.Add("ItemCellPrefab", &RewardBundleWidget::ItemCellPrefab);
    fields.Add("cellsTransform", &RewardBundleWidget::cellsTransform);
    fields.Add("completedContainer", &RewardBundleWidget::completedContainer);
}

void RewardBundleWidget::Setup(const IOffer* offer, bool showCompleted)
{
    if (completedContainer) {
        completedContainer->SetActive(showCompleted);
    }
    // A completed reward shows just its marker, and a missing offer adds no cells.
    if (!offer || showCompleted) {
        return;
    }
    cellsTransform->SetActive(true);
    for (const auto& [item, quantity] : offer->Items()) {
        if (const auto* iconItem = dynamic_cast<const IIconItem*>(item)) {
            Instantiate(ItemCellPrefab, cellsTransform)->Find<StoreConfirmationCell>()->Initialize(*iconItem, quantity);
        } else {
            // An item without an icon is logged and skipped, so the other items still appear.
            Engine::Log::Error("Offer: {} contains non-IIconItem: {}", offer->Key(), item->Key());
        }
    }
}

void RewardDialog::Describe(Engine::Fields<RewardDialog>& fields)
{
    fields.Base<Dialog>();
    fields.Add("rewardWidget", &RewardDialog::rewardWidget);
}

void RewardDialog::Initialize(const IOffer* offer, std::function<void()> onDismissed)
{
    dismissAction = std::move(onDismissed);
    rewardWidget->Setup(offer, false);
}

void RewardDialog::OnCloseClick()
{
    // The member is emptied before the call, so a second click, even one made from inside the
    // callback, cannot run it again.
    if (const auto action = std::exchange(dismissAction, nullptr)) {
        action();
    }
    Close();
}

} // namespace Tessarine

/*
 * Works through promotions in a chain: the head of the queue shows, and its close callback removes
 * it and brings up the next. A promotion that cannot be shown raises that callback at once and so
 * moves the queue on by the same path.
 */
#include "shell/hud/InterstitialQueue.h"

#include "store/serveroffers/Promotion.h"
#include "store/serveroffers/PromotionInterstitial.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {

void InterstitialQueue::Add(PromotionQueueData entry)
{
    entries.push_back(std::move(entry));
    // A size of 1 means that nothing was showing. From 2 on, the newcomer waits for OnHeadClosed.
    if (entries.size() == 1) {
        ShowHead();
    }
}

void InterstitialQueue::ShowHead()
{
    // A copy, not a reference: raising the close callback leads to OnHeadClosed, which removes the
    // entry while its promotion is still in use here.
    const auto [promotion, prefab] = entries.front();
    promotion->closeCallback.Add(this, &InterstitialQueue::OnHeadClosed);
    if (!prefab || !prefab->Find<PromotionInterstitial>() || !promotion->InterstitialTexture()) {
        promotion->CallCloseCallback();
        return;
    }
    const auto dialog = DialogManager::Instance()->ShowDialog<PromotionInterstitial>(prefab);
    dialog->OnAbandoned.Add(this, &InterstitialQueue::DropAll);
    dialog->Setup(promotion);
    promotion->ReportEventToMetrics("ShowAd");
}

void InterstitialQueue::OnHeadClosed()
{
    entries.front().promotion->closeCallback.RemoveAll(this);
    entries.pop_front();
    if (!entries.empty()) {
        ShowHead();
    }
}

/// Whoever closes all dialogs is about to leave the scene, where those that wait do not belong either.
void InterstitialQueue::DropAll()
{
    // The queue is emptied and the listener removed before each callback is raised, so
    // OnHeadClosed cannot run on an empty queue.
    for (const PromotionQueueData& entry : std::exchange(entries, {})) {
        entry.promotion->closeCallback.RemoveAll(this);
        entry.promotion->CallCloseCallback();
    }
}

} // namespace Tessarine

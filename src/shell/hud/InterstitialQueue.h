#pragma once

#include <deque>
#include <memory>

#include "engine/scene/SceneObject.h"

namespace Tessarine {

class Promotion;

/// Shows the interstitials of promotions one at a time, in the order in which they came. Every promotion's close
/// callback is raised, also when its interstitial cannot be shown or is swept away with the other dialogs.
class InterstitialQueue : public Engine::Tracked {
public:
    struct PromotionQueueData {
        std::shared_ptr<Promotion> promotion;
        Engine::Handle<Engine::SceneObject> promotionPrefab;
    };

    void Add(PromotionQueueData entry);
    bool IsEmpty() const { return entries.empty(); }

private:
    void ShowHead();
    void OnHeadClosed();
    void DropAll();

    /// The first is the one that shows.
    std::deque<PromotionQueueData> entries;
};

} // namespace Tessarine

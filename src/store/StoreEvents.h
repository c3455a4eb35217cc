#pragma once

#include <functional>

namespace Engine {
class Sprite;
}

namespace Tessarine {
class IStatistic;
}

namespace Tessarine::Events {

/// The out-of-lives dialog has opened.
struct OutOfLivesDialogShown {};

/// The player has paid to carry on with a lost level.
struct PointOfLossOfferAccepted {};

/// The dialog that ends a level is about to be made, and will show what the promotions have awarded by then.
struct PostGameDialogOpening {};

/// Asks the running promotions what the player has collected for them. They answer during the send.
struct PromotionLootRequested {
    bool IsWin = false;
    std::function<void(Engine::Sprite* sprite, const IStatistic* statistic)> ResponseCallback;
};

/// Asks the promotion manager to look again at which promotions should run.
struct PromotionCriteriaChanged {};

} // namespace Tessarine::Events

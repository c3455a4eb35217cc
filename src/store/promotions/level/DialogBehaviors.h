#pragma once

#include "engine/scene/SceneObject.h"
#include "store/promotions/PromotionBehavior.h"

namespace Engine {
class Sprite;
}

namespace Tessarine::Events {
struct PromotionLootRequested;
}

namespace Tessarine::Meta {
enum class LevelType;
}

// The behaviours that bring an event into the dialogs at the end of a level.

namespace Tessarine {

class StatDescription;

/// Lists the level's tokens among its rewards.
class ShowCollectedPromotionGemsBehavior final : public PromotionBehavior {
public:
    static void Describe(Engine::Fields<ShowCollectedPromotionGemsBehavior>& fields);

    void Activate(const std::string& eventName) override;
    void Deactivate() override;

private:
    void OnLootRequested(const Events::PromotionLootRequested& request);

    Engine::Sprite* collectedRewardSprite = nullptr;
    const StatDescription* collectedRewardStat = nullptr;
    bool showOnLoss = false;
};

/// Swaps the post-game and point-of-loss dialogs for the event's. Where it has none, the usual one shows.
class ReplacePostGameDialogBehavior final : public PromotionBehavior, public IPromotionBehaviorInLevel {
public:
    static void Describe(Engine::Fields<ReplacePostGameDialogBehavior>& fields);

    void Activate(const std::string& eventName) override;
    void Deactivate() override;

private:
    using Template = Engine::Handle<Engine::SceneObject>;

    Template GetPostGameDialog(Meta::LevelType levelType, bool won, bool lossResetsCampaign, bool anyRewards) const;

    Template WinPostGameDialogPrefab;
    Template WinPostGameDialogPrefabNoRewards;
    Template LosePostGameDialogPrefab;
    Template LosePostGameDialogPrefabNoRewards;
    Template LosePostGameDialogPrefabEventIslandNoRewards;
    Template LosePostGameDialogPrefabEventIslandRewards;
    Template DailyChallengeWinPostGameDialogPrefab;
    Template DailyChallengeWinPostGameDialogPrefabNoRewards;
    Template PointOfLossDialogPrefab;
};

/// Tells every PromotionTokenCounter and EventIcon what to show.
class PopulatePromotionDialogCounter final : public PromotionBehavior {
public:
    static void Describe(Engine::Fields<PopulatePromotionDialogCounter>& fields);

    void Activate(const std::string& eventName) override;
    void Deactivate() override;

private:
    const StatDescription* promotionTokenStat = nullptr;
    Engine::Sprite* promotionTokenSprite = nullptr;
    Engine::Sprite* promotionTokenHighlighterSprite = nullptr;
};

} // namespace Tessarine

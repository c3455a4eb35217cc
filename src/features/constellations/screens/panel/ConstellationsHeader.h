#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {
class Label;
class Sprite;
} // namespace Engine

namespace Tessarine {

class InventoryItem;
struct RewardPack;

namespace Ui {
class ConstellationRewardItemCell;
}

/// What the panel says about its picture: a name, the stars against those required, and a row of rewards.
class ConstellationsHeader : public Engine::Component {
public:
    static void Describe(Engine::Fields<ConstellationsHeader>& fields);

    void SetName(std::string_view name);
    void SetCount(int current, int total);

    /// In place of those shown: the first unlockable that is an inventory item, the pack's items, and its egg.
    void ShowRewards(const RewardPack& pack, const std::vector<Engine::Asset*>& unlockables = {});
    void AddReward(const InventoryItem& item, int quantity);
    void AddRewardSprite(Engine::Sprite* sprite, int quantity);
    void AddEggReward() { AddRewardSprite(rewardEggSprite, 1); }
    void ShowRewardDisplay(bool show) { rewardParent->SetActive(show); }
    void ClearRewards();

private:
    /// Optional.
    Engine::Handle<Engine::Label> nameText;
    Engine::Handle<Engine::Label> starCountText;
    Engine::Handle<Engine::SceneObject> rewardParent;
    Engine::Handle<Ui::ConstellationRewardItemCell> rewardPrefab;
    Engine::Sprite* rewardEggSprite = nullptr;

    std::vector<Engine::Handle<Engine::SceneObject>> rewards;
};

} // namespace Tessarine

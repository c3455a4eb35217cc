#pragma once

#include "content/levels/CampaignDescription.h"
#include "engine/scene/SceneObject.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {

class TreasureChestRewardPanel;
class UnlockableInventoryItem;

/// The hub's chest page, which shows one of three panels: chests are locked, the player has none, or here it is.
class TreasureChestLiveHubWidget : public Engine::Component {
public:
    static void Describe(Engine::Fields<TreasureChestLiveHubWidget>& fields);

    void Refresh();

private:
    void OnFirstRun() override;
    void OnTreasureChestOpened();
    void OnNetworkDataLoaded();
    Engine::Routine ShowChest();
    Engine::Routine OfferLessonsOnceUncovered();

    Engine::Handle<Engine::SceneObject> lockedPanel;
    Engine::Handle<Engine::SceneObject> emptyPanel;
    Engine::Handle<TreasureChestRewardPanel> activePanel;
    UnlockableInventoryItem* treasureChestUnlockable = nullptr;
    /// Offered when the player comes back from a prize.
    std::vector<FUETrigger> fueTriggers;
};

/// The panel for a player without a chest.
class EmptyTreasureChestPanel : public Engine::Component {
public:
    static void Describe(Engine::Fields<EmptyTreasureChestPanel>& fields);

    void OnStoreClick();
};

/// Tells how chests are won.
class EmtpyTreasureChestInfoDialog : public EmptyTreasureChestPanel {
public:
    static void Describe(Engine::Fields<EmtpyTreasureChestInfoDialog>& fields);

    void OnCloseClick() { LeaveInMotion(Owner()); }
};

} // namespace Tessarine

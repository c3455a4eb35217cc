#pragma once

#include "features/charms/chests/TreasureChestInstance.h"
#include "features/rewards/screens/hub/LiveHubCheckers.h"

// The collection's page of the hub, and the buttons that lead there.
namespace Tessarine {

class CharmsInventory;
class CharmTagDisplay;
class LiveHubPage;
class UnlockableInventoryItem;

/// Fills the page: the player's tag, and one tab after another.
class CharmsHubPageContentController : public Engine::Component {
public:
    static void Describe(Engine::Fields<CharmsHubPageContentController>& fields);

    /// Shows the tag anew, in the next frame.
    void Refresh();
    void OnHubPageActivate(bool isActive);
    void HandleOnSocialNetworkProfilePictureLoaded() { Refresh(); }

private:
    void OnEnable() override { Refresh(); }
    void OnFirstRun() override;
    Engine::Routine InitializeInventories();

    Engine::Handle<LiveHubPage> liveHubPage;
    Engine::Handle<CharmTagDisplay> charmTag;
    std::vector<Engine::Handle<CharmsInventory>> inventories;
};

/// Asks for a badge while there are charms that the player has not seen in the collection.
class CharmsLiveHubBadgeChecker : public LiveHubBadgeChecker {
public:
    bool CheckBadge() const override;

private:
    void OnCreate() override;
};

class CharmsNavButtonLockChecker : public LiveHubNavButtonLockChecker {
public:
    bool IsLocked() const override;
};

/// The map's button for the hub. It shows once there is something behind it, and gives its face up to the chest.
class CharmsHubWidget : public Engine::Component {
public:
    static void Describe(Engine::Fields<CharmsHubWidget>& fields);

    /// Null while no chest is on the map.
    const std::shared_ptr<Tessarine::TreasureChestInstance>& TreasureChestInstance() const { return chestInstance; }

private:
    void OnCreate() override;
    void UpdateVisibility();
    void SetChest(std::shared_ptr<Tessarine::TreasureChestInstance> instance);

    Engine::Handle<Engine::SceneObject> buttonImage;
    /// It may be absent.
    Engine::Handle<Engine::SceneObject> labelText;
    /// Any of them shows the button.
    std::vector<UnlockableInventoryItem*> features;

    std::shared_ptr<Tessarine::TreasureChestInstance> chestInstance;
};

} // namespace Tessarine

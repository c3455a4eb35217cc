#pragma once

#include "engine/scene/SceneObject.h"
#include "features/charms/chests/ChestPrize.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Engine {
class Button;
class Image;
class Label;
class Sprite;
} // namespace Engine

namespace Tessarine {

namespace Events {
struct NetworkDataLoaded;
}

class IInventoryItem;
class TreasureChest;

/// Where the player deals with their chest: opens it, with keys or once its time is up, or spins for another colour.
/// The panel and the dialog below differ only in how they come and go.
class TreasureChestRewardScreen : public Engine::Component {
public:
    static void Describe(Engine::Fields<TreasureChestRewardScreen>& fields);

    /// A chest that was paid for and never revealed goes straight to the prize dialog. It may be called again for
    /// another chest.
    void Initialize(std::shared_ptr<TreasureChestInstance> instance);

    /// With too few keys it leads to their recipe.
    void OnOpenClick();
    /// With too few coins it opens the store.
    void OnSpinClick();
    void ShowTitleText(bool isShown);

    /// Opening or spinning.
    bool IsBusy() const { return opening || spinning; }

protected:
    /// While held, the player must stay on the screen.
    virtual void HoldPlayer(bool /*isHeld*/) {}
    /// The prize has been revealed, or the player goes to craft keys.
    virtual void OnDone() {}
    virtual void ShowRarity(bool isShown);

private:
    using LabelHandle = Engine::Handle<Engine::Label>;

    void OnCreate() override;
    void CreateChest();
    bool CanOpen() const;

    void UpdateTitleText();
    void UpdateKeyCount(std::optional<int> overrideCount = {});
    Engine::Routine CountDown();
    void UpdateTime();
    void UpdateButtons(const std::string& costText);
    void DisplayButtonState(ObjectHandle state);
    void OnInventoryChanged(const IInventoryItem* item, int quantity);
    void HandleNetworkDataLoadEvent(const Events::NetworkDataLoaded&) { RefreshKeys(); }
    void RefreshKeys();

    void GoToKeyRecipe();
    void OnOpenOfferAccepted(IOffer* offer);
    void DeductOneKey() { UpdateKeyCount(displayedKeyCount - 1); }
    void KeyAnimationComplete() { ShowPrizeRewardDialog(); }
    void ShowPrizeRewardDialog();

    void OnSpinOfferAccepted(IOffer* offer);
    void HandleTreasureChestSpinStopped(const Events::TreasureChestSpinStopped& event);

    ObjectHandle graphicParent;
    /// The three faces of the main button.
    ObjectHandle openButtonState;
    ObjectHandle unlockButtonState;
    ObjectHandle createButtonState;
    Engine::Handle<Engine::Button> openButton;
    Engine::Handle<Engine::Button> spinButton;
    LabelHandle rarityText;
    LabelHandle titleText;
    LabelHandle expireText;
    LabelHandle expireDescriptionText;
    LabelHandle readyDescriptionText;
    LabelHandle keyInventoryText;
    LabelHandle keyInventoryTextRed;
    LabelHandle keyCostText;
    LabelHandle spinCostText;
    int timeFieldsToShow = 2;
    bool disableSpinsWhenExpired = false;
    ObjectHandle rewardMomentPrefab;
    Engine::Handle<TreasureChest> treasureChestPrefab;
    /// The halves of the main button.
    Engine::Handle<Engine::Image> LButton;
    Engine::Handle<Engine::Image> RButton;
    Engine::Sprite* CreateSprite = nullptr;
    Engine::Color CreateSpriteColor;
    Engine::Sprite* UnlockSprite = nullptr;
    Engine::Color UnlockSpriteColor;

    std::shared_ptr<TreasureChestInstance> chestInstance;
    ChestPrize pendingLoot;
    Engine::Handle<TreasureChest> treasureChest;
    int displayedKeyCount = 0;
    bool opening = false;
    bool spinning = false;
};

/// The screen as a part of the hub's chest page.
class TreasureChestRewardPanel : public TreasureChestRewardScreen {
public:
    static void Describe(Engine::Fields<TreasureChestRewardPanel>& fields);

    void OnStoreClick();

private:
    void OnDisable() override { HoldPlayer(false); }
    void HoldPlayer(bool isHeld) override;
    void ShowRarity(bool isShown) override;

    Engine::Handle<Engine::SceneObject> rarityContainer;
    bool isHoldingPlayer = false;
};

/// The screen as a dialog of its own.
class TreasureChestRewardDialog : public TreasureChestRewardScreen {
public:
    static void Describe(Engine::Fields<TreasureChestRewardDialog>& fields);

    void OnCloseClick();

private:
    void OnDone() override { LeaveInMotion(Owner()); }
};

} // namespace Tessarine

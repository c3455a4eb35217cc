#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"
#include "features/charms/chests/TreasureChestInstance.h"

namespace Engine {
class Animator;
class Button;
class Canvas;
class Image;
class Label;
class Renderer;
class Sprite;
} // namespace Engine

namespace Tessarine {

namespace Platform {
struct OSNotification;
}

class CharmDescription;
class CharmsSetWidget;
class CharmWidget;
class TreasureChestLock;

/// A chest on the screen: the player's own on the map or in its panel, a set's bonus, or one for sale. The prize
/// dialog takes any of them over to open it. What only the map's chest does is in TreasureChestOnMap.cpp.
class TreasureChest : public Engine::Component {
public:
    static constexpr const char* TREASURE_CHEST_NOTIFICATION_TYPE = "TreasureChest";

    static void Describe(Engine::Fields<TreasureChest>& fields);
    static bool IsTreasureChestNotification(const Platform::OSNotification& notification);

    /// Without a parent it is the map's chest, which finds its place on the HUD by itself.
    void Initialize(std::shared_ptr<TreasureChestInstance> instance, ObjectHandle parent = {},
                    Engine::Handle<CharmsSetWidget> setWidget = {});

    void SetTimerVisible(bool isVisible);
    /// Draws its particles over that canvas, and drops its timer and its glow.
    void MakeModal(const Engine::Canvas& canvas);
    void UpdateGraphics();
    void UpdateLock();
    void UpdateTimer();
    /// Only the map's chest sets the reminders.
    void UpdateLocalNotifications() const;
    static void CancelLocalNotifications();
    std::string GetTreasureChestName() const;

    /// Puts that many keys into the lock, and opens it.
    void PlayKeyAnimations(int keyCount);

    // For the prize dialog.
    void SetToOpenMode(const Engine::Canvas& canvas, const CharmDescription* prize, float moveSeconds);
    /// Each routine ends with its animation: the first as the lid flies open.
    Engine::RoutineHandle PlayOpenAnimation();
    Engine::RoutineHandle PlayCollectionAnimation();

    /// Opens a set's bonus chest.
    void OnClick();
    Engine::Handle<Engine::Button> GetButton() const { return button; }

    /// A key goes into the lock.
    Engine::Event<> deductKeySignal;
    Engine::Event<> keyAnimationCompleteSignal;
    /// The chest has arrived on the map, after a level.
    Engine::Event<> animationCompleteSignal;

private:
    using Objects = std::vector<ObjectHandle>;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    void PlaceUnder(ObjectHandle parent);
    Engine::Routine PlaceOnMap();
    Engine::Routine FlyFromLevel(ObjectHandle target);
    void FinishArrival();
    void Show(Engine::Vec3 scale);
    void Settle();
    Engine::Routine MonitorLock();
    void ShowLockSprite(int index);
    Engine::Routine PutKeysIn(int keyCount);

    bool FollowsPlayersChest() const;
    void OnOpened(const Events::TreasureChestOpened& event);
    void OnColorChanged(const Events::TreasureChestColorChanged& event);
    Engine::Routine Disappear();
    Engine::Routine Reroll();
    Engine::Routine Play(ChestAnimationStates state);
    Engine::Routine Open();

    Engine::Handle<Engine::Image> closedImage;
    Engine::Handle<Engine::Image> openTopImage;
    Engine::Handle<Engine::Image> openBottomImage;
    /// By rarity.
    Objects rarityTrimClosed;
    Objects rarityTrimOpenTop;
    Objects rarityTrimOpenBottom;
    /// A chest shows as many as its rarity.
    Objects rarityEffects;
    std::vector<Engine::Handle<Engine::Renderer>> renderers;
    Engine::Handle<Engine::Animator> animator;
    ObjectHandle subObjectTransform;
    Engine::Vec3 spawnScale{1};
    Engine::Vec3 hudScale{1};
    Engine::Vec3 dialogScale{1};
    Engine::Vec3 inventoryScale{1};
    float moveDelay = 0;
    float moveTime = 1;
    Engine::Handle<TreasureChestLock> lockPart;
    Engine::Handle<Engine::Button> button;
    ObjectHandle prizePosition;
    ObjectHandle timerObject;
    ObjectHandle readyObject;
    /// For 1, 2, 3... keys; for a chest that takes no keys, by rarity.
    std::vector<Engine::Sprite*> lockSprites;
    ObjectHandle spawnSparklePrefab;
    ObjectHandle prizeDialogPrefab;
    ObjectHandle prizePrefab;
    Engine::Handle<Engine::Label> timerTextField;
    int timeFieldsToShow = 2;

    std::shared_ptr<TreasureChestInstance> chestInstance;
    Engine::Handle<CharmsSetWidget> charmSetWidget;
    /// The renderers' orders in the template.
    std::vector<int> ownSortingOrders;
    ObjectHandle spawnSparkleObject;
    Engine::Handle<CharmWidget> prizeWidget;
    int initialCost = 0;
    bool isPlaced = false;
    bool needToMove = false;
    bool showTimerAbove = true;
    bool isInOpenMode = false;
    bool useSpecialOpenAnims = false;
};

} // namespace Tessarine

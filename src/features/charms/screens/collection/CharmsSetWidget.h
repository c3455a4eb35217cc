#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
class Label;
}

namespace Tessarine {

class CharmColor;
class CharmDescription;
class CharmSetDescription;
class CharmWidget;
class IAchievement;
class IUnlockableItem;
class TreasureChest;

/// Asks for a tooltip: the pressed object, its charm, the rarity of the chests that hold it, and its place in the row.
using CharmTooltipEvent = Engine::Event<Engine::Handle<Engine::SceneObject>, const CharmDescription*, int, int>;

/// One set's row in the collection. It makes its charms when it first comes on screen. The last slot holds the bonus
/// charm; before that, the chest that pays it once the others are collected; and before that, a ghost of the chest.
class CharmsSetWidget : public Engine::Component {
public:
    static constexpr int NO_RARITY = -1;

    static void Describe(Engine::Fields<CharmsSetWidget>& fields);

    /// Tells whether the set is new to the player, which it is only once.
    bool SetCharmSet(const CharmSetDescription* set);
    /// The charms are made when they are first shown.
    void ShowCharms(bool isShown);
    /// Whether the player can look at the row. `fractionFromBottom` is where its middle is in the view.
    void SetIsOnScreen(bool isOnScreen, float fractionFromBottom);
    void InitializeCharms();
    /// Awards the bonus charm.
    void BonusCharmChestOpened();

    bool HasNewTags() const;
    int UnlockedCharmCount() const;
    int CharmCount() const;
    const CharmSetDescription* Description() const { return charmSet; }

    CharmTooltipEvent OnShowCharmTooltip;
    Engine::Event<> OnNewTagsHidden;

private:
    void OnDisable() override { onScreen = false; }
    void OnItemUnlocked(const IUnlockableItem* item);
    void Refill();

    void CreateCharm(int index, bool isLocked);
    void CreateBonusChest();
    void CreateGhostChest();
    void ShowBonusTooltipOnLongPress(Engine::SceneObject& object);
    void UpdateBonusCharmSound(bool isOnScreen, float fractionFromBottom) const;

    void SetUpNewTags();
    Engine::Routine HideNewTags();

    Engine::Handle<Engine::Label> TitleText;
    ObjectHandle RegularCharmsContainer;
    ObjectHandle BonusCharmContainer;
    ObjectHandle NewTag;
    std::vector<ObjectHandle> NewTagsForCharms;
    /// Shown only while the row is on screen.
    ObjectHandle CharmContainer;
    Engine::Handle<CharmWidget> CharmPrefab;
    Engine::Handle<TreasureChest> ChestPrefab;
    ObjectHandle GhostChestPrefab;
    float RegularCharmSize = 0;
    float BonusCharmSize = 0;
    CharmColor* AchievementCharmColor = nullptr;
    float timeToHideNewTags = 3;

    const CharmSetDescription* charmSet = nullptr;
    const IAchievement* achievementForThisSet = nullptr;
    std::vector<Engine::Handle<CharmWidget>> charms;
    bool onScreen = false;
};

} // namespace Tessarine

#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {
class Label;
}

namespace Tessarine {

class CharmDescription;
class CharmsInventory;
class DetectOutsideClick;

/// Tells how a charm is won, and how many the player has or how far its achievement has come.
class CharmsTooltip : public Engine::Component {
public:
    static void Describe(Engine::Fields<CharmsTooltip>& fields);

    void ShowTooltip(const CharmDescription* charm, int rarity, int arrowIndex);
    void UpdateDisplay(bool isAchievementCharm);

private:
    void ShowAchievement();

    /// One for each place in a row.
    std::vector<ObjectHandle> arrows;
    Engine::Handle<Engine::Label> charmTextArea;
    Engine::Handle<Engine::Label> achievementCharmTextArea;
    Engine::Handle<Engine::Label> achievementCounterTextArea;
    ObjectHandle achievementIcon;
    Engine::Handle<Engine::Label> inventoryTextArea;
    ObjectHandle achievementTree;
    ObjectHandle charmTree;

    const CharmDescription* charmDescription = nullptr;
    int charmRarity = 0;
};

/// Opens the collection's one tooltip over whatever is held, and closes it at the next press elsewhere or when the list
/// moves.
class CharmsTooltipController : public Engine::Component {
public:
    static void Describe(Engine::Fields<CharmsTooltipController>& fields);

    void ShowTooltip(ObjectHandle pressed, const CharmDescription* charm, int rarity, int arrowIndex);
    void HideTooltip();
    void OnOutsideClick() { HideTooltip(); }

private:
    void OnCreate() override;
    void OnUpdate() override;

    std::vector<Engine::Handle<CharmsInventory>> inventories;
    ObjectHandle tooltipContainer;
    ObjectHandle tooltipPrefab;
    Engine::Handle<DetectOutsideClick> detectOutsideClick;

    ObjectHandle tooltip;
    /// What scrolls, and where it was when the tooltip opened.
    ObjectHandle list;
    Engine::Vec2 listPosition{};
};

} // namespace Tessarine

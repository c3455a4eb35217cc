#pragma once

#include "level/wheel/BoostWheelBase.h"
#include "level/wheel/BoostWheelIndexer.h"

namespace Engine {
struct PointerEvent;
} // namespace Engine

namespace Tessarine {

class DragHandlerHelper;

/// The boosts on a dial that the player turns. A button that turns out of view is reused for the one that turns in.
class BoostWheelRound : public BoostWheelBase {
public:
    static constexpr int MAX_ONSCREEN_BOOSTS = 7;

    static void Describe(Engine::Fields<BoostWheelRound>& fields);

    /// Turns quickly to a boost, also while the player may not turn the dial. Does nothing for one that is not on it.
    void CenterOnBoost(const BoostDescription* boost) override;
    void CenterOnIcon(const RecipeIcon& icon);
    /// The anchor that has the boost, or would have it if the dial were turned on; -1 when it is not on the dial.
    int GetIconIndexForBoost(const BoostDescription* boost) const;

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnItemUnlocked(const IUnlockableItem* item) override;
    void SetRecipeIconActive(RecipeIcon* icon) override;

    void BuildIcons() override;
    void PutIconsOnAnchors(int count);
    IconHandle CreateDraggableIcon(Engine::SceneObject& parent);
    /// Whether it has more boosts than it shows at once.
    bool IsTurnable() const;
    bool CanTurn() const { return IsTurnable() && IsDraggingAllowed(); }
    float DegreesPerIcon() const;
    /// How many places right of the leftmost button the boost comes.
    std::optional<int> PlaceOf(const BoostDescription* boost) const;

    void Rotate(float delta);
    void UserRotate(float delta);
    void TweenRotate(float delta, float seconds);
    void CheckForVisibleIconChanges(float actualAngle);
    /// A step of 1 brings in the boost after the rightmost, one of -1 the boost before the leftmost.
    void UpdateVisibleBoosts(int step);

    void BeginDrag();
    void BoostDragged(const Engine::PointerEvent& event);
    void EndDrag();
    void App_GameState_OnControlDisabled(bool isDisabled);

    /// Evenly spaced, clockwise from the top.
    std::vector<ObjectHandle> boostAnchors;
    ObjectHandle rotatingWheel;
    Engine::Handle<DragHandlerHelper> backgroundDragArea;

    /// The button on each anchor, or false.
    std::vector<IconHandle> boostIconsAtSlot;
    BoostWheelIndexer iconIndexer;
    BoostWheelIndexer boostIndexer;
    /// The dial's turn, in degrees from 0 to 360.
    float angle = 0;
    /// The turn at which the buttons that are now shown are centred.
    float currentIndexRotation = 0;
    bool isDragging = false;
};

} // namespace Tessarine

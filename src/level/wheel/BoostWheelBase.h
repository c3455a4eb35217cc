#pragma once

#include "engine/scene/SceneObject.h"

namespace Tessarine {

class BoostDescription;
class IUnlockableItem;
class RecipeIcon;

namespace Events {
struct HideTooltips;
} // namespace Events

/// The boost buttons under the board, in either layout. It builds them from the unlocked boosts each time it is
/// activated or another is unlocked, knows which boost is selected, and locks them while they must not be used.
class BoostWheelBase : public Engine::Component {
public:
    using IconHandle = Engine::Handle<RecipeIcon>;

    static constexpr std::string_view boostButtonPrefix = "BTN_";

    static void Describe(Engine::Fields<BoostWheelBase>& fields);

    /// False while no shown button has the boost.
    IconHandle GetIconForBoost(const BoostDescription* boost) const;
    std::vector<IconHandle> GetVisibleIcons(int count) const;
    /// Brings a boost into view, where not all of them are.
    virtual void CenterOnBoost(const BoostDescription* /*boost*/) {}
    bool IsDraggingAllowed() const { return isDraggingAllowed && !IsFrozen(); }

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    /// Makes the buttons anew when it is a boost.
    virtual void OnItemUnlocked(const IUnlockableItem* item);
    /// Makes the buttons of `boostData`.
    virtual void BuildIcons() = 0;
    /// A button without a boost, which is neither listed as shown nor as spare yet.
    IconHandle CreateIcon(Engine::SceneObject& parent);
    static void AssignBoost(RecipeIcon& icon, BoostDescription* boost);
    void UpdateButtonStates() const;
    /// Null when the selection ends.
    virtual void SetRecipeIconActive(RecipeIcon* icon);

    /// Also ends the selection.
    void LockItDown();
    /// Unless something else still keeps it locked.
    void UnlockItUp() { LockAll(IsFrozen()); }
    bool IsFrozen() const { return isTooltipShown || isControlDisabled; }

    int minimumNumberOfBoostForScrolling = 5;
    /// On the dial, degrees for each pixel of drag; in the list, seconds for each step.
    float scrollSpeed = 0;

    /// The unlocked boosts.
    std::vector<BoostDescription*> boostData;
    std::vector<IconHandle> visibleBoostIcons;
    std::vector<IconHandle> unusedBoostIcons;
    bool isDraggingAllowed = true;
    bool isControlDisabled = false;

private:
    std::vector<IconHandle> AllIcons() const;
    void ShowUnlockedBoosts();
    void RemoveIcons();
    void CancelSelection();
    void LockAll(bool locked);
    void OnBoostActiveEvent(bool isActive);
    void HandleOnActionsActive(bool areActive);
    void OnBoostTooltipShown();
    void OnTooltipsHidden(const Events::HideTooltips& event);

    IconHandle boostIconPrefab;
    BoostDescription* activeBoost = nullptr;
    bool areIconsLocked = false;
    bool isBoardInMotion = false;
    bool isTooltipShown = false;
};

} // namespace Tessarine

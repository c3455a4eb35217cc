#pragma once

#include "engine/ui/events/PointerEvent.h"
#include "ui/widgets/motion/PulseConfiguration.h"

#include <deque>

namespace Engine {
class Image;
class Label;
class Sprite;
} // namespace Engine

namespace Tessarine {

class GoalDescription;
class IGoalState;
struct GoalItem;
struct LimitItem;

/// One goal or limit: its icon, and its number or a checkmark. A long press can point out the goal's cells.
class LimitCell : public Engine::Component, public Engine::IPressHandler, public Engine::IHoverHandler {
public:
    static void Describe(Engine::Fields<LimitCell>& fields);

    void SetGoalItem(const GoalItem& item);
    void SetGoalItem(const IGoalState& state);
    void SetLimitItem(const LimitItem& item);
    /// Updates that come in a burst are shown one after another, faster and faster. Only the first pulses.
    void UpdateGoalState(const IGoalState& state, const PulseConfiguration& pulse);

    void OnPointerDown(const Engine::PointerEvent& /*event*/) override { pressing = true; }
    void OnPointerUp(const Engine::PointerEvent& /*event*/) override { pressing = false; }
    void OnPointerEnter(const Engine::PointerEvent& /*event*/) override { over = true; }
    void OnPointerExit(const Engine::PointerEvent& /*event*/) override { over = false; }

    Engine::Handle<Engine::Image> IconSprite;
    Engine::Handle<Engine::Label> Quantity;

private:
    struct GoalUpdate {
        std::string text;
        int quantity = 0;
        bool isComplete = false;
        std::optional<PulseConfiguration> pulse;
    };

    void OnEnable() override;
    void OnFirstRun() override;
    void OnUpdate() override;

    /// A negative quantity shows no number.
    void SetDetails(Engine::Sprite* sprite, int quantity);
    void SetCompleted(bool isCompleted);
    Engine::Routine UpdateGoalSummaryCoroutine();
    void Show(const GoalUpdate& update);
    void Pulse(const PulseConfiguration& pulse) const;

    void FollowPress();
    /// Once the number has counted to the end. Not every hint has one, and a score goal's stays the same.
    bool WouldHintChange() const;
    void StartHighlightingGoalCells();
    void StopHighlightingGoalCells();

    ObjectHandle QuantityBackground;
    /// Stands in for the number of a goal that asks for all of something, until there is a board to count.
    ObjectHandle allCaption;
    ObjectHandle Checkmark;
    ObjectHandle TouchEffectPrefab;
    float goalUpdateDelayPerStep = 0.1f;
    bool highlightGoalOnPress = false;
    float pressTimeBeforeHighlight = 0.3f;

    const GoalDescription* goal = nullptr;
    int lastQuantity = 0;
    bool completed = false;
    Engine::Vec3 originalQuantityScale{1};
    std::deque<GoalUpdate> goalUpdateQueue;
    Engine::RoutineHandle goalUpdates;

    bool pressing = false;
    bool over = false;
    bool highlighting = false;
    /// False when a tutorial's highlights were there first.
    bool ownsHighlights = false;
    float timePressed = 0;
    ObjectHandle touchEffect;
};

} // namespace Tessarine

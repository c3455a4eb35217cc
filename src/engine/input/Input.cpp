#include "engine/input/Input.h"

#include "engine/scene/MeasuredTime.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <utility>

namespace Engine {

namespace {

/// A frame counts for this long even if the one before it was shorter.
constexpr float SHORT_FRAME = 0.05f;
/// And for no more than this. The presses of a double-click can be two frames apart, and still belong together.
constexpr float LONG_FRAME = 0.2f;
constexpr double GLANCE_SECONDS = 0.3;
/// For a player who goes on pressing.
constexpr double LONGEST_GLANCE_SECONDS = 3 * GLANCE_SECONDS;

class InputSystem : public System {
public:
    void Run(Phase phase) override
    {
        if (phase == Phase::Input) {
            input.BeginFrame();
        }
    }

    Input input;
};

} // namespace

Input& Input::Instance()
{
    return World::Get<InputSystem>().input;
}

void Input::PressPointer(Vec2 position)
{
    pointerQueue.push_back({PointerAction::Kind::Press, position});
}

void Input::MovePointer(Vec2 position)
{
    pointerQueue.push_back({PointerAction::Kind::Move, position});
}

void Input::ReleasePointer(Vec2 position)
{
    // The finger arrives before it lifts, so that the fastest swipe still has a frame of movement.
    MovePointer(position);
    pointerQueue.push_back({PointerAction::Kind::Release, position});
}

void Input::CancelPointer()
{
    pointerQueue.push_back({PointerAction::Kind::Cancel, pointerPosition});
}

void Input::Tap(Vec2 position)
{
    PressPointer(position);
    ReleasePointer(position);
}

void Input::TurnWheel(float notches)
{
    queuedKeys.wheel += notches;
}

void Input::ReleaseBack()
{
    queuedKeys.backReleased = true;
}

void Input::Type(std::string_view text)
{
    queuedKeys.strokes.push_back({KeyStroke::Kind::Text, std::string(text)});
}

void Input::Strike(KeyStroke::Kind key)
{
    queuedKeys.strokes.push_back({key, {}});
}

void Input::IgnoreHastyPresses()
{
    hasteEnd = seenTime + GLANCE_SECONDS;
    hasteLimit = seenTime + LONGEST_GLANCE_SECONDS;
    NoteNewMeaning();
}

void Input::NoteNewMeaning()
{
    lastNewMeaning = seenTime;
    NoteArrival();
}

void Input::ProlongHaste()
{
    hasteEnd = std::min(pressTime + GLANCE_SECONDS, hasteLimit);
}

void Input::SetCovered(bool covered)
{
    if (covered && touch && !touch->IsOver()) {
        CancelPointer();
    }
    isCovered = covered;
    // The key that opened or closed a cover is spent.
    keys.backReleased = false;
}

bool Input::TakeCoveredBack()
{
    return std::exchange(keys.backReleased, false) && !IsHasty();
}

void Input::BeginFrame()
{
    seenTime += SeenDelta();
    for (PointerAction& action : pointerQueue) {
        action.time = action.time.value_or(seenTime);
    }
    keys = std::exchange(queuedKeys, {});
    if (touch && touch->IsOver()) {
        touch.reset();
    }
    if (touch) {
        FollowTouch();
    } else {
        AwaitPress();
    }
}

float Input::SeenDelta()
{
    // Next to no time passes while the screen waits for new art. Any other long frame is to count as long as it took.
    const float passed = Time::UnscaledDelta();
    const float delta = passed < SHORT_FRAME ? passed : Time::MeasuredDelta();
    const float usual = std::clamp(std::exchange(lastDelta, delta), SHORT_FRAME, LONG_FRAME);
    return std::min(delta, std::exchange(hasArrival, false) ? SHORT_FRAME : usual);
}

void Input::AwaitPress()
{
    while (!touch && !pointerQueue.empty()) {
        const PointerAction action = pointerQueue.front();
        pointerQueue.pop_front();
        if (action.kind != PointerAction::Kind::Cancel) {
            pointerPosition = action.position;
        }
        if (action.kind == PointerAction::Kind::Press) {
            touch = Touch{TouchPhase::Began, pointerPosition, Vec2(0.0f), pointerPosition};
            isTouchCovered = isCovered;
            pressTime = *action.time;
            isTouchIgnored = pressTime < hasteEnd;
            if (isTouchIgnored) {
                ProlongHaste();
            }
        }
    }
}

void Input::FollowTouch()
{
    const auto onlyMoves = [](const PointerAction& action) {
        return action.kind == PointerAction::Kind::Move || action.kind == PointerAction::Kind::Press;
    };
    while (!pointerQueue.empty() && onlyMoves(pointerQueue.front())) {
        pointerPosition = pointerQueue.front().position;
        pointerQueue.pop_front();
    }
    touch->delta = pointerPosition - touch->position;
    touch->position = pointerPosition;

    if (touch->delta != Vec2(0.0f)) {
        touch->phase = TouchPhase::Moved;
    } else if (pointerQueue.empty()) {
        touch->phase = TouchPhase::Stationary;
    } else {
        const bool released = pointerQueue.front().kind == PointerAction::Kind::Release;
        touch->phase = released ? TouchPhase::Ended : TouchPhase::Canceled;
        pointerQueue.pop_front();
    }
}

} // namespace Engine

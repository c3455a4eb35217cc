/*
 * Reads the current touch in each frame and turns it into a drag, a swipe between islands or a tap
 * on a level node. A gesture lasts while buttonDown is set: its start is recorded once, its last
 * position is updated each frame, and the lift is judged from these two. Taps and swipes can be
 * disabled separately; with both disabled, or without a screen, the gesture is dropped with no
 * effect.
 */
#include "map/input/MapInputHandler.h"

#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/events/EventSystem.h"
#include "map/MapUIController.h"
#include "map/input/MapSwipeController.h"
#include "map/islands/Island.h"
#include "map/islands/IslandLoader.h"
#include "social/friends/FriendsExpandedList.h"
#include "social/friends/FriendsOnNode.h"

namespace Tessarine::Map {
namespace {

/// Friends' pictures stand on the island, and take their own taps and drags.
template <class Part>
bool IsOver(Engine::Vec2 point)
{
    // Only the topmost hit counts, so a picture covered by something else is not found.
    const auto hit = Engine::EventSystem::HitTop(point);
    return hit && hit->FindInParents<Part>();
}

} // namespace

void MapInputHandler::OnUpdate()
{
    const Engine::Handle<MapUIController> screen = MapUIController::Instance();
    if (!screen || (screen->MapTapInputDisabled() && screen->MapSwipeInputDisabled())) {
        ForgetGesture();
    } else {
        ProcessInput(*screen);
    }
}

void MapInputHandler::ProcessInput(MapUIController& screen)
{
    const std::optional<Engine::Touch>& touch = Engine::Input::Instance().CurrentTouch();
    // The next touch can begin in the frame after the last one ended.
    const bool isLifted = !touch || touch->phase == Engine::TouchPhase::Began;
    const bool isLost = touch && touch->phase == Engine::TouchPhase::Canceled;
    // This must come before lastPosition is overwritten. A lift brings no position of its own, and
    // a new touch in the same frame would otherwise move the end of the old gesture.
    if (buttonDown && isLifted) {
        FinishGesture(screen);
    }
    // A canceled touch is forgotten without being finished, so it causes neither a tap nor a
    // swipe.
    if (isLifted || isLost) {
        ForgetGesture();
    }
    if (!touch || isLost) {
        return;
    }

    lastPosition = touch->position;
    if (!buttonDown) {
        // The lift that has just dismissed whatever blocked the map is not a tap on the map as well.
        buttonDown = !touch->IsOver();
        buttonDownPosition = lastPosition;
        isOnPicture = IsOver<FriendsOnNode>(lastPosition);
        isOnRow = IsOver<FriendsExpandedList>(lastPosition);
    } else if (!screen.MapSwipeInputDisabled() && !isOnRow) {
        DragIsland();
    }
}

void MapInputHandler::DragIsland() const
{
    if (const Engine::Handle<Island> island = IslandLoader::Instance().CurrentIslandInstance()) {
        // The distance is measured from the start of the gesture, not from the last frame.
        MapSwipeController::Instance()->Drag(island->Owner(), lastPosition.x - buttonDownPosition.x);
    }
}

void MapInputHandler::FinishGesture(MapUIController& screen) const
{
    const SwipeType gesture = MapSwipeController::Instance()->GetSwipeType(lastPosition, buttonDownPosition);
    const bool isSwipe = gesture == SwipeType::Left || gesture == SwipeType::Right;
    if (isSwipe && !screen.MapSwipeInputDisabled() && !isOnRow) {
        // A swipe to the left brings the next island, so it moves by 1, and one to the right by
        // -1. Other directions fall through both branches and do nothing.
        screen.MoveIslands(gesture == SwipeType::Left ? 1 : -1);
    } else if (gesture == SwipeType::Tap && !screen.MapTapInputDisabled() && !isOnPicture) {
        ClickNodeUnderFinger();
    }
}

void MapInputHandler::ClickNodeUnderFinger() const
{
    const auto hit = Engine::RayCast(Engine::Camera::Main()->ScreenPointToRay(lastPosition));
    // The node is looked for among the parents too, so the collider may sit on a child of it.
    if (const Engine::Handle<LevelNode> node = hit ? hit->object->FindInParents<LevelNode>() : nullptr) {
        node->OnClick();
    }
}

// Also runs in each frame without a touch, so whatever is added here must bear being repeated.
void MapInputHandler::ForgetGesture()
{
    buttonDown = false;
    MapSwipeController::Instance()->Release();
}

} // namespace Tessarine::Map

/*
 * Turns a dial of boost buttons by drag or tween and, when there are many boosts, shows only a
 * window of them. Two indexers move in step: iconIndexer tells which anchors are occupied,
 * boostIndexer which boosts they show. Drags and tweens both go through UserRotate, which swaps
 * buttons at the window's edges and then turns the wheel. BuildIcons has to run before any
 * turning, as it sets up the indexers, the slots and the spare button.
 */
#include "level/wheel/BoostWheelRound.h"

#include "app/App.h"
#include "app/flow/IGameStateProvider.h"
#include "engine/animation/Tween.h"
#include "engine/platform/Screen.h"
#include "features/crafting/screens/panel/SelectARecipe.h"
#include "level/wheel/DraggableBoostIcon.h"
#include "level/wheel/RecipeIcon.h"

namespace Tessarine {

using Engine::PointerEvent;
using Engine::Tween;

namespace {

constexpr float DEGREES_IN_CIRCLE = 360;
constexpr int MOST_BOOSTS_ON_FIXED_DIAL = 5;
constexpr int CENTER_PLACE = BoostWheelRound::MAX_ONSCREEN_BOOSTS / 2;
constexpr float SHORTEST_TURN_SECONDS = 0.15f;
constexpr float SECONDS_PER_SLOT = 0.22f;
constexpr float SECONDS_TO_START_TURNING = 0.05f;

float GetShortestAngleDiff(float from, float to)
{
    // The result lies between -180 and 180, so a turn from 350 to 10 is 20 forward instead of 340
    // back.
    return std::remainder(to - from, DEGREES_IN_CIRCLE);
}

float GetAutoRotationTime(float slots)
{
    // Two slots take 2 * 0.22 + 0.05 = 0.49 seconds; half a slot would take 0.16 and is held at
    // 0.22.
    return std::max(SECONDS_PER_SLOT, std::abs(slots) * SECONDS_PER_SLOT + SECONDS_TO_START_TURNING);
}

template <class Item>
Item& At(std::vector<Item>& items, int index)
{
    return items.at(static_cast<std::size_t>(index));
}

} // namespace

void BoostWheelRound::Describe(Engine::Fields<BoostWheelRound>& fields)
{
    fields.Base<BoostWheelBase>();
    fields.Add("boostAnchors", &BoostWheelRound::boostAnchors);
    fields.Add("rotatingWheel", &BoostWheelRound::rotatingWheel);
    fields.Add("backgroundDragArea", &BoostWheelRound::backgroundDragArea);
}

void BoostWheelRound::OnEnable()
{
    isDragging = false;
    BoostWheelBase::OnEnable();
    App::GameState().OnControlDisabled.Add(this, &BoostWheelRound::App_GameState_OnControlDisabled);
    backgroundDragArea->OnDragBegin.Add(this, [this](const PointerEvent&) { BeginDrag(); });
    backgroundDragArea->OnDragEvent.Add(this, &BoostWheelRound::BoostDragged);
    backgroundDragArea->OnDragEnded.Add(this, [this](const PointerEvent&) { EndDrag(); });
}

void BoostWheelRound::OnDisable()
{
    Tween::CancelAll(rotatingWheel);
    BoostWheelBase::OnDisable();
    App::GameState().OnControlDisabled.RemoveAll(this);
    backgroundDragArea->OnDragBegin.RemoveAll(this);
    backgroundDragArea->OnDragEvent.RemoveAll(this);
    backgroundDragArea->OnDragEnded.RemoveAll(this);
}

void BoostWheelRound::OnItemUnlocked(const IUnlockableItem* item)
{
    // The places are kept by boost and not by button, because a boost may sit on another button
    // after the base call.
    std::vector<std::pair<const BoostDescription*, Engine::Vec3>> places;
    for (const IconHandle& icon : visibleBoostIcons) {
        places.emplace_back(icon->Boost(), icon->SeenPosition());
    }
    BoostWheelBase::OnItemUnlocked(item);
    for (const auto& [boost, place] : places) {
        if (const IconHandle icon = GetIconForBoost(boost)) {
            icon->GlideFrom(place);
        }
    }
}

void BoostWheelRound::BuildIcons()
{
    const int boostCount = static_cast<int>(boostData.size());
    isDraggingAllowed = boostCount > MOST_BOOSTS_ON_FIXED_DIAL;
    const int iconCount = isDraggingAllowed ? MAX_ONSCREEN_BOOSTS : boostCount;

    boostIndexer = {boostCount, iconCount};
    // Seven buttons centred on 3 span 0 to 6. With six boosts the right end wraps from 6 to 0, the
    // same boost that PutIconsOnAnchors gives the seventh button.
    boostIndexer.SetCenter(iconCount / 2);
    iconIndexer = {static_cast<int>(boostAnchors.size()), iconCount};
    iconIndexer.SetCenter(iconCount / 2);
    PutIconsOnAnchors(iconCount);
    rotatingWheel->SetActive(boostCount > 0);

    // An even count rests between its two middle buttons.
    Tween::CancelAll(rotatingWheel);
    // Brings the middle of the row to the centre: seven buttons need three slots, four need one
    // and a half. Taking off the present angle makes the result absolute.
    Rotate(DegreesPerIcon() * static_cast<float>(iconCount - 1) / 2 - angle);
    currentIndexRotation = angle;
}

// Needs at least count anchors. Anchors past count keep an empty handle in boostIconsAtSlot.
void BoostWheelRound::PutIconsOnAnchors(int count)
{
    boostIconsAtSlot.assign(boostAnchors.size(), {});
    for (std::size_t slot = 0; std::cmp_less(slot, count); ++slot) {
        boostIconsAtSlot.at(slot) = visibleBoostIcons.emplace_back(CreateDraggableIcon(*boostAnchors[slot]));
        AssignBoost(*boostIconsAtSlot[slot], boostData[slot % boostData.size()]);
    }
    // The spare that UpdateVisibleBoosts needs: it comes in as another button goes out, and that
    // one becomes the next spare.
    unusedBoostIcons.push_back(CreateDraggableIcon(Owner()));
}

BoostWheelBase::IconHandle BoostWheelRound::CreateDraggableIcon(Engine::SceneObject& parent)
{
    const IconHandle icon = CreateIcon(parent);
    DraggableBoostIcon& relay = *icon->Owner().Find<DraggableBoostIcon>();
    relay.OnDragBeginEvent.Add(this, [this](const PointerEvent&, const auto&) { BeginDrag(); });
    relay.OnDragEvent.Add(this, [this](const PointerEvent& event, const auto&) { BoostDragged(event); });
    relay.OnDragEndedEvent.Add(this, [this](const PointerEvent&, const auto&) { EndDrag(); });
    relay.OnPointerDownEvent.Add(this, [this](const PointerEvent&, const auto&) { EndDrag(); });
    return icon;
}

bool BoostWheelRound::IsTurnable() const
{
    return isDraggingAllowed && std::ssize(visibleBoostIcons) > minimumNumberOfBoostForScrolling;
}

float BoostWheelRound::DegreesPerIcon() const
{
    return DEGREES_IN_CIRCLE / static_cast<float>(boostAnchors.size());
}

std::optional<int> BoostWheelRound::PlaceOf(const BoostDescription* boost) const
{
    const auto found = std::ranges::find(boostData, boost);
    if (found == boostData.end()) {
        return std::nullopt;
    }
    // With ten boosts and the leftmost at 8, boost 1 gives 1 - 8 = -7, wrapped to place 3. The
    // difference is less than one turn either way, as WrapIndexWithinBounds demands.
    return boostIndexer.WrapIndexWithinBounds(static_cast<int>(found - boostData.begin()) - boostIndexer.LeftIndex());
}

int BoostWheelRound::GetIconIndexForBoost(const BoostDescription* boost) const
{
    const std::optional<int> place = PlaceOf(boost);
    return place ? (*place + iconIndexer.LeftIndex()) % static_cast<int>(boostAnchors.size()) : -1;
}

void BoostWheelRound::CenterOnBoost(const BoostDescription* boost)
{
    // Counted along the boosts, not the anchors: there may be more boosts than one turn of the dial holds.
    if (const std::optional<int> place = PlaceOf(boost); place && IsTurnable()) {
        // With ten boosts, place 9 is six to the right of the centre, but the remainder makes it
        // four to the left, the shorter way.
        const float slots =
            std::remainder(static_cast<float>(*place - CENTER_PLACE), static_cast<float>(boostData.size()));
        // The target is reckoned from currentIndexRotation, to which the place refers; taking off
        // angle also makes up for a dial that stands between two buttons.
        TweenRotate(currentIndexRotation + slots * DegreesPerIcon() - angle, SHORTEST_TURN_SECONDS);
    }
}

void BoostWheelRound::CenterOnIcon(const RecipeIcon& icon)
{
    const auto slot = std::ranges::find(boostIconsAtSlot, &icon, &IconHandle::Get);
    if (slot != boostIconsAtSlot.end() && CanTurn()) {
        const float target = static_cast<float>(slot - boostIconsAtSlot.begin()) * DegreesPerIcon();
        const float delta = GetShortestAngleDiff(angle, target);
        TweenRotate(delta, GetAutoRotationTime(delta / DegreesPerIcon()));
    }
}

void BoostWheelRound::SetRecipeIconActive(RecipeIcon* icon)
{
    if (icon) {
        CenterOnIcon(*icon);
    }
    BoostWheelBase::SetRecipeIconActive(icon);
}

void BoostWheelRound::Rotate(float delta)
{
    // From 350 a turn of 20 makes one whole turn, and angle ends at 10. Taking the same 360 off
    // currentIndexRotation keeps their difference, without which the next check would swap buttons
    // for a full turn.
    const float wholeTurns = std::floor((angle + delta) / DEGREES_IN_CIRCLE) * DEGREES_IN_CIRCLE;
    angle += delta - wholeTurns;
    currentIndexRotation -= wholeTurns;
    rotatingWheel->SetLocalEuler({0, 0, angle});
    for (const ObjectHandle& anchor : boostAnchors) {
        anchor->SetLocalEuler({0, 0, -angle});
    }
}

void BoostWheelRound::UserRotate(float delta)
{
    CheckForVisibleIconChanges(angle + delta);
    Rotate(delta);
}

void BoostWheelRound::TweenRotate(float delta, float seconds)
{
    Tween::CancelAll(rotatingWheel);
    // The tween reports the total so far and turned holds the last one, so totals of 10, 25 and 30
    // turn the dial by 10, 15 and 5. Working in differences lets angle wrap midway.
    Tween::Value(rotatingWheel, 0, delta, seconds, [this, turned = 0.0f](float total) mutable {
        UserRotate(total - std::exchange(turned, total));
    }).SetEase(Engine::Ease::OutQuad);
}

void BoostWheelRound::CheckForVisibleIconChanges(float actualAngle)
{
    // At 30 degrees a slot, a move from 90 to 140 takes two steps: 50 off, then 20, then 10, which
    // is within half a slot. A fast drag thus skips no boost.
    while (std::abs(actualAngle - currentIndexRotation) > DegreesPerIcon() / 2) {
        const int step = actualAngle > currentIndexRotation ? 1 : -1;
        UpdateVisibleBoosts(step);
        currentIndexRotation += static_cast<float>(step) * DegreesPerIcon();
    }
}

void BoostWheelRound::UpdateVisibleBoosts(int step)
{
    // Read before the shift, while the indexer still points at the button that leaves; the
    // incoming slot is read after it.
    const int outgoingSlot = step > 0 ? iconIndexer.LeftIndex() : iconIndexer.RightIndex();
    iconIndexer.Shift(step);
    boostIndexer.Shift(step);
    const int incomingSlot = step > 0 ? iconIndexer.RightIndex() : iconIndexer.LeftIndex();

    // The outgoing button is hidden but stays active, since the finger may be dragging the dial by it.
    const IconHandle outgoing = std::exchange(At(boostIconsAtSlot, outgoingSlot), {});
    outgoing->SetVisibility(false);
    outgoing->Owner().SetName("Spare");
    outgoing->Owner().SetParent(Owner(), Engine::Keep::Local);
    std::erase(visibleBoostIcons, outgoing);

    const IconHandle incoming = std::exchange(unusedBoostIcons.front(), outgoing);
    At(boostIconsAtSlot, incomingSlot) = visibleBoostIcons.emplace_back(incoming);
    incoming->Owner().SetParent(At(boostAnchors, incomingSlot), Engine::Keep::Local);
    AssignBoost(*incoming, At(boostData, step > 0 ? boostIndexer.RightIndex() : boostIndexer.LeftIndex()));
    UpdateButtonStates();
}

void BoostWheelRound::BeginDrag()
{
    isDragging = true;
    Tween::CancelAll(rotatingWheel);
    LockItDown();
}

void BoostWheelRound::BoostDragged(const PointerEvent& event)
{
    if (CanTurn()) {
        const float direction = Ui::SelectARecipe::IsShowing() ? 1 : -1;
        UserRotate(direction * event.delta.x / Engine::Screen::Instance().DesignScale() * scrollSpeed);
    }
}

void BoostWheelRound::EndDrag()
{
    // Also on a dial too small to turn, whose buttons a slip of the finger would otherwise lock for good.
    if (std::exchange(isDragging, false)) {
        UnlockItUp();
    }
}

void BoostWheelRound::App_GameState_OnControlDisabled(bool isDisabled)
{
    isControlDisabled = isDisabled;
    if (isDisabled) {
        LockItDown();
    } else if (!isDragging) {
        // Control that returns in the middle of a drag leaves the lock on; EndDrag lifts it.
        UnlockItUp();
    }
}

} // namespace Tessarine

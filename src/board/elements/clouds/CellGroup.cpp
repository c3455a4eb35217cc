/*
 * Moves a cloud by setting its position each frame to a target minus a delta. A touch first asks
 * the board for an idle moment; the board's callback then detaches the cloud from its anchor,
 * lifts it and keeps a release delegate, which is called once an anchor has been chosen. The drop
 * comes later, when MoveToAnchor claims the anchor and starts a glide that ends in Land. The glow
 * of the rim runs apart from this and trails the value it is set to.
 */
#include "board/elements/clouds/CellGroup.h"

#include "audio/SoundManager.h"
#include "board/animation/Motion.h"
#include "board/elements/clouds/GroupAnchor.h"
#include "board/elements/frame/CellBorder.h"
#include "board/view/GameUtils.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/sound/AudioSource.h"

namespace Tessarine::View {

using namespace Engine;

namespace {

constexpr float EXCITATION_RATE = 5;
constexpr float FAINTEST_EXCITATION = 0.05f;

/// The share of an eased offset that is left.
float Remaining(float elapsed, float duration)
{
    return 1 - SmoothStep(Progress(elapsed, duration));
}

} // namespace

void CellGroup::Describe(Fields<CellGroup>& fields)
{
    fields.Add("Anchors", &CellGroup::Anchors);
    fields.Add("DeltaLerpDurationZ", &CellGroup::DeltaLerpDurationZ);
    fields.Add("DeltaLerpDurationXY", &CellGroup::DeltaLerpDurationXY);
    fields.Add("HandlePosition", &CellGroup::HandlePosition);
    fields.Add("TextureAnimSpeed", &CellGroup::TextureAnimSpeed);
}

void CellGroup::OnFirstRun()
{
    ViewCells = Owner().FindAllInChildren<ViewCell>();
    cellGroupDimensions = GameUtils::ConvertCellBoundsIntoCellGroupSpace(GameUtils::GetGridBoundsFromCells(ViewCells));
    // Without this the first update would move the cloud to the world origin, since the target
    // starts at zero.
    targetPosition = Owner().Position();
    borderSprites = Owner().FindAllInChildren<CellBorderSprites>();
    // Later values are pushed only when the glow changes, so the sprites need this first one.
    ShowExcitation();

    ViewBoard::Instance()->AttachDragCellGroup(this);
    if (const Anchor anchor = Owner().Parent() ? Owner().Parent()->Find<GroupAnchor>() : Anchor()) {
        AttachToGroupAnchor(anchor);
    }
}

void CellGroup::OnUpdate()
{
    UpdateExcitation();
    if (easing != Easing::None) {
        UpdateEasing();
    }
    Owner().SetPosition(targetPosition - dragDelta);
}

void CellGroup::DragTo(Vec3 position)
{
    // Kept even while the request waits, so that the cloud is lifted towards the finger's latest
    // position and not the one that opened the request.
    requestedDragPosition = position;
    if (dragInProgress) {
        targetPosition = position - HandleOffset();
    } else if (!dragRequested) {
        const auto begin = [self = Handle<CellGroup>(this)](IViewAction*, GetBoardFinishActionDelegate release) {
            return self && self->BeginDragAction(std::move(release));
        };
        dragRequested = ViewBoard::Instance()->GetBoardIdleCommand(RemainingCells(), begin);
        excitation = 1;
    }
}

bool CellGroup::BeginDragAction(GetBoardFinishActionDelegate release)
{
    // AnchorTo clears the flag when the finger lifts, so a request that the board grants after
    // that is refused here.
    if (!std::exchange(dragRequested, false)) {
        return false;
    }
    dragInProgress = true;
    onFinish = std::move(release);
    excitation = 0;
    // Frees the old anchor, so the cloud may be dropped back on it. It also clears activeAnchor,
    // which GetAnchoredDimensions would otherwise prefer to the anchor being tried.
    DetachFromGroupAnchor();
    LerpDelta(requestedDragPosition - HandleOffset(), Easing::PickUp);

    PlayParticles();
    PlayOwnSound();
    if (auto* sound = Kestro::Audio::SoundManager::GetInstance()) {
        sound->BeginCloudDrag(Owner());
    }
    Owner().Broadcast("SetGameplayLayer", 1);
    return true;
}

void CellGroup::AnchorToNearest()
{
    Anchor nearest;
    float shortest = 0;
    for (const Anchor& anchor : Anchors) {
        if (!anchor || anchor->IsOccupied()) {
            continue;
        }
        const float distance = glm::distance(Owner().Position(), anchor->Owner().Position());
        // Equal distances keep the earlier anchor. The overlap test comes last and so runs only
        // for an anchor that would win: at distances 3, 5 and 2, if the first has room, the second
        // is not tested for overlap.
        if ((!nearest || distance < shortest) && !IntersectsWithOtherCellGroupsAt(anchor)) {
            nearest = anchor;
            shortest = distance;
        }
    }
    AnchorTo(nearest);
}

void CellGroup::AnchorTo(Anchor anchor)
{
    excitation = 0;
    // Even with nowhere to go, a request must not outlast the touch: the cloud would lift with no finger on it.
    dragRequested = false;
    if (dragInProgress && anchor) {
        ViewBoard::Instance()->AnchorGroupCommand(this, anchor);
        dragInProgress = false;
        // Emptied before the call, so the delegate runs once for each drag.
        std::exchange(onFinish, {})();
    }
}

void CellGroup::MoveToAnchor(Anchor anchor)
{
    AttachToGroupAnchor(anchor);
    LerpDelta(anchor->Owner().Position(), Easing::Drop);
    PlayOwnSound();
}

bool CellGroup::ActionFinished()
{
    PlayParticles();
    OnActionFinished();
    // A new request waits for this very glide to end, so it must not hold the glide up.
    return !dragInProgress && easing == Easing::None;
}

bool CellGroup::IntersectsWithOtherCellGroupsAt(Anchor anchor) const
{
    const Rect here = GetAnchoredDimensions(anchor);
    return std::ranges::any_of(ViewBoard::Instance()->GetActiveCellGroups(), [&](const auto& other) {
        return other.Get() != this &&
               GameUtils::DoViewCellPositionsIntersect(here.min, RemainingCells(), other->GetAnchoredDimensions().min,
                                                       other->RemainingCells());
    });
}

Rect CellGroup::GetAnchoredDimensions(Anchor anchor) const
{
    const Anchor place = activeAnchor ? activeAnchor : anchor;
    return {place ? place->Owner().LocalPosition() : Vec3(0), cellGroupDimensions.size};
}

void CellGroup::AttachToGroupAnchor(Anchor anchor)
{
    DetachFromGroupAnchor();
    activeAnchor = anchor;
    anchor->AttachedCellGroup = this;
    Owner().SetParent(anchor->Owner());
}

void CellGroup::DetachFromGroupAnchor()
{
    if (const Anchor anchor = std::exchange(activeAnchor, {})) {
        anchor->AttachedCellGroup = {};
        Owner().SetParent({});
    }
}

void CellGroup::LerpDelta(Vec3 target, Easing kind)
{
    targetPosition = target;
    // Makes target minus delta equal to the present position: from x = 2 to a target of 5 the
    // delta is 3, and the glide starts at 5 - 3 = 2.
    dragDelta = target - Owner().Position();
    deltaLerpInitial = dragDelta;
    deltaLerpCumulativeTime = 0;
    easing = kind;
}

void CellGroup::UpdateEasing()
{
    const float elapsed = deltaLerpCumulativeTime += Time::Delta();
    const bool isDropping = easing == Easing::Drop;
    // A lifted cloud keeps its sideways offset from the finger. A dropped one sinks only at the end of its glide.
    const float sinkDelay = isDropping ? DeltaLerpDurationXY - DeltaLerpDurationZ : 0;
    // With the default durations of 0.4 and 0.15 seconds, a dropped cloud glides across for 0.25
    // seconds before it starts to sink, and both motions end at 0.4.
    const float across = Remaining(elapsed, DeltaLerpDurationXY);
    dragDelta =
        deltaLerpInitial * Vec3(isDropping ? across : 1, across, Remaining(elapsed - sinkDelay, DeltaLerpDurationZ));

    if (elapsed > std::max(DeltaLerpDurationXY, DeltaLerpDurationZ)) {
        easing = Easing::None;
        if (isDropping) {
            Land();
        }
    }
}

void CellGroup::Land()
{
    // The cloud is a child of its anchor by now, so local zero is exactly on it. The cells are
    // updated after this, once the place is final.
    Owner().SetLocalPosition({});
    Owner().Broadcast("SetGameplayLayer", 0);
    for (const CellHandle& cell : RemainingCells()) {
        cell->SetLocation();
    }
}

void CellGroup::UpdateExcitation()
{
    // Closes a share of the gap each frame, about a twelfth at 60 frames a second. That alone
    // would only creep towards zero, so a fading glow is cut off below 0.05.
    float shown = Lerp(laggedExcitation, excitation, Time::Delta() * EXCITATION_RATE);
    if (excitation == 0 && shown < FAINTEST_EXCITATION) {
        shown = 0;
    }
    if (std::exchange(laggedExcitation, shown) != shown) {
        ShowExcitation();
    }
}

void CellGroup::ShowExcitation() const
{
    for (const auto& sprites : borderSprites) {
        if (sprites) {
            sprites->SetExcitation(laggedExcitation);
        }
    }
}

void CellGroup::PlayParticles() const
{
    for (const auto& particles : Owner().FindAllInChildren<ParticleSystem>()) {
        // The search already yields the nested systems, so letting each one start its children
        // would start those repeatedly.
        particles->Play(ParticleSystem::Children::Skip);
    }
}

void CellGroup::PlayOwnSound() const
{
    if (const auto sound = Owner().Find<AudioSource>()) {
        sound->Play();
    }
}

Vec3 CellGroup::HandleOffset() const
{
    return HandlePosition ? HandlePosition->LocalPosition() : Vec3(0);
}

/// A crumbling tile takes its cell with it.
View::ViewCells CellGroup::RemainingCells() const
{
    View::ViewCells cells = ViewCells;
    std::erase(cells, nullptr);
    return cells;
}

} // namespace Tessarine::View

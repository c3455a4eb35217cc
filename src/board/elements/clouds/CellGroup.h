#pragma once

#include "board/model/recording/GetBoardDelegates.h"
#include "board/view/ViewFwd.h"
#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Tessarine::View {

class CellBorderSprites;

/// A cloud: a rigid group of cells that the player lifts, drags and drops on one of its anchors.
///
/// A drag is only requested at first. It begins when the board is idle and hands over the group's cells, and holds them
/// until the drop.
class CellGroup : public Engine::Component {
public:
    using Anchor = Engine::Handle<GroupAnchor>;

    static void Describe(Engine::Fields<CellGroup>& fields);

    /// Both take the finger's position on the plane of the board.
    void BeginDrag(Engine::Vec3 position) { DragTo(position); }
    void DragTo(Engine::Vec3 position);
    /// The finger has let go: drops on the nearest anchor that has room, if there is one.
    void AnchorToNearest();
    void AnchorTo(Anchor anchor);
    /// Starts the glide, once the model has moved the cloud.
    void MoveToAnchor(Anchor anchor);
    /// Whether the cloud is at rest. Every call also puffs the particles and raises `OnActionFinished`.
    bool ActionFinished();
    bool IsDragInProgress() const { return dragInProgress; }

    /// How strongly the rim glows, from 0 to 1.
    void SetExcitation(float value) { excitation = Engine::Clamp01(value); }

    bool IntersectsWithOtherCellGroupsAt(Anchor anchor) const;
    /// The columns and rows that the cells span, at the origin.
    Engine::Rect CellGroupDimensions() const { return cellGroupDimensions; }
    /// The same at the anchor that the cloud sits on, else at the given one.
    Engine::Rect GetAnchoredDimensions(Anchor anchor = {}) const;
    /// Where the finger must be for the cloud to stand at a position.
    Engine::Vec3 GetGridPositionWRTCellGroupHandle(Engine::Vec3 position) const { return position + HandleOffset(); }

    std::vector<Anchor> Anchors;
    float DeltaLerpDurationZ = 0.15f;
    float DeltaLerpDurationXY = 0.4f;
    /// A child, at the point that is held under the finger.
    ObjectHandle HandlePosition;
    /// Carried by level files; play does not read it.
    float TextureAnimSpeed = -4;
    /// Collected at the first run.
    View::ViewCells ViewCells;
    Engine::Event<> OnActionFinished;

private:
    enum class Easing { None, PickUp, Drop };

    void OnFirstRun() override;
    void OnUpdate() override;

    bool BeginDragAction(GetBoardFinishActionDelegate release);
    void AttachToGroupAnchor(Anchor anchor);
    void DetachFromGroupAnchor();
    /// Heads for a new target without a jump.
    void LerpDelta(Engine::Vec3 target, Easing kind);
    void UpdateEasing();
    void Land();
    void UpdateExcitation();
    void ShowExcitation() const;
    void PlayParticles() const;
    void PlayOwnSound() const;
    Engine::Vec3 HandleOffset() const;
    View::ViewCells RemainingCells() const;

    Engine::Rect cellGroupDimensions;
    Anchor activeAnchor;
    std::vector<Engine::Handle<CellBorderSprites>> borderSprites;
    float excitation = 0;
    float laggedExcitation = 0;

    bool dragRequested = false;
    bool dragInProgress = false;
    Engine::Vec3 requestedDragPosition{};
    GetBoardFinishActionDelegate onFinish;

    /// The group stands at the target minus the delta, which eases away.
    Engine::Vec3 targetPosition{};
    Engine::Vec3 dragDelta{};
    Engine::Vec3 deltaLerpInitial{};
    float deltaLerpCumulativeTime = 0;
    Easing easing = Easing::None;
};

} // namespace Tessarine::View

/*
 * Finds changes by comparing the ring with a remembered margin and a snapshot of its children's
 * positions. Update runs the checks, and each change found calls the callback and then renews the
 * snapshot.
 */
#include "features/constellations/screens/editing/SubConstellationEditorTracker.h"

namespace Tessarine {
namespace {

constexpr float SMALLEST_MOVE = 0.1f;

} // namespace

SubConstellationEditorTracker::SubConstellationEditorTracker(Callback updateStarsCallback,
                                                             SubConstellationEditController& parent)
    : subConstellationParent(parent), updateStarsAlignmentCallback(std::move(updateStarsCallback)),
      lastKnownMargin(parent.Margin())
{
    PopulateStarsTracking();
}

void SubConstellationEditorTracker::Update()
{
    if (HasMarginChanged()) {
        lastKnownMargin = subConstellationParent->Margin();
        NotifyListenersOfChange();
    }
    // Additions are handled before moves. Their notification renews the snapshot, so the move
    // check that follows does not report the same change again.
    if (HaveAnyStarsBeenAddedOrRemoved()) {
        UpdateStarsList();
    }
    if (HaveAnyStarsMoved()) {
        NotifyListenersOfChange();
    }
}

bool SubConstellationEditorTracker::HaveAnyStarsBeenAddedOrRemoved() const
{
    // Only the number is compared. If one star is destroyed and another added, the count matches,
    // and the empty handle in HaveAnyStarsMoved reveals it.
    return subConstellationParent->Owner().ChildCount() != std::ssize(starsKnownPosition);
}

bool SubConstellationEditorTracker::HaveAnyStarsMoved() const
{
    return std::ranges::any_of(starsKnownPosition, [](const KnownPosition& known) {
        return !known.star || glm::distance(known.star->LocalPosition(), known.position) > SMALLEST_MOVE;
    });
}

void SubConstellationEditorTracker::UpdateStarsList()
{
    PopulateStarsTracking();
    NotifyListenersOfChange();
}

void SubConstellationEditorTracker::NotifyListenersOfChange()
{
    updateStarsAlignmentCallback(GetStarTransforms());
    // The callback may itself move stars, so the snapshot is taken again afterwards; otherwise the
    // next Update would take those moves for new ones.
    PopulateStarsTracking();
}

void SubConstellationEditorTracker::PopulateStarsTracking()
{
    starsKnownPosition.clear();
    for (const auto& star : GetStarTransforms()) {
        starsKnownPosition.push_back({star, star->LocalPosition()});
    }
}

} // namespace Tessarine

/*
 * Polls a ring under edit and passes its current children to a callback when something differs
 * from the last look. The owner has to keep calling Update, since nothing here listens for changes
 * by itself.
 */
#pragma once

#include <functional>

#include "features/constellations/screens/editing/SubConstellationEditController.h"

namespace Tessarine {

/// Watches a ring that is being laid out, and tells when its stars or its margin have changed.
class SubConstellationEditorTracker {
public:
    using ObjectList = SubConstellationEditController::ObjectList;
    using Callback = std::function<void(const ObjectList& stars)>;

    // Takes the first snapshot at once, so stars and margin that exist already are not reported as
    // changes.
    SubConstellationEditorTracker(Callback updateStarsCallback, SubConstellationEditController& parent);

    void Update();

    bool HasMarginChanged() const { return subConstellationParent->Margin() != lastKnownMargin; }
    bool HaveAnyStarsBeenAddedOrRemoved() const;
    bool HaveAnyStarsMoved() const;
    ObjectList GetStarTransforms() const { return subConstellationParent->Owner().Children(); }

private:
    struct KnownPosition {
        // Tested for null before use, as the star may have been destroyed since the snapshot.
        Engine::Handle<Engine::SceneObject> star;
        // Local to the ring, so moving the whole ring does not count as moving its stars.
        Engine::Vec3 position;
    };

    void UpdateStarsList();
    void NotifyListenersOfChange();
    void PopulateStarsTracking();

    std::vector<KnownPosition> starsKnownPosition;
    Engine::Handle<SubConstellationEditController> subConstellationParent;
    Callback updateStarsAlignmentCallback;
    int lastKnownMargin;
};

} // namespace Tessarine

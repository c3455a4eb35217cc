/*
 * Collects the trees whose layout has changed and lays each out again, widths first and then
 * heights. MarkDirty climbs from the changed object to the top of its groups and queues that root;
 * the queue is worked off in the layout phase or by Flush. Arrange then walks down from the root,
 * and a fitter on the way may ask Measure for the length its object needs.
 */
#include "engine/ui/layout/Layout.h"

#include "engine/core/Log.h"
#include "engine/scene/World.h"
#include "engine/ui/EnabledComponents.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LayoutGroup.h"

namespace Engine {

namespace {

/// Layouts can disturb each other through anchors; what has not settled after this many rounds waits a frame.
constexpr int MAX_ROUNDS = 8;

void Arrange(SceneObject& object, Axis axis)
{
    // Fitters go first, because the group places its children within the size they leave.
    ForEachEnabled<LayoutFitter>(object, [axis](LayoutFitter& fitter) { fitter.Fit(axis); });
    if (LayoutGroup* group = FindEnabled<LayoutGroup>(object)) {
        group->Arrange(axis);
        for (const Handle<SceneObject>& child : object.Children()) {
            if (child && child->IsActiveSelf()) {
                Arrange(*child, axis);
            }
        }
    }
}

/// The top of the unbroken chain of groups above an object.
SceneObject& LayoutRootOf(SceneObject& object)
{
    SceneObject* root = &object;
    while (root->Parent() && FindEnabled<LayoutGroup>(*root->Parent())) {
        root = root->Parent().Get();
    }
    return *root;
}

/// The trees that are waiting to be laid out.
class LayoutQueue : public System {
public:
    void Add(SceneObject& root)
    {
        // The root being rebuilt is not queued again by the sizes its own layout sets.
        if (&root != current && std::ranges::find(waiting, Handle<SceneObject>(root)) == waiting.end()) {
            waiting.emplace_back(root);
        }
    }

    void Flush()
    {
        // A Flush from within a rebuild finds current set and does nothing.
        for (int round = 0; round < MAX_ROUNDS && !waiting.empty() && !current; ++round) {
            // Roots marked during this round land in the emptied list and wait for the next,
            // leaving the batch intact while it is walked.
            std::swap(waiting, batch);
            for (const Handle<SceneObject>& root : batch) {
                Rebuild(root);
            }
            batch.clear();
        }
    }

    void Run(Phase phase) override
    {
        if (phase == Phase::Layout) {
            Flush();
        }
    }

private:
    void Rebuild(Handle<SceneObject> root)
    {
        if (root && root->IsActiveInHierarchy()) {
            current = root.Get();
            Log::Guard("layout", [&] {
                Arrange(*root, AxisX);
                Arrange(*root, AxisY);
            });
            current = nullptr;
        }
    }

    std::vector<Handle<SceneObject>> waiting;
    std::vector<Handle<SceneObject>> batch;
    SceneObject* current = nullptr;
};

void Override(float& value, float wish)
{
    if (wish >= 0) {
        value = wish;
    }
}

} // namespace

void LayoutParticipant::OnDisable()
{
    // MarkLayoutDirty would ask whether this component is enabled; here it is enough that the
    // object is still active.
    if (Owner().IsActiveInHierarchy()) {
        Layout::MarkDirty(Owner());
    }
}

void LayoutParticipant::MarkLayoutDirty()
{
    if (IsActiveAndEnabled()) {
        Layout::MarkDirty(Owner());
    }
}

LayoutSize Layout::Measure(const SceneObject& object, Axis axis)
{
    LayoutSize size{0, 0, 0};
    ForEachEnabled<ILayoutSource>(object, [&](const ILayoutSource& source) {
        const LayoutSize wish = source.Measure(axis);
        size.min = std::max(size.min, wish.min);
        size.preferred = std::max(size.preferred, wish.preferred);
        size.flexible = std::max(size.flexible, wish.flexible);
    });
    if (const LayoutElement* element = FindEnabled<LayoutElement>(object)) {
        const LayoutSize wish = element->Along(axis);
        Override(size.min, wish.min);
        Override(size.preferred, wish.preferred);
        Override(size.flexible, wish.flexible);
    }
    // Sources preferring 80 and 120 give 120; a LayoutElement asking for 50 brings that down to
    // 50, and a min of 60 lifts it to 60.
    size.preferred = std::max(size.preferred, size.min);
    return size;
}

void Layout::MarkDirty(SceneObject& object)
{
    SceneObject& root = LayoutRootOf(object);
    // A root with neither group nor fitter has nothing to lay out.
    if (FindEnabled<LayoutGroup>(root) || FindEnabled<LayoutFitter>(root)) {
        World::Get<LayoutQueue>().Add(root);
    }
}

void Layout::Flush()
{
    World::Get<LayoutQueue>().Flush();
}

void Layout::SetLength(SceneObject& object, Axis axis, float length)
{
    Vec2 size = object.Size();
    if (size[axis] != length) {
        size[axis] = length;
        object.SetSize(size);
    }
}

} // namespace Engine

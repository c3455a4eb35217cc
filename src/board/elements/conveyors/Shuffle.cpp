/*
 * Answers, for either direction of travel, which position comes next or before and where the drawn
 * path crosses the edge of a square. The Previous methods ask their Next counterparts with the
 * direction turned round. The visual variants prefer an override to the real link, and EdgeToward
 * turns the neighbour they return into a point. Walking backwards relies on LinkBack having run on
 * the neighbours.
 */
#include "board/elements/conveyors/Shuffle.h"

#include "board/elements/conveyors/CurrentTile.h"
#include "board/view/ViewCell.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View {

using enum Model::ShuffleNode::Direction;

namespace {

ShuffleDirection Opposite(ShuffleDirection direction)
{
    return direction == Forward ? Reverse : Forward;
}

} // namespace

void Shuffle::Describe(Engine::Fields<Shuffle>& fields)
{
    // Prev and ReverseTeleport are left out because LinkBack and OnFirstRun derive them.
    fields.Add("Next", &Shuffle::Next);
    fields.Add("Teleport", &Shuffle::Teleport);
    fields.Add("OffScreen", &Shuffle::OffScreen);
    fields.Add("IsOnlyVisual", &Shuffle::IsOnlyVisual);
    fields.Add("UseAsShuffleLoopStart", &Shuffle::UseAsShuffleLoopStart);
    fields.Add("NextVisualOverride", &Shuffle::NextVisualOverride);
    fields.Add("PreviousVisualOverride", &Shuffle::PreviousVisualOverride);
    fields.Add("ShuffleUniqueID", &Shuffle::ShuffleUniqueID);
}

Shuffle::Link Shuffle::GetNextShuffle(ShuffleDirection direction) const
{
    return direction == Forward ? Next : Prev;
}

Shuffle::Link Shuffle::GetPreviousShuffle(ShuffleDirection direction) const
{
    return GetNextShuffle(Opposite(direction));
}

Shuffle::Link Shuffle::GetNextVisualShuffle(ShuffleDirection direction) const
{
    const Link drawn = direction == Forward ? NextVisualOverride : PreviousVisualOverride;
    return drawn ? drawn : GetNextShuffle(direction);
}

Shuffle::Link Shuffle::GetPreviousVisualShuffle(ShuffleDirection direction) const
{
    return GetNextVisualShuffle(Opposite(direction));
}

bool Shuffle::IsTeleporter(ShuffleDirection direction) const
{
    return direction == Forward ? Teleport : ReverseTeleport;
}

Engine::Vec3 Shuffle::GetNextVisualEdgePosition(ShuffleDirection direction) const
{
    return EdgeToward(GetNextVisualShuffle(direction));
}

Engine::Vec3 Shuffle::GetPreviousVisualEdgePosition(ShuffleDirection direction) const
{
    return EdgeToward(GetPreviousVisualShuffle(direction));
}

void Shuffle::LinkBack()
{
    // If several positions share a Next, the last one to call this becomes its Prev.
    if (Next) {
        Next->Prev = this;
    }
}

void Shuffle::LoseCell()
{
    for (const ObjectHandle& child : Owner().Children()) {
        Destroy(child);
    }
    for (const auto& component : Owner().FindAll<Engine::Component>()) {
        // The link to the tile stays as well, so that a wave can still turn the tile at a position
        // without a cell.
        if (component.Get() != this && !component.As<CurrentShuffleVisualizationViewCellState>()) {
            Destroy(component);
        }
    }
}

Engine::Vec3 Shuffle::EdgeToward(Link neighbor) const
{
    const Engine::Vec3 center = Owner().Position();
    // Only the neighbour's direction counts, not its distance: one cell or five to the right both
    // give the point half a cell right of the centre.
    return neighbor ? center + Engine::Normalized(neighbor->Owner().Position() - center) * (ViewCell::CellSize / 2)
                    : center;
}

} // namespace Tessarine::View

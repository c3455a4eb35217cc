/*
 * Reverses a tile by turning it half round its own axis and mirroring its depth. A repeated
 * direction is ignored, since a second turn would undo the first, and the result tells whether the
 * tile turned.
 */
#include "board/elements/conveyors/CurrentTile.h"

#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View {

using namespace Engine;

void CurrentTile::Describe(Fields<CurrentTile>& fields)
{
    fields.Add("RerverseRotationAxis", &CurrentTile::reverseRotationAxis);
}

bool CurrentTile::SetVisualFlowDirection(ShuffleDirection direction)
{
    if (direction == currentDirection) {
        return false;
    }
    currentDirection = direction;
    Owner().SetLocalRotation(Owner().LocalRotation() * AngleAxis(180, Normalized(reverseRotationAxis)));
    // What lay on top of the water stays on top.
    Owner().SetLocalScale(Owner().LocalScale() * Vec3(1, 1, -1));
    return true;
}

} // namespace Tessarine::View

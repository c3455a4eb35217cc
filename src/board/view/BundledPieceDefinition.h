#pragma once

#include "board/model/spawning/PieceDefinition.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View {

/// A kind of piece that comes in a bundle. It points at its template, which the resources do not know by name.
class BundledPieceDefinition final : public Model::PieceDefinition {
public:
    static void Describe(Engine::Fields<BundledPieceDefinition>& fields)
    {
        fields.Base<PieceDefinition>();
        fields.Add("View", &BundledPieceDefinition::View);
    }

    Engine::Handle<Engine::SceneObject> View;
};

} // namespace Tessarine::View

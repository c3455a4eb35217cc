/*
 * Takes the art off the first target piece, hangs it on its own animated node and has the overlay
 * camera draw it. OnDestroy takes it off that camera again. Without a target the effect carries
 * nothing.
 */
#include "board/elements/pieces/ButterflyEscapeEffect.h"

#include "board/elements/camera/CameraController.h"
#include "board/elements/pieces/DangerSigns.h"
#include "board/view/ViewPiece.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View {

void ButterflyEscapeEffect::Describe(Engine::Fields<ButterflyEscapeEffect>& fields)
{
    fields.Base<ViewEffect>();
    fields.Add("GemNode", &ButterflyEscapeEffect::gemNode);
}

void ButterflyEscapeEffect::OnFirstRun()
{
    ViewEffect::OnFirstRun();
    if (Targets.empty() || !Targets.front()) {
        return;
    }
    const PieceHandle piece = Targets.front();
    piece->ParticleOnDestroy = {};
    DangerSigns::Calm(*piece);
    art = piece->DetachArt();
    if (art) {
        art->SetParent(gemNode);
        CameraController::Instance()->AddToOverlayCamera(art);
    }
}

void ButterflyEscapeEffect::OnDestroy()
{
    ViewEffect::OnDestroy();
    // The camera controller may already be gone when the scene is torn down, hence InstanceOrNull.
    const auto camera = CameraController::InstanceOrNull();
    if (art && camera) {
        camera->RemoveFromOverlayCamera(art);
    }
}

} // namespace Tessarine::View

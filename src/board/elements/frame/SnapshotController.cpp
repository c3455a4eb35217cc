/*
 * Renders a set of objects into a texture for a few frames and shows that texture in their place,
 * so that they need not be drawn continuously. StartUpdateRender switches the camera and the
 * objects on, and OnUpdate counts the frames down and switches them off again. A lost texture or a
 * changed screen shape starts a new round. Cover only aims the camera and the display, so its
 * caller has to start the rendering.
 */
#include "board/elements/frame/SnapshotController.h"

#include "app/App.h"
#include "app/Constants.h"
#include "app/platform/HardwareDevice.h"
#include "app/platform/IPlatform.h"
#include "engine/platform/Screen.h"
#include "engine/reflect/Fields.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"

#include <fmt/format.h>

namespace Tessarine {

using namespace Engine;

void SnapshotController::Describe(Fields<SnapshotController>& fields)
{
    fields.Add("offscreenRenderingCamera", &SnapshotController::offscreenRenderingCamera);
    fields.Add("onscreenDisplayParent", &SnapshotController::onscreenDisplayParent);
    fields.Add("renderedObjectsView", &SnapshotController::renderedObjectsView);
    fields.Add("referenceResolution", &SnapshotController::referenceResolution);
    fields.Add("lowCapsTextureRatio", &SnapshotController::lowCapsTextureRatio);
    fields.Add("medCapsTextureRatio", &SnapshotController::medCapsTextureRatio);
    fields.Add("highCapsTextureRatio", &SnapshotController::highCapsTextureRatio);
    fields.Add("scaleToScreenAspectRatio", &SnapshotController::scaleToScreenAspectRatio);
}

void SnapshotController::StartUpdateRender()
{
    SetRendering(true);
}

void SnapshotController::Cover(Rect area)
{
    SceneObject& cameraObject = offscreenRenderingCamera->Owner();
    cameraObject.SetPosition({area.Center(), cameraObject.Position().z});
    // The camera's size is half the height: an area of 8 by 10 gives a size of 5 and an aspect of
    // 0.8. The display gets the same centre and size, so the picture lies exactly where the
    // objects stand.
    offscreenRenderingCamera->SetOrthographicSize(area.size.y / 2);
    offscreenRenderingCamera->SetAspect(area.size.x / area.size.y);
    onscreenDisplayParent->SetPosition({area.Center(), 0});
    onscreenDisplayParent->SetLocalScale({area.size, 1});
}

void SnapshotController::OnUpdate()
{
    // While frames are left, a texture that does not exist yet is no loss, as the running round
    // may still create it.
    const bool isLost = !renderTexture->IsCreated() && framesLeftForCurrentRender == 0;
    if (isLost || offscreenRenderingCamera->TargetTexture() != renderTexture) {
        Reset();
        StartUpdateRender();
    }
    // Comes before the countdown, so a round that starts here loses its first frame at once. A
    // RenderFrameLimit of 1 would end it within the same call.
    AdjustViewRatio();
    if (framesLeftForCurrentRender > 0 && --framesLeftForCurrentRender == 0) {
        SetRendering(false);
    }
}

void SnapshotController::Reset()
{
    // The size is settled once, on creation. Later calls attach the same texture again.
    if (!renderTexture) {
        const glm::ivec2 size = referenceResolution * TextureRatio();
        renderTexture = std::make_shared<RenderTexture>(size.x, size.y);
        renderTexture->SetName(fmt::format("_Render{0}_{1}", "Texture", Constants::Instance().Id()));
    }
    // The display may be a mesh or a UI image. Without a Renderer it must have a RawImage.
    if (const auto renderer = onscreenDisplayParent->Find<Renderer>()) {
        renderer->OwnMaterial().texture = renderTexture;
    } else {
        onscreenDisplayParent->Find<RawImage>()->SetTexture(renderTexture);
    }
    offscreenRenderingCamera->SetTargetTexture(renderTexture);
}

float SnapshotController::TextureRatio() const
{
    using enum Platform::HardwareDevice::DeviceCaps;
    switch (App::Platform().HardwareDevice().PerfCaps()) {
    case High:
        return highCapsTextureRatio;
    case Medium:
        return medCapsTextureRatio;
    default:
        return lowCapsTextureRatio;
    }
}

void SnapshotController::AdjustViewRatio()
{
    if (!scaleToScreenAspectRatio || !renderedObjectsView) {
        return;
    }
    // Only the width is adapted: a reference aspect of 0.75 on a screen of 0.5 stretches the
    // objects by 1.5.
    const Vec2 ratio(referenceResolution.x / referenceResolution.y / Screen::Instance().Aspect(), 1);
    // Without this check each update would restart the countdown, and the rendering would not end.
    if (ratio != currentViewRatio) {
        currentViewRatio = ratio;
        renderedObjectsView->SetLocalScale({ratio, 0});
        StartUpdateRender();
    }
}

void SnapshotController::SetRendering(bool isRendering)
{
    // Starting during a running round sets the count back to its full length.
    framesLeftForCurrentRender = isRendering ? RenderFrameLimit : 0;
    offscreenRenderingCamera->Owner().SetActive(isRendering);
    if (renderedObjectsView) {
        renderedObjectsView->SetActive(isRendering);
    }
}

} // namespace Tessarine

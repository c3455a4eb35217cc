#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

#include <memory>

namespace Engine {
class Camera;
class RenderTexture;
} // namespace Engine

namespace Tessarine {

/// Draws some objects into a texture and then switches them off, so that a still picture costs a frame one quad.
class SnapshotController : public Engine::Component {
public:
    static constexpr int RenderFrameLimit = 3;

    static void Describe(Engine::Fields<SnapshotController>& fields);

    /// Takes the picture anew over the next few frames.
    void StartUpdateRender();
    /// Points the camera at this part of the world, and lays the picture over it.
    void Cover(Engine::Rect area);

    const std::shared_ptr<Engine::RenderTexture>& Texture() const { return renderTexture; }

private:
    void OnCreate() override { Reset(); }
    void OnUpdate() override;

    void Reset();
    float TextureRatio() const;
    void AdjustViewRatio();
    void SetRendering(bool isRendering);

    Engine::Handle<Engine::Camera> offscreenRenderingCamera;
    /// Has the renderer or the raw image that shows the picture.
    Engine::Handle<Engine::SceneObject> onscreenDisplayParent;
    Engine::Handle<Engine::SceneObject> renderedObjectsView;
    Engine::Vec2 referenceResolution{480, 800};
    float lowCapsTextureRatio = 0.4f;
    float medCapsTextureRatio = 0.6f;
    float highCapsTextureRatio = 0.8f;
    bool scaleToScreenAspectRatio = false;

    std::shared_ptr<Engine::RenderTexture> renderTexture;
    int framesLeftForCurrentRender = 0;
    Engine::Vec2 currentViewRatio{};
};

} // namespace Tessarine

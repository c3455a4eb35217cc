/*
 * Decides where a canvas stands, how large it is and which cameras see it. Root climbs to the
 * outermost canvas, whose mode, camera and scale govern the nested ones. FitToScreen takes the
 * scale from ScaleFactor, sets the size and hands position and scale to PlaceAt; it runs on
 * creation, on enabling and after the setters for mode, camera and scale. Painting itself is
 * passed to CanvasWalk.
 */
#include "engine/ui/Canvas.h"

#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/ui/CanvasSystem.h"
#include "engine/ui/CanvasWalk.h"
#include "engine/ui/EnabledComponents.h"
#include "engine/ui/Image.h"

namespace Engine {

void Canvas::Describe(Fields<Canvas>& fields)
{
    fields.Base<Renderer>();
    fields.Add("mode", &Canvas::mode);
    fields.Add("camera", &Canvas::camera);
    fields.Add("planeDistance", &Canvas::planeDistance);
    fields.Add("overrideSorting", &Canvas::overrideSorting);
}

Canvas& Canvas::Root()
{
    // The search starts at the parent, since Of would otherwise find this canvas again and the
    // recursion would not end.
    const Handle<SceneObject> parent = Owner().Parent();
    const Handle<Canvas> outer = parent ? Of(*parent) : nullptr;
    return outer ? outer->Root() : *this;
}

const Canvas& Canvas::Root() const
{
    return const_cast<Canvas*>(this)->Root();
}

void Canvas::SetMode(Mode newMode)
{
    // On a nested canvas this is stored but has no effect on GetMode, which reads the root.
    mode = newMode;
    FitToScreen();
}

Handle<Camera> Canvas::ViewCamera() const
{
    const Canvas& root = Root();
    if (root.CoversScreenDirectly()) {
        return nullptr;
    }
    Handle<Camera> viewer = root.camera;
    // Only a world canvas gets here without a camera, as Camera mode without one counts as an
    // overlay. Later matches overwrite earlier ones, and the result stays null if no camera draws
    // it.
    if (!viewer) {
        for (Camera* candidate : Graphics::Instance().Cameras()) {
            if (!candidate->TargetTexture() && root.IsDrawnBy(*candidate)) {
                viewer = candidate;
            }
        }
    }
    return viewer;
}

void Canvas::SetCamera(Handle<Camera> newCamera)
{
    camera = newCamera;
    FitToScreen();
}

float Canvas::ScaleFactor() const
{
    const CanvasScaler* scaler = FindEnabled<CanvasScaler>(Root().Owner());
    return scaler ? scaler->ScaleFactor() : Screen::Instance().DesignScale();
}

void Canvas::FitToScreen()
{
    if (mode == Mode::World || &Root() != this) {
        return;
    }
    const float scale = ScaleFactor();
    // The camera is set whenever the second branch runs, because CoversScreenDirectly is true
    // without one.
    const Vec2 pixels = CoversScreenDirectly() ? Screen::Instance().Size() : camera->PixelSize();
    // Written this way to stop NaN as well as zero and negative scales before the division.
    if (!(scale > 0)) {
        return;
    }
    if (Owner().Size() != pixels / scale) {
        Owner().SetSize(pixels / scale);
    }
    if (CoversScreenDirectly()) {
        PlaceAt(Vec3(pixels * 0.5f, 0), NO_ROTATION, scale);
    } else {
        const SceneObject& eye = camera->Owner();
        // World units per screen pixel at the plane: a view 10 units high over 2000 pixels gives
        // 0.005, so at scale 2 a canvas unit spans 0.01.
        const float unitsPerPixel = camera->ViewSizeAt(planeDistance).y / pixels.y;
        PlaceAt(eye.Position() + eye.Forward() * planeDistance, eye.Rotation(), scale * unitsPerPixel);
    }
}

void Canvas::PlaceAt(Vec3 position, Quat rotation, float scale)
{
    // Any change makes the whole tree work out its matrices again.
    SceneObject& object = Owner();
    // The parent's scale is divided out so that the world scale comes out as asked. A parent scale
    // of zero leaves the local scale alone.
    const float parentScale = object.Parent() ? object.Parent()->WorldScale().y : 1;
    if (parentScale != 0 && object.LocalScale() != Vec3(scale / parentScale)) {
        object.SetLocalScale(scale / parentScale);
    }
    if (object.Rotation() != rotation) {
        object.SetRotation(rotation);
    }
    if (object.Position() != position) {
        object.SetPosition(position);
    }
}

bool Canvas::IsSeenBy(const Camera& viewer) const
{
    const Canvas& root = Root();
    if (root.mode == Mode::World) {
        return viewer.Layers().Contains(root.Owner().Layer());
    }
    // An overlay is seen by no camera.
    return root.mode == Mode::Camera && root.camera.Get() == &viewer;
}

bool Canvas::IsOverlay() const
{
    // A nested canvas that overrides sorting is an overlay too if its root is.
    return StandsAlone() && Root().CoversScreenDirectly();
}

void Canvas::ListArt(std::vector<const Picture*>& art) const
{
    for (const Handle<Image>& image : Owner().FindAllInChildren<Image>()) {
        if (const Sprite* sprite = image->GetSprite()) {
            art.push_back(&sprite->Art());
        }
    }
}

void Canvas::OnEnable()
{
    Renderer::OnEnable();
    World::Get<CanvasSystem>().Add(*this);
    FitToScreen();
}

void Canvas::OnDisable()
{
    Renderer::OnDisable();
    World::Get<CanvasSystem>().Remove(*this);
}

void Canvas::Draw(Painter& painter)
{
    CanvasWalk::Paint(*this, painter);
}

void CanvasScaler::Describe(Fields<CanvasScaler>& fields)
{
    fields.Add("mode", &CanvasScaler::mode);
    fields.Add("referenceResolution", &CanvasScaler::referenceResolution);
    fields.Add("scaleFactor", &CanvasScaler::scaleFactor);
}

float CanvasScaler::ScaleFactor() const
{
    // A 1080 by 2400 screen against 1080 by 1920 gives ratios 1 and 1.25. Fit takes the smaller,
    // so the whole reference area stays visible.
    const Vec2 ratios = Screen::Instance().Size() / referenceResolution;
    switch (mode) {
    case Mode::Fit:
        return std::min(ratios.x, ratios.y);
    case Mode::MatchWidth:
        return ratios.x;
    case Mode::MatchHeight:
        return ratios.y;
    default:
        return scaleFactor;
    }
}

void CanvasScaler::SetScaleFactor(float factor)
{
    // Other modes ignore scaleFactor, so the mode must change with it.
    mode = Mode::Constant;
    scaleFactor = factor;
    if (const Handle<Canvas> canvas = Owner().Find<Canvas>()) {
        canvas->FitToScreen();
    }
}

} // namespace Engine

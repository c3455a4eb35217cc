/*
 * Once, on its first run, scales the canvas by the screen's height over the reference height,
 * capped at maxScale: 1536 over 768 gives 2, which a maxScale of 1 cuts to 1.
 */
#include "level/widgets/LimitedCanvasScaler.h"

#include "engine/platform/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"

namespace Tessarine {

void LimitedCanvasScaler::Describe(Engine::Fields<LimitedCanvasScaler>& fields)
{
    fields.Add("scalingCanvas", &LimitedCanvasScaler::scalingCanvas);
    fields.Add("maxScale", &LimitedCanvasScaler::maxScale);
}

void LimitedCanvasScaler::OnFirstRun()
{
    const float scale = Engine::Screen::Instance().Size().y / scalingCanvas->ReferenceResolution().y;
    Owner().Find<Engine::CanvasScaler>()->SetScaleFactor(std::min(scale, maxScale));
}

} // namespace Tessarine

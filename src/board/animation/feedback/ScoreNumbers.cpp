/*
 * Shows points as numbers that fade and then destroy their own object. `FloatingDamage` drifts
 * upward from where it was made, while `FlyingDamage` moves under the HUD and travels to the score
 * label. The flying number keeps its path in world space, and `Show` converts it to the HUD's
 * space at each update. Both set their lifetime in `OnFirstRun`, and the flying one fires its
 * trigger when it is destroyed.
 */
#include "board/animation/feedback/ScoreNumbers.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "board/animation/Motion.h"
#include "board/view/ViewBoard.h"
#include "engine/reflect/Fields.h"
#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "engine/text/TextRenderer.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScreenSpace.h"
#include "level/hud/LevelHUD.h"
#include "shell/hud/Hud.h"

namespace Tessarine::View {

using Engine::Vec3;

void FloatingDamage::Describe(Engine::Fields<FloatingDamage>& fields)
{
    fields.Add("color", &FloatingDamage::color);
    fields.Add("fadedColor", &FloatingDamage::fadedColor);
    fields.Add("scroll", &FloatingDamage::scroll);
    fields.Add("duration", &FloatingDamage::duration);
    fields.Add("Label", &FloatingDamage::label);
}

void FloatingDamage::SetPoints(int points)
{
    label->SetText(App::Localizer().FormatNumber(points));
}

void FloatingDamage::OnFirstRun()
{
    label->SetColor(color);
    Engine::Destroy(Owner(), duration);
}

void FloatingDamage::OnUpdate()
{
    elapsed += Engine::Time::Delta();
    label->SetColor(Engine::Lerp(color, fadedColor, Progress(elapsed, duration)));
    // Frames go on during a pause, and would carry the number off the screen.
    if (Engine::Time::Delta() > 0) {
        // The step is per frame and not per second: 0.05 at 60 frames a second for 1.5 seconds
        // makes 4.5 units.
        Owner().SetPosition(Owner().Position() + Vec3(0, scroll, 0));
    }
}

void FlyingDamage::Describe(Engine::Fields<FlyingDamage>& fields)
{
    fields.Add("color", &FlyingDamage::color);
    fields.Add("fadedColor", &FlyingDamage::fadedColor);
    fields.Add("duration", &FlyingDamage::duration);
    fields.Add("sizeAnimation", &FlyingDamage::sizeAnimation);
    fields.Add("movementAnimation", &FlyingDamage::movementAnimation);
    fields.Add("colorAnimation", &FlyingDamage::colorAnimation);
    fields.Add("label", &FlyingDamage::label);
}

void FlyingDamage::SetPoints(int points)
{
    label->SetText(std::to_string(points));
}

void FlyingDamage::OnFirstRun()
{
    const auto hud = Hud::Instance();
    board = ViewBoard::Instance();
    // Read before the change of parent, which keeps the local position and so changes the one in
    // the world.
    origin = Owner().Position();
    destination = origin;
    Owner().SetParent(hud->LimitedScalingAnchor, Engine::Keep::Local);
    Owner().SetLayerRecursively(hud->LimitedScalingAnchor->Layer());
    // Without a level HUD the destination stays at the origin, and the number fades in place for
    // the plain `duration`.
    if (const auto levelHud = hud->GetLevelHUD()) {
        AimAt(levelHud->ScoreLabel->Owner());
    }
    Engine::Destroy(Owner(), duration);
    // Places the number at once, or it would sit at its old local position under the new parent
    // until the next update.
    Show(0);
}

void FlyingDamage::AimAt(const Engine::SceneObject& scoreLabel)
{
    destination = Engine::Camera::Main()->ScreenToPlane(Engine::ScreenCenterOf(scoreLabel), origin.z);
    // Turns seconds per unit into seconds: 0.1 over a flight of 12 units gives 1.2. This must
    // happen before `OnFirstRun` schedules the destruction.
    duration *= glm::distance(origin, destination);
}

void FlyingDamage::OnUpdate()
{
    // The HUD outlives the level, and the number must not.
    if (!board) {
        Engine::Destroy(Owner());
        return;
    }
    elapsed += Engine::Time::Delta();
    Show(Progress(elapsed, duration));
}

void FlyingDamage::Show(float progress)
{
    label->SetColor(Engine::Lerp(color, fadedColor, colorAnimation.Evaluate(progress)));
    label->Owner().SetLocalScale(sizeAnimation.Evaluate(progress));

    // Converted anew each time, so the start of the flight stays over its place on the board even
    // when the camera moves.
    const Vec3 onBoard = Engine::Lerp(origin, destination, movementAnimation.Evaluate(progress));
    const Engine::Vec2 onScreen = Engine::Camera::Main()->WorldToScreen(onBoard);
    if (const auto onHud = Engine::ScreenToLocal(*Owner().Parent(), onScreen)) {
        Owner().SetLocalPosition({*onHud, 0});
    }
}

// The trigger belongs to the board, so a number that outlived its board must not touch it.
void FlyingDamage::OnDestroy()
{
    if (Trigger && board) {
        Trigger->Trigger();
    }
}

} // namespace Tessarine::View

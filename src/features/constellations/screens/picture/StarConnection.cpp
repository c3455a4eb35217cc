/*
 * Draws the line that joins two stars and lets it grow from the first to the second. SetNode ties
 * it to its stars and must come before SetFilled or Fill, since both first call SetPlacement,
 * which reads the stars' positions. How much of the line shows is kept in the image's fill amount,
 * which ShowFill changes together with the tip.
 */
#include "features/constellations/screens/picture/StarConnection.h"

#include "engine/scene/Time.h"
#include "engine/ui/Image.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {
namespace {

constexpr Engine::Color DIMMED{1, 1, 1, 0.45f};

} // namespace

void StarConnection::Describe(Engine::Fields<StarConnection>& fields)
{
    fields.Add("tip", &StarConnection::tip);
}

Engine::Image& StarConnection::Line() const
{
    return *Owner().Find<Engine::Image>();
}

void StarConnection::OnFirstRun()
{
    // Once SetNode has run, the line may already be partly or fully filled, and clearing it here
    // would undo that.
    if (!startStar) {
        ShowFill(0);
    }
}

void StarConnection::SetNode(ObjectHandle star, ObjectHandle connectionStar)
{
    ShowFill(0);
    startStar = star;
    endStar = connectionStar;
    // Must be read before the scale is reset to 1 below; SetPlacement puts this thickness back.
    recordedScaleY = Owner().LocalScale().y;
    Owner().SetName(star->Name() + " -> " + connectionStar->Name());
    Owner().SetParent(star->Parent(), Engine::Keep::Local);
    Owner().SetAsFirstSibling();
    Owner().SetLocalScale(1);
}

void StarConnection::SetPlacement()
{
    const Engine::Vec2 way = endStar->LocalPosition() - startStar->LocalPosition();
    // With an image 50 wide and stars 200 apart the stretch is 4, and the tip is scaled by 1/4 to
    // keep its shape. Stars at the same spot give 0, which the check below keeps out of the
    // division.
    const float stretch = glm::length(way) / Owner().Size().x;
    Owner().SetLocalPosition(startStar->LocalPosition());
    Owner().SetLocalEuler({0, 0, Engine::AngleOf(way)});
    Owner().SetLocalScale({stretch, recordedScaleY, 1});
    if (tip && stretch > 0) {
        tip->SetLocalScale({1 / stretch, 1 / recordedScaleY, 1});
    }
}

void StarConnection::SetFilled()
{
    SetPlacement();
    ShowFill(1);
}

void StarConnection::Fill(float fillTime, std::function<void()> onComplete)
{
    fillTimeSeconds = fillTime;
    SetPlacement();
    StartRoutine(GradualFill(std::move(onComplete)));
}

Engine::Routine StarConnection::GradualFill(std::function<void()> onComplete)
{
    const double endTime = Engine::Time::Now() + fillTimeSeconds;
    while (Engine::Time::Now() < endTime) {
        // With a fill time of 2 seconds, a frame of 0.1 seconds adds 0.05.
        ShowFill(Line().FillAmount() + Engine::Time::Delta() / fillTimeSeconds);
        co_await Engine::NextFrame();
    }
    // The frames' shares seldom add up to exactly 1. This closes the gap and hides the tip.
    ShowFill(1);
    if (onComplete) {
        onComplete();
    }
}

void StarConnection::ShowFill(float amount)
{
    Line().SetFillAmount(amount);
    if (tip) {
        tip->SetLocalPosition({Line().FillAmount() * Owner().Size().x, 0, 0});
        ShowOrHideInMotion(tip, amount > 0 && amount < 1);
    }
}

void StarConnection::Dim()
{
    Line().SetTint(DIMMED);
}

void StarConnection::SetAlpha(float value)
{
    Line().SetAlpha(value);
}

} // namespace Tessarine

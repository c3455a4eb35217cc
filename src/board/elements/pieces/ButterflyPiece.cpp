#include "board/elements/pieces/ButterflyPiece.h"

#include "app/ui/widgets/motion/UITween.h"
#include "board/elements/pieces/DangerSigns.h"
#include "board/view/ViewCell.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/util/Random.h"

namespace Tessarine::View {

using namespace Engine;

namespace {

constexpr int FarthestNoticed = 2;
constexpr int FarAway = 10;
constexpr float SlowDownDelay = 0.25f;
constexpr int SlowDownSteps = 4;
constexpr float SecondsPerSlowDownStep = 0.1f;

int DistanceToSpawn(CellHandle cell, int stepsLeft)
{
    if (!cell || (!cell->IsSpawnpoint && stepsLeft == 0)) {
        return FarAway;
    }
    if (cell->IsSpawnpoint) {
        return 0;
    }
    int shortest = FarAway;
    for (const CellHandle& above : {cell->UpperLeft(), cell->UpperRight(), cell->Up()}) {
        shortest = std::min(shortest, DistanceToSpawn(above, stepsLeft - 1) + 1);
    }
    return shortest;
}

} // namespace

void ButterflyPiece::Describe(Fields<ButterflyPiece>& fields)
{
    fields.Base<ViewPiece>();
    fields.Add("LeftWingPivot", &ButterflyPiece::leftWingPivot);
    fields.Add("RightWingPivot", &ButterflyPiece::rightWingPivot);
    fields.Add("WingFlapPeriodSlow", &ButterflyPiece::wingFlapPeriodSlow);
    fields.Add("WingFlapPeriodFast", &ButterflyPiece::wingFlapPeriodFast);
    fields.Add("ShakeIntensity", &ButterflyPiece::shakeIntensity);
}

void ButterflyPiece::OnFirstRun()
{
    ViewPiece::OnFirstRun();
    // The wings have yet to start: a short wait keeps a flock from beating in step.
    if (leftWingPivot && rightWingPivot) {
        leftWingPivot->delay = rightWingPivot->delay = Random::Range(0.0f, 2 * wingFlapPeriodSlow);
    }
    FlapSlower();
}

void ButterflyPiece::SetParent(CellHandle cell)
{
    ViewPiece::SetParent(cell);
    const int distance = DistanceToSpawn(cell, FarthestNoticed);
    if (IsButterfly() && std::exchange(distanceFromSpawn, distance) != distance) {
        ShowDanger();
    }
}

void ButterflyPiece::ShowDanger()
{
    if (distanceFromSpawn == 1) {
        DangerSigns::RaiseAlarm(*this);
        DangerSigns::Tremble(*this, shakeIntensity, DangerSigns::PANIC_SPEED);
    } else if (distanceFromSpawn == FarthestNoticed) {
        DangerSigns::Tremble(*this, shakeIntensity / 2, DangerSigns::UNEASY_SPEED);
    } else {
        DangerSigns::Calm(*this);
    }
}

void ButterflyPiece::FlapFaster()
{
    if (IsFlapping()) {
        slowingDown.Stop();
        SetWingPeriod(wingFlapPeriodFast);
    }
}

void ButterflyPiece::FlapSlower()
{
    if (IsFlapping()) {
        slowingDown.Stop();
        slowingDown = StartRoutine(SlowDown());
    }
}

Routine ButterflyPiece::SlowDown()
{
    co_await Seconds(SlowDownDelay);
    for (int step = SlowDownSteps; step > 0 && IsFlapping(); --step) {
        SetWingPeriod(Lerp(wingFlapPeriodSlow, wingFlapPeriodFast, static_cast<float>(step) / SlowDownSteps));
        co_await Seconds(SecondsPerSlowDownStep);
    }
}

bool ButterflyPiece::IsFlapping() const
{
    const auto isRunning = [](const auto& wing) { return wing && wing->activeTween.IsRunning(); };
    return IsButterfly() && isRunning(leftWingPivot) && isRunning(rightWingPivot);
}

void ButterflyPiece::SetWingPeriod(float seconds)
{
    leftWingPivot->activeTween.SetDuration(seconds);
    rightWingPivot->activeTween.SetDuration(seconds);
}

} // namespace Tessarine::View

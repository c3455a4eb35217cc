/*
 * Drives a butterfly's wing beat and its danger signs. Movement switches the wing tweens to the
 * fast period, and the end of movement starts a coroutine that eases them back. Each new parent
 * cell has its distance to a spawn point measured, and a change in it updates the trembling and
 * the alarm.
 */
#include "board/elements/pieces/ButterflyPiece.h"

#include "board/elements/pieces/DangerSigns.h"
#include "board/view/ViewCell.h"
#include "engine/reflect/Fields.h"
#include "engine/util/Random.h"
#include "ui/widgets/motion/UITween.h"

namespace Tessarine::View {

using namespace Engine;

namespace {

constexpr int FARTHEST_NOTICED = 2;
constexpr int FAR_AWAY = 10;
constexpr float SLOW_DOWN_DELAY = 0.25f;
constexpr int SLOW_DOWN_STEPS = 4;
constexpr float SECONDS_PER_SLOW_DOWN_STEP = 0.1f;

// Searches upwards, straight and diagonally, for at most stepsLeft rows. A cell right below a
// spawn point gives 1. When nothing is found the dead ends return 10, and the minimum keeps the
// added steps from raising that to 11.
int DistanceToSpawn(CellHandle cell, int stepsLeft)
{
    if (!cell || (!cell->IsSpawnpoint && stepsLeft == 0)) {
        return FAR_AWAY;
    }
    if (cell->IsSpawnpoint) {
        return 0;
    }
    int shortest = FAR_AWAY;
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
        // Both wings get the same delay, from 0 to 0.8 seconds by default, so the pair stays
        // together.
        leftWingPivot->delay = rightWingPivot->delay = Random::Range(0.0f, 2 * wingFlapPeriodSlow);
    }
    FlapSlower();
}

void ButterflyPiece::SetParent(CellHandle cell)
{
    ViewPiece::SetParent(cell);
    const int distance = DistanceToSpawn(cell, FARTHEST_NOTICED);
    // IsButterfly is tested first, so the distance isn't stored for a piece that is no butterfly.
    if (IsButterfly() && std::exchange(distanceFromSpawn, distance) != distance) {
        ShowDanger();
    }
}

// At 1 the piece is tagged and shakes fully; at 2 it shakes at half strength. Anything else, a
// spawn cell's 0 included, is calm.
void ButterflyPiece::ShowDanger()
{
    if (distanceFromSpawn == 1) {
        DangerSigns::RaiseAlarm(*this);
        DangerSigns::Tremble(*this, shakeIntensity, DangerSigns::PANIC_SPEED);
    } else if (distanceFromSpawn == FARTHEST_NOTICED) {
        DangerSigns::Tremble(*this, shakeIntensity / 2, DangerSigns::UNEASY_SPEED);
    } else {
        DangerSigns::Calm(*this);
    }
}

void ButterflyPiece::FlapFaster()
{
    if (IsFlapping()) {
        // A slow-down still under way would overwrite the fast period at its next step.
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
    co_await Seconds(SLOW_DOWN_DELAY);
    // With the default periods the steps set 0.1, 0.175, 0.25 and 0.325 seconds. The wings are
    // checked anew after each wait, as a tween may have ended meanwhile.
    for (int step = SLOW_DOWN_STEPS; step > 0 && IsFlapping(); --step) {
        SetWingPeriod(Lerp(wingFlapPeriodSlow, wingFlapPeriodFast, static_cast<float>(step) / SLOW_DOWN_STEPS));
        co_await Seconds(SECONDS_PER_SLOW_DOWN_STEP);
    }
}

bool ButterflyPiece::IsFlapping() const
{
    const auto isRunning = [](const auto& wing) { return wing && wing->activeTween.IsRunning(); };
    return IsButterfly() && isRunning(leftWingPivot) && isRunning(rightWingPivot);
}

// Needs both wings, so callers check IsFlapping first.
void ButterflyPiece::SetWingPeriod(float seconds)
{
    leftWingPivot->activeTween.SetDuration(seconds);
    rightWingPivot->activeTween.SetDuration(seconds);
}

} // namespace Tessarine::View

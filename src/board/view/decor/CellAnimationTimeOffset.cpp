/*
 * Gives each cell's animator a phase that depends on its distance from a corner, and can hold the
 * animator back until a shared beat. The step count is stored, so that the routine can set the
 * offset again after its wait.
 */
#include "board/view/decor/CellAnimationTimeOffset.h"

#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

namespace Tessarine::View {

namespace {

/// The column and the row at which the offset is the base offset.
constexpr int CORNER = 9;

} // namespace

void CellAnimationTimeOffset::Describe(Engine::Fields<CellAnimationTimeOffset>& fields)
{
    fields.Add("offsetPerUnit", &CellAnimationTimeOffset::offsetPerUnit);
    fields.Add("baseOffset", &CellAnimationTimeOffset::baseOffset);
    fields.Add("delayForSync", &CellAnimationTimeOffset::delayForSync);
    fields.Add("syncSeconds", &CellAnimationTimeOffset::syncSeconds);
}

void CellAnimationTimeOffset::SetOffsetForCellLocation(int x, int y)
{
    // Cell (7, 8) is 2 + 1 = 3 steps away. Columns or rows beyond 9 count negatively.
    stepsFromCorner = (CORNER - x) + (CORNER - y);
    SetOffset();
}

void CellAnimationTimeOffset::SetOffset()
{
    const float offset = baseOffset + offsetPerUnit * static_cast<float>(stepsFromCorner);
    Owner().Find<Engine::Animator>()->SetFloat("offset", offset);
}

void CellAnimationTimeOffset::OnEnable()
{
    // A period of 0 would leave the remainder below undefined.
    if (delayForSync && syncSeconds > 0) {
        StartRoutine(StartOnTheBeat());
    }
}

Engine::Routine CellAnimationTimeOffset::StartOnTheBeat()
{
    const auto animator = Owner().Find<Engine::Animator>();
    animator->SetEnabled(false);
    // With a period of 2 at time 7.5 the wait is 0.5. Exactly on a beat it is a whole period.
    co_await Engine::Seconds(syncSeconds - std::fmod(Engine::Time::Now(), syncSeconds));
    animator->SetEnabled(true);
    SetOffset();
}

} // namespace Tessarine::View

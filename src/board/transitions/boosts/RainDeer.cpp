/*
 * Gives blue gems a new descriptor at once and shows each change during the deer's flight. OnApply
 * numbers the gems and stores their positions under the same numbers as their triggers.
 * PosCallback compares those positions with the front of the rain and opens the triggers of the
 * gems reached; the end of the flight opens the rest.
 */
#include "board/transitions/boosts/RainDeer.h"

#include "board/model/GameUtils.h"
#include "content/descriptors/Descriptors.h"

#include <algorithm>
#include <cmath>

namespace Tessarine::Model {

namespace {

constexpr float DEER_START_X = -6.0f;

// The front of the rain is a diagonal that trails the deer by five columns.
constexpr float RainOffset = -5.0f;
constexpr float SLOPE = -1.0f;

} // namespace

RainDeerTransition::RainDeerTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells, bool playerInvoked,
                                       const IEffectPrefab* effectPrefab, DescriptorArray noRainDescriptors,
                                       const IBoardStage& stage)
    : FlightTransition(inputFence, board, std::move(cells), effectPrefab, playerInvoked),
      noRainDescriptors(std::move(noRainDescriptors)), stage(stage)
{
}

void RainDeerTransition::OnApply()
{
    const CellList gems = CellsWhere(inputCells, [this](const ModelCell* cell) { return IsRainedOn(*cell); });
    AddAction(ActionFactory().CreateRainDeerAction(inputFence, Flight({DEER_START_X, TopHeight() - 1.0f, 0.0f}, gems)));
    for (ModelCell* cell : gems) {
        // Taken before the position is added, so the key equals its index. PosCallback relies on
        // this.
        const int key = static_cast<int>(rainGemPos.size());
        rainGemPos.emplace_back(cell->X, cell->Y);
        Promote(cell, Descriptors::dRaindeerDamage(), key, EffectFactory().GetRainGemCreationEffectPrefab());
    }
}

void RainDeerTransition::PosCallback(int x, int y)
{
    const glm::vec2 front(static_cast<float>(x) + RainOffset, static_cast<float>(y - 1));
    for (int key = 0; key < std::ssize(rainGemPos); ++key) {
        // Straight below the front this divides by zero: minus infinity, which counts as reached.
        const glm::vec2 offset = front - rainGemPos[key];
        // For a deer at x = 8, y = 1 the front is (3, 0). A gem at (2, 3) has the offset (1, -3),
        // and -3 is below -1, so its trigger opens. A gem at (2, 1) gives exactly -1, which does
        // not count.
        if (offset.y / offset.x < SLOPE) {
            OpenTriggers(key, key);
        }
    }
}

/// In whole units, and never below zero.
float RainDeerTransition::TopHeight() const
{
    float top = 0.0f;
    for (const ModelCell* cell : inputCells) {
        top = std::max(top, stage.CellWorldHeight(*cell));
    }
    // The top is not negative here, so this rounds down: heights of -2 and 3.7 give 3, and no
    // cells give 0.
    return std::trunc(top);
}

bool RainDeerTransition::IsRainedOn(const ModelCell& cell) const
{
    // Unlike EligibleCells, this lets frozen cells through.
    return cell.Piece && !cell.OffScreen && cell.Piece->HasDescriptor(Descriptors::dBlue()) &&
           !cell.Piece->HasAnyDescriptor(noRainDescriptors);
}

RainDeerCommand::RainDeerCommand(const SuperBoostSetting& setting, const CellList& cells, bool playerInvoked,
                                 DescriptorArray noRainDescriptors)
    : SuperBoostCommand(setting, cells), playerInvoked(playerInvoked), noRainDescriptors(std::move(noRainDescriptors))
{
}

IModelTransition* RainDeerCommand::GetTransition(IBoardEvent* fence)
{
    return Make<RainDeerTransition>(fence, InputCells(), playerInvoked, LoadedResource(), noRainDescriptors, stage);
}

} // namespace Tessarine::Model

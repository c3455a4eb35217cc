/*
 * Starts the super boosts, which share one flag on the board, UberGemUsed. SuitsBoard refuses
 * while it is set, and each InvokeActive sets it right after giving its command. No base class
 * does this for them, so a new super boost has to set the flag itself, and an override of
 * SuitsBoard has to ask the base version too.
 */
#include "level/boosts/effects/SuperBoostEffects.h"

#include "board/model/ModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/transitions/boosts/BoostTargets.h"
#include "board/view/ViewBoard.h"
#include "content/descriptors/Descriptors.h"
#include "engine/util/Numbers.h"

namespace Tessarine::Boost {

using View::ViewBoard;
using View::ViewCells;

namespace {

constexpr float LEAST_SHARE_TO_CONVERT = 0.01f;

} // namespace

bool SuperBoostEffect::SuitsBoard(ViewBoard& board) const
{
    return !board.UberGemUsed;
}

void BlazingSteedEffect::InvokeActive(ViewBoard& board, const ViewCells& /*cells*/)
{
    board.BoardBlazingSteedCommand();
    board.UberGemUsed = true;
}

bool BlazingSteedEffect::SuitsBoard(ViewBoard& board) const
{
    const Model::ModelBoard& model = board.Model();
    // The shared flag is tested first, so the search for targets is skipped once a super boost has
    // been used.
    return SuperBoostEffect::SuitsBoard(board) &&
           !Model::SteedTargets(model, model.ActiveCells(), board.NoScrambleList()).empty();
}

void PhoenixEffect::Describe(Engine::Fields<PhoenixEffect>& fields)
{
    fields.Base<BoostEffect>();
    fields.Add("GemsToPromote", &PhoenixEffect::GemsToPromote);
}

void PhoenixEffect::InvokeActive(ViewBoard& board, const ViewCells& /*cells*/)
{
    board.BoardPhoenixCommand(GemsToPromote);
    board.UberGemUsed = true;
}

void RainDeerEffect::Describe(Engine::Fields<RainDeerEffect>& fields)
{
    fields.Base<BoostEffect>();
    fields.Add("EnableRaindeerFeature", &RainDeerEffect::EnableRaindeerFeature);
}

void RainDeerEffect::InvokeActive(ViewBoard& board, const ViewCells& /*cells*/)
{
    // The feature is switched on before the command, so the model already knows of it when the
    // deer is called.
    if (EnableRaindeerFeature) {
        board.Model().UseFeature(Model::GameplayFeature::Raindeers);
    }
    board.BoardRainDeerCommand();
    board.UberGemUsed = true;
}

bool RainDeerEffect::SuitsBoard(ViewBoard& board) const
{
    const Descriptor* blue = Descriptors::dBlue();
    const auto holdsFreeBlueGem = [blue](const Model::ModelCell* cell) {
        return !cell->OffScreen && !cell->IsFrozen() && cell->Piece && cell->Piece->MatchDescriptors.Contains(blue);
    };
    // If blue is on the no-scramble list, the whole board is refused, however many blue gems lie
    // free.
    return SuperBoostEffect::SuitsBoard(board) && std::ranges::count(board.NoScrambleList(), blue) == 0 &&
           std::ranges::any_of(board.Model().ActiveCells(), holdsFreeBlueGem);
}

void StarwhalEffect::Describe(Engine::Fields<StarwhalEffect>& fields)
{
    fields.Base<BoostEffect>();
    fields.Add("newDescriptor", &StarwhalEffect::newDescriptor);
    fields.Add("minCellsToChange", &StarwhalEffect::minCellsToChange);
    fields.Add("maxCellsToChange", &StarwhalEffect::maxCellsToChange);
    fields.Add("percentOfBoardToConvert", &StarwhalEffect::percentOfBoardToConvert);
    fields.Add("timeDelayForEffect", &StarwhalEffect::timeDelayForEffect);
}

void StarwhalEffect::InvokeActive(ViewBoard& board, const ViewCells& /*cells*/)
{
    const int count = CellsToChange(static_cast<int>(board.ActiveCells().size()));
    board.BoardStarwhalCommand(count, newDescriptor, timeDelayForEffect);
    board.UberGemUsed = true;
}

int StarwhalEffect::CellsToChange(int cellsOnBoard) const
{
    // A share of zero or below is raised to one percent.
    const float share = std::max(percentOfBoardToConvert, LEAST_SHARE_TO_CONVERT);
    const int count = Engine::Numbers::RoundToInt(share * static_cast<float>(cellsOnBoard));
    // With the default values, 64 cells give 6.4, rounded to 6. 30 cells give 3, raised to 5, and
    // 100 give 10, cut to 8. The minimum is applied last, so it wins if the two limits are ever
    // set the wrong way round.
    return std::max(minCellsToChange, std::min(count, maxCellsToChange));
}

void WildBullEffect::InvokeActive(ViewBoard& board, const ViewCells& cells)
{
    // Unlike the other super boosts here, the bull needs the picked cell, so cells must not be
    // empty.
    board.BoardWildBullCommand(cells.at(0));
    board.UberGemUsed = true;
}

} // namespace Tessarine::Boost

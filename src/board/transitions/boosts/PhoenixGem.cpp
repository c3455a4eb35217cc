/*
 * Chooses one colour, thins its cells out to the wanted number and gives them the diagonal
 * detonator. The descriptors are set at once, but each is shown when the phoenix reaches its row,
 * because the row is the key of the trigger. The colours come from all the input cells, without
 * the EligibleCells filter, and the draws use the board's own generator.
 */
#include "board/transitions/boosts/PhoenixGem.h"

#include "board/model/Randoms.h"
#include "board/transitions/boosts/BoostTargets.h"
#include "content/descriptors/Descriptors.h"

#include <algorithm>
#include <limits>

namespace Tessarine::Model {

namespace {

constexpr int START_ROWS_BELOW_BOARD = 4;

/// The cells of the single-coloured pieces, grouped by colour in the order in which the colours are met.
std::vector<CellList> GroupByColor(const CellList& cells)
{
    std::vector<CellList> groups;
    for (ModelCell* cell : cells) {
        if (!cell->Piece || cell->Piece->MatchDescriptors.Count() != 1) {
            continue;
        }
        const auto colorOf = [](const CellList& group) { return group.front()->Piece->Color(); };
        const auto group = std::ranges::find(groups, cell->Piece->Color(), colorOf);
        if (group == groups.end()) {
            groups.push_back({cell});
        } else {
            group->push_back(cell);
        }
    }
    return groups;
}

} // namespace

PhoenixGemTransition::PhoenixGemTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells,
                                           const IEffectPrefab* effectPrefab, int phoenixGemsToMake,
                                           const IBoardStage& stage)
    : FlightTransition(inputFence, board, std::move(cells), effectPrefab, true),
      phoenixGemsToMake(std::max(phoenixGemsToMake, 0)), stage(stage)
{
}

void PhoenixGemTransition::OnApply()
{
    CellList targets = ChooseColor();
    // The constructor raised the limit to at least zero, so even a negative request ends here,
    // with an empty list.
    while (std::ssize(targets) > phoenixGemsToMake) {
        targets.erase(targets.begin() + board.Randoms().Range(0, static_cast<int>(targets.size())));
    }

    AddAction(ActionFactory().CreatePhoenixAction(inputFence, Flight(StartPosition(), targets)));
    for (ModelCell* cell : targets) {
        Promote(cell, Descriptors::dDiagonalDetonator(), cell->Y, EffectFactory().GetPhoenixCreationEffectPrefab());
    }
}

void PhoenixGemTransition::PosCallback(int /*x*/, int y)
{
    // The phoenix comes from below, where Y is larger. At y = 6 the triggers from row 6 downwards
    // open, which catches up on rows passed without a callback.
    OpenTriggers(y, std::numeric_limits<int>::max());
}

/// All cells of a random colour. Colours with too few gems only count when no colour has enough.
CellList PhoenixGemTransition::ChooseColor() const
{
    std::vector<CellList> colors = GroupByColor(inputCells);
    const auto hasTooFew = [this](const CellList& color) { return std::ssize(color) < phoenixGemsToMake; };
    // If 5 gems are wanted, colours with 7, 3 and 6 cells lose the one with 3. Colours with 3 and
    // 2 cells both stay, and fewer than 5 gems are made.
    if (!std::ranges::all_of(colors, hasTooFew)) {
        std::erase_if(colors, hasTooFew);
    }
    const int drawn = board.Randoms().Range(0, static_cast<int>(colors.size()));
    return colors.empty() ? CellList() : colors[drawn];
}

glm::vec3 PhoenixGemTransition::StartPosition() const
{
    const ModelCell* first = inputCells.empty() ? nullptr : inputCells.front();
    // Starting from the first cell instead of (0, 0) keeps x in the middle of the cells: columns 2
    // to 9 give 5.5. A bottom row of 7 gives y = 11.
    const GridBounds bounds(first ? first->X : 0, first ? first->Y : 0, inputCells);
    const float x = static_cast<float>(bounds.MinX + bounds.MaxX) * 0.5f;
    const float y = static_cast<float>(bounds.MaxY + START_ROWS_BELOW_BOARD);
    return {stage.FractionalXYToTransition(x, y), 0.0f};
}

PhoenixGemCommand::PhoenixGemCommand(const SuperBoostSetting& setting, const CellList& cells, int gemsToPromote)
    : SuperBoostCommand(setting, cells), gemsToPromote(gemsToPromote)
{
}

IModelTransition* PhoenixGemCommand::GetTransition(IBoardEvent* fence)
{
    return Make<PhoenixGemTransition>(fence, InputCells(), LoadedResource(), gemsToPromote, stage);
}

} // namespace Tessarine::Model

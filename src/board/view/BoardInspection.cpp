/*
 * Checks a board from outside, without changing it, by holding its views against its model. The
 * comparison walks the model's cells, finds the view of each and then judges the piece and the
 * fixture on it. It means something only once the board is still, because views trail the model
 * while moves are shown. For a board that never gets there, the waiting actions can be listed
 * instead.
 */
#include "board/view/BoardInspection.h"

#include "board/elements/conveyors/GlacierShuffleVisualization.h"
#include "board/elements/conveyors/ShuffleGroup.h"
#include "board/model/ModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "board/view/ViewFixture.h"
#include "board/view/ViewPiece.h"
#include "engine/reflect/ValueType.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View {

namespace {

constexpr float TOLERANCE = 0.001f;
/// A glacier bobs on its water.
constexpr float AFLOAT_TOLERANCE = 0.05f;

// Compares in the plane only, as the conversion to two dimensions drops the depth.
bool StandsAt(const Engine::Component& view, Engine::Vec2 position, float tolerance = TOLERANCE)
{
    return glm::distance(Engine::Vec2(view.Owner().Position()), position) < tolerance;
}

// The glacier is found through the cell's parents in the scene. A conveyor without a visualization
// fails the cast and gets the ordinary tolerance.
float ToleranceFor(const ViewCell& cell)
{
    const auto conveyor = cell.Owner().FindInParents<ShuffleGroup>();
    return conveyor && dynamic_cast<GlacierShuffleVisualization*>(conveyor->Visualization) ? AFLOAT_TOLERANCE
                                                                                           : TOLERANCE;
}

/// Null when nothing is wrong.
template <class ViewHandle, class Occupant>
const char* FindFault(const ViewBoard& board, const ViewCell& cell, ViewHandle view, const Occupant* model)
{
    // An empty cell is sound when both sides agree that it is empty.
    if (!view) {
        return model ? "is not shown" : nullptr;
    }
    // Catches a view where the model has nothing, one that shows another object, and one that was
    // unbound but is still held by the cell, for which the lookup gives null.
    if (!model || board.GetHandle(view) != model) {
        return "is not the model's";
    }
    // Measured against the cell's view and not the grid, so a piece that rides along with a
    // bobbing cell is not reported.
    return StandsAt(*view, cell.Position()) ? nullptr : "stands beside its cell";
}

} // namespace

bool IsStill(const ViewBoard& board)
{
    const auto isBouncing = [](const CellHandle& cell) { return cell->Piece && cell->Piece->CurrentSpeed != 0; };
    // Both tests are needed, since a piece can still have speed when the board already counts as
    // at rest.
    return board.IsAtRest() && std::ranges::none_of(board.ActiveCells(), isBouncing);
}

std::vector<std::string> FindViewsOutOfPlace(const ViewBoard& board)
{
    std::vector<std::string> faults;
    for (const Model::ModelCell* model : board.Model().ActiveCells()) {
        const auto report = [&](std::string_view what, const char* fault) {
            if (fault) {
                faults.push_back(fmt::format("The {} at ({}, {}) {}", what, model->X, model->Y, fault));
            }
        };
        const CellHandle cell = board.FromHandle(model);
        if (!cell || !StandsAt(*cell, ViewCell::XYToTransition(model->X, model->Y), ToleranceFor(*cell))) {
            report("cell", "is not shown there");
            // The contents of a missing or misplaced cell are not judged, so one displaced cell
            // gives one line and not three.
            continue;
        }
        report("piece", FindFault(board, *cell, cell->Piece, model->Piece));
        report("fixture", FindFault(board, *cell, cell->Fixture, model->Fixture));
    }
    // The loop starts from the model and cannot meet a surplus view, but the counts give it away:
    // 65 views for 64 cells add one line. A surplus view can be offset by a cell without one, but
    // the loop has then reported that cell.
    if (board.ActiveCells().size() > board.Model().ActiveCells().size()) {
        faults.emplace_back("Cells are shown that the model no longer has");
    }
    return faults;
}

// The model and the scheduler are asked separately, because the model can be at rest while actions
// are still outstanding.
std::string DescribeWaitingActions(ViewBoard& board)
{
    std::string text = board.Model().IsAtRest() ? "The model is at rest" : "The model is busy";
    for (const IBoardEvent* action : board.Scheduler().OutstandingBoardEvents()) {
        text += fmt::format("; {} {}", Engine::NameOfType(typeid(*action)), action->IsActive() ? "plays" : "waits");
    }
    return text;
}

} // namespace Tessarine::View

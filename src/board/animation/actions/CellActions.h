#pragma once

#include "board/animation/Motion.h"
#include "board/animation/actions/GenericAction.h"
#include "board/model/recording/ActionRecords.h"

// The actions in which cells themselves move, appear and vanish.
namespace Tessarine::View {

/// The cell-swap boost: the picked cells wait under their markers, exchange places, and settle.
class SwapCellsAction final : public GenericAction<> {
public:
    SwapCellsAction(ViewBoard& board, IBoardEvent* fence, CellMoveMap targets);

private:
    static constexpr float IntroDelay = 0.67f;
    static constexpr float Duration = 0.5f;
    static constexpr float OutroDelay = 0.8f;

    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnFinish() override;

    void Move(float deltaTime);
    void TellMarkers(std::string_view message) const;

    CellMoveMap cells;
    std::vector<Slide> slides;
    /// Negative during the intro.
    float elapsedTime = -IntroDelay;
    float outroLeft = OutroDelay;
};

/// What an opening and a closing accordion share: cells that slide between their places and the accordion's own.
class AccordionSlideAction : public GenericAction<> {
public:
    bool ViewIsReady() const override { return GenericAction::ViewIsReady() && (!parent || board.IsBound(parent)); }

protected:
    AccordionSlideAction(ViewBoard& board, IBoardEvent* fence, Model::ModelCell* parent)
        : GenericAction(board, fence), parent(parent)
    {
    }

    void OnUpdate(float deltaTime) override;

    Model::ModelCell* parent;
    std::vector<Slide> slides;

private:
    static constexpr float Duration = 0.6f;

    float cumulativeTime = 0;
};

/// New cells slide out of an accordion.
class CreateCellsAction final : public AccordionSlideAction {
public:
    CreateCellsAction(ViewBoard& board, IBoardEvent* fence, std::vector<CellAndPosition> cells,
                      Model::ModelCell* parent);

private:
    void OnStart() override;
    void OnFinish() override;

    std::vector<CellAndPosition> cells;
};

/// Cells slide into an accordion and vanish with what they hold. Without an accordion they vanish at once.
class DestroyCellsAction final : public AccordionSlideAction {
public:
    DestroyCellsAction(ViewBoard& board, IBoardEvent* fence, std::vector<CellAndPieceAndFixture> cells,
                       Model::ModelCell* parent);

private:
    void OnStart() override;
    void OnFinish() override;

    std::vector<CellAndPieceAndFixture> cells;
};

/// Shows an accordion as open or closed.
class SetAccordionStateAction final : public GenericAction<> {
public:
    SetAccordionStateAction(ViewBoard& board, IBoardEvent* fence, Model::ModelFixture* accordion, bool stateExpanded)
        : GenericAction(board, fence), accordion(UseHandle(accordion)), stateExpanded(stateExpanded)
    {
    }

private:
    void OnStart() override;

    Model::ModelFixture* accordion;
    bool stateExpanded;
};

} // namespace Tessarine::View

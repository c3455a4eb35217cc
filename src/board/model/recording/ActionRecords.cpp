/*
 * Finds the cell next to a buttercup on the side that a petal faces.
 */
#include "board/model/recording/ActionRecords.h"

#include "board/model/ModelCell.h"

namespace Tessarine {

Model::ModelCell* CaptureDirectionToModelCell(const Model::ModelCell& buttercup, CaptureDirection direction)
{
    switch (direction) {
    case CaptureDirection::Right:
        return buttercup.Right();
    case CaptureDirection::Left:
        return buttercup.Left();
    case CaptureDirection::Up:
        return buttercup.Up();
    case CaptureDirection::Down:
        // Leaves the switch for the final return, which also gives values outside the enum an
        // answer.
        break;
    }
    return buttercup.Down();
}

} // namespace Tessarine

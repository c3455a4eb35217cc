#pragma once

#include "board/model/ModelCell.h"
#include "content/descriptors/Descriptors.h"
#include "shell/GameTypes.h"
#include "support/board/TestBoard.h"

#include <gmock/gmock.h>

namespace Testing {

using namespace Tessarine::Model;

/// For tests that question the model directly instead of playing it. It can own subscriptions.
class ModelTest : public testing::Test, public Engine::Tracked {
protected:
    ModelTest() { RegisterGameTypes(); }

    /// A connected board that holds exactly the picture: no match has gone off and nothing has fallen.
    TestBoard& Lay(const BoardPicture& picture)
    {
        BoardPicture bare = picture;
        for (std::vector<std::string>& row : bare.Rows) {
            for (std::string& word : row) {
                if (word != "_" && word != "v") {
                    word.replace(0, word.find(':'), ".");
                }
            }
        }
        table.emplace(bare, BoardSetup{.IsWatched = false});
        for (ModelCell* cell : table->Board.ActiveCells()) {
            const std::string& word = picture.Rows[cell->Y][cell->X];
            if (const ISpawnablePiece* kind = BoardPicture::PieceFor(word.substr(0, word.find(':')))) {
                cell->AttachPiece(table->Board.CreatePiece(kind));
            }
        }
        return *table;
    }

    /// The laid board with a star for each of the cells.
    BoardPicture Marked(const CellList& cells) const
    {
        BoardPicture marks = table->Picture();
        for (ModelCell* cell : table->Board.ActiveCells()) {
            marks.Rows[cell->Y][cell->X] = std::ranges::count(cells, cell) > 0 ? "*" : ".";
        }
        return marks;
    }

private:
    std::optional<TestBoard> table;
};

} // namespace Testing

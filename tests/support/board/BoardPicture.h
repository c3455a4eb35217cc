#pragma once

#include "board/model/ModelFwd.h"

#include <iosfwd>
#include <string>
#include <string_view>
#include <vector>

namespace Testing {

/// A board as text: a line for each row, a word for each cell. A word is what the cell holds, then, after a colon,
/// its fixture by asset name and, if it points somewhere, one of ^ > v <.
///
///     r o y g b p w   gems; a second letter makes a Flame, Star, Phoenix or Rain gem, a Butterfly, a Moustache gem
///                     or a gem that leaves a Crystal behind
///     H  K  T3        hypercube, dark cube, time bomb with three moves left
///     x               a stone without colour: it falls, swaps and bursts, but never matches
///     .  ?  v  _      empty, dealt when the game begins, a spawner, no cell at all
///
/// Two pictures are equal when their words are.
class BoardPicture {
public:
    using Words = std::vector<std::vector<std::string>>;

    BoardPicture(const char* text) : BoardPicture(std::string_view(text)) {}
    explicit BoardPicture(std::string_view text);
    explicit BoardPicture(Words rows) : Rows(std::move(rows)) {}

    /// Null for the words that stand for no piece.
    static const Tessarine::Model::ISpawnablePiece* PieceFor(std::string_view word);

    static std::string WordFor(const Tessarine::Model::ModelCell& cell);

    std::string Text() const;

    bool operator==(const BoardPicture&) const = default;
    friend std::ostream& operator<<(std::ostream& stream, const BoardPicture& picture);

    Words Rows;
};

} // namespace Testing

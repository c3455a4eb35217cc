#pragma once

#include "engine/sound/Score.h"

#include <functional>
#include <memory>

namespace Engine {

/// Walks through one looping piece. Its markers and its notes are taken separately, since notes are needed in advance.
class MusicPlayer {
public:
    /// Starts `opening` seconds into the piece.
    MusicPlayer(std::shared_ptr<const Score> piece, double startTime, double opening = 0);

    const Score& Piece() const { return *piece; }

    /// The first beat after that time, or the start if that is still ahead.
    double NextBeatAfter(double time) const;

    /// Where the piece is to open when it comes back, if it is left at that time.
    double NextOpening(double time) const;

    /// Each gives what falls up to that time and has not been taken yet. A note comes with the time at which it starts.
    void TakeMarkers(double until, const std::function<void(const Score::Marker&, double)>& take);
    void TakeNotes(double until, const std::function<void(const Score::Note&, double)>& take);

private:
    struct Cursor {
        size_t index = 0;
        /// When the piece would have begun, had it come to this lap without looping.
        double origin = 0;
    };

    template <class Item>
    static size_t FirstFrom(double time, const std::vector<Item>& items);
    template <class Item>
    void Take(const std::vector<Item>& items, Cursor& cursor, double until,
              const std::function<void(const Item&, double)>& take) const;

    std::shared_ptr<const Score> piece;
    double startTime;
    Cursor markers;
    Cursor notes;
};

} // namespace Engine

/*
 * Hands out a looping piece's markers and notes as their time comes. Each of the two lists has a
 * cursor with the next item and the origin of its current lap, and an item falls at that origin
 * plus its own time. Both lists must be sorted by time, since positions are found by binary
 * search.
 */
#include "engine/sound/MusicPlayer.h"

#include <algorithm>
#include <cmath>

namespace Engine {

namespace {

/// Times that were added up from steps may fall just short of the loop's start.
constexpr double ROUNDING_SECONDS = 1e-4;

} // namespace

MusicPlayer::MusicPlayer(std::shared_ptr<const Score> piece, double startTime, double opening)
    : piece(std::move(piece)),
      startTime(startTime), markers{FirstFrom(opening, this->piece->markers), startTime - opening},
      notes{FirstFrom(opening, this->piece->notes), startTime - opening}
{
}

template <class Item>
size_t MusicPlayer::FirstFrom(double time, const std::vector<Item>& items)
{
    const auto first = std::ranges::lower_bound(items, time - ROUNDING_SECONDS, {}, &Item::time);
    return static_cast<size_t>(first - items.begin());
}

double MusicPlayer::NextBeatAfter(double time) const
{
    // A time that lies exactly on a beat gives the following one.
    const double beats = std::floor((time - startTime) / piece->beatSeconds) + 1;
    return startTime + std::max(beats, 0.0) * piece->beatSeconds;
}

double MusicPlayer::NextOpening(double time) const
{
    if (piece->phraseSeconds <= 0) {
        return 0;
    }
    // With phrases of 8 seconds, leaving 10 seconds in gives 16, or 0 if the piece ends there.
    const double phrases = std::floor((time - markers.origin) / piece->phraseSeconds) + 1;
    const double opening = phrases * piece->phraseSeconds;
    return opening < piece->length - ROUNDING_SECONDS ? opening : 0;
}

template <class Item>
void MusicPlayer::Take(const std::vector<Item>& items, Cursor& cursor, double until,
                       const std::function<void(const Item&, double)>& take) const
{
    while (cursor.index < items.size() && cursor.origin + items[cursor.index].time <= until) {
        take(items[cursor.index], cursor.origin + items[cursor.index].time);
        if (++cursor.index == items.size()) {
            cursor.index = FirstFrom(piece->loopStart, items);
            // With a length of 32 and a loop from 8, the origin moves by 24, so the item at 8
            // falls where the lap ended.
            cursor.origin += piece->length - piece->loopStart;
        }
    }
}

void MusicPlayer::TakeMarkers(double until, const std::function<void(const Score::Marker&, double)>& take)
{
    Take(piece->markers, markers, until, take);
}

void MusicPlayer::TakeNotes(double until, const std::function<void(const Score::Note&, double)>& take)
{
    Take(piece->notes, notes, until, take);
}

} // namespace Engine

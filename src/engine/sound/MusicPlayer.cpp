#include "engine/sound/MusicPlayer.h"

#include <algorithm>
#include <cmath>

namespace Engine {

namespace {

/// Times that were added up from steps may fall just short of the loop's start.
constexpr double ROUNDING_SECONDS = 1e-4;

} // namespace

MusicPlayer::MusicPlayer(std::shared_ptr<const Score> piece, double startTime)
    : piece(std::move(piece)), startTime(startTime), markers{0, startTime}, notes{0, startTime}
{
}

double MusicPlayer::NextBeatAfter(double time) const
{
    const double beats = std::floor((time - startTime) / piece->beatSeconds) + 1;
    return startTime + std::max(beats, 0.0) * piece->beatSeconds;
}

template <class Item>
void MusicPlayer::Take(const std::vector<Item>& items, Cursor& cursor, double until,
                       const std::function<void(const Item&, double)>& take) const
{
    while (cursor.index < items.size() && cursor.origin + items[cursor.index].time <= until) {
        take(items[cursor.index], cursor.origin + items[cursor.index].time);
        if (++cursor.index == items.size()) {
            const auto loopStart =
                std::ranges::lower_bound(items, piece->loopStart - ROUNDING_SECONDS, {}, &Item::time);
            cursor.index = static_cast<size_t>(loopStart - items.begin());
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

/*
 * Measures play for the telemetry: frame timing, the change between a start and an end, named
 * totals and a bit mask of the notification settings. The frame counter gathers its figures in
 * OnUpdate until Reset starts them afresh, while a DeltaTracker holds one start and end pair until
 * PostValue consumes it.
 */
#include "telemetry/Counters.h"

#include "engine/core/Json.h"
#include "engine/scene/MeasuredTime.h"
#include "engine/time/Clock.h"
#include "engine/util/Numbers.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"

namespace Tessarine {

void FrameRateCounter::Reset()
{
    frameCount = 0;
    averageSecondsPerFrame = 0;
    frameRateDipCount = 0;
    isFrameRateDip = false;
    SetEnabled(true);
}

void FrameRateCounter::OnUpdate()
{
    // The mean is updated in place, so no frame times are stored: frames of 0.02 and 0.04 s give
    // 0.02, then 0.02 + 0.02 / 2 = 0.03. The count must rise first, or the first frame would
    // divide by zero.
    const double seconds = Engine::Time::MeasuredDelta();
    ++frameCount;
    averageSecondsPerFrame += (seconds - averageSecondsPerFrame) / static_cast<double>(frameCount);
    // The exchange keeps the previous frame's state, so a dip is counted on entry alone: 0.05,
    // 0.12, 0.15, 0.05, 0.1 gives two dips, as exactly 0.1 is slow too.
    const bool wasDip = std::exchange(isFrameRateDip, seconds >= secondsPerFrameRateDip);
    frameRateDipCount += isFrameRateDip && !wasDip ? 1 : 0;
}

void DeltaTracker::SetStartTime()
{
    SetStart(static_cast<float>(Engine::Clock::RealSeconds()));
}

void DeltaTracker::SetEndTime()
{
    SetEnd(static_cast<float>(Engine::Clock::RealSeconds()));
}

// The pair is dropped even when one end is missing and nothing is written, so a stale start can't
// meet a later end.
void DeltaTracker::PostValue(Engine::Json& record, const std::string& key)
{
    if (startValue && endValue) {
        record[key] = Engine::Numbers::ToString(GetDelta());
    }
    *this = {};
}

IncrementCounter IncrementCounter::Combine(IncrementCounter left, const IncrementCounter& right)
{
    for (const auto& [key, amount] : right) {
        left.Increment(key, amount);
    }
    return left;
}

void IncrementCounter::Increment(const std::string& key, int amount)
{
    int& total = (*this)[key];
    total = Engine::Numbers::WrapAdd(total, amount);
}

LocalNotesTelemetry LocalNotesTelemetry::Build()
{
    // The order here fixes each note's bit in Encode, so moving an entry changes what a mask
    // means.
    const Meta::IPlayerProfile& profile = Profile();
    return {{profile.GetCraftingNote(), profile.GetLivesNote(), profile.GetDailyChallengesNote(),
             profile.GetChickenNote(), profile.GetTreasureChestNote()}};
}

int LocalNotesTelemetry::Encode() const
{
    int mask = 0;
    for (size_t index = 0; index < notes.size(); ++index) {
        // Notes 0 and 2 on give 1 + 4 = 5.
        mask |= notes[index] ? 1 << index : 0;
    }
    return mask;
}

} // namespace Tessarine

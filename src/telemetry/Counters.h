#pragma once

#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/util/OrderedMap.h"

// Small instruments that feed the telemetry's records.
namespace Tessarine {

/// The mean frame rate since the last reset, and how often it dipped. A run of slow frames is one dip.
class FrameRateCounter : public Engine::Component {
public:
    static constexpr double secondsPerFrameRateDip = 0.1;

    void Reset();
    void Pause() { SetEnabled(false); }

    /// 0 before the first frame.
    double FramesPerSecond() const { return averageSecondsPerFrame > 0 ? 1 / averageSecondsPerFrame : 0; }
    std::int64_t FrameRateDipCount() const { return frameRateDipCount; }

private:
    void OnUpdate() override;

    std::int64_t frameCount = 0;
    double averageSecondsPerFrame = 0;
    std::int64_t frameRateDipCount = 0;
    bool isFrameRateDip = false;
};

/// The change of a value, or the real time that passed, between a start and an end.
class DeltaTracker {
public:
    void SetStart(float value) { startValue = value; }
    void SetEnd(float value) { endValue = value; }
    void SetStartTime();
    void SetEndTime();

    /// 0 unless both are set.
    float GetDelta() const { return startValue && endValue ? *endValue - *startValue : 0; }

    /// Writes the change into the record as a text, if both are set, and clears both.
    void PostValue(Engine::Json& record, const std::string& key);

private:
    std::optional<float> startValue;
    std::optional<float> endValue;
};

/// Running totals by name.
class IncrementCounter : public Engine::OrderedMap<std::string, int> {
public:
    static IncrementCounter Combine(IncrementCounter left, const IncrementCounter& right);

    void Increment(const std::string& key, int amount);
};

/// The player's five notification settings.
struct LocalNotesTelemetry {
    static LocalNotesTelemetry Build();

    /// Bit i is set when note i is on.
    int Encode() const;

    /// Crafting, lives, daily event, chicken, charms chest.
    std::array<bool, 5> notes{};
};

/// Where in the interface a record comes from.
namespace SourceNames {
inline constexpr const char* Constellations = "Constellations";
inline constexpr const char* FriendsBouquet = "FriendBouquet";
inline constexpr const char* FriendProfile = "FriendProfile";
inline constexpr const char* LeaderBoard = "LeaderBoard";
inline constexpr const char* LeaderBoardCellPlayer = "LeaderBoardCellPlayer";
inline constexpr const char* LiveHub = "LiveHub";
inline constexpr const char* Map = "Map";
inline constexpr const char* OutOfLivesDialog = "OutOfLivesDialog";
inline constexpr const char* PlayerProfile = "PlayerProfile";
inline constexpr const char* SurpriseChickenDialog = "SurpriseChickenDialog";
inline constexpr const char* Persistence = "Persistence";
inline constexpr const char* FriendSelector = "FriendSelector";
inline constexpr const char* Fennix = "Fennix";
} // namespace SourceNames

} // namespace Tessarine

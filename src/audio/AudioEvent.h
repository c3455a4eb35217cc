#pragma once

#include "engine/sound/SoundId.h"

namespace Kestro::Audio {

/// Something the game can make heard. There is one object for each event, in AudioEventList.
class AudioEvent {
public:
    constexpr explicit AudioEvent(std::string_view name, int maxInstances = 0)
        : MaxInstances(maxInstances), id(Engine::SoundIdOf(name)), name(name)
    {
    }
    AudioEvent(const AudioEvent&) = delete;
    AudioEvent& operator=(const AudioEvent&) = delete;

    Engine::SoundId ID() const { return id; }
    std::string_view Name() const { return name; }

    bool CanPlay() const { return !TrackEvent() || CurrentInstanceCount < MaxInstances; }
    bool TrackEvent() const { return MaxInstances > 0; }
    void EventStarted() { ++CurrentInstanceCount; }
    void EventFinished() { --CurrentInstanceCount; }

    /// How many postings may sound at once. With 0 there is no limit, and they are not counted.
    const int MaxInstances;
    int CurrentInstanceCount = 0;

private:
    Engine::SoundId id;
    std::string_view name;
};

/// Looks events up in AudioEventList.
namespace AudioEventTools {

/// By the exact name, which is in upper case. Null when there is none.
AudioEvent* FindEvent(std::string_view name);
AudioEvent* FindEvent(Engine::SoundId id);
bool ContainsEvent(std::string_view name);

} // namespace AudioEventTools

} // namespace Kestro::Audio

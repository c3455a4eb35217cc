/*
 * Defines one AudioEvent object for each name in AudioEventNames.inc and finds them again by id or
 * by name. The list is expanded once into the objects and once into the table of their addresses,
 * so the two stay in step. The first lookup builds an id index from that table, and name lookups
 * go through the same index.
 */
#include "audio/AudioEventList.h"

#include <unordered_map>
#include <utility>

namespace Kestro::Audio {

namespace {

/// These come in crowds, which would drown everything else.
constexpr std::pair<std::string_view, int> INSTANCE_LIMITS[] = {
    {"PLAY_CRYSTAL_SHIMMER", 3},
    {"PLAY_GEM_DROP_END", 6},
    {"PLAY_GEM_DROP_START", 8},
    {"PLAY_TILES_CRYSTALSHARDS", 10},
    {"PLAY_UI_GAMEPLAY_BOOST_SPENT_PHOENIX_GEMACTIVATED_SPARKLE", 8},
};

constexpr int InstanceLimitOf(std::string_view name)
{
    for (const auto& [limited, limit] : INSTANCE_LIMITS) {
        if (limited == name) {
            return limit;
        }
    }
    // AudioEvent takes 0 as no limit, so an event without an entry above is not counted.
    return 0;
}

std::unordered_map<Engine::SoundId, AudioEvent*> IndexEventsById()
{
    std::unordered_map<Engine::SoundId, AudioEvent*> events;
    for (AudioEvent* event : AudioEventList::All()) {
        // `emplace` keeps the first event if two share an id.
        events.emplace(event->ID(), event);
    }
    return events;
}

} // namespace

#define EVENT(name) constinit AudioEvent AudioEventList::name{#name, InstanceLimitOf(#name)};
#include "audio/AudioEventNames.inc"
#undef EVENT

std::span<AudioEvent* const> AudioEventList::All()
{
    static constexpr AudioEvent* EVENTS[] = {
#define EVENT(name) &name,
#include "audio/AudioEventNames.inc"
#undef EVENT
    };
    return EVENTS;
}

AudioEvent* AudioEventTools::FindEvent(Engine::SoundId id)
{
    static const auto IDEvents = IndexEventsById();
    const auto found = IDEvents.find(id);
    return found != IDEvents.end() ? found->second : nullptr;
}

AudioEvent* AudioEventTools::FindEvent(std::string_view name)
{
    AudioEvent* event = FindEvent(Engine::SoundIdOf(name));
    // A matching id does not prove a matching name, so the text is compared too.
    return event && event->Name() == name ? event : nullptr;
}

bool AudioEventTools::ContainsEvent(std::string_view name)
{
    return FindEvent(name) != nullptr;
}

} // namespace Kestro::Audio

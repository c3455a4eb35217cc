#pragma once

#include "engine/assets/Asset.h"
#include "engine/sound/Score.h"
#include "engine/sound/SoundId.h"

#include <map>
#include <memory>
#include <optional>

namespace Engine {

class AssetLibrary;

/// Each bus has its own volume. In data: "Music" and "SFX".
enum class SoundBus { Music, SFX };
inline constexpr size_t SOUND_BUS_COUNT = 2;

/// Throws for an unknown name.
SoundBus SoundBusNamed(std::string_view name);

/// A program of the sound font, and how it sits in the mix.
struct Instrument {
    int program = 0;
    bool isDrumKit = false;
    float gain = 1;
    /// From -1 on the left to 1 on the right.
    float pan = 0;
    float reverb = 0.4f;
    /// Shorter notes are held this long, as a plucked string rings on.
    double ringSeconds = 0;
};

/// What a family of events does: a sound effect, changes to the music and the mix, or both.
struct SoundRecipe {
    enum class Transport { Leave, Start, Stop };

    std::string name;
    /// Event names in upper case, in which "*" stands for any text.
    std::vector<std::string> events;

    Score effect;
    float gain = 1;
    /// A parameter from 0 to 100 that scales the effect's volume.
    SoundId volumeBy = 0;
    /// A parameter that raises the effect by so many tones, up to `highestClimb`.
    SoundId climbBy = 0;
    int highestClimb = 0;
    /// Repeats take turns through this many pitches.
    int variations = 1;
    /// With music running, it waits for the next beat.
    bool isOnBeat = false;
    /// A repeat within this time is not heard, so that a crowd of events does not pile up.
    double gapSeconds = 0;

    /// Recipes whose effects are cut short, and which no longer hold the music down; "*" for all.
    std::vector<std::string> stops;
    std::map<SoundId, float> parameters;
    /// Pieces that take turns. If one of them plays, it goes on.
    std::vector<std::string> music;
    Transport transport = Transport::Leave;
    std::optional<int> chordRoot;
    std::optional<Chord::Quality> chordQuality;
    /// The music's share of its volume: for `duckSeconds`, or with 0 seconds until another recipe stops this one.
    std::optional<float> duck;
    double duckSeconds = 0;
    std::map<SoundBus, bool> mutes;
};

/// Instruments, recipes and pieces of music that are loaded together: `X.bank.json` is the bank X.
class SoundBank : public Asset {
public:
    static constexpr const char* FILE_SUFFIX = ".bank.json";

    /// Throws when the text has a fault, naming the place.
    void Read(std::string_view text);

    std::map<std::string, Instrument, std::less<>> instruments;
    std::vector<SoundRecipe> recipes;
    std::map<std::string, std::shared_ptr<const Score>, std::less<>> pieces;

    /// The parameters that the content follows, with their values until the game sets them.
    std::map<SoundId, float> parameters;
    /// The parameter, from 0 to 100, that sets each bus's volume.
    std::map<SoundBus, SoundId> busVolumes;
    /// The parameter, from -100 to 100, that places an object's sounds; 0 for none.
    SoundId panParameter = 0;
    /// The reverb that a full send to each auxiliary bus adds.
    std::map<SoundId, float> auxReverbs;
};

void AddSoundBankImporter(AssetLibrary& library);

} // namespace Engine

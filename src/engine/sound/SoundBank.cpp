/*
 * Reads a bank's JSON text into instruments, recipes, pieces and mix settings. The importer
 * declares a SoundBank asset whose loader calls Read, which hands each section's members to a
 * reader of their own through ForEachIn. Faults are thrown as exceptions, and ForEachIn puts the
 * section and member in front of the message on the way out. Notes and timing are left to
 * Notation, while names of parameters become SoundIds here.
 */
#include "engine/sound/SoundBank.h"

#include "engine/assets/AssetLibrary.h"
#include "engine/core/Json.h"
#include "engine/sound/Notation.h"
#include "engine/util/Text.h"

#include <fmt/format.h>

#include <algorithm>

namespace Engine {

namespace {

constexpr double DEFAULT_GAP_SECONDS = 0.04;
constexpr int DEFAULT_HIGHEST_CLIMB = 9;

// Makes a misspelt field an error, where it would otherwise be passed over and its default used. A
// field added to a reader must be added to its list as well.
void AllowOnly(const Json& object, std::initializer_list<std::string_view> known)
{
    for (const auto& member : object.items()) {
        if (std::ranges::find(known, member.key()) == known.end()) {
            throw std::runtime_error(fmt::format("unknown field \"{}\"", member.key()));
        }
    }
}

/// Visits the members of an object that may be absent, and adds the member's name to any fault.
template <class Visitor>
void ForEachIn(const Json& parent, const char* field, Visitor visit)
{
    // The parent is const, so indexing it with a missing field would be undefined instead of
    // adding an empty member.
    if (!parent.contains(field)) {
        return;
    }
    for (const auto& [name, value] : parent[field].items()) {
        try {
            // Converting the value to the visitor's parameter type happens inside the try as well,
            // so text where a number belongs is also reported by name. Nested calls chain their
            // places, as in "recipes.Hit: set.Wind: ...".
            visit(name, value);
        } catch (const std::exception& fault) {
            throw std::runtime_error(fmt::format("{}.{}: {}", field, name, fault.what()));
        }
    }
}

// An absent field gives 0, which stands for no parameter.
SoundId IdIn(const Json& json, const char* field)
{
    return json.contains(field) ? SoundIdOf(json[field].get<std::string>()) : 0;
}

/// Names with spaces between them, in one text or a list of lines.
std::vector<std::string> NamesIn(const Json& json, const char* field)
{
    return Text::Split(Notation::JoinedLines(json.value(field, Json(""))), ' ', Text::Empties::Remove);
}

std::map<SoundId, float> NumbersIn(const Json& json, const char* field)
{
    std::map<SoundId, float> numbers;
    // Ids ignore case, so "Wind" and "wind" share one entry and the later one visited wins.
    ForEachIn(json, field, [&](const std::string& name, float value) { numbers[SoundIdOf(name)] = value; });
    return numbers;
}

Instrument ReadInstrument(const Json& json)
{
    AllowOnly(json, {"program", "drums", "gain", "pan", "reverb", "ring"});
    Instrument instrument;
    // The one field that an instrument must have; the others fall back on the defaults of the
    // struct.
    instrument.program = json.at("program");
    instrument.isDrumKit = json.value("drums", instrument.isDrumKit);
    instrument.gain = json.value("gain", instrument.gain);
    instrument.pan = json.value("pan", instrument.pan);
    instrument.reverb = json.value("reverb", instrument.reverb);
    instrument.ringSeconds = json.value("ring", instrument.ringSeconds);
    return instrument;
}

void ReadEffect(const Json& json, SoundRecipe& recipe)
{
    recipe.effect = Notation::ReadEffect(json);
    recipe.gain = json.value("gain", recipe.gain);
    recipe.volumeBy = IdIn(json, "volumeBy");
    recipe.climbBy = IdIn(json, "climbBy");
    // An effect that does not mention this gets 9, not the struct's 0. A negative limit becomes 0,
    // which allows no climb.
    recipe.highestClimb = std::max(json.value("highestClimb", DEFAULT_HIGHEST_CLIMB), 0);
    recipe.variations = std::max(json.value("variations", 1), 1);
    recipe.isOnBeat = json.value("onBeat", false);
    recipe.gapSeconds = json.value("gap", DEFAULT_GAP_SECONDS);
}

void ReadMusicControls(const Json& json, SoundRecipe& recipe)
{
    recipe.music = NamesIn(json, "music");
    // Three outcomes: true starts the music, false stops it, and an absent field keeps
    // Transport::Leave.
    if (json.contains("musicRuns")) {
        recipe.transport = json["musicRuns"] ? SoundRecipe::Transport::Start : SoundRecipe::Transport::Stop;
    }
    if (json.contains("chordRoot")) {
        // Only the root is kept, so "Ebm" sets 3 and its minor quality is dropped; that is set by
        // "chordQuality". Being optional, a root of 0 for C differs from no change.
        recipe.chordRoot = Chord::Parse(json["chordRoot"].get<std::string>()).root;
    }
    if (json.contains("chordQuality")) {
        recipe.chordQuality = Chord::ParseQuality(json["chordQuality"].get<std::string>());
    }
}

void ReadMixControls(const Json& json, SoundRecipe& recipe)
{
    recipe.stops = NamesIn(json, "stop");
    recipe.parameters = NumbersIn(json, "set");
    if (json.contains("duck")) {
        recipe.duck = json["duck"].get<float>();
        recipe.duckSeconds = json.value("duckSeconds", 0.0);
    }
    ForEachIn(json, "mute", [&](const std::string& bus, bool isMuted) { recipe.mutes[SoundBusNamed(bus)] = isMuted; });
}

SoundRecipe ReadRecipe(const std::string& name, const Json& json)
{
    AllowOnly(json,
              {"events", "tracks", "step", "gain", "volumeBy", "climbBy", "highestClimb", "variations", "onBeat", "gap",
               "music", "musicRuns", "chordRoot", "chordQuality", "stop", "set", "duck", "duckSeconds", "mute"});
    SoundRecipe recipe;
    recipe.name = name;
    recipe.events = NamesIn(json, "events");
    // "tracks" is what makes a recipe an effect. Without it, fields such as "gain" and "gap" are
    // accepted but not read, and the struct's defaults stay.
    if (json.contains("tracks")) {
        ReadEffect(json, recipe);
    }
    ReadMusicControls(json, recipe);
    ReadMixControls(json, recipe);
    return recipe;
}

std::shared_ptr<const Score> ReadPiece(const Json& json)
{
    AllowOnly(json, {"tempo", "beatsPerBar", "loopFromBar", "phraseBars", "chords", "tracks", "cues"});
    return std::make_shared<Score>(Notation::ReadPiece(json));
}

} // namespace

SoundBus SoundBusNamed(std::string_view name)
{
    // The match is exact, unlike that of SoundIds, which ignore case.
    if (name != "Music" && name != "SFX") {
        throw std::runtime_error(fmt::format("there is no bus \"{}\"", name));
    }
    return name == "Music" ? SoundBus::Music : SoundBus::SFX;
}

void SoundBank::Read(std::string_view text)
{
    using Name = const std::string&;
    const Json json = ParseJson(text);
    AllowOnly(json, {"instruments", "recipes", "pieces", "parameters", "busVolumes", "panBy", "auxReverbs"});

    // Sections fill the bank as they are read, so a fault in a later one leaves the earlier ones
    // in place. Recipes are appended to a list; instruments and pieces are stored under their
    // names.
    ForEachIn(json, "instruments", [&](Name name, const Json& value) { instruments[name] = ReadInstrument(value); });
    ForEachIn(json, "recipes", [&](Name name, const Json& value) { recipes.push_back(ReadRecipe(name, value)); });
    ForEachIn(json, "pieces", [&](Name name, const Json& value) { pieces[name] = ReadPiece(value); });
    ForEachIn(json, "busVolumes", [&](Name bus, Name volume) { busVolumes[SoundBusNamed(bus)] = SoundIdOf(volume); });
    parameters = NumbersIn(json, "parameters");
    panParameter = IdIn(json, "panBy");
    auxReverbs = NumbersIn(json, "auxReverbs");
}

void AddSoundBankImporter(AssetLibrary& library)
{
    library.AddImporter(SoundBank::FILE_SUFFIX, [](const AssetFile& file, AssetLibrary& target) {
        // The text is read when the bank is declared and kept in the loader, so parsing can wait
        // until the load without the AssetFile. The cast relies on the factory declared beside it,
        // which makes a SoundBank.
        const auto load = [text = file.read()](Asset& asset) { static_cast<SoundBank&>(asset).Read(text); };
        target.Declare({file.Stem(), [] { return std::make_unique<SoundBank>(); }, load});
    });
}

} // namespace Engine

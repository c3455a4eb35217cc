/*
 * Keeps the loaded banks in one list, the newest first, and answers every lookup from it. A lookup
 * by key stops at the first bank that has the key, so a later bank overrides an earlier one.
 * Recipes are chosen by how closely their patterns fit, and there the order of the banks merely
 * breaks ties. Found recipes are cached by event as pointers into the banks, so each change to the
 * list also empties the cache.
 */
#include "engine/sound/LoadedBanks.h"

#include "engine/assets/Resources.h"
#include "engine/core/Log.h"

#include <algorithm>

namespace Engine {

namespace {

// What stands before the first star must begin the name; the rest of the pattern is then tried on
// each remaining tail. For "a*c" and "abc", "c" fails on "bc" and fits "c".
bool Fits(std::string_view pattern, std::string_view name)
{
    const size_t star = pattern.find('*');
    if (star == pattern.npos) {
        return pattern == name;
    }
    if (!name.starts_with(pattern.substr(0, star))) {
        return false;
    }
    // Goes as far as the empty tail, so that "ab*" also fits "ab".
    for (size_t rest = star; rest <= name.size(); ++rest) {
        if (Fits(pattern.substr(star + 1), name.substr(rest))) {
            return true;
        }
    }
    return false;
}

/// The letters that a pattern spells out, and one more if that is all it has.
long ClosenessOf(std::string_view pattern)
{
    const long stars = std::ranges::count(pattern, '*');
    // "Play_A" gives 7 and "Play_A*" gives 6, so the exact name wins. A lone "*" gives 0.
    return std::ssize(pattern) - stars + (stars == 0 ? 1 : 0);
}

} // namespace

SoundId LoadedBanks::Load(std::string_view name)
{
    const SoundBank* bank = Resources::Load<SoundBank>(name);
    if (!bank) {
        Log::Warning("The sound bank {} is missing; its sounds stay silent", name);
        return 0;
    }
    return Add({SoundIdOf(name), bank, nullptr});
}

SoundId LoadedBanks::LoadFromMemory(std::string_view text)
{
    auto bank = std::make_unique<SoundBank>();
    try {
        bank->Read(text);
    } catch (const std::exception& fault) {
        Log::Warning("A sound bank cannot be read; its sounds stay silent: {}", fault.what());
        return 0;
    }
    // Braces are evaluated from left to right, so the pointer is read before the bank is moved.
    // The id comes from the text itself: the same text replaces its earlier bank.
    return Add({SoundIdOf(text), bank.get(), std::move(bank)});
}

void LoadedBanks::LoadAll()
{
    for (const AssetFile* file : Resources::Library().FilesEndingIn(SoundBank::FILE_SUFFIX)) {
        Load(file->Stem());
    }
}

SoundId LoadedBanks::Add(Entry entry)
{
    // Drops a bank with the same id, and with it the cached recipes, which may point into that
    // bank.
    Unload(entry.id);
    return entries.insert(entries.begin(), std::move(entry))->id;
}

void LoadedBanks::Unload(SoundId id)
{
    std::erase_if(entries, [id](const Entry& entry) { return entry.id == id; });
    recipesByEvent.clear();
}

void LoadedBanks::Clear()
{
    entries.clear();
    recipesByEvent.clear();
}

bool LoadedBanks::IsLoaded(SoundId id) const
{
    return std::ranges::find(entries, id, &Entry::id) != entries.end();
}

const SoundRecipe* LoadedBanks::FindRecipe(const std::string& eventName) const
{
    // A new event starts with a null recipe. If the search finds none, the null stays cached and
    // the event is not searched for again.
    const auto [known, isNew] = recipesByEvent.try_emplace(eventName);
    if (isNew) {
        known->second = SearchRecipes(eventName);
    }
    return known->second;
}

const SoundRecipe* LoadedBanks::SearchRecipes(std::string_view eventName) const
{
    const SoundRecipe* best = nullptr;
    // Below the 0 of a lone "*", so that such a pattern can still win.
    long bestCloseness = -1;
    for (const Entry& entry : entries) {
        for (const SoundRecipe& recipe : entry.bank->recipes) {
            for (const std::string& pattern : recipe.events) {
                // An equal closeness does not replace the best, so the newest bank keeps a tie.
                if (Fits(pattern, eventName) && ClosenessOf(pattern) > bestCloseness) {
                    best = &recipe;
                    bestCloseness = ClosenessOf(pattern);
                }
            }
        }
    }
    return best;
}

// The pointer to a member picks the table, so one loop serves them all. The result points into a
// bank and holds until that bank is unloaded.
template <class Map, class Key>
const typename Map::mapped_type* LoadedBanks::Find(Map SoundBank::*table, const Key& key) const
{
    for (const Entry& entry : entries) {
        const Map& map = entry.bank->*table;
        if (const auto found = map.find(key); found != map.end()) {
            return &found->second;
        }
    }
    return nullptr;
}

const Instrument* LoadedBanks::FindInstrument(std::string_view name) const
{
    return Find(&SoundBank::instruments, name);
}

std::shared_ptr<const Score> LoadedBanks::FindPiece(std::string_view name) const
{
    const auto* piece = Find(&SoundBank::pieces, name);
    // Hands out a share in the piece, which can therefore outlive its bank.
    return piece ? *piece : nullptr;
}

std::optional<float> LoadedBanks::DefaultOf(SoundId parameter) const
{
    const float* value = Find(&SoundBank::parameters, parameter);
    return value ? std::optional(*value) : std::nullopt;
}

float LoadedBanks::AuxReverb(SoundId aux) const
{
    const float* reverb = Find(&SoundBank::auxReverbs, aux);
    return reverb ? *reverb : 0;
}

SoundId LoadedBanks::VolumeParameterOf(SoundBus bus) const
{
    const SoundId* parameter = Find(&SoundBank::busVolumes, bus);
    return parameter ? *parameter : 0;
}

SoundId LoadedBanks::PanParameter() const
{
    const auto found = std::ranges::find_if(entries, [](const Entry& entry) { return entry.bank->panParameter != 0; });
    return found != entries.end() ? found->bank->panParameter : 0;
}

} // namespace Engine

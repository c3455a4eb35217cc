#pragma once

#include "engine/sound/SoundBank.h"

#include <unordered_map>

namespace Engine {

/// The banks that can be played from, searched as one. Where two define a name, the later one holds.
class LoadedBanks {
public:
    /// Each gives the bank's id, or logs a warning and gives 0. Loading a bank twice does no harm.
    SoundId Load(std::string_view name);
    SoundId LoadFromMemory(std::string_view text);
    void LoadAll();
    void Unload(SoundId id);
    void Clear();
    bool IsLoaded(SoundId id) const;

    /// The recipe whose pattern fits the event most closely: the one that spells out most of its name.
    const SoundRecipe* FindRecipe(const std::string& eventName) const;
    const Instrument* FindInstrument(std::string_view name) const;
    std::shared_ptr<const Score> FindPiece(std::string_view name) const;
    std::optional<float> DefaultOf(SoundId parameter) const;
    float AuxReverb(SoundId aux) const;
    /// Each is 0 when no bank names one.
    SoundId VolumeParameterOf(SoundBus bus) const;
    SoundId PanParameter() const;

private:
    struct Entry {
        SoundId id;
        const SoundBank* bank;
        /// Set for a bank that came from memory.
        std::unique_ptr<SoundBank> owned;
    };

    SoundId Add(Entry entry);
    const SoundRecipe* SearchRecipes(std::string_view eventName) const;
    template <class Map, class Key>
    const typename Map::mapped_type* Find(Map SoundBank::*table, const Key& key) const;

    /// The latest first.
    std::vector<Entry> entries;
    mutable std::unordered_map<std::string, const SoundRecipe*> recipesByEvent;
};

} // namespace Engine

#pragma once

#include "board/model/spawning/SpawnInjectorSequence.h"
#include "content/maps/GenericContentMap.h"

namespace Tessarine {

/// The asset that lists the injector sequences.
class SpawnInjectorSequenceList : public ContentList<Model::SpawnInjectorSequence> {};

/// The sequences that drop special pieces into a board as moves go by.
class SpawnInjectorSequences
    : public GenericContentMap<SpawnInjectorSequences, SpawnInjectorSequenceList, Model::SpawnInjectorSequence> {
public:
    static constexpr std::string_view ResourceFile = "AllSpawnInjectorSequences_List";

    static inline const Slot TimeBombInjectorSequenceFiveToEightDropFour{"TimeBombInjectorSequenceFiveToEightDropFour"};
};

} // namespace Tessarine

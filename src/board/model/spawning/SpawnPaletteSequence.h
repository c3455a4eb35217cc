#pragma once

#include "board/model/spawning/SpawnPalette.h"

#include <map>
#include <string>

namespace Tessarine::Model {

/// One step of a palette sequence.
struct SequencePair {
    static void Describe(Engine::Fields<SequencePair>& fields);
    /// The short forms: "SixGems", or ["SixGems", steps].
    static SequencePair FromJson(const Engine::Json& json, Engine::ReadContext& context);

    /// The step's length, in advances.
    int SequenceSteps = 0;
    /// The most that luck adds to it. Only the first step of a sequence gets any.
    int AdditionalSteps = 0;
    /// A step without one spawns nothing.
    SpawnPalette* Palette = nullptr;
};

/// Palettes that follow each other. A board's sequence advances with each player move, a cell's with each piece.
class SpawnPaletteSequence : public Engine::Asset,
                             public IPrefabSpawner,
                             public IPieceSpawner,
                             public ISequencer,
                             public IContentItem {
public:
    using SequencePair = Model::SequencePair;

    static void Describe(Engine::Fields<SpawnPaletteSequence>& fields);
    static int LuckForStep(IRandoms& randoms, const SequencePair& pair, float luck);

    std::optional<SpawnTemplate> GenerateTemplate(IRandoms& randoms) override;
    const ISpawnablePiece* GeneratePiece(IRandoms& randoms) override;
    const ISpawnablePiece* GenerateMatchingPiece(IRandoms& randoms, const DescriptorList& matchDescriptors) override;
    void Reset(IRandoms& randoms, const ILuckValue* luck) override;
    void AdvanceSequenceCount() override;
    void EnqueuePiece(const ISpawnablePiece* piece) override { queue.push_back(piece); }
    const std::string& Key() const override { return Name(); }

    int GetSequenceStepCount(int stepIndex) const;
    /// Gives every step's palette the map, which may be null.
    void SetReplacementPolicy(ReplacementMap* replacements);
    /// Advances counted in the current step; negative while the first step's luck lasts.
    int Count() const { return count; }
    int Step() const { return step; }

    /// The last step lasts one advance when the sequence loops, and for ever when it does not.
    bool loopSequence = false;
    std::vector<SequencePair> Sequence;
    /// Step lengths set by dynamic difficulty, keyed by "c" and the size of the step's palette.
    std::map<std::string, int> OverrideSequenceStepCounts;

private:
    SpawnPalette* CurrentPalette() const;
    const ISpawnablePiece* Dequeue();

    std::vector<const ISpawnablePiece*> queue;
    int count = 0;
    int step = 0;
};

} // namespace Tessarine::Model

#pragma once

#include "board/model/spawning/SpawnPaletteSequence.h"

namespace Tessarine::Model {

/// Slips extra pieces into a palette sequence, each after a number of player moves that is drawn anew for every level.
class SpawnInjectorSequence : public Engine::Asset, public ISequencer, public IContentItem {
public:
    struct Injector {
        static void Describe(Engine::Fields<Injector>& fields);

        /// Both included. The first move is 1.
        int MinMove = 0;
        int MaxMove = 0;
        SpawnPalette* InjectionPalette = nullptr;

        /// Drawn by `Reset`.
        int ActualMove = 0;
        const ISpawnablePiece* ActualPiece = nullptr;
    };

    static void Describe(Engine::Fields<SpawnInjectorSequence>& fields);

    void BindToSpawner(SpawnPaletteSequence* sequence) { spawner = sequence; }

    void Reset(IRandoms& randoms, const ILuckValue* luck) override;
    void AdvanceSequenceCount() override;
    void EnqueuePiece(const ISpawnablePiece* piece) override;
    const std::string& Key() const override { return Name(); }

    std::vector<Injector> Injectors;

private:
    SpawnPaletteSequence* spawner = nullptr;
    int move = 0;
};

} // namespace Tessarine::Model

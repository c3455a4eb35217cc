/*
 * Feeds chosen pieces to a spawner at random moves. `Reset` has to come first: it restarts the
 * count and draws a move for each injector, and a piece where there is a palette.
 * `AdvanceSequenceCount` then hands over the pieces whose move has come.
 */
#include "board/model/spawning/SpawnInjectorSequence.h"

#include "board/model/Randoms.h"

#include <algorithm>

namespace Tessarine::Model {

void SpawnInjectorSequence::Injector::Describe(Engine::Fields<Injector>& fields)
{
    fields.Add("InjectionPalette", &Injector::InjectionPalette);
    fields.Add("MinMove", &Injector::MinMove);
    fields.Add("MaxMove", &Injector::MaxMove);
}

void SpawnInjectorSequence::Describe(Engine::Fields<SpawnInjectorSequence>& fields)
{
    fields.Add("Injectors", &SpawnInjectorSequence::Injectors);
}

void SpawnInjectorSequence::Reset(IRandoms& randoms, const ILuckValue* /*luck*/)
{
    move = 0;
    for (Injector& injector : Injectors) {
        // The bounds may come in either order: 7 and 4 are drawn from as 4 and 7.
        const auto [earliest, latest] = std::minmax(injector.MinMove, injector.MaxMove);
        injector.ActualMove = randoms.Range(earliest, latest + 1);
        if (injector.InjectionPalette) {
            injector.InjectionPalette->ResetReplacements();
            injector.ActualPiece = injector.InjectionPalette->GeneratePiece(randoms);
        }
    }
}

void SpawnInjectorSequence::AdvanceSequenceCount()
{
    // Raised before the comparison, so the first call looks for move 1 and an injector drawn for
    // move 0 adds nothing.
    ++move;
    for (const Injector& injector : Injectors) {
        if (injector.ActualMove == move && injector.ActualPiece) {
            EnqueuePiece(injector.ActualPiece);
        }
    }
}

void SpawnInjectorSequence::EnqueuePiece(const ISpawnablePiece* piece)
{
    if (spawner) {
        spawner->EnqueuePiece(piece);
    }
}

} // namespace Tessarine::Model

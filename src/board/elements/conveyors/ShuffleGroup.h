#pragma once

#include "board/elements/conveyors/Shuffle.h"
#include "board/elements/conveyors/ShuffleVisualization.h"
#include "board/view/ViewFwd.h"

namespace Tessarine::View {

class CellBorder;

/// A conveyor on screen: the positions below its object, which move on by one with every step.
class ShuffleGroup : public Engine::Component {
public:
    using Positions = std::vector<Engine::Handle<Shuffle>>;

    enum class TeleporterTransitPolicy { StopAtTeleporter, UseTeleporter };

    /// The landmarks of one loop. They keep their places on the board while the positions move through them.
    struct ShuffleLoopInfo {
        int LoopLength = 0;
        Engine::Handle<Shuffle> Head;
        Positions DesignerDefinedStartLocations;
    };

    static void Describe(Engine::Fields<ShuffleGroup>& fields);

    /// The positions in the order in which a walk from `startHere` meets them, each once.
    static Positions VisitConnectedShuffles(Engine::Handle<Shuffle> startHere,
                                            ShuffleDirection direction = ShuffleDirection::Forward,
                                            TeleporterTransitPolicy policy = TeleporterTransitPolicy::UseTeleporter);

    void BeginShuffle();
    /// The cells stand on their new positions.
    void EndShuffle();
    /// The event finishes when the change has been shown.
    IBoardEvent* SetShuffleDirection(ShuffleDirection newDirection);

    /// The board's default look, unless the level chooses one.
    ShuffleVisualization* Visualization = nullptr;
    int MovementLayer = 0;

    // Collected at the first run, for others to read.
    Positions Shuffles;
    View::ViewCells ViewCells;
    std::vector<ShuffleLoopInfo> ShuffleLoopInfos;

private:
    void OnFirstRun() override;
    void OnDestroy() override;

    void CollectShuffles();
    void CollectLoops();
    void ReanchorLandmarks(ShuffleLoopInfo& loop) const;
    void ReanchorTeleports(const ShuffleLoopInfo& loop) const;
    Engine::Routine DrawNextFrame();

    Engine::Handle<CellBorder> border;
    ShuffleDirection lastDirectionNotified = ShuffleDirection::Forward;
};

} // namespace Tessarine::View

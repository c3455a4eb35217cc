/*
 * Gives the board actions that show nothing but run in a real scheduler, so that its rules can be
 * played without a view. The public fields are the test's end of it: MaxFrames, HoldFlights and
 * OnNewPiece steer what follows, while Flight, FlightAction and Recorded are read back afterwards.
 * The private templates give the many overrides a common way to build, reserve and show. The
 * shadow view is shared with the actions, which ask it about their pieces before they start.
 */
#pragma once

#include "board/model/recording/IViewActionFactory.h"
#include "board/model/scheduling/ActionScheduler.h"
#include "engine/util/Random.h"
#include "support/board/StandInActions.h"

#include <string_view>
#include <vector>

namespace Testing {

using namespace Tessarine;

/// Records actions that show nothing with a real scheduler. Each reserves what its real counterpart does.
class StandInActionFactory final : public IViewActionFactory {
public:
    // The four arguments are kept as references and not owned, so they have to outlive the
    // factory. The actions hold on to the shadow view as well.
    StandInActionFactory(ActionScheduler& scheduler, ShadowView& shadow, Model::IPieceSpawner& spawner,
                         Model::IRandoms& randoms);

    /// Each action lasts a random number of frames up to this; with 0 all finish at once.
    int MaxFrames = 0;

    /// While set, a super boost's animal hovers at its start until the test moves it on through `Flight`.
    bool HoldFlights = false;

    /// Told of every piece that is dealt, spawned or placed.
    std::function<void(ModelPiece*)> OnNewPiece;

    /// The latest super boost.
    SuperBoostFlight Flight;
    // Null at first, so a test has to look before it uses this. The pointer does not keep the
    // action alive.
    ScheduledAction* FlightAction = nullptr;

    /// The kinds of the actions recorded so far, fences apart. Kept while the shadow view is enabled.
    std::vector<std::string_view> Recorded;

    const Model::ISpawnablePiece* GenerateRandomSpawn() override;
    IFenceAction* CreateFenceAction(IBoardEvent*) override;
    IBoardEvent* CreateTimerEvent(IBoardEvent*, float) override;
    IViewAction* GetBoardAction(IBoardEvent*, const std::vector<IViewActionSource*>&, GetBoardStartDelegate) override;
    // IFallAction lets the caller add stops after this returns. StandInFall joins a cell's queue
    // when RouteTo names it, not when the piece gets there, so the order of the calls is the order
    // of the route.
    IFallAction* CreateFallAction(IBoardEvent*, const Model::FallParameters&) override;
    IViewAction* CreateFillPieceAction(IBoardEvent*, const Model::ISpawnablePiece*, ModelPiece*, ModelCell*) override;
    ISpawnAction* CreateSpawnPieceAction(IBoardEvent*, const Model::ISpawnablePiece*, ModelPiece*, ModelCell*,
                                         int) override;
    IViewAction* CreateSwapAction(IBoardEvent*, ModelCell*, ModelCell*, ModelPiece*, ModelPiece*, bool,
                                  const IEffectPrefab*, const IEffectPrefab*) override;
    IViewAction* CreateReparentAction(IBoardEvent*, const PieceMoveMap&) override;
    IViewAction* CreateScrambleAction(IBoardEvent*, const CellList&, bool, const IEffectPrefab*, ModelCell*) override;
    IViewAction* CreateUpdatePieceDescriptorsAction(IBoardEvent*, ModelPiece*, const DescriptorList&,
                                                    const DescriptorSet&, const IEffectPrefab*, bool) override;
    // A damage action has a second event besides its end. The SplosionTrigger of StandInDamage is
    // its start, so what waits for that trigger can go ahead while the action still runs.
    IDamageAction* CreateDeleteGroupAction(IBoardEvent*, const CellList&, const PieceList&, int,
                                           const IEffectPrefab*) override;
    IDamageAction* CreateCombineGroupAction(IBoardEvent*, const CellList&, const PieceList&, ModelCell*) override;
    IDamageAction* CreateGemDetonationAction(IBoardEvent*, const GemDetonation&, const PieceList&) override;
    IDamageAction* CreateSwapDetonationAction(IBoardEvent*, const Model::IAutoSwapMatch*, const PieceList&,
                                              const PieceList&, const PieceList&) override;
    IViewAction* CreateExplosionAction(IBoardEvent*, const CellList&, const IEffectPrefab*, float) override;
    IViewAction* FillFixtureAction(IBoardEvent*, const Model::ISpawnableFixture*, ModelFixture*, ModelCell*) override;
    IViewAction* CreateUpdateFixtureDescriptorsAction(IBoardEvent*, ModelFixture*, const DescriptorSet&,
                                                      const IEffectPrefab*) override;
    IViewAction* CreateDamageFixturesAction(IBoardEvent*, const FixtureList&, const FixtureList&) override;
    IViewAction* CreateLightRocketAction(IBoardEvent*, ModelFixture*, ModelCell*, const PieceList&, const PieceList&,
                                         const FixtureList&) override;
    // StandInShot keeps a reference to its records and pulls their triggers one update at a time,
    // so the list must stay alive and unchanged until the shot has finished.
    IViewAction* CreateFireCannonAction(IBoardEvent*, ModelCell*, ModelFixture*, ModelPiece*,
                                        const std::vector<CannonRecord>*, const IEffectPrefab*) override;
    IViewAction* SetAccordionState(IBoardEvent*, ModelFixture*, bool) override;
    IViewAction* CreateButtercupCapturePieceAction(IBoardEvent*, ModelCell*, CaptureDirection) override;
    IViewAction* CreateCloseButtercupAction(IBoardEvent*, ModelCell*) override;
    IViewAction* CreateCellsAction(IBoardEvent*, const std::vector<CellAndPosition>&, ModelCell*) override;
    IViewAction* DestroyCellsAction(IBoardEvent*, const std::vector<CellAndPieceAndFixture>&, ModelCell*) override;
    IViewAction* SwapCellsAction(IBoardEvent*, const CellMoveMap&) override;
    IViewAction* CreateShuffleAction(IBoardEvent*, const std::vector<Model::ShuffleNodeCollection*>&) override;
    IViewAction* CreateReverseShuffleDirectionAction(IBoardEvent*, Model::ShuffleNodeCollection*) override;
    IViewAction* CreateAnchorGroupAction(IBoardEvent*, const Model::AnchorGroupParameters&) override;
    IViewAction* CreateTimeMachineAction(IBoardEvent*, const IEffectPrefab*, const CellList&) override;
    IViewAction* CreateButterflyMagnetAction(IBoardEvent*, float) override;
    IViewAction* CreateApplyEffectAction(IBoardEvent*, ModelCell*, const IEffectPrefab*, ChainEvent*, float) override;
    IViewAction* CreateBlazingSteedAction(IBoardEvent*, SuperBoostFlight) override;
    IViewAction* CreateStarwhalAction(IBoardEvent*, SuperBoostFlight) override;
    IViewAction* CreateRainDeerAction(IBoardEvent*, SuperBoostFlight) override;
    IViewAction* CreateWildBullAction(IBoardEvent*, SuperBoostFlight) override;
    IViewAction* CreatePhoenixAction(IBoardEvent*, SuperBoostFlight) override;

private:
    // The action type cannot be deduced from the arguments, so callers name it. The kind is a
    // view, and both StandInReport and Recorded keep such views, so its text must outlive them; a
    // string literal does.
    template <typename Action, typename... Args>
    Action* Make(std::string_view kind, IBoardEvent* fence, Args&&... args);

    // Without a named type this builds a StandInAction with the plain IViewAction interface.
    // Arguments come by value here, so a list passed in is copied, whereas Make takes references.
    template <typename Action = StandInAction<>, typename... Args>
    Action* Record(std::string_view kind, IBoardEvent* fence, Args... args);

    // Hands back the type it was given, so that a StandInSpawn, say, can still be returned as an
    // ISpawnAction.
    template <typename Action>
    Action* ShowPiece(Action* action, ModelPiece* piece, ModelCell* reserved, ModelCell* shownIn);

    template <typename Action>
    Action* RemovePieces(Action* action, const PieceList& pieces);

    static IViewAction* HoldContents(StandInAction<>* action, const CellList& cells);
    IViewAction* Fly(std::string_view kind, IBoardEvent* fence, SuperBoostFlight flight);

    ActionScheduler& scheduler;
    ShadowView& shadow;
    Model::IPieceSpawner& spawner;
    Model::IRandoms& randoms;
    // A generator of its own with a fixed start, apart from the randoms of the board: a test gets
    // the same lengths on every run, and drawing them does not shift the pieces that the board
    // draws.
    Engine::RandomGenerator durations{1};
};

} // namespace Testing

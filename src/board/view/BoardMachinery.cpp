/*
 * Gathers what a level needs from the board, the scene's properties and the shared resources, and
 * wires it into a model and a game. The initializers run in the order of the members' declaration,
 * so the model can be handed references to the parts declared before it. The game and its proxy
 * need each other, and the body of the constructor closes that circle.
 */
#include "board/view/BoardMachinery.h"

#include "app/App.h"
#include "board/model/damage/AutoMatchList.h"
#include "board/model/matching/MatchScoreList.h"
#include "board/model/spawning/SpawnInjectorSequence.h"
#include "board/view/BoardProperties.h"
#include "board/view/ViewBoard.h"
#include "engine/assets/Resources.h"

namespace Tessarine::View {

namespace {

// The result is kept as a reference, so the list chosen here must outlive the machinery.
const Model::ISwapEvaluator& SwapEvaluatorOf(const ViewBoard& board)
{
    using Model::AutoMatchList;
    return board.AutoMatchList ? *board.AutoMatchList
                               : Engine::Resources::Get<AutoMatchList>(AutoMatchList::ResourceFile);
}

// Without a level the game starts with no goals and no limits. The returned object is built
// straight into the member, so its address is final from the start.
Model::ModelGame CreateGame(ViewBoard& board, GameStateProxy& proxy, Model::ModelBoard& model)
{
    const LevelDescription* level = board.TheLevelDescription;
    const BoardProperties& properties = *BoardProperties::Instance();
    return Model::ModelGame(proxy, level, model, board, level ? level->Goals : std::vector<GoalItem>(),
                            level ? level->Limits : std::vector<LimitItem>(), board.NoScrambleList(),
                            properties.ScoreBumpForMovesRemaining, properties.ScoreBumpForSecondsRemaining);
}

} // namespace

// The board must already have its spawn sequencer, which is dereferenced here, and the scene's
// properties must exist.
BoardMachinery::BoardMachinery(ViewBoard& board)
    : Host(board), ActionFactory(board, *board.SpawnSequencerUsed), BlingActionFactory(board),
      EffectFactory(BoardProperties::IsHighDetail()), SwapEvaluator(SwapEvaluatorOf(board)),
      MoveChooser(BoardProperties::Instance()->HintPicker),
      Board({
          .Memory = board.Arena(),
          .Host = Host,
          .ActionFactory = ActionFactory,
          .BlingActionFactory = BlingActionFactory,
          .SwapEvaluator = SwapEvaluator,
          .MatchScorer = Engine::Resources::Get<Model::MatchScoreList>(Model::MatchScoreList::ResourceFile),
          .MatchMaker = TheMatchMaker,
          .MatchCheckerFactory = MatchCheckers,
          .EffectFactory = EffectFactory,
          .SpawnSequencer = *board.SpawnSequencerUsed,
          .SpawnInjector = board.InjectorSequencer,
          .MoveFinder = MoveFinder,
          .Randoms = board.Randoms(),
          .LuckModel = board,
          .MoveChooser = MoveChooser,
      }),
      Proxy(App::GameState(), board.TheLevelDescription), Game(CreateGame(board, Proxy, Board))
{
    // Possible only now that the game is built. Since the proxy keeps this address, the machinery
    // has to stay where it was made.
    Proxy.SetGame(&Game);
}

} // namespace Tessarine::View

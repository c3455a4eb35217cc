/*
 * Keeps the parts of a running level together as plain members that refer to one another. Their
 * order is therefore a rule: they are built from top to bottom and destroyed from bottom to top,
 * so a part must stand below everything it uses. Moving one above its source would hand it an
 * object that does not exist yet.
 */
#pragma once

#include "board/animation/ViewActionFactory.h"
#include "board/elements/hurrah/LastHurrah.h"
#include "board/model/ModelBoard.h"
#include "board/model/game/ModelGame.h"
#include "board/model/matching/MatchMaker.h"
#include "board/model/moves/MoveChooser.h"
#include "board/model/moves/MoveFinder.h"
#include "board/model/moves/MoveScorer.h"
#include "board/transitions/CommandFactory.h"
#include "board/transitions/TransitionFactory.h"
#include "board/view/BoardHost.h"
#include "board/view/GameStateProxy.h"
#include "board/view/effects/ViewEffectFactory.h"
#include "board/view/feedback/ViewBlingActionFactory.h"

namespace Tessarine::View {

/// The model and the game of one level with all that they work with, each built on those above it.
struct BoardMachinery {
    explicit BoardMachinery(ViewBoard& board);

    BoardHost Host;
    ViewActionFactory ActionFactory;
    ViewBlingActionFactory BlingActionFactory;
    ViewEffectFactory EffectFactory;
    // Not owned: either the board's own list or the shared resource.
    const Model::ISwapEvaluator& SwapEvaluator;
    Model::MatchCheckerFactory MatchCheckers;
    Model::MatchMaker TheMatchMaker{MatchCheckers};
    Model::MoveScorer MoveScorer{TheMatchMaker, SwapEvaluator};
    Model::MoveFinder MoveFinder{MoveScorer};
    Model::MoveChooser MoveChooser;
    Model::ModelBoard Board;
    Model::TransitionFactory TransitionFactory{Board};
    Model::CommandFactory CommandFactory{Board, Host};
    // Stands before the game, which takes it when built, and learns of the game afterwards.
    GameStateProxy Proxy;
    Model::ModelGame Game;
    // Being last, it is destroyed first, while the game and the board it refers to still exist.
    LastHurrah::Listener LastHurrahListener{Game, Board};
};

} // namespace Tessarine::View

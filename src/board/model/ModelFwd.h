#pragma once

#include <span>
#include <vector>

// The vocabulary of the board model, for headers that only pass its objects around.

namespace Tessarine {

class ChainEvent;
class CounterDescription;
class Descriptor;
class DescriptorList;
class DescriptorSet;
class GoalDescription;
class IBoardEvent;
class IEffectFactory;
class IEffectPrefab;
class IFenceAction;
class ILuckValue;
class IViewAction;
class IViewActionFactory;
class IViewActionSource;
class IViewBlingActionFactory;
class LevelDescription;
class LimitDescription;
class LossDescription;
class TriggerEvent;

} // namespace Tessarine

namespace Tessarine::Model {

class Arena;
class CascadeContext;
class CloudNodeAnchor;
class CloudNodeCollection;
class IAutoSwapMatch;
class IBoardHost;
class ICellCollection;
class ICommand;
class ICommandFactory;
class IDamagePattern;
class IDamagePostProcessor;
class IMatchCheckerFactory;
class IMatchMaker;
class IMatchScorer;
class IModelBoard;
class IModelGame;
class IModelTransition;
class IMoveChooser;
class IMoveFinder;
class IPieceSpawner;
class IPossibleMove;
class IRandoms;
class ISequencer;
class ISpawnableFixture;
class ISpawnablePiece;
class ISwapEvaluator;
class ITransitionFactory;
class ModelBoard;
class ModelCell;
class ModelFixture;
class ModelGame;
class ModelPiece;
class ModelPiecePlacer;
class PieceDefinition;
class PossibleMove;
class ShuffleNodeCollection;
struct BoardMatch;

inline namespace GameElementParameters {
struct AnchorGroupParameters;
struct FallParameters;
struct StarwhalParameters;
} // namespace GameElementParameters

using CellList = std::vector<ModelCell*>;
using CellSpan = std::span<ModelCell* const>;
using PieceList = std::vector<ModelPiece*>;
using FixtureList = std::vector<ModelFixture*>;
using CommandList = std::vector<ICommand*>;
using TransitionList = std::vector<IModelTransition*>;
using DescriptorArray = std::vector<const Descriptor*>;

/// How far a cell has come on its way to gold.
enum class AlchemyStateDescription { Disabled, Clear, Lead, Gold };

/// How points are shown: not at all, where the match was, or flying up to the score.
enum class ScoreStyle { None, Match, Bonus };

} // namespace Tessarine::Model

#pragma once

#include <vector>

// The names of the board model, for headers that only pass its objects along.

namespace Tessarine {

class Descriptor;
class DescriptorList;
class DescriptorSet;
class GoalDescription;
class LevelDescription;
class LimitDescription;
class LossDescription;

class ChainEvent;
class IBoardEvent;
class IEffectFactory;
class IEffectPrefab;
class IViewAction;
class IViewActionFactory;
class IViewActionSource;
class IViewBlingActionFactory;
class TriggerEvent;

} // namespace Tessarine

namespace Tessarine::Model {

class Arena;
class CloudNodeAnchor;
class CloudNodeCollection;
class IAutoSwapMatch;
class ICommand;
class ICommandFactory;
class IModelTransition;
class IPossibleMove;
class IRandoms;
class ISpawnableFixture;
class ISpawnablePiece;
class ITransitionFactory;
class ModelBoard;
class ModelCell;
class ModelFixture;
class ModelGame;
class ModelPiece;
class ShuffleNodeCollection;

namespace GameElementParameters {
struct AnchorGroupParameters;
struct FallParameters;
struct StarwhalParameters;
} // namespace GameElementParameters

using CellList = std::vector<ModelCell*>;
using PieceList = std::vector<ModelPiece*>;
using FixtureList = std::vector<ModelFixture*>;
using TransitionList = std::vector<IModelTransition*>;

} // namespace Tessarine::Model

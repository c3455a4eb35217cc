#pragma once

#include "board/model/ModelFwd.h"
#include "board/model/scheduling/IViewAction.h"

#include <functional>

namespace Tessarine::Model {

/// One step of the game: changes the model at once and records the view work that will show it. As a board event it
/// mirrors its output fence.
class IModelTransition : public IBoardEvent {
public:
    /// Called once.
    virtual void Apply() = 0;

    /// Finishes when the transition's visible work has.
    virtual IViewAction* OutputFence() = 0;
};

/// A transition that destroys pieces.
class IDamageTransition : public IModelTransition {
public:
    /// The moment at which the damage starts to show.
    virtual IBoardEvent* DamageInitiated() = 0;

    /// An effect is seen before the damage, such as the swing of a hammer.
    virtual bool HasWindUp() const { return false; }
};

/// The shot of a cannon or slingshot.
class ICannonTransition : public IModelTransition {
public:
    /// Where the fired piece ended; null when there was none.
    virtual ModelCell* Destination() const = 0;

    /// False when the piece landed in another cannon.
    virtual bool DestinationIsFinal() const = 0;
};

/// `successful`: the pieces stay swapped. `why` finishes when the swap has been shown.
using OnSwapResultDelegate =
    std::function<void(bool successful, bool moveConsumed, ModelCell* a, ModelCell* b, IBoardEvent* why)>;

/// Upgrades a piece, and answers whether that changed anything.
using ModifyPieceDelegate = std::function<bool(ModelPiece* piece, IModelBoard& board, IBoardEvent* why)>;

/// How a swap is to be made.
struct SwapOptions {
    /// Swap back unless the swap makes a match or sets off a combination.
    bool RejectIfNoMatch = false;
    OnSwapResultDelegate OnSwapResult = nullptr;
    bool InvisibleSwap = false;
    /// The swap runs ahead of the cascade, so a combination has to queue up again behind it.
    bool Immediate = false;
    const IEffectPrefab* PieceAEffect = nullptr;
    const IEffectPrefab* PieceBEffect = nullptr;
};

/// How a scramble is to be made.
struct ScrambleOptions {
    /// Pieces with any of these stay where they are.
    std::vector<const Descriptor*> NoScrambleDescriptors;
    bool PlayerInvoked = false;
    const IEffectPrefab* EffectPrefab = nullptr;
    /// The chosen cell of a micro scramble.
    ModelCell* CenterCell = nullptr;
};

} // namespace Tessarine::Model

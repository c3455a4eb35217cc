#pragma once

#include "board/model/BombModelSequencer.h"
#include "board/model/CellOccupant.h"
#include "content/descriptors/DescriptorList.h"

#include <memory>

namespace Tessarine::Model {

/// A gem, a special gem, a butterfly, a bomb: anything that falls, swaps and matches.
class ModelPiece final : public CellOccupant {
public:
    ModelPiece(const DescriptorArray& matchDescriptors, const DescriptorArray& descriptors,
               std::unique_ptr<IModelSequencer> sequencer, const ISpawnableFixture* replacementFixture,
               const IDamagePattern* damagePattern, const IEffectPrefab* detonationEffectPrefab);
    explicit ModelPiece(const ISpawnablePiece& spawnable);

    /// Called once, after the piece is attached to its first cell.
    void Init(IModelBoard& board, IBoardEvent* why, int initialMoveStamp);
    /// Switches on the rules that the piece needs and reports its descriptors as changed.
    void InjectFeatures(IModelBoard& board, IBoardEvent* why);

    /// The first match descriptor, or null.
    const Descriptor* Color() const;
    bool MatchesPiece(const ModelPiece& other) const { return MatchDescriptors.Intersects(other.MatchDescriptors); }
    static bool MatchesPiece(const DescriptorList& colors, const DescriptorArray& otherColors);
    /// Whether swapping the two sets off a cube, with no match needed.
    bool SwapResultsInAutoMatch(const ModelPiece* other) const;

    /// A hypercube or a dark cube: it has no colour, and acts on that of another piece.
    bool IsCube() const { return IsHyperCube || IsDarkCube; }
    bool IsDamageInitiator() const { return IsPowerGem; }
    /// The cells hit when this piece detonates at `location`. A cube hits the colour of `initiator`.
    CellList GetDamageReceivers(const ICellCollection& board, ModelCell* location, const ModelPiece* initiator) const;
    const IEffectPrefab* DetonationEffect(const IEffectFactory& effects) const;

    // Conversions in place. Those that answer a flag answer false when the piece already was what was asked for.
    void MakeBaseGem(IModelBoard& board, const Descriptor* color, IBoardEvent* why, bool addBaseGemDescriptor);
    bool MakeFlameGem(IModelBoard& board, IBoardEvent* why);
    bool MakeStarGem(IModelBoard& board, IBoardEvent* why);
    bool MakeHyperCube(IModelBoard& board, IBoardEvent* why);
    bool MakeDarkCube(IModelBoard& board, IBoardEvent* why);
    bool AppendDescriptors(IModelBoard& board, const Descriptor* appendedDescriptor, IBoardEvent* why);
    void ExplodeButterfly(IModelBoard& board, IBoardEvent* why);
    /// Lets damage reach a time bomb; does nothing to other pieces.
    void MakeBombBlowUpable();

    /// Counts a bomb down, at most once per move, and appends its detonation when it is due.
    void CreatePostMoveCommands(IModelBoard& board, ICommandFactory& commandFactory, CommandList& commands);
    /// Lets the post-move step run once more for the current move.
    void AdvanceTime() { --LastMoveStamp; }

    /// The piece's colours, the main one first.
    DescriptorList MatchDescriptors;

    // Cached from the descriptors.
    bool HasColor = false;
    bool TakesMatchDamage = false;
    bool TakesDetonationDamage = false;
    bool TakesMatchProximityDamage = false;
    bool TakesDetonationProximityDamage = false;
    bool IsSwappable = false;
    bool IsFlameGem = false;
    bool IsStarGem = false;
    bool IsHyperCube = false;
    bool IsButterfly = false;
    bool IsDarkCube = false;
    bool IsGoal = false;
    bool IsDaBomb = false;
    bool IsRaindeer = false;
    bool IsDiagonalDetonator = false;
    bool IsPromotionGem = false;
    bool IsPowerGem = false;

    /// Set while a slingshot's shot is under way: no butterfly climbs into this piece's cell.
    bool ButterflyLock = false;
    /// The move in which the piece appeared or last ran its post-move step.
    int LastMoveStamp = 0;
    std::unique_ptr<IModelSequencer> Sequencer;
    /// Left behind in the cell when the piece is destroyed.
    const ISpawnableFixture* ReplacementFixture = nullptr;
    /// For pieces that detonate without being one of the built-in special gems.
    const IDamagePattern* DetonationDamagePattern = nullptr;
    const IEffectPrefab* DetonationEffectPrefab = nullptr;

private:
    void CacheDescriptors();
    void Refresh(IModelBoard& board, IBoardEvent* why);
    bool MakeColoredPowerGem(IModelBoard& board, const Descriptor* kind, IBoardEvent* why);
    void BecomeCube(const ISpawnablePiece& cube, IBoardEvent* why);
    void ReplaceBehavior(const DescriptorSet& behavior, IBoardEvent* why);
    void ReportDestroyed(const DescriptorSet& descriptors, IBoardEvent* why);
    void DropTemplateExtras();
};

} // namespace Tessarine::Model

#pragma once

#include "board/model/Collections.h"
#include "board/model/damage/IDamagePattern.h"
#include "board/model/matching/BoardMatch.h"

namespace Tessarine::Model {

/// Works out what a special swap and a list of matches destroy, make, set off and damage. It changes nothing
/// itself: it answers transitions, which the caller applies in order. One computer serves one resolution.
class DamageComputer {
public:
    DamageComputer(IModelBoard& board, ITransitionFactory& transitionFactory, const IEffectFactory& effectFactory,
                   IBoardEvent* inputGate, IAutoSwapMatch* swapMatch, MatchList matches, int cascadeNumber,
                   IDamagePostProcessor* postProcessor);
    /// For `DetonateAt`.
    DamageComputer(IModelBoard& board, ITransitionFactory& transitionFactory, const IEffectFactory& effectFactory,
                   IBoardEvent* inputGate, IDamagePostProcessor* postProcessor);

    /// Cells that count as dealt with before the resolution starts.
    void PreResolve(CellSpan cells);
    /// Spares the pieces that the special swap promotes. `ResolveDamage` makes the promotions themselves.
    void ResolveAutoMatchDescriptorPromotions();
    /// The special swap's transitions, then the matches', the detonations' and the splash on fixtures.
    [[nodiscard]] TransitionList ResolveDamage();
    /// Detonates pieces that are no longer on the board, all at one cell.
    [[nodiscard]] TransitionList DetonateAt(IBoardEvent* theCause, ModelCell* location, const PieceList& pieces,
                                            ModelCell* keystone);
    /// The cells that the resolution has dealt with.
    const CellList& ResolvedCells() const { return resolvedSet.Items(); }

private:
    /// For each damaged cell, the pieces on whose behalf it is damaged. Fixtures with an affinity ask it.
    class KeystoneMap {
    public:
        /// Ignores a null piece.
        void Add(CellSpan cells, const ModelPiece* piece);
        /// Whether the cell has a fixture that accepts damage from one of its pieces.
        bool DamageFixture(const ModelCell& cell) const;

    private:
        std::vector<std::pair<const ModelCell*, const ModelPiece*>> entries;
    };

    /// The splash of one match, or of the special swap, on the fixtures in and around it.
    struct SplatterRecord {
        IBoardEvent* TheCause = nullptr;
        CellList MatchedCells{};
        /// Fixtures that this match's own detonations have hit already.
        CellSet ResolvedCells{};
    };

    /// A detonation that waits its turn.
    struct DetonationRecord {
        IBoardEvent* TheCause = nullptr;
        ModelCell* Location = nullptr;
        ModelPiece* Detonator = nullptr;
        const ModelPiece* Initiator = nullptr;
        bool DestroyDetonator = true;
        SplatterRecord* Splatter = nullptr;
        const IEffectPrefab* CauseEffect = nullptr;
    };

    /// What one detonation reaches.
    struct Blast {
        CellList Receivers{};
        CellList Deleted{};
        PieceList Children{};
        /// What the children wait for; null without children.
        ChainEvent* ChildCause = nullptr;
    };

    using FixtureFlag = bool ModelFixture::*;

    void ResolveAutoMatch(TransitionList& transitions);
    PieceList AutoMatchChildren(const CellList& detonators) const;
    void PromoteAutoMatchPieces(IBoardEvent* cause, TransitionList& transitions);
    void TriggerAutoMatchDetonations(const CellList& detonators, SplatterRecord& splatter);
    void DamageAutoMatchFixtures(const CellList& cells, SplatterRecord& splatter, TransitionList& transitions);

    void TriggerDetonations(const BoardMatch& match);

    void ResolveDetonations(TransitionList& transitions);
    void Detonate(DetonationRecord record, int sequenceNumber, TransitionList& transitions);
    Blast SpreadBlast(const DetonationRecord& record);
    IDamageTransition* DetonationTransition(const DetonationRecord& record, Blast& blast, int sequenceNumber);

    void ResolveMatches(TransitionList& transitions);
    IBoardEvent* ResolveMatch(const BoardMatch& match, const CellList& cells, int score, TransitionList& transitions);
    IBoardEvent* ResolveHammer(const BoardMatch& match, const CellList& cells, int score, TransitionList& transitions);
    void ReportAsDetonation(IBoardEvent* shown, const CellList& cells);

    void ResolveFixtureDamage(const SplatterRecord& splatter, TransitionList& transitions);
    void DamageFixtures(IBoardEvent* cause, const CellList& cells, TransitionList& transitions);
    static void CollectFixtures(CellSpan cells, FixtureFlag takesDamage, const KeystoneMap& keystones, CellSet& hit);
    static void CollectFixturesAround(CellSpan cells, FixtureFlag takesDamage, const KeystoneMap& keystones,
                                      CellSet& hit);

    IModelBoard& board;
    ITransitionFactory& transitionFactory;
    const IEffectFactory& effectFactory;
    IBoardEvent* inputGate;
    IAutoSwapMatch* autoSwapMatch;
    MatchList matches;
    int cascadeNumber;
    IDamagePostProcessor* postProcessor;
    CellSet preResolvedSet;
    std::vector<DescriptorUpdate> descriptorUpdates;

    CellSet resolvedSet;
    CellSet detonationDamagedCells;
    std::vector<DetonationRecord> detonations;
    /// Reserved up front: detonation records point into it.
    std::vector<SplatterRecord> splatters;
    /// For each match, the event that its detonations and its splash wait for.
    std::vector<ChainEvent*> matchEvents;
    KeystoneMap matchKeystones;
    KeystoneMap detonationKeystones;
};

} // namespace Tessarine::Model

/*
 * Works out what a special swap, a set of matches or a lone detonation destroys, and turns it into
 * transitions in play order. ResolveDamage handles the swap, queues the power gems of the matches,
 * runs the queue, clears the matches and last hurts the fixtures that the matches touch;
 * DetonateAt only runs the queue. The steps share resolvedSet, where the first to claim a cell
 * keeps later blasts from destroying its piece again. The queue is not emptied after a run, so use
 * one computer per resolution.
 */
#include "board/model/damage/DamageComputer.h"

#include "board/model/Arena.h"
#include "board/model/GameUtils.h"
#include "board/model/IModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/model/commands/ITransitionFactory.h"
#include "board/model/damage/IDamagePostProcessor.h"
#include "board/model/damage/ISwapEvaluator.h"
#include "board/model/matching/IMatchScorer.h"
#include "board/model/recording/IEffectFactory.h"

#include <functional>

namespace Tessarine::Model {
namespace {

using Type = BoardMatch::Type;

/// The special gem that a shape leaves at its keystone.
struct Promotion {
    bool (ModelPiece::*make)(IModelBoard&, IBoardEvent*);
    const IEffectPrefab* (IEffectFactory::*creationEffect)() const;
};

// Both TriggerDetonations, to spare the keystone, and ResolveMatch, to build the gem there, go by
// this, so a shape added here changes both.
std::optional<Promotion> PromotionFor(Type type)
{
    switch (type) {
    case Type::Match4Horizontal:
    case Type::Match4Vertical:
        return Promotion{&ModelPiece::MakeFlameGem, &IEffectFactory::GetFlameGemCreationEffectPrefab};
    case Type::MatchDouble:
        return Promotion{&ModelPiece::MakeStarGem, &IEffectFactory::GetStarGemCreationEffectPrefab};
    case Type::Match5:
        return Promotion{&ModelPiece::MakeHyperCube, &IEffectFactory::GetHyperCubeCreationEffectPrefab};
    case Type::Match6:
        return Promotion{&ModelPiece::MakeDarkCube, &IEffectFactory::GetDarkCubeCreationEffectPrefab};
    default:
        return std::nullopt;
    }
}

ModelPiece* PieceIn(const ModelCell* cell)
{
    return cell ? cell->Piece : nullptr;
}

CellList Without(CellList cells, const CellSet& excluded)
{
    std::erase_if(cells, [&](ModelCell* cell) { return excluded.Contains(cell); });
    return cells;
}

/// A cube hits in the name, and the colour, of the piece that set it off.
const ModelPiece* ActingPiece(const ModelPiece& detonator, const ModelPiece* initiator)
{
    return detonator.IsCube() ? initiator : &detonator;
}

} // namespace

void DamageComputer::KeystoneMap::Add(CellSpan cells, const ModelPiece* piece)
{
    if (!piece) {
        return;
    }
    for (const ModelCell* cell : cells) {
        entries.emplace_back(cell, piece);
    }
}

bool DamageComputer::KeystoneMap::DamageFixture(const ModelCell& cell) const
{
    if (!cell.Fixture) {
        return false;
    }
    const Descriptor* affinity = cell.Fixture->DamageAffinity;
    // A fixture without affinity breaks whatever hit it. Otherwise one fitting entry for its cell
    // is enough: a cell entered for a red and a blue piece lets through a red or a blue affinity.
    return !affinity || std::ranges::any_of(entries, [&](const auto& entry) {
        return entry.first == &cell && entry.second->HasDescriptor(affinity);
    });
}

DamageComputer::DamageComputer(IModelBoard& board, ITransitionFactory& transitionFactory,
                               const IEffectFactory& effectFactory, IBoardEvent* inputGate, IAutoSwapMatch* swapMatch,
                               MatchList matches, int cascadeNumber, IDamagePostProcessor* postProcessor)
    : board(board), transitionFactory(transitionFactory), effectFactory(effectFactory), inputGate(inputGate),
      autoSwapMatch(swapMatch), matches(std::move(matches)), cascadeNumber(cascadeNumber), postProcessor(postProcessor)
{
}

DamageComputer::DamageComputer(IModelBoard& board, ITransitionFactory& transitionFactory,
                               const IEffectFactory& effectFactory, IBoardEvent* inputGate,
                               IDamagePostProcessor* postProcessor)
    : DamageComputer(board, transitionFactory, effectFactory, inputGate, nullptr, {}, 0, postProcessor)
{
}

// A blast that reaches a cell named here neither destroys nor sets off its piece, yet can still
// hit its fixture. Call this after ResolveAutoMatchDescriptorPromotions, which empties the set.
void DamageComputer::PreResolve(CellSpan cells)
{
    preResolvedSet.AddRange(cells);
}

// Needs a swap match, and must run before ResolveDamage. The cells to be promoted count as
// resolved, so the swap does not destroy them and PromoteAutoMatchPieces changes them instead.
void DamageComputer::ResolveAutoMatchDescriptorPromotions()
{
    preResolvedSet.clear();
    descriptorUpdates = autoSwapMatch->DescriptorUpdates(board.CellCollection());
    for (const DescriptorUpdate& update : descriptorUpdates) {
        preResolvedSet.Add(update.Cell);
    }
}

TransitionList DamageComputer::ResolveDamage()
{
    if (postProcessor) {
        postProcessor->Begin();
    }
    resolvedSet = preResolvedSet;
    // Queue records point into splatters, so it must not reallocate while they are in use. It gets
    // at most one record for each match and one for the swap: three matches need room for four.
    splatters.reserve(matches.size() + 1);

    TransitionList transitions;
    if (autoSwapMatch) {
        ResolveAutoMatch(transitions);
    }
    // Every match claims its power gems before the first blast spreads, so a blast from one match
    // cannot queue a gem that another match sets off itself.
    for (const BoardMatch& match : matches) {
        TriggerDetonations(match);
    }

    // Detonations claim their cells before the matches do, but play after the matches that set them off.
    TransitionList blasts;
    ResolveDetonations(blasts);
    ResolveMatches(transitions);
    transitions.insert(transitions.end(), blasts.begin(), blasts.end());

    // Left to the end because the blasts note in ResolvedCells which fixtures they have hit, and
    // those are skipped here.
    for (const SplatterRecord& splatter : splatters) {
        ResolveFixtureDamage(splatter, transitions);
    }
    if (postProcessor) {
        postProcessor->End();
    }
    return transitions;
}

// The pieces go off at `location` but are not destroyed as detonators. `keystone` may be null; its
// piece is the initiator that lends a cube its colour. The post-processor hears of each blast, but
// Begin and End are not called here.
TransitionList DamageComputer::DetonateAt(IBoardEvent* theCause, ModelCell* location, const PieceList& pieces,
                                          ModelCell* keystone)
{
    resolvedSet = preResolvedSet;
    for (ModelPiece* piece : pieces) {
        detonations.push_back({.TheCause = theCause,
                               .Location = location,
                               .Detonator = piece,
                               .Initiator = PieceIn(keystone),
                               .DestroyDetonator = false});
    }
    // SpreadBlast enters the receivers before it adds the location to them, so the location needs
    // an entry of its own for a fixture there with an affinity.
    detonationKeystones.Add(std::array{location}, PieceIn(keystone));

    TransitionList transitions;
    ResolveDetonations(transitions);
    return transitions;
}

void DamageComputer::ResolveAutoMatch(TransitionList& transitions)
{
    const CellSet pair(std::array{autoSwapMatch->CellA(), autoSwapMatch->CellB()});
    const CellList cells = autoSwapMatch->FilterCells(board.CellCollection());
    const CellList destructible = CellsWhere(cells, &ModelCell::HasDetonationDestructablePiece);
    for (const ModelCell* cell : pair) {
        detonationKeystones.Add(destructible, cell->Piece);
    }

    // Cells awaiting promotion drop out here. Of the rest, power gems go off through the queue and
    // score there, while plain pieces go with the swap. With nine plain pieces outside the pair,
    // ScoreValue gets 9 + 2 = 11.
    const CellList hit = Without(destructible, preResolvedSet);
    const CellList detonators = CellsWhere(hit, &ModelCell::IsDamageInitiator);
    const CellList destroyed = Without(CellsWhere(hit, std::not_fn(&ModelCell::IsDamageInitiator)), pair);
    const CellList shielded = CellsWhere(cells, &ModelCell::HasDetonationInDestructablePiece);
    const int score = autoSwapMatch->ScoreValue(static_cast<int>(destroyed.size() + pair.size()));
    IDamageTransition* detonation = transitionFactory.SwapDetonationTransition(
        inputGate, autoSwapMatch, destroyed, shielded, score, AutoMatchChildren(detonators));
    transitions.push_back(detonation);

    IBoardEvent* cause = detonation->DamageInitiated();
    PromoteAutoMatchPieces(cause, transitions);
    SplatterRecord& splatter = splatters.emplace_back(SplatterRecord{cause, pair.Items()});
    // The pair goes off as the swap itself, so its gems are not queued as well.
    TriggerAutoMatchDetonations(Without(detonators, pair), splatter);
    detonationDamagedCells.AddRange(destroyed);
    if (autoSwapMatch->DealFixtureDamage()) {
        DamageAutoMatchFixtures(cells, splatter, transitions);
    }

    // Claims the whole reach, power gems included: those are queued already, and a blast must not
    // queue them again.
    resolvedSet.AddRange(cells);
    resolvedSet.AddRange(pair);
    // Matches resolved after the swap are fenced on its detonation instead of the original gate.
    inputGate = detonation;
    if (postProcessor) {
        postProcessor->DetonationProcessed(detonation, autoSwapMatch->CellA(), cells, destroyed);
    }
}

/// The pieces that the special swap reaches and does not simply destroy.
PieceList DamageComputer::AutoMatchChildren(const CellList& detonators) const
{
    PieceList children;
    for (const ModelCell* cell : detonators) {
        children.push_back(cell->Piece);
    }
    // Cells due for promotion were kept out of the detonators, so they are added here and none is
    // listed twice.
    for (const DescriptorUpdate& update : descriptorUpdates) {
        if (update.Cell->Piece) {
            children.push_back(update.Cell->Piece);
        }
    }
    return children;
}

void DamageComputer::PromoteAutoMatchPieces(IBoardEvent* cause, TransitionList& transitions)
{
    for (const DescriptorUpdate& update : descriptorUpdates) {
        transitions.push_back(transitionFactory.CombineIntoTransition(cause, {}, update.Cell, update.ModifyPieceMethod,
                                                                      update.EffectPrefab, 0));
    }
}

void DamageComputer::TriggerAutoMatchDetonations(const CellList& detonators, SplatterRecord& splatter)
{
    for (ModelCell* cell : detonators) {
        detonations.push_back({.TheCause = splatter.TheCause,
                               .Location = cell,
                               .Detonator = cell->Piece,
                               .Initiator = PieceIn(autoSwapMatch->Keystone()),
                               .Splatter = &splatter});
    }
}

void DamageComputer::DamageAutoMatchFixtures(const CellList& cells, SplatterRecord& splatter,
                                             TransitionList& transitions)
{
    const CellList& pair = splatter.MatchedCells;
    CellSet hit;
    CollectFixtures(cells, &ModelFixture::TakesDetonationDamage, detonationKeystones, hit);
    CollectFixtures(pair, &ModelFixture::TakesDetonationDamage, detonationKeystones, hit);
    if (std::ranges::any_of(pair, &ModelCell::ContainsHyperCube)) {
        CollectFixturesAround(cells, &ModelFixture::TakesDetonationProximityDamage, detonationKeystones, hit);
    }
    DamageFixtures(splatter.TheCause, hit.Items(), transitions);
    splatter.ResolvedCells.AddRange(hit);
}

void DamageComputer::TriggerDetonations(const BoardMatch& match)
{
    const CellList destructible = CellsWhere(match.Cells, &ModelCell::HasMatchDestructablePiece);
    matchKeystones.Add(destructible, PieceIn(match.Keystone));
    // The match has no transition yet, so its blasts wait on this event, which ResolveMatches
    // later chains to the real one. One is added for every match, even without power gems, because
    // ResolveMatches finds it by the match's index.
    ChainEvent* cause = matchEvents.emplace_back(board.GetArena().New<ChainEvent>());
    SplatterRecord& splatter = splatters.emplace_back(SplatterRecord{cause, match.Cells});

    // Power gems that go off but stay on the board: one that is about to be promoted, or those that the caller removes.
    CellList destroyed = CellsWhere(destructible, &ModelCell::IsDamageInitiator);
    CellList kept;
    const IEffectPrefab* causeEffect = nullptr;
    if (PromotionFor(match.MatchType)) {
        // The keystone becomes the new gem. If a Match4Horizontal has a flame gem there, that gem
        // goes off through `kept`, and the claim below leaves the cell out of what the match
        // clears.
        if (std::erase(destroyed, match.Keystone) > 0) {
            kept.push_back(match.Keystone);
        }
        resolvedSet.Add(match.Keystone);
    } else if (match.MatchType == Type::HammerBoost) {
        detonationDamagedCells.AddRange(destructible);
        causeEffect = effectFactory.GetHammerBoostEffectPrefab();
    } else if (match.MatchType == Type::DetonationOnly) {
        kept.swap(destroyed);
    }

    const auto enqueue = [&](const CellList& cells, bool destroy) {
        for (ModelCell* cell : cells) {
            detonations.push_back({cause, cell, cell->Piece, PieceIn(match.Keystone), destroy, &splatter, causeEffect});
            resolvedSet.Add(cell);
        }
    };
    enqueue(destroyed, true);
    enqueue(kept, false);
}

/// Breadth first: a detonation adds those that it sets off to the end of the queue.
void DamageComputer::ResolveDetonations(TransitionList& transitions)
{
    // An index, since Detonate appends while this runs. The loop ends because a blast queues only
    // cells that it is the first to claim, and the board has a finite number.
    for (std::size_t next = 0; next < detonations.size(); ++next) {
        Detonate(detonations[next], static_cast<int>(next), transitions);
    }
}

// Takes the record by value: SpreadBlast grows the queue, which may move the records in it.
// Fixtures are collected after the spread because that enters the keystones they are checked
// against.
void DamageComputer::Detonate(DetonationRecord record, int sequenceNumber, TransitionList& transitions)
{
    Blast blast = SpreadBlast(record);
    CellSet hit;
    CollectFixtures(blast.Receivers, &ModelFixture::TakesDetonationDamage, detonationKeystones, hit);
    if (record.Detonator->IsHyperCube) {
        CollectFixturesAround(blast.Receivers, &ModelFixture::TakesDetonationProximityDamage, detonationKeystones, hit);
    }

    IDamageTransition* detonation = DetonationTransition(record, blast, sequenceNumber);
    transitions.push_back(detonation);
    IBoardEvent* shown = detonation->DamageInitiated();
    // The children were queued before this transition existed; only now can their cause be tied to
    // the moment the blast shows.
    if (blast.ChildCause) {
        blast.ChildCause->ChainTo(shown);
    }
    DamageFixtures(shown, hit.Items(), transitions);
    // Set for blasts started by a match or the swap. Chained blasts have none, so a fixture they
    // hit can still be hit by the match.
    if (record.Splatter) {
        record.Splatter->ResolvedCells.AddRange(hit);
    }
    if (postProcessor) {
        postProcessor->DetonationProcessed(shown, record.Location, blast.Receivers, blast.Deleted);
    }
}

// Say a blast reaches six other cells, all with pieces it can destroy: two are claimed already,
// one holds a power gem and three are plain. Deleted gets three, Children one, and Receivers ends
// with seven, the location included.
DamageComputer::Blast DamageComputer::SpreadBlast(const DetonationRecord& record)
{
    Blast blast{record.Location->GetDamageReceivers(board.CellCollection(), record.Detonator, record.Initiator)};
    detonationKeystones.Add(blast.Receivers, ActingPiece(*record.Detonator, record.Initiator));

    for (ModelCell* receiver : blast.Receivers) {
        // Add comes first, so a cell is claimed even when it has no piece to destroy. One claimed
        // before is passed over but stays among the receivers, so its fixture can still be hit.
        if (!resolvedSet.Add(receiver) || !receiver->HasDetonationDestructablePiece()) {
            continue;
        }
        if (!receiver->IsDamageInitiator()) {
            blast.Deleted.push_back(receiver);
            continue;
        }
        if (!blast.ChildCause) {
            blast.ChildCause = board.GetArena().New<ChainEvent>();
        }
        detonations.push_back({blast.ChildCause, receiver, receiver->Piece, record.Detonator});
        blast.Children.push_back(receiver->Piece);
    }

    // Added after the loop, so it brings the detonator's own fixture into reach without being
    // judged as a victim or entered as a keystone.
    blast.Receivers.push_back(record.Location);
    detonationDamagedCells.AddRange(blast.Receivers);
    return blast;
}

IDamageTransition* DamageComputer::DetonationTransition(const DetonationRecord& record, Blast& blast,
                                                        int sequenceNumber)
{
    // Scored before the location can join Deleted below, so the detonator reaches the scorer as
    // itself and not as one more victim.
    const int score = board.GetMatchScorer().ScoreDetonation(*record.Detonator, blast.Deleted);
    const IEffectPrefab* effect = record.Detonator->DetonationEffect(effectFactory);
    if (!effect) {
        if (record.DestroyDetonator) {
            blast.Deleted.push_back(record.Location);
        }
        return transitionFactory.DeleteGroupTransition(record.TheCause, blast.Deleted, cascadeNumber, score,
                                                       record.CauseEffect);
    }

    const ModelPiece* acting = ActingPiece(*record.Detonator, record.Initiator);
    // The detonator is handed over only if it is to be destroyed; its cell is not added to Cells
    // here.
    GemDetonation detonation{.Center = record.Location,
                             .Detonator = record.DestroyDetonator ? record.Detonator : nullptr,
                             .Cells = blast.Deleted,
                             .EffectPrefab = effect,
                             .CausePrefab = record.CauseEffect,
                             .InitiatorColor = acting ? acting->Color() : nullptr,
                             .SequenceNumber = sequenceNumber,
                             .ChildDetonations = blast.Children};
    return transitionFactory.GemDetonationTransition(record.TheCause, std::move(detonation), score);
}

void DamageComputer::ResolveMatches(TransitionList& transitions)
{
    for (std::size_t index = 0; index < matches.size(); ++index) {
        const BoardMatch& match = matches[index];
        // The scorer takes all matches at once, so the sum goes to the last: three matches get 0,
        // 0 and the total.
        const bool carriesTheScore = index + 1 == matches.size();
        const int score =
            carriesTheScore ? board.GetMatchScorer().ScoreRegularMatches(matches, cascadeNumber, detonationDamagedCells)
                            : 0;
        const CellList cells = Without(CellsWhere(match.Cells, &ModelCell::HasMatchDestructablePiece), resolvedSet);

        IBoardEvent* shown = ResolveMatch(match, cells, score, transitions);
        // Where two matches share a cell, the earlier one clears it.
        resolvedSet.AddRange(match.Cells);
        matchEvents[index]->ChainTo(shown);
        if (postProcessor) {
            postProcessor->BoardMatchProcessed(shown, match, cells);
        }
    }
}

/// Answers the event at which the match's damage starts to show.
IBoardEvent* DamageComputer::ResolveMatch(const BoardMatch& match, const CellList& cells, int score,
                                          TransitionList& transitions)
{
    // Nothing is cleared, so there is no transition to wait for: the blasts follow the gate, or
    // the completed event if there is none.
    if (match.MatchType == Type::DetonationOnly) {
        return inputGate ? inputGate : CompletedEvent::TheEvent();
    }
    if (match.MatchType == Type::HammerBoost) {
        return ResolveHammer(match, cells, score, transitions);
    }

    IDamageTransition* transition = nullptr;
    if (const std::optional<Promotion> promotion = PromotionFor(match.MatchType)) {
        transition = transitionFactory.CombineIntoTransition(inputGate, cells, match.Keystone, promotion->make,
                                                             (effectFactory.*promotion->creationEffect)(), score);
    } else {
        transition = transitionFactory.DeleteGroupTransition(inputGate, cells, cascadeNumber, score, nullptr);
    }
    transitions.push_back(transition);
    if (match.MatchType == Type::WildBullBoost) {
        ReportAsDetonation(transition->DamageInitiated(), cells);
    }
    return transition->DamageInitiated();
}

IBoardEvent* DamageComputer::ResolveHammer(const BoardMatch& match, const CellList& cells, int score,
                                           TransitionList& transitions)
{
    // A hammer also breaks what no match can.
    const CellList hammered = cells.empty() ? Without(match.Cells, resolvedSet) : cells;
    // Made even when `hammered` is empty. For a hammer on a single power gem, TriggerDetonations
    // has claimed the cell, so nothing is left to delete, but the transition still bears the score
    // and its event starts the blast.
    IDamageTransition* deletion = transitionFactory.DeleteGroupTransition(inputGate, hammered, cascadeNumber, score,
                                                                          effectFactory.GetHammerBoostEffectPrefab());
    transitions.push_back(deletion);
    IBoardEvent* shown = deletion->DamageInitiated();

    // The splash sees to the fixtures that take match damage.
    const auto onlyBlastsHurt = [&](const ModelCell* cell) {
        // DamageFixture must come first: it is false where there is no fixture, which guards the
        // reads of Fixture after it.
        return matchKeystones.DamageFixture(*cell) && cell->Fixture->TakesDetonationDamage &&
               !cell->Fixture->TakesMatchDamage && !cell->Fixture->TakesMatchProximityDamage;
    };
    DamageFixtures(shown, CellsWhere(cells, onlyBlastsHurt), transitions);
    ReportAsDetonation(shown, hammered);
    return shown;
}

void DamageComputer::ReportAsDetonation(IBoardEvent* shown, const CellList& cells)
{
    // The first cell serves as the location, so an empty list has to stop here.
    if (postProcessor && !cells.empty()) {
        postProcessor->DetonationProcessed(shown, cells.front(), cells, cells);
    }
}

// Goes over all matched cells, also those that blasts have claimed. Only hits noted in this same
// splatter are skipped, so a fixture beside two matches can be hit by each.
void DamageComputer::ResolveFixtureDamage(const SplatterRecord& splatter, TransitionList& transitions)
{
    CellSet hit;
    CollectFixtures(splatter.MatchedCells, &ModelFixture::TakesMatchDamage, matchKeystones, hit);
    CollectFixturesAround(splatter.MatchedCells, &ModelFixture::TakesMatchProximityDamage, matchKeystones, hit);
    DamageFixtures(splatter.TheCause, Without(hit.Items(), splatter.ResolvedCells), transitions);
}

void DamageComputer::DamageFixtures(IBoardEvent* cause, const CellList& cells, TransitionList& transitions)
{
    if (!cells.empty()) {
        transitions.push_back(transitionFactory.DamageFixturesTransition(cause, cells));
    }
}

void DamageComputer::CollectFixtures(CellSpan cells, FixtureFlag takesDamage, const KeystoneMap& keystones,
                                     CellSet& hit)
{
    for (ModelCell* cell : cells) {
        // A null cell, such as a missing neighbour, is passed over. `hit` is a set, so a fixture
        // reached from two cells is listed once.
        if (cell && cell->Fixture && cell->Fixture->*takesDamage && keystones.DamageFixture(*cell)) {
            hit.Add(cell);
        }
    }
}

/// The cells themselves, then their four neighbours.
void DamageComputer::CollectFixturesAround(CellSpan cells, FixtureFlag takesDamage, const KeystoneMap& keystones,
                                           CellSet& hit)
{
    CollectFixtures(cells, takesDamage, keystones, hit);
    for (const ModelCell* cell : cells) {
        // The keystone test looks up the neighbour's own cell, so a fixture with an affinity is
        // hit from the side only if its cell has a fitting entry itself.
        CollectFixtures(std::array{cell->Up(), cell->Down(), cell->Left(), cell->Right()}, takesDamage, keystones, hit);
    }
}

} // namespace Tessarine::Model

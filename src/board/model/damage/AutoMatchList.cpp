/*
 * Decides whether two swapped pieces make a special swap, and wraps the one found in an object
 * that tells which cells it hits, what it changes and what it scores. Evaluate and Combines both
 * go through Find. OnLoaded has to run before them, for it fills leaders, and while that is empty
 * no pair combines. The match object keeps references to the description and the host, so both
 * must outlive it.
 */
#include "board/model/damage/AutoMatchList.h"

#include "board/model/Arena.h"
#include "board/model/EffectDefinition.h"
#include "board/model/IBoardHost.h"
#include "board/model/IModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/model/damage/DamagePattern.h"
#include "content/meta/AutoMatchDescription.h"
#include "engine/core/Log.h"

#include <utility>

namespace Tessarine::Model {
namespace {

// Tests one way round only. Find tries both, and the constructor below asks again to learn which
// cell holds the A piece.
bool Fits(const AutoMatchDescription& description, const ModelPiece& pieceA, const ModelPiece& pieceB)
{
    return pieceA.HasDescriptor(description.DescriptorA) && pieceB.HasDescriptor(description.DescriptorB);
}

} // namespace

class AutoMatchList::AutoSwapMatch final : public IAutoSwapMatch {
public:
    AutoSwapMatch(const AutoMatchDescription& description, ModelCell* swappedCell, ModelCell* swapPartner)
        : description(description), host(swappedCell->Board->Host()), highLOD(host.IsHighDetail()),
          swappedPiece(swappedCell->Piece), partnerPiece(swapPartner->Piece), cellA(swappedCell), cellB(swapPartner)
    {
        if (!Fits(description, *swappedPiece, *partnerPiece)) {
            std::swap(cellA, cellB);
        }
        // The pieces trade places before the blast, so the cells do too, and A stays the place
        // where the A piece goes off. Say the swapped piece in cell 1 has DescriptorB and its
        // partner in cell 2 has DescriptorA: the first test gives A = 2, B = 1, and this one A =
        // 1, B = 2.
        if (description.SwapBeforeDetonate) {
            std::swap(cellA, cellB);
        }
    }

    ModelPiece* SwappedPiece() const override { return swappedPiece; }
    ModelPiece* PartnerPiece() const override { return partnerPiece; }
    ModelCell* CellA() const override { return cellA; }
    ModelCell* CellB() const override { return cellB; }
    ModelCell* Keystone() const override { return description.SwapCellIsKeystone ? swappedPiece->Owner : cellB; }
    bool DealFixtureDamage() const override { return description.DealFixtureDamage(); }
    bool ShouldSwapBeforeDetonate() const override { return description.SwapBeforeDetonate; }

    CellList FilterCells(const ICellCollection& collection) const override
    {
        return DamagePattern::Unite(description.DamagePatterns, collection, Anchors());
    }

    std::vector<DescriptorUpdate> DescriptorUpdates(const ICellCollection& collection) const override
    {
        std::vector<DescriptorUpdate> updates;
        CellSet updated;
        for (const DamagePattern* pattern : description.DamagePatterns) {
            for (DescriptorUpdate& update : pattern->DescriptorUpdates(collection, Anchors())) {
                // Patterns may name the same cell. The first in the order of DamagePatterns keeps
                // it, so a cell gets one update at most.
                if (updated.Add(update.Cell)) {
                    updates.push_back(std::move(update));
                }
            }
        }
        return updates;
    }

    Effects EffectsSwappedPiece() const override
    {
        return ForDevice(description.EffectPrefabsSwappedPiece, description.EffectPrefabsSwappedPiece_Low);
    }

    Effects EffectsPartnerPiece() const override
    {
        return ForDevice(description.EffectPrefabsPartnerPiece, description.EffectPrefabsPartnerPiece_Low);
    }

    Effects EffectsCellA() const override
    {
        return ForDevice(description.EffectPrefabsPieceA, description.EffectPrefabsPieceA_Low);
    }

    Effects EffectsCellB() const override
    {
        return ForDevice(description.EffectPrefabsPieceB, description.EffectPrefabsPieceB_Low);
    }

    Effects EffectsSwapMiddle() const override
    {
        return ForDevice(description.EffectSwapMiddle, description.EffectSwapMiddle_Low);
    }

    // Raises the counters as well as working out the score, so call it once for a swap. With a
    // BaseScore of 500, 20 per gem and 11 affected cells it answers 500 + 11 * 20 = 720.
    int ScoreValue(int affectedCells) override
    {
        for (const CounterDescription* counter : description.CountersToIncrement) {
            host.IncrementCounter(counter);
        }
        return description.BaseScore + affectedCells * description.PerGemDestroyedScore;
    }

private:
    /// The swap cell is where the dragged piece is shown when it goes off.
    PatternAnchors Anchors() const
    {
        return {(description.SwapBeforeDetonate ? partnerPiece : swappedPiece)->Owner, cellA, cellB};
    }

    Effects ForDevice(const AutoMatchDescription::Effects& high, const AutoMatchDescription::Effects& low) const
    {
        const AutoMatchDescription::Effects& chosen = highLOD ? high : low;
        return {chosen.begin(), chosen.end()};
    }

    const AutoMatchDescription& description;
    IBoardHost& host;
    bool highLOD;
    ModelPiece* swappedPiece;
    ModelPiece* partnerPiece;
    ModelCell* cellA;
    ModelCell* cellB;
};

void AutoMatchList::Describe(Engine::Fields<AutoMatchList>& fields)
{
    fields.Add("PrioritizedList", &AutoMatchList::PrioritizedList);
}

void AutoMatchList::OnLoaded()
{
    for (const AutoMatchDescription* description : PrioritizedList) {
        if (description->DescriptorA && description->DescriptorB) {
            leaders.Add(description->DescriptorA);
        } else {
            Engine::Log::Error("{}: {} lacks a descriptor, and is left out", Name(), description->Name());
        }
    }
}

IAutoSwapMatch* AutoMatchList::Evaluate(ModelCell* swappedCell, ModelCell* swapPartner) const
{
    // The match object reads both pieces without a check, so an empty cell must end here.
    if (!swappedCell->Piece || !swapPartner->Piece) {
        return nullptr;
    }
    const AutoMatchDescription* description = Find(*swappedCell->Piece, *swapPartner->Piece);
    if (!description) {
        return nullptr;
    }
    return swappedCell->Board->GetArena().New<AutoSwapMatch>(*description, swappedCell, swapPartner);
}

bool AutoMatchList::Combines(const ModelPiece& swapped, const ModelPiece& partner) const
{
    return Find(swapped, partner) != nullptr;
}

const AutoMatchDescription* AutoMatchList::Find(const ModelPiece& swapped, const ModelPiece& partner) const
{
    // Nearly every pair is of two plain gems.
    if (!leaders.Intersects(swapped.BehaviorDescriptors) && !leaders.Intersects(partner.BehaviorDescriptors)) {
        // The test reads BehaviorDescriptors, so a DescriptorA must be among those of its piece
        // for the pair to get as far as the list.
        return nullptr;
    }
    for (const AutoMatchDescription* description : PrioritizedList) {
        // Both ways round are tried before the next entry, so a pair that fits the first entry
        // only in reverse and the second one straight gets the first.
        if (Fits(*description, swapped, partner) || Fits(*description, partner, swapped)) {
            return description;
        }
    }
    return nullptr;
}

} // namespace Tessarine::Model

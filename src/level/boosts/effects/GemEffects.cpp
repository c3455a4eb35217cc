/*
 * Carries out the boosts that break gems, mark them with a descriptor or change them at random.
 * IsEligible judges the picked cell and SuitsBoard the whole board, both before the boost is
 * spent; InvokeActive then runs a board command, and several boosts show their use effect only
 * when that command reports success. Two boosts reach further than the pick: marking a colour also
 * leaves entries in the model's drop list, and the mystery gem loads its odds from the server on
 * first use.
 */
#include "level/boosts/effects/GemEffects.h"

#include "board/model/ModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "content/descriptors/Descriptors.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "services/tunables/ServerSideTunablesManager.h"

namespace Tessarine::Boost {

using Model::ModelCell;
using Model::PowerUpRatio;
using View::ViewBoard;
using View::ViewCells;

namespace {

bool HasAccordion(const ModelCell& cell)
{
    return cell.Fixture && cell.Fixture->IsAccordion();
}

/// A halo does not spare a gem from the mystery, though it spares it from a scramble.
bool IsSparedFromMystery(const Model::ModelPiece& piece, const ViewBoard& board)
{
    // The crafting descriptor is left out before the comparison. A piece whose only entry on the
    // no-scramble list is that one can still be changed, while a piece with a second listed
    // behavior stays spared.
    DescriptorSet behavior = piece.BehaviorDescriptors;
    behavior.Remove(Descriptors::dCrafting());
    return behavior.Intersects(board.NoScrambleList());
}

void AppendToDrops(Model::ModelBoard& board, const Descriptor* color, const Descriptor* appended)
{
    // Removing the old entry first keeps one entry for each colour. If red is marked twice with
    // different descriptors, red gems that drop in later get only the second.
    std::erase_if(board.DropAppendDescriptors, [color](const auto& entry) { return entry.first == color; });
    board.DropAppendDescriptors.emplace_back(color, appended);
}

} // namespace

void HammerBoostEffect::Describe(Engine::Fields<HammerBoostEffect>& fields)
{
    fields.Base<BoostEffect>();
    fields.Add("Level", &HammerBoostEffect::Level);
}

void HammerBoostEffect::InvokeActive(ViewBoard& board, const ViewCells& cells)
{
    // Only the first pick is struck, even when Level asks for more cells.
    board.BoardHammerBoostCommand(cells.at(0));
}

bool HammerBoostEffect::IsEligible(const ModelCell& cell) const
{
    // The piece is tested first because the dark cube test reads it. An empty cell is therefore
    // refused.
    return cell.Piece && !cell.Piece->IsDarkCube && !HasAccordion(cell);
}

void MegaHammerBoostEffect::Describe(Engine::Fields<MegaHammerBoostEffect>& fields)
{
    fields.Base<BoostEffect>();
    fields.Add("Level", &MegaHammerBoostEffect::Level);
}

void MegaHammerBoostEffect::InvokeActive(ViewBoard& board, const ViewCells& cells)
{
    if (board.BoardMegaHammerBoostCommand(cells.at(0))) {
        ShowUseEffect(*cells[0]);
    }
}

void AppendDescriptorEffect::Describe(Engine::Fields<AppendDescriptorEffect>& fields)
{
    fields.Base<BoostEffect>();
    fields.Add("NewDescriptor", &AppendDescriptorEffect::NewDescriptor);
}

void AppendDescriptorEffect::InvokeActive(ViewBoard& board, const ViewCells& cells)
{
    if (board.BoardAppendDescriptorCommand(cells.at(0), NewDescriptor)) {
        ShowUseEffect(*cells[0]);
    }
}

bool AppendDescriptorEffect::IsEligible(const ModelCell& cell) const
{
    // The piece may be null, so it leads the chain of tests below. A piece that already has the
    // descriptor is refused, which keeps the boost from being spent for no change.
    const Model::ModelPiece* piece = cell.Piece;
    return piece && !piece->HasDescriptor(NewDescriptor) && !piece->IsHyperCube && !piece->IsDarkCube &&
           !piece->IsButterfly && !piece->IsDaBomb;
}

void AppendDescriptorToMatchesEffect::Describe(Engine::Fields<AppendDescriptorToMatchesEffect>& fields)
{
    fields.Base<BoostEffect>();
    fields.Add("NewDescriptor", &AppendDescriptorToMatchesEffect::NewDescriptor);
    fields.Add("EnableMoustacheFeature", &AppendDescriptorToMatchesEffect::EnableMoustacheFeature);
}

void AppendDescriptorToMatchesEffect::InvokeActive(ViewBoard& board, const ViewCells& cells)
{
    Model::ModelBoard& model = board.Model();
    // The feature is switched on before any gem is marked, and also when the picked cell turns out
    // to be empty.
    if (EnableMoustacheFeature) {
        model.UseFeature(Model::GameplayFeature::Moustaches);
    }
    const Model::ModelPiece* picked = board.GetHandle(cells.at(0))->Piece;
    if (!picked) {
        return;
    }
    // The matches can include gems that are more than plain ones, so each is checked for the base
    // gem descriptor before it is marked.
    for (ModelCell* cell : model.QueryMatches(picked)) {
        if (cell->Piece->HasDescriptor(Descriptors::dBaseGem()) && model.AppendDescriptorCommand(cell, NewDescriptor)) {
            ShowUseEffect(*cells[0]);
        }
    }
    // IsEligible admits only pieces with exactly one match descriptor, so a pick that passed it
    // adds a single colour here.
    for (const Descriptor* color : picked->MatchDescriptors) {
        AppendToDrops(model, color, NewDescriptor);
    }
}

bool AppendDescriptorToMatchesEffect::IsEligible(const ModelCell& cell) const
{
    const Model::ModelPiece* piece = cell.Piece;
    return piece && piece->MatchDescriptors.Count() == 1 && piece->HasDescriptor(Descriptors::dBaseGem()) &&
           !piece->IsDaBomb && !piece->HasDescriptor(NewDescriptor);
}

void DetonatorEffect::Describe(Engine::Fields<DetonatorEffect>& fields)
{
    fields.Base<BoostEffect>();
    fields.Add("MeteoDescriptors", &DetonatorEffect::MeteoDescriptors);
}

void DetonatorEffect::InvokeActive(ViewBoard& board, const ViewCells& /*cells*/)
{
    board.BoardDetonatorCommand(MeteoDescriptors);
}

bool DetonatorEffect::SuitsBoard(ViewBoard& board) const
{
    // The set is built once, outside the lambda, rather than for each cell. Pieces that are off
    // screen do not make the board suitable.
    const DescriptorSet targets(MeteoDescriptors);
    return std::ranges::any_of(board.Model().ActiveCells(), [&](const ModelCell* cell) {
        return !cell->OffScreen && cell->Piece && cell->Piece->BehaviorDescriptors.Intersects(targets);
    });
}

void MysteryGemEffect::Describe(Engine::Fields<MysteryGemEffect>& fields)
{
    fields.Base<BoostEffect>();
    fields.Add("PowerUpList", &MysteryGemEffect::PowerUpList);
}

std::optional<std::vector<PowerUpRatio>> MysteryGemEffect::ParsePowerUpList(std::string_view text)
{
    const std::optional<Engine::Json> table = Engine::TryParseJson(text);
    if (!table || !table->is_object()) {
        return std::nullopt;
    }
    std::vector<PowerUpRatio> list;
    // One bad entry rejects the whole table: an unknown name, a negative weight or a fraction such
    // as 1.5. A weight of 0 is accepted, and an empty object gives an empty list rather than
    // nothing.
    for (const auto& [name, weight] : table->items()) {
        const auto boost = Engine::ParseEnum<PowerUpRatio::BoostEnum>(name);
        if (!boost || !weight.is_number_unsigned()) {
            return std::nullopt;
        }
        list.push_back({*boost, weight.get<float>()});
    }
    return list;
}

void MysteryGemEffect::InvokeActive(ViewBoard& board, const ViewCells& /*cells*/)
{
    // The flag is set before the tunable is read, so a missing or malformed value is not looked up
    // again by this object.
    if (!std::exchange(serverSideTunablesInitialized, true)) {
        ApplyServerSideTunables();
    }
    board.BoardMysteryGemCommand(PowerUpList);
}

void MysteryGemEffect::ApplyServerSideTunables()
{
    const auto text = ServerSideTunablesManager::Instance().FindStringProperty(POWER_UP_LIST_TUNABLE);
    if (!text) {
        return;
    }
    if (auto list = ParsePowerUpList(*text)) {
        // The server's list replaces the built-in one and is not merged with it. If it names only
        // FlameGem, no other gem keeps its old odds.
        PowerUpList = std::move(*list);
    } else {
        Engine::Log::Warning("The tunable {} is malformed, and is ignored", POWER_UP_LIST_TUNABLE);
    }
}

bool MysteryGemEffect::IsEligible(const ModelCell& cell) const
{
    const bool freezesGems = cell.Fixture && cell.Fixture->HasDescriptor(Descriptors::dFreezesGems());
    // An empty cell is eligible, since only a piece can be spared. No board is passed in here, so
    // the current instance supplies the no-scramble list and must exist once the cell holds a
    // piece.
    return !cell.IsSpawner() && !HasAccordion(cell) && !freezesGems &&
           !(cell.Piece && IsSparedFromMystery(*cell.Piece, *ViewBoard::Instance()));
}

bool MysteryGemEffect::SuitsBoard(ViewBoard& board) const
{
    // Stricter than IsEligible: at least one cell must be on screen, unfrozen and hold a piece
    // that can be changed.
    return std::ranges::any_of(board.Model().ActiveCells(), [&](const ModelCell* cell) {
        return !cell->OffScreen && cell->Piece && !cell->IsFrozen() && !IsSparedFromMystery(*cell->Piece, board);
    });
}

} // namespace Tessarine::Boost

/*
 * Makes piece views, ties them to their cells and models, and takes them off the board. Create
 * copies the rules from the kind, and then either CreateAction binds the view to a given model or
 * CreateModel has the board make one. DestroyAction runs the destruction hook and the particles,
 * then Retire cuts the links before the object goes. OnDestroy removes the model only of a piece
 * that still has those links.
 */
#include "board/view/ViewPiece.h"

#include "board/model/ModelPiece.h"
#include "board/model/spawning/PieceDefinition.h"
#include "board/view/GameUtils.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "board/view/effects/Prefabs.h"
#include "content/descriptors/Descriptors.h"
#include "engine/animation/AnimationGraph.h"
#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View {

namespace {

constexpr float PIECE_PARTICLE_SECONDS = 3;

} // namespace

ViewPiece::ViewPiece() = default;

ViewPiece::~ViewPiece() = default;

void ViewPiece::Describe(Engine::Fields<ViewPiece>& fields)
{
    fields.Add("BaseGem", &ViewPiece::BaseGem);
    fields.Add("Effects", &ViewPiece::Effects);
    fields.Add("ParticleOnDestroy", &ViewPiece::ParticleOnDestroy);
    fields.Add("SpinAnimController", &ViewPiece::SpinAnimController);
    fields.Add("SpinAnim", &ViewPiece::SpinAnim);
}

// One query serves all pieces. It is built on first use, so code that runs early in start-up can
// already reach it.
Engine::Query<const Model::ISpawnablePiece*, const Descriptor*>& ViewPiece::OnGetPromotionGem()
{
    static Engine::Query<const Model::ISpawnablePiece*, const Descriptor*> query;
    return query;
}

PieceHandle ViewPiece::Create(const Model::ISpawnablePiece& kind, ObjectHandle parent)
{
    const ObjectHandle prefab = Prefab(kind);
    if (!prefab || !prefab->Find<ViewPiece>()) {
        throw std::runtime_error(fmt::format("The piece {} has no template", kind.Prefab().Name()));
    }
    const PieceHandle piece = Instantiate(prefab, parent)->Find<ViewPiece>();
    piece->kind = &kind;
    piece->MatchDescriptors = kind.MatchDescriptors();
    piece->BehaviorDescriptors = kind.BehaviorDescriptors();
    // Remembered now, because BaseGem is later swapped or detached and could no longer tell where
    // new art belongs. Without a BaseGem, art goes directly under the piece.
    piece->artParent = piece->BaseGem ? piece->BaseGem->Parent() : ObjectHandle(piece->Owner());
    return piece;
}

PieceHandle ViewPiece::CreateAction(const Model::ISpawnablePiece& kind, Model::ModelPiece* modelPiece)
{
    const PieceHandle piece = Create(kind);
    ViewBoard::Instance()->BindViewToHandle(*piece, modelPiece);
    return piece;
}

void ViewPiece::CreateModel()
{
    ViewBoard& board = *ViewBoard::Instance();
    if (board.IsModeled(PieceHandle(this))) {
        return;
    }
    // ownerCell counts only for a piece without a parent. A parent that has no ViewCell means no
    // cell, and the piece is destroyed.
    const CellHandle cell = Owner().Parent() ? Owner().Parent()->Find<ViewCell>() : ownerCell;
    if (!cell) {
        Destroy(Owner());
    } else if (board.IsModeled(cell)) {
        cell->AttachPiece(this);
        board.CreateModelPiece(*this, *cell);
    }
}

std::unique_ptr<Model::IModelSequencer> ViewPiece::CreateSequencer() const
{
    return kind->CreateSequencer();
}

void ViewPiece::OnFirstRun()
{
    // Clearing the flag does not install SpinAnim, so a piece that has no graph stays without one
    // until it is selected or highlighted.
    SetSelected(false);
}

void ViewPiece::DestroyAction(PieceHandle piece)
{
    // The flag is set before the hook runs, so a call for the same piece from within
    // OnDestroyedByGame returns at once.
    if (!piece || std::exchange(piece->isDestroyedByGame, true)) {
        return;
    }
    piece->OnDestroyedByGame();
    GameUtils::SpawnParticles(piece->ParticleOnDestroy, piece->Owner().Position(), PIECE_PARTICLE_SECONDS);
    piece->Retire();
}

void ViewPiece::Retire()
{
    // Detaches only if the cell still holds this piece; a successor already attached there is left
    // alone.
    if (ownerCell && ownerCell->Piece == PieceHandle(this)) {
        ownerCell->DetachPiece();
    }
    // With the cell cleared, OnDestroy skips DestroyModelPiece, so the model is not removed along
    // with its view.
    ownerCell = {};
    ViewBoard::Instance()->UnbindViewFromHandle(*this);
    Destroy(Owner());
}

void ViewPiece::OnDestroy()
{
    const Engine::Handle<ViewBoard> board = ViewBoard::Instance();
    if (board && ownerCell && board->IsModeled(PieceHandle(this))) {
        board->DestroyModelPiece(*this, *ownerCell);
    }
}

// Compares addresses, so a descriptor matches only itself, not another with equal contents.
bool ViewPiece::HasDescriptor(const Descriptor* descriptor) const
{
    return std::ranges::count(BehaviorDescriptors, descriptor) > 0;
}

bool ViewPiece::IsButterfly() const
{
    return HasDescriptor(Descriptors::dButterfly());
}

void ViewPiece::SetParent(CellHandle cell)
{
    ownerCell = cell;
    Owner().SetParent(cell ? ObjectHandle(cell->Owner()) : ObjectHandle());
}

IViewAction* ViewPiece::CurrentAction() const
{
    return model ? model->CurrentAction() : nullptr;
}

IViewActionSource& ViewPiece::ActionSource()
{
    return model ? *model : throw std::logic_error("The piece has no model");
}

} // namespace Tessarine::View

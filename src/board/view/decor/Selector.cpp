/*
 * Marks a chosen piece as selected and keeps a marker on its cell, with a sound when the choice is
 * made. Each late update copies the cell's position and render layer, so the marker follows a cell
 * that moves.
 */
#include "board/view/decor/Selector.h"

#include "audio/SoundManager.h"
#include "board/view/ViewCell.h"
#include "board/view/ViewPiece.h"
#include "board/view/decor/SetRenderLayer.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View {

namespace {

constexpr Engine::Vec3 PARKING_PLACE{-1000, -1000, 0};

} // namespace

void Selector::Select(CellHandle cell)
{
    if (!cell || !cell->Piece) {
        return;
    }
    // Clears the mark on the former piece before its handle is overwritten.
    Deselect();
    currentCell = cell;
    selectedPiece = cell->Piece;
    selectedPiece->SetSelected(true);
    deselected = false;
    Owner().SetPosition(cell->Position());
    Kestro::Audio::PlaySound(Kestro::Audio::AudioEventList::PLAY_EVENTWIDGET_PING_GAMEPLAY_GENERICGEM, cell->Owner());
}

void Selector::Deselect()
{
    if (const PieceHandle piece = std::exchange(selectedPiece, {})) {
        piece->SetSelected(false);
    }
    currentCell = {};
    deselected = true;
    Owner().SetPosition(PARKING_PLACE);
}

void Selector::OnLateUpdate()
{
    if (currentCell) {
        Owner().SetPosition(currentCell->Position());
        if (const auto layer = currentCell->Owner().Find<SetRenderLayer>()) {
            Owner().Send("SetGameplayLayer", layer->GetNumericRenderLayer());
        }
    } else if (!deselected) {
        // Reached when the cell's handle has turned false without a call to Deselect, and also
        // before the first selection, which parks the marker at the start.
        Deselect();
    }
}

} // namespace Tessarine::View

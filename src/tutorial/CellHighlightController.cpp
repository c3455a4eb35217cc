/*
 * Darkens the board and keeps chosen cells bright by lifting their render layers above the dark
 * sheet. HighlightCells collects frames and cells, OnLateUpdate then moves darkness and dimness
 * towards the targets that the two flags set, and ShowDarkness turns both numbers into opacities.
 * Raising is repeated in each late update while highlighting lasts, so it has to leave alone what
 * it has already raised. Changed layers and sorting orders are noted, and LowerCells puts them
 * back, either when the dark has faded out or when a new highlight begins during the fade.
 */
#include "tutorial/CellHighlightController.h"

#include "app/App.h"
#include "app/platform/HardwareDevice.h"
#include "app/platform/IPlatform.h"
#include "board/elements/conveyors/ShuffleGroup.h"
#include "board/elements/conveyors/ShuffleVisualization.h"
#include "board/elements/frame/CellHighlightBorderHelper.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "board/view/decor/SetRenderLayer.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "level/hud/LevelHUD.h"
#include "level/hud/WorldSpaceUIHelper.h"
#include "shell/hud/Hud.h"

#include <algorithm>

namespace Tessarine {

namespace {

constexpr int CONVEYOR_LAYER_OFFSET = 0;
constexpr int CELL_LAYER_OFFSET = 1;
/// Room for the parts of a special gem to stay behind it and in front of it.
constexpr int ORDERS_PER_LAYER = 20;
constexpr float FADE_SECONDS = 0.2f;

constinit Engine::Handle<CellHighlightController> highlightController;

Engine::Handle<Engine::SceneObject> WorldSpaceCanvas()
{
    const auto levelHud = Hud::Instance()->GetLevelHUD();
    return levelHud ? levelHud->GetWorldSpaceCanvas() : nullptr;
}

void SetOpacity(const Engine::SceneObject& object, float opacity)
{
    for (const auto& renderer : object.FindAllInChildren<Engine::Renderer>(Engine::Inactive::Include)) {
        renderer->OwnMaterial().color.a = opacity;
    }
}

void ShowSheet(Engine::SceneObject& sheet, float opacity)
{
    sheet.SetActive(opacity > 0);
    SetOpacity(sheet, opacity);
}

} // namespace

void CellHighlightController::Describe(Engine::Fields<CellHighlightController>& fields)
{
    fields.Add("highlightPrefab", &CellHighlightController::highlightPrefab);
}

Engine::Handle<CellHighlightController> CellHighlightController::Instance()
{
    return highlightController;
}

void CellHighlightController::OnCreate()
{
    if (!highlightController) {
        highlightController = this;
    }
}

View::CellHandle CellHighlightController::GetCellAtPosition(glm::ivec2 position)
{
    const auto board = View::ViewBoard::Instance();
    return board ? board->FindCell(position.x, position.y) : nullptr;
}

void CellHighlightController::HighlightCells(std::span<const glm::ivec2> positions, bool forceDim,
                                             ObjectHandle overridePrefab)
{
    if (positions.empty() && !forceDim) {
        return;
    }
    if (!std::exchange(highlighting, true)) {
        // The last light may still be fading.
        LowerCells();
        dimming = false;
    }
    const bool isFast = App::Platform().HardwareDevice().PerfCaps() == Platform::HardwareDevice::DeviceCaps::High;
    const ObjectHandle prefab = overridePrefab && isFast ? overridePrefab : highlightPrefab;
    std::vector<glm::ivec2> outlined(positions.begin(), positions.end());
    // Positions without a cell are dropped first, since the loop dereferences each cell and every
    // frame is given the whole list.
    std::erase_if(outlined, [](glm::ivec2 position) { return !GetCellAtPosition(position); });

    for (const glm::ivec2 position : outlined) {
        const View::CellHandle cell = GetCellAtPosition(position);
        const ObjectHandle frame = Instantiate(prefab, cell->Owner().Position());
        frame->SetParent(WorldSpaceCanvas());
        frame->Find<Ui::CellHighlightBorderHelper>()->Initialize(position.x, position.y, outlined, true);
        // A frame starts at the opacity that the running fade has reached, or it could flash at
        // full strength for a moment.
        SetOpacity(*frame, darkness * (1 - dimness));
        highlights.push_back(frame);
        raisedCells.push_back(cell);
    }
    conveyors = Engine::Stage().FindAllInChildren<View::ShuffleGroup>();
    RaiseCells();
}

// Only the flag changes here. The cells stay raised while OnLateUpdate fades the dark, and
// ShowDarkness lowers them at the end.
void CellHighlightController::ClearHighlights()
{
    highlighting = false;
}

void CellHighlightController::OnLateUpdate()
{
    if (highlighting) {
        // Also the gems that were still falling, and the tiles that were not laid yet, when that began.
        RaiseCells();
    }
    // Unscaled time keeps the fade going when game time is slowed or stopped. A frame of 0.05
    // seconds gives a step of 0.25, so a whole fade takes four such frames.
    const float step = Engine::Time::UnscaledDelta() / FADE_SECONDS;
    const float newDarkness = Engine::MoveTowards(darkness, highlighting ? 1.0f : 0.0f, step);
    const float newDimness = Engine::MoveTowards(dimness, dimming ? 1.0f : 0.0f, step);
    if (newDarkness != darkness || newDimness != dimness) {
        darkness = newDarkness;
        dimness = newDimness;
        ShowDarkness();
    }
}

void CellHighlightController::ShowDarkness()
{
    const ObjectHandle canvas = WorldSpaceCanvas();
    if (const auto helper = canvas ? canvas->Find<WorldSpaceUIHelper>() : nullptr) {
        // Together the two are as dark as one, so that only the highlighted cells between them change.
        const float full = helper->DarkBoardOverlay->Find<Engine::Renderer>()->GetColor().a;
        const float above = darkness * dimness;
        // The sheet below makes up for what the one above already hides. With full at 0.6,
        // darkness 1 and dimness 0.5, above is 0.5 and below is 0.5 / 0.7, about 0.71. The light
        // let through is then 0.57 * 0.7 = 0.4, the same as under one sheet of 0.6.
        const float below = (darkness - above) / (1 - full * above);
        ShowSheet(*helper->DarkBoardOverlay, below);
        ShowSheet(*helper->DarkCellsOverlay, above);
    }
    for (const ObjectHandle& frame : highlights) {
        if (frame) {
            SetOpacity(*frame, darkness * (1 - dimness));
        }
    }
    // Lowering waits for the last of the dark, or the cells would drop behind a sheet that still
    // shows.
    if (darkness == 0) {
        LowerCells();
        dimming = false;
        dimness = 0;
    }
}

void CellHighlightController::RaiseCells()
{
    for (const View::CellHandle& cell : raisedCells) {
        if (cell) {
            RaiseConveyorsAt({cell->X, cell->Y});
            UpdateLayerToAboveDarkOverlay(cell->Owner(), CELL_LAYER_OFFSET);
        }
    }
}

void CellHighlightController::RaiseConveyorsAt(glm::ivec2 position)
{
    for (const auto& group : conveyors) {
        if (!group || !group->Visualization) {
            continue;
        }
        if (const ObjectHandle tile = group->Visualization->GetVisualizationAt(position.x, position.y)) {
            UpdateLayerToAboveDarkOverlay(*tile, CONVEYOR_LAYER_OFFSET);
        }
    }
}

void CellHighlightController::UpdateLayerToAboveDarkOverlay(Engine::SceneObject& object, int offset)
{
    for (const auto& layer : object.FindAllInChildren<View::SetRenderLayer>()) {
        const bool hasRun = layer->GetNumericRenderLayer() != 0;
        // A layer number of 0 counts as not set up yet and is tried again in the next late update.
        // A layer already raised must be skipped, because its number may no longer tell where it
        // came from.
        if (!hasRun || layer->spansCells || std::ranges::count(alteredRenderLayers, layer) > 0) {
            continue;
        }
        // They all share one layer now, so the layers that they came from keep them in order.
        const int layerOrder = layer->GetNumericRenderLayer() * ORDERS_PER_LAYER;
        for (const auto& renderer : layer->Owner().FindAllInChildren<Engine::Renderer>(Engine::Inactive::Include)) {
            // A renderer of order 2 in layer 3 gets 62, and one of order -5 in layer 4 gets 75, so
            // the higher layer still comes out in front.
            renderer->SetSortingOrder(layerOrder + NoteOriginalOrder(renderer));
        }
        layer->UpdateLayerDetails(RenderLayerTarget::GemForeground, offset, View::SetRenderLayer::KEEP_ORDER);
        alteredRenderLayers.push_back(layer);
    }
}

// The order is noted before it is first changed. A renderer of order 2 that was set to 62 and is
// met again under layer 4 gets 80 + 2, not 80 + 62.
int CellHighlightController::NoteOriginalOrder(Engine::Handle<Engine::Renderer> renderer)
{
    // A renderer below two raised objects is met twice.
    const auto noted = std::ranges::find_if(originalOrders, [&](const auto& note) { return note.first == renderer; });
    if (noted != originalOrders.end()) {
        return noted->second;
    }
    return originalOrders.emplace_back(renderer, renderer->SortingOrder()).second;
}

void CellHighlightController::LowerCells()
{
    for (const ObjectHandle& frame : std::exchange(highlights, {})) {
        Destroy(frame);
    }
    for (const auto& layer : std::exchange(alteredRenderLayers, {})) {
        if (layer) {
            layer->ResetLayerDetails();
        }
    }
    // The noted orders are written after the layers are reset, so they are the values that remain.
    // Renderers that are gone by now are passed over.
    for (const auto& [renderer, order] : originalOrders) {
        if (renderer) {
            renderer->SetSortingOrder(order);
        }
    }
    originalOrders.clear();
    raisedCells.clear();
}

} // namespace Tessarine

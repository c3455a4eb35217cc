/*
 * Lays a sheet of mesh over the board that is clear above chosen cells, and fades it in and out.
 * Create fills FocusCells right after instantiating the prefab; OnFirstRun then builds the mesh
 * from them and starts the fade. The mesh is built only that once, so later changes to FocusCells
 * do not show. Exit runs the fade backwards and then destroys the object.
 */
#include "board/elements/frame/BoardScreen.h"

#include "board/animation/Motion.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "engine/reflect/Fields.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View {

using namespace Engine;

namespace {

constexpr glm::ivec2 FIRST_SQUARE{-3, -6};
/// Each square is cut into three bands either way: its two soft edges and its middle.
constexpr int BANDS_PER_SQUARE = 3;
constexpr int TOP_RENDER_QUEUE = 5000;
constexpr int SCREEN_FADE_STEPS = 10;
constexpr float SECONDS_PER_FADE_STEP = 0.012f;

/// How far a line of the mesh lies from the nearest side of a square, in soft edges.
float InsetOf(int line)
{
    constexpr std::array<float, BANDS_PER_SQUARE> INSETS{0, 1, -1};
    return INSETS[line % BANDS_PER_SQUARE];
}

float NearestSideOf(int line)
{
    const int side = (line + 1) / BANDS_PER_SQUARE;
    return static_cast<float>(side);
}

} // namespace

void BoardScreen::Describe(Fields<BoardScreen>& fields)
{
    fields.Add("RenderTextureCamera", &BoardScreen::renderTextureCamera);
    fields.Add("TesselationWidth", &BoardScreen::tesselationWidth);
    fields.Add("TesselationHeight", &BoardScreen::tesselationHeight);
    fields.Add("Border", &BoardScreen::border);
    fields.Method("Exit", &BoardScreen::Exit);
}

ObjectHandle BoardScreen::Create(ObjectHandle prefab, const FilterCellsDelegate& filterCells)
{
    const ObjectHandle object = Instantiate(prefab, Vec3(0));
    object->SetLocalScale(1);
    if (const auto screen = object->Find<BoardScreen>()) {
        const auto board = ViewBoard::Instance();
        screen->FocusCells = board->FromHandles(filterCells(board->GetHandles(board->ActiveCells())));
    }
    return object;
}

void BoardScreen::OnFirstRun()
{
    if (renderTextureCamera) {
        renderTextureCamera->SetAspect(1);
    }
    Tesselate();
    StartRoutine(Fade(1, SCREEN_FADE_STEPS));
}

void BoardScreen::Exit()
{
    StartRoutine(FadeOutAndLeave());
}

void BoardScreen::Tesselate()
{
    const int columns = tesselationWidth * BANDS_PER_SQUARE + 1;
    const int rows = tesselationHeight * BANDS_PER_SQUARE + 1;
    const auto mesh = std::make_shared<Mesh>();
    for (int row = 0; row < rows; ++row) {
        for (int column = 0; column < columns; ++column) {
            const Vec2 corner(NearestSideOf(column), NearestSideOf(row));
            const Vec2 inset = Vec2(InsetOf(column), InsetOf(row)) * border;
            // Whole coordinates are the centres of squares, hence the half. With a border of 0.1,
            // columns 0 to 3 land at -3.5, -3.4, -2.6 and -2.5.
            const Vec2 grid = Vec2(FIRST_SQUARE) - 0.5f + corner + inset;
            const Vec2 uv = (corner + Vec2(inset.x, -inset.y)) / static_cast<float>(tesselationHeight + 1);
            mesh->vertices.push_back({ViewCell::FractionalXYToTransition(grid.x, grid.y), uv});
            // The vertex closes a quad with its left and upper neighbours, which the first row and
            // column lack.
            if (row > 0 && column > 0) {
                const int here = row * columns + column;
                const int above = here - columns;
                mesh->indices.insert(mesh->indices.end(), {above - 1, above, here - 1, here - 1, above, here});
            }
        }
    }

    for (const CellHandle& cell : FocusCells) {
        if (!cell) {
            continue;
        }
        const glm::ivec2 first = (glm::ivec2(cell->X, cell->Y) - FIRST_SQUARE) * BANDS_PER_SQUARE;
        // A square spans four lines each way: the cell at (0, 0) clears columns 9 to 12 and rows
        // 18 to 21. Its outer sides turn clear too, so the blend falls in the soft edges of the
        // squares around it. The limits here and in the loops keep a cell off the sheet from
        // writing outside the vertices.
        const glm::ivec2 last = glm::min(first + BANDS_PER_SQUARE, glm::ivec2(columns, rows) - 1);
        for (int row = std::max(first.y, 0); row <= last.y; ++row) {
            for (int column = std::max(first.x, 0); column <= last.x; ++column) {
                mesh->vertices[row * columns + column].color = Color::Clear();
            }
        }
    }

    const auto renderer = Owner().Find<MeshRenderer>();
    renderer->SetMesh(mesh);
    renderer->OwnMaterial().renderQueue = TOP_RENDER_QUEUE;
}

Routine BoardScreen::Fade(int firstStep, int lastStep)
{
    Color& color = Owner().Find<MeshRenderer>()->OwnMaterial().color;
    const float fullAlpha = color.a;
    const int direction = lastStep > firstStep ? 1 : -1;
    // Both end steps are run: 1 to 10 takes ten steps, about 0.12 seconds, and 10 to 0 takes
    // eleven.
    for (int step = firstStep; step != lastStep + direction; step += direction) {
        color.a = fullAlpha * SmoothStep(step, SCREEN_FADE_STEPS);
        co_await Seconds(SECONDS_PER_FADE_STEP);
    }
}

Routine BoardScreen::FadeOutAndLeave()
{
    // Waiting here keeps the object, and the material that Fade writes to, until the last step is
    // done.
    co_await Fade(SCREEN_FADE_STEPS, 0);
    Destroy(Owner());
}

} // namespace Tessarine::View

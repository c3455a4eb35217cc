/*
 * Chooses the outline pieces of one grid square by looking up its eight neighbours in a set of
 * positions. Initialize stores the square's own position, which RefreshBorder measures from, and
 * then refreshes. RefreshBorder can be repeated with another set as long as unused parts were not
 * destroyed.
 */
#include "board/elements/frame/CellHighlightBorderHelper.h"

#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::Ui {

void CellHighlightBorderHelper::Describe(Engine::Fields<CellHighlightBorderHelper>& fields)
{
    using Self = CellHighlightBorderHelper;
    fields.Add("LeftImage", &Self::leftImage);
    fields.Add("TopImage", &Self::topImage);
    fields.Add("RightImage", &Self::rightImage);
    fields.Add("BottomImage", &Self::bottomImage);
    fields.Add("TopConnectLeftImage", &Self::topConnectLeftImage);
    fields.Add("LeftConnectBottomImage", &Self::leftConnectBottomImage);
    fields.Add("BottomConnectRightImage", &Self::bottomConnectRightImage);
    fields.Add("RightConnectTopImage", &Self::rightConnectTopImage);
    fields.Add("TopLeftCorner", &Self::topLeftCorner);
    fields.Add("TopRightCorner", &Self::topRightCorner);
    fields.Add("BottomLeftCorner", &Self::bottomLeftCorner);
    fields.Add("BottomRightCorner", &Self::bottomRightCorner);
    fields.Add("TopLeftCornerInverted", &Self::topLeftCornerInverted);
    fields.Add("TopRightCornerInverted", &Self::topRightCornerInverted);
    fields.Add("BottomLeftCornerInverted", &Self::bottomLeftCornerInverted);
    fields.Add("BottomRightCornerInverted", &Self::bottomRightCornerInverted);
}

bool CellHighlightBorderHelper::Initialize(int x, int y, CellPositions highlightedCells, bool destroyUnusedParts)
{
    cellX = x;
    cellY = y;
    return RefreshBorder(highlightedCells, destroyUnusedParts);
}

bool CellHighlightBorderHelper::RefreshBorder(CellPositions highlightedCells, bool destroyUnusedParts)
{
    const auto has = [&](int dx, int dy) {
        // A plain search through the list, so the order of positions and duplicates among them
        // make no difference.
        return std::ranges::find(highlightedCells, glm::ivec2(cellX + dx, cellY + dy)) != highlightedCells.end();
    };
    const bool up = has(0, -1);
    const bool down = has(0, 1);
    const bool left = has(-1, 0);
    const bool right = has(1, 0);
    const bool upLeft = has(-1, -1);
    const bool upRight = has(1, -1);
    const bool downLeft = has(-1, 1);
    const bool downRight = has(1, 1);

    const auto show = [&](Piece piece, bool isShown) {
        piece->SetActive(isShown);
        // A destroyed piece cannot be shown again, so this choice makes the outline final.
        if (!isShown && destroyUnusedParts) {
            Destroy(piece);
        }
    };
    show(topImage, !up);
    show(bottomImage, !down);
    show(leftImage, !left);
    show(rightImage, !right);
    // An outer corner needs only the two sides next to it to be open; the diagonal neighbour does
    // not matter.
    show(topLeftCorner, !up && !left);
    show(topRightCorner, !up && !right);
    show(bottomLeftCorner, !down && !left);
    show(bottomRightCorner, !down && !right);
    // Each join is drawn by just one of the two squares it links. For (0, 0) and (1, 0) alone, (1,
    // 0) has the top join and (0, 0) the bottom one.
    show(topConnectLeftImage, left && !up && !upLeft);
    show(rightConnectTopImage, up && !right && !upRight);
    show(bottomConnectRightImage, right && !down && !downRight);
    show(leftConnectBottomImage, down && !left && !downLeft);
    // An inner corner: both sides are taken and only the diagonal is open.
    show(topLeftCornerInverted, up && left && !upLeft);
    show(topRightCornerInverted, up && right && !upRight);
    show(bottomLeftCornerInverted, down && left && !downLeft);
    show(bottomRightCornerInverted, down && right && !downRight);
    // False means that no piece was shown. One missing diagonal is enough for true, as its
    // inverted corner is needed.
    return !(up && down && left && right && upLeft && upRight && downLeft && downRight);
}

} // namespace Tessarine::Ui

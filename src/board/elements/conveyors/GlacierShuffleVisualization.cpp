/*
 * Draws conveyor groups as ice over water by laying sprite tiles on the corners of grid cells.
 * Covered positions go through LayOut to MakeTile, which picks a sprite from the four cells around
 * a corner. Groups connect first; a group's first SetShuffleGroupVisuals also lays water, arrows
 * and bob motion, while later calls renew only the ice. BeginMovement splits the ice into single
 * floes for a step, and the next SetShuffleGroupVisuals joins them again. One object holds this
 * state for all its groups, so disconnecting one clears it for the lot.
 */
#include "board/elements/conveyors/GlacierShuffleVisualization.h"

#include "audio/AudioEventList.h"
#include "audio/SoundManager.h"
#include "board/elements/conveyors/ShuffleGroup.h"
#include "board/view/BoardProperties.h"
#include "board/view/ViewCell.h"
#include "engine/reflect/Fields.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/util/Random.h"
#include "ui/widgets/motion/UITween.h"

#include <fmt/format.h>
#include <ranges>

namespace Tessarine::View {

using namespace Engine;
using Kestro::Audio::AudioEventList;
using Kestro::Audio::PlaySound;

namespace {

using SpriteType = GlacierShuffleVisualization::SpriteType;

/// Which of the four cells around a corner are covered.
struct QuadSpec {
    // Reads the flags as bits of a number from 0 to 15, so the weights below fix the order of
    // BY_PATTERN. The two eastern cells give 1 + 2 = 3, HalfE; all but the north-western one give
    // 1 + 2 + 4 = 7, ConcaveNW.
    SpriteType Type() const
    {
        using enum GlacierShuffleVisualization::SpriteType;
        constexpr std::array BY_PATTERN{None,  ConvexNE,  ConvexSE,  HalfE, ConvexSW,     DiagonalNESW,
                                        HalfS, ConcaveNW, ConvexNW,  HalfN, DiagonalNWSE, ConcaveSW,
                                        HalfW, ConcaveSE, ConcaveNE, Full};
        return BY_PATTERN[northEast + 2 * southEast + 4 * southWest + 8 * northWest];
    }

    // MakeTile fills these by position, so their order must match its initializer.
    bool northEast;
    bool southEast;
    bool southWest;
    bool northWest;
};

/// Takes the old ice off the group's cells, and gives each a bare object to carry its new tiles.
OrderedMap<glm::ivec2, ObjectHandle> NewFloes(const ShuffleGroup& group)
{
    constexpr std::string_view FLOE = "Floe";
    OrderedMap<glm::ivec2, ObjectHandle> floes;
    for (const CellHandle& cell : group.ViewCells) {
        // A cell that is gone leaves its position uncovered, and the ice gets an edge around the
        // gap.
        if (!cell) {
            continue;
        }
        // Old floes are known by name alone. They must go before the new one is made, which bears
        // the same name.
        for (const ObjectHandle& child : cell->Owner().Children()) {
            if (child->Name() == FLOE) {
                Destroy(child);
            }
        }
        cell->Owner().Find<Renderer>()->SetEnabled(false);
        floes[{cell->X, cell->Y}] = CreateObject(std::string(FLOE), cell->Owner());
    }
    return floes;
}

} // namespace

void GlacierShuffleVisualization::SpriteInfo::Describe(Fields<SpriteInfo>& fields)
{
    // The registered names need not match the members: Set goes by TileSet.
    fields.Add("TileSet", &SpriteInfo::Set);
    fields.Add("Type", &SpriteInfo::Type);
    fields.Add("TilePrefab", &SpriteInfo::TilePrefab);
    fields.Add("Rotation", &SpriteInfo::Rotation);
    fields.Add("PositionOffset", &SpriteInfo::PositionOffset);
    fields.Add("Scale", &SpriteInfo::Scale);
}

void GlacierShuffleVisualization::Describe(Fields<GlacierShuffleVisualization>& fields)
{
    fields.Add("BobMotionPrefab", &GlacierShuffleVisualization::bobMotionPrefab);
    fields.Add("ArrowPrefab", &GlacierShuffleVisualization::arrowPrefab);
    fields.Add("SpriteDefinitions", &GlacierShuffleVisualization::spriteDefinitions);
}

float GlacierShuffleVisualization::GetShuffleDuration() const
{
    return BoardProperties::Instance()->GlacierMoveDuration;
}

void GlacierShuffleVisualization::ConnectShuffleGroup(ShuffleGroup& group)
{
    groupsToDraw.insert(&group);
    allGroupsWithGlacierVisualization.push_back(&group);
}

void GlacierShuffleVisualization::DisconnectShuffleGroup(ShuffleGroup& /*group*/)
{
    // Everything goes, whichever group is passed. If skinnedShuffleLocations stayed filled, groups
    // that connect later would get no water on the same positions.
    skinnedShuffleLocations.clear();
    allGroupsWithGlacierVisualization.clear();
    groupsToDraw.clear();
}

void GlacierShuffleVisualization::SetShuffleGroupVisuals(ShuffleGroup& group)
{
    LayIce(group);
    // The erase succeeds once per connected group, so whatever stays in place during a step is
    // laid only at the first call.
    if (groupsToDraw.erase(&group)) {
        LayWater(group);
        LayArrows(group);
        SetUpBobMotion(group);
    }
}

void GlacierShuffleVisualization::BeginMovement(ShuffleGroup& group)
{
    // Splitting comes before the broadcast, so that the new floes are already below the group when
    // it goes out.
    BreakIce(group);
    group.Owner().Broadcast("SetGameplayLayer", 1);
    PlaySound(AudioEventList::PLAY_GLACIER_MOVE_START);
}

void GlacierShuffleVisualization::EndMovement(ShuffleGroup& group)
{
    group.Owner().Broadcast("SetGameplayLayer", 0);
    PlaySound(AudioEventList::PLAY_GLACIER_MOVE_END);
}

IBoardEvent* GlacierShuffleVisualization::VisualizeDirectionChange(ShuffleGroup& group, ShuffleDirection newDirection)
{
    for (const auto& arrow : group.Owner().FindAllInChildren<CurrentTile>()) {
        arrow->SetVisualFlowDirection(newDirection);
    }
    // The turn needs no waiting for, so the caller gets an event that is already finished.
    return CompletedEvent::TheEvent();
}

void GlacierShuffleVisualization::LayIce(const ShuffleGroup& group)
{
    // A single cover for the whole group lets neighbouring cells merge into one sheet.
    LayOut(TileSet::Ice, NewFloes(group), group.Owner().Position().z);
}

void GlacierShuffleVisualization::BreakIce(const ShuffleGroup& group)
{
    for (const auto& [position, floe] : NewFloes(group)) {
        // A cover of one cell sees no neighbours, so it asks for four convex tiles. Cell (2, 3)
        // gives ConvexSE at corner (2, 3), ConvexSW at (3, 3), ConvexNW at (3, 4) and ConvexNE at
        // (2, 4).
        LayOut(TileSet::Ice, {{position, floe}}, group.Owner().Position().z);
    }
}

void GlacierShuffleVisualization::LayArrows(ShuffleGroup& group) const
{
    for (const auto& shuffle : group.Shuffles) {
        // An arrow marks a step, so the end of an open chain gets none.
        if (arrowPrefab && shuffle->Next && !shuffle->OffScreen) {
            const Vec3 edge = shuffle->GetNextVisualEdgePosition(ShuffleDirection::Forward);
            const float angle = AngleOf(edge - shuffle->Owner().Position());
            // Being a child of the group and not of the position, the arrow stays put while the
            // positions move on.
            Instantiate(ObjectHandle(arrowPrefab->Owner()), edge, FromEuler({0, 0, angle}), group.Owner());
        }
    }
}

void GlacierShuffleVisualization::LayWater(const ShuffleGroup& group)
{
    // The first group lays the water of them all, so that their lanes join into one lake.
    Cover water;
    for (const auto& glacier : allGroupsWithGlacierVisualization) {
        for (const auto& shuffle : glacier->Shuffles) {
            const glm::ivec2 position = ViewCell::TransitionToXY(shuffle->Owner().Position());
            // The insert tells whether the position is new. Groups drawn later find their
            // positions taken, build an empty cover and lay nothing. This relies on the groups
            // having connected before the first is drawn.
            if (skinnedShuffleLocations.insert(position).second) {
                water[position] = glacier->Owner();
            }
        }
    }
    LayOut(TileSet::Water, water, group.Owner().Position().z);
}

void GlacierShuffleVisualization::LayOut(TileSet set, const Cover& cover, float z)
{
    // The lookup holds one layout at a time; each call starts it afresh, even for an empty cover.
    visualizationByCell.clear();
    for (const auto& [position, parent] : cover) {
        MakeTile(set, cover, position, z, parent);
        // A covered position makes the corner that shares its coordinates, the north-western one.
        // The other three belong to the neighbours with those coordinates; where such a neighbour
        // is bare, the corner is made from here, or the shape would lack its southern and eastern
        // rim.
        for (const glm::ivec2 step : {glm::ivec2(1, 0), glm::ivec2(1, 1), glm::ivec2(0, 1)}) {
            if (!cover.contains(position + step)) {
                MakeTile(set, cover, position + step, z, parent);
            }
        }
    }
}

/// A corner has the coordinates of the cell to its south-east.
void GlacierShuffleVisualization::MakeTile(TileSet set, const Cover& cover, glm::ivec2 corner, float z,
                                           ObjectHandle parent)
{
    // Offsets lead from the corner to the cells around it, with y growing southward. Corner (3, 2)
    // looks at (3, 1), (3, 2), (2, 2) and (2, 1).
    const auto isCovered = [&](int dx, int dy) { return cover.contains(corner + glm::ivec2(dx, dy)); };
    const SpriteType type = QuadSpec{isCovered(0, -1), isCovered(0, 0), isCovered(-1, 0), isCovered(-1, -1)}.Type();
    // Searching from the back lets a later definition override an earlier one of the same set and
    // type.
    const auto latestFirst = std::views::reverse(spriteDefinitions);
    const auto info =
        std::ranges::find_if(latestFirst, [&](const SpriteInfo& each) { return each.Set == set && each.Type == type; });
    if (info == latestFirst.end()) {
        return;
    }

    // Whole numbers are the centres of cells, so corner (3, 2) lies at (2.5, 1.5).
    const Vec2 grid = Vec2(corner) - 0.5f;
    const Vec3 position(Vec2(ViewCell::FractionalXYToTransition(grid.x, grid.y)), z);
    const ObjectHandle tile =
        Instantiate(info->TilePrefab, position + info->PositionOffset, FromEuler(info->Rotation), parent);
    tile->SetLocalScale(info->Scale);
    tile->SetName(fmt::format("{}_r{:02}_c{:02}_{}", EnumName(set), corner.y, corner.x, EnumName(type)));
    // Keyed by corner, so a cell's coordinates find the tile at its north-western corner.
    visualizationByCell[corner] = tile;
}

void GlacierShuffleVisualization::SetUpBobMotion(const ShuffleGroup& group) const
{
    if (!bobMotionPrefab) {
        return;
    }
    const ObjectHandle bob = Instantiate(bobMotionPrefab, ObjectHandle(group.Owner()));
    const auto tweens = bob->FindAll<UI::UITween>();
    // One random offset serves all tweens of the group, which keeps them in step with each other
    // but not with other groups.
    const float timeOffset = tweens.empty() ? 0 : Random::Range(0.0f, tweens.front()->animationCurve.Duration());
    for (const auto& tween : tweens) {
        tween->timeOffset = timeOffset;
    }
    for (const CellHandle& cell : group.ViewCells) {
        cell->Owner().SetParent(bob);
    }
}

} // namespace Tessarine::View

/*
 * Gathers the positions and cells of a conveyor, works out its loops, and hands the drawing to its
 * Visualization. A step runs from BeginShuffle to EndShuffle. As the positions themselves move,
 * EndShuffle then passes loop heads, start marks and jumps back to whichever positions now hold
 * their places. It does so by lastDirectionNotified, so SetShuffleDirection must be called before
 * a step that goes the other way.
 */
#include "board/elements/conveyors/ShuffleGroup.h"

#include "board/elements/frame/CellBorder.h"
#include "board/view/BoardProperties.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/sound/AudioSource.h"
#include "engine/util/OrderedSet.h"
#include "engine/util/Random.h"

namespace Tessarine::View {

using namespace Engine;

namespace {

/// No two steps sound quite alike.
constexpr float LOWEST_PITCH = 0.95f;
constexpr float HIGHEST_PITCH = 1.05f;

} // namespace

void ShuffleGroup::Describe(Fields<ShuffleGroup>& fields)
{
    fields.Add("Visualization", &ShuffleGroup::Visualization);
    fields.Add("MovementLayer", &ShuffleGroup::MovementLayer);
}

ShuffleGroup::Positions ShuffleGroup::VisitConnectedShuffles(Handle<Shuffle> startHere, ShuffleDirection direction,
                                                             TeleporterTransitPolicy policy)
{
    OrderedSet<Handle<Shuffle>> visited;
    // A null start gives an empty list. In a closed loop the insert fails on coming round to the
    // start, which ends the walk.
    for (auto shuffle = startHere; shuffle && visited.insert(shuffle).second;
         shuffle = shuffle->GetNextShuffle(direction)) {
        // The test follows the insert, so the position that the jump leaves from is included. With
        // a jump out of B in the chain A, B, C, StopAtTeleporter gives A and B, UseTeleporter all
        // three.
        if (policy == TeleporterTransitPolicy::StopAtTeleporter && shuffle->IsTeleporter(direction)) {
            break;
        }
    }
    return visited.Items();
}

void ShuffleGroup::OnFirstRun()
{
    if (!Visualization) {
        Visualization = BoardProperties::Instance()->CurrentVisualization;
    }
    CollectShuffles();
    ViewBoard::Instance()->AttachShuffleGroup(this);
    border = Owner().Find<CellBorder>();
    if (border) {
        border->SetEnabled(false);
        border->Redraw();
    }
    CollectLoops();
    Visualization->ConnectShuffleGroup(*this);
    // Groups that start in the same frame have all connected by the time the first is drawn, which
    // the shared water of the glacier look depends on.
    StartRoutine(DrawNextFrame());
}

void ShuffleGroup::OnDestroy()
{
    // This is still null if the group goes before its first run and the level chose no look.
    if (Visualization) {
        Visualization->DisconnectShuffleGroup(*this);
    }
}

Routine ShuffleGroup::DrawNextFrame()
{
    co_await NextFrame();
    Visualization->SetShuffleGroupVisuals(*this);
}

void ShuffleGroup::CollectShuffles()
{
    for (const auto& shuffle : Owner().FindAllInChildren<Shuffle>()) {
        if (shuffle->IsOnlyVisual) {
            continue;
        }
        Shuffles.push_back(shuffle);
        // This repeats the call made at creation. A position that is only visual may share this
        // one's Next and have claimed its Prev; now the real one takes it back.
        shuffle->LinkBack();
        if (const CellHandle cell = shuffle->Owner().Find<ViewCell>()) {
            ViewCells.push_back(cell);
        }
    }
}

void ShuffleGroup::CollectLoops()
{
    OrderedSet<Handle<Shuffle>> visited;
    OrderedSet<Handle<Shuffle>> heads;
    for (const auto& start : Shuffles) {
        if (visited.contains(start)) {
            continue;
        }
        // The head is the first marked position, else the last that follows a jump, else the start.
        Handle<Shuffle> head = start;
        // In a closed loop A, B, C, D with a jump out of B and no marks, the walk from A makes C
        // the head.
        bool followsJump = false;
        for (const auto& shuffle : VisitConnectedShuffles(start)) {
            visited.insert(shuffle);
            if (followsJump || shuffle->UseAsShuffleLoopStart) {
                head = shuffle;
            }
            if (shuffle->UseAsShuffleLoopStart) {
                break;
            }
            followsJump = shuffle->Teleport;
        }
        // A walk stops at a mark, so one loop can be walked twice. With C marked in A, B, C, D,
        // the walk from A never reaches D; D then starts its own, which also ends at C, and the
        // set keeps C once.
        heads.insert(head);
    }

    for (const auto& head : heads) {
        Positions loop = VisitConnectedShuffles(head);
        // The length is taken before the erase, which leaves only the marked positions.
        const int length = static_cast<int>(loop.size());
        std::erase_if(loop, [](const auto& shuffle) { return !shuffle->UseAsShuffleLoopStart; });
        ShuffleLoopInfos.push_back({length, head, std::move(loop)});
    }
}

void ShuffleGroup::BeginShuffle()
{
    if (const auto sound = Owner().Find<AudioSource>()) {
        sound->SetPitch(Random::Range(LOWEST_PITCH, HIGHEST_PITCH));
        sound->Play();
    }
    if (border) {
        border->SetShown(false);
    }
    Visualization->BeginMovement(*this);
}

void ShuffleGroup::EndShuffle()
{
    // The cells settle before anything is drawn, since the ice is laid by their X and Y.
    for (const CellHandle& cell : ViewCells) {
        if (cell) {
            cell->SetLocation();
        }
    }
    for (ShuffleLoopInfo& loop : ShuffleLoopInfos) {
        ReanchorLandmarks(loop);
        ReanchorTeleports(loop);
    }
    Visualization->SetShuffleGroupVisuals(*this);
    if (border) {
        border->Redraw();
        border->SetShown(true);
    }
    Visualization->EndMovement(*this);
}

void ShuffleGroup::ReanchorLandmarks(ShuffleLoopInfo& loop) const
{
    // Each place is now held by the position that was one step behind it.
    const auto successorOf = [this](Handle<Shuffle> shuffle) {
        // At the end of an open chain nothing is behind, and the landmark stays on its position.
        const auto behind = shuffle->GetPreviousShuffle(lastDirectionNotified);
        return behind ? behind : shuffle;
    };
    if (loop.Head) {
        loop.Head = successorOf(loop.Head);
    }
    std::erase(loop.DesignerDefinedStartLocations, nullptr);
    // All marks are cleared before any is set. Going in reverse, starts B and C move to C and D;
    // in a single pass, clearing C would wipe out the mark just handed over from B.
    for (auto& start : loop.DesignerDefinedStartLocations) {
        start->UseAsShuffleLoopStart = false;
        start = successorOf(start);
    }
    for (const auto& start : loop.DesignerDefinedStartLocations) {
        start->UseAsShuffleLoopStart = true;
    }
}

void ShuffleGroup::ReanchorTeleports(const ShuffleLoopInfo& loop) const
{
    Positions positions = VisitConnectedShuffles(loop.Head);
    if (lastDirectionNotified == ShuffleDirection::Reverse) {
        std::ranges::reverse(positions);
    }
    // Swapping along the loop hands every jump, and how it is drawn, to the position behind it.
    for (size_t index = 1; index < positions.size(); ++index) {
        // Each swap carries the first entry's values one further and moves the others one forward:
        // flags 0, 0, 0, 1 become 0, 0, 1, 0. The first entry's values end up on the last, which
        // closes the ring. Lists of fewer than two entries are left alone.
        Shuffle& ahead = *positions[index - 1];
        Shuffle& behind = *positions[index];
        std::swap(ahead.Teleport, behind.Teleport);
        std::swap(ahead.ReverseTeleport, behind.ReverseTeleport);
        std::swap(ahead.NextVisualOverride, behind.NextVisualOverride);
        std::swap(ahead.PreviousVisualOverride, behind.PreviousVisualOverride);
    }
}

IBoardEvent* ShuffleGroup::SetShuffleDirection(ShuffleDirection newDirection)
{
    lastDirectionNotified = newDirection;
    return Visualization->VisualizeDirectionChange(*this, newDirection);
}

} // namespace Tessarine::View

/*
 * Runs one square of the board on screen: it converts between world and grid positions, picks the
 * square's material and overlays, and holds the piece and fixture shown on it. On its first run it
 * settles its looks, then gets a model for itself and after that for its pieces and fixtures; when
 * destroyed it takes itself off the board. Neighbours and actions are read from the bound model.
 * Attaching and detaching keep the two contents and their parent links in step, along with the
 * effects that depend on both being present.
 */
#include "board/view/ViewCell.h"

#include "board/elements/clouds/CellGroup.h"
#include "board/elements/conveyors/Shuffle.h"
#include "board/elements/portals/PortalVisualization.h"
#include "board/model/ModelCell.h"
#include "board/view/BoardProperties.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewFixture.h"
#include "board/view/ViewPiece.h"
#include "board/view/decor/CellAnimationTimeOffset.h"
#include "content/descriptors/Descriptors.h"
#include "content/items/ItemInterfaces.h"
#include "engine/animation/Animator.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/util/Numbers.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "tutorial/DialogSequence.h"

namespace Tessarine::View {

namespace {

using Alchemy = Model::AlchemyStateDescription;

/// The grid position at the world's origin.
constexpr int ORIGIN_COLUMN = 4;
constexpr int ORIGIN_ROW = 6;
// This index is itself allowed, so a spawn cell can have up to 81 waypoints, 0 to 80.
constexpr int HIGHEST_SPAWN_WAYPOINT = 80;

// The kinds are tried in order: a tutorial sequence counts when complete, an inventory item when
// the player holds at least one, anything else only if it can be unlocked and has been. An asset
// that is both an item and unlockable is judged by quantity alone. Null and other assets count as
// not reached.
bool HasPlayerReached(const Engine::Asset* milestone)
{
    if (!milestone) {
        return false;
    }
    if (const auto* sequence = dynamic_cast<const DialogSequence*>(milestone)) {
        return sequence->IsComplete();
    }
    const Meta::IPlayerInventory& inventory = Inventory();
    if (const auto* item = dynamic_cast<const IInventoryItem*>(milestone)) {
        return inventory.QuantityInInventory(item) > 0;
    }
    const auto* unlockable = dynamic_cast<const IUnlockableItem*>(milestone);
    return unlockable && inventory.IsUnlocked(unlockable);
}

} // namespace

void ViewCell::Describe(Engine::Fields<ViewCell>& fields)
{
    fields.Add("X", &ViewCell::X);
    fields.Add("Y", &ViewCell::Y);
    fields.Add("AllowSwap", &ViewCell::AllowSwap);
    fields.Add("IsSpawnpoint", &ViewCell::IsSpawnpoint);
    fields.Add("IsAccordionCell", &ViewCell::IsAccordionCell);
    fields.Add("BlockInitialSpawn", &ViewCell::BlockInitialSpawn);
    fields.Method("OnTouch", &ViewCell::OnTouch);
}

// World (2, -1) gives column 4 + 2 = 6 and row 6 - (-1) = 7.
glm::ivec2 ViewCell::TransitionToXY(Engine::Vec2 worldPosition)
{
    using namespace Engine::Numbers;
    return {WrapAdd(RoundToInt(worldPosition.x / CellSize), ORIGIN_COLUMN),
            WrapSub(ORIGIN_ROW, RoundToInt(worldPosition.y / CellSize))};
}

Engine::Vec3 ViewCell::XYToTransition(int x, int y)
{
    return FractionalXYToTransition(static_cast<float>(x), static_cast<float>(y));
}

// The inverse of TransitionToXY: (6, 7) gives (2, -1, 0). Fractions are kept, so (4.5, 6) gives
// (0.5, 0, 0), halfway between two squares.
Engine::Vec3 ViewCell::FractionalXYToTransition(float x, float y)
{
    return {CellSize * (x - ORIGIN_COLUMN), CellSize * (ORIGIN_ROW - y), 0};
}

void ViewCell::OnEnable()
{
    // Passing the cell its own state gets past the forward-only test in UpdateAlchemyState, so the
    // overlay is created if missing and its trigger is set again.
    if (AlchemyState != Alchemy::Disabled) {
        UpdateAlchemyState(AlchemyState);
    }
}

// The order matters: ChooseBackgrounds reads the accordion flag set here, and ShowBackground uses
// the list that was chosen.
void ViewCell::OnFirstRun()
{
    if (AlchemyState != Alchemy::Disabled) {
        UpdateAlchemyState(AlchemyState);
    }
    const FixtureHandle fixture = Owner().FindInChildren<ViewFixture>();
    if (fixture && fixture->HasDescriptor(Descriptors::dAccordion())) {
        IsAccordionCell = true;
    }
    ChooseBackgrounds();
    ShowBackground();
    ShowButterflyEscape();
    CreateModels();
}

// The board may already be gone, and then there is nothing to leave. Otherwise the waypoints,
// which stay in the level's arena, are told first that their cell is going.
void ViewCell::OnDestroy()
{
    if (const Engine::Handle<ViewBoard> board = ViewBoard::Instance()) {
        for (SpawnWaypoint* waypoint : spawnWaypoints) {
            waypoint->OutliveOwner();
        }
        board->DetachViewCell(*this);
    }
}

void ViewCell::SnapLocation()
{
    // Halves go to the even neighbour, as in TransitionToXY: 0.5 becomes 0 and 1.5 becomes 2.
    Owner().SetLocalPosition(glm::roundEven(Owner().LocalPosition() / CellSize) * CellSize);
}

// The first match wins: a conveyor slot looks like one even inside a cell group, and the accordion
// look applies only outside both.
void ViewCell::ChooseBackgrounds()
{
    const BoardProperties& properties = *BoardProperties::Instance();
    const ObjectHandle parent = Owner().Parent();
    if (Owner().Find<Shuffle>()) {
        backgroundMaterials = properties.ShuffleCellBackgrounds;
    } else if (parent && parent->Find<CellGroup>()) {
        backgroundMaterials = properties.GroupCellBackgrounds;
    } else {
        backgroundMaterials = IsAccordionCell ? properties.AccordionBackgrounds : properties.NormalCellBackgrounds;
    }
}

void ViewCell::ShowBackground()
{
    // If the list is empty or has no entry for this shade, the renderer keeps the material it has.
    if (BackgroundColor < std::ssize(backgroundMaterials)) {
        Owner().Find<Engine::Renderer>()->SetMaterial(backgroundMaterials[static_cast<std::size_t>(BackgroundColor)]);
    }
}

void ViewCell::ShowButterflyEscape()
{
    const ObjectHandle indicator = BoardProperties::Instance()->ButterflyEscapeIndicatorEffect;
    if (IsSpawnpoint && IsButterflyEscape && indicator) {
        // Half a cell below the centre puts the indicator on the lower edge of the square.
        Instantiate(indicator, Position() - Engine::Vec3(0, CellSize / 2, 0), Engine::NO_ROTATION, Owner());
    }
}

void ViewCell::CreateModels()
{
    ViewBoard& board = *ViewBoard::Instance();
    // A cell made during play may have been bound through OnDynamicCreate already, and must not
    // get a second model.
    if (!board.IsModeled(CellHandle(this))) {
        board.AttachViewCell(*this);
    }
    for (const PieceHandle& piece : Owner().FindAllInChildren<ViewPiece>()) {
        // The milestone removes only pieces; fixtures get their models regardless.
        if (HasPlayerReached(IfUnlockedDestroyPiece)) {
            Destroy(piece->Owner());
        } else {
            piece->CreateModel();
        }
    }
    for (const FixtureHandle& fixture : Owner().FindAllInChildren<ViewFixture>()) {
        fixture->CreateModel();
    }
}

void ViewCell::OnDynamicCreate(Model::ModelCell* modelCell)
{
    ViewBoard::Instance()->AttachViewCell(*this, modelCell);
}

bool ViewCell::SetLocation()
{
    const glm::ivec2 location = TransitionToXY(Position());
    const bool hasMoved = location != glm::ivec2(X, Y);
    X = location.x;
    Y = location.y;
    return hasMoved;
}

void ViewCell::LocationIsDirty()
{
    SetLocation();
    // The lowest bit of the XOR is 1 when exactly one coordinate is odd: (4, 6) gives 0 and (5, 6)
    // gives 1, so adjacent squares alternate. It has to be set before ShowBackground, which uses
    // it as an index.
    BackgroundColor = (X ^ Y) & 1;
    Owner().Find<Engine::Renderer>()->SetEnabled(AllowSwap);
    ShowBackground();
    UpdateFixtureAnimationForLocation();
}

void ViewCell::UpdateFixtureAnimationForLocation()
{
    // Inactive decorations are included, so they already have the right offset when they are
    // switched on.
    for (const auto& offset : Owner().FindAllInChildren<CellAnimationTimeOffset>(Engine::Inactive::Include)) {
        offset->SetOffsetForCellLocation(X, Y);
    }
}

void ViewCell::UpdateTeleportLink()
{
    // Links that have been resolved stop a second run, which would otherwise add each destination
    // again. If no coordinate led to a cell, the next call tries again.
    if (!Portal || !Portal->IsDestination || !TeleportLinks.empty()) {
        return;
    }
    for (const glm::ivec2 link : TeleportLinksCoords) {
        // Coordinates without a cell are left out of both lists.
        if (const CellHandle entrance = ViewBoard::Instance()->QueryXY(link.x, link.y)) {
            TeleportLinks.push_back(entrance);
            Portal->Destinations.push_back(link);
        }
    }
}

bool ViewCell::HasTeleportLink() const
{
    return !TeleportLinks.empty() && Portal && Portal->IsDestination;
}

CellHandle ViewCell::Neighbor(int direction) const
{
    // A cell that is not bound yet answers like one at an edge.
    return model ? ViewBoard::Instance()->FromHandle(model->GetNeighborInDirection(direction)) : CellHandle();
}

CellHandle ViewCell::Up() const
{
    return Neighbor(Model::Direction::Up);
}

CellHandle ViewCell::Right() const
{
    return Neighbor(Model::Direction::Right);
}

CellHandle ViewCell::Down() const
{
    return Neighbor(Model::Direction::Down);
}

CellHandle ViewCell::Left() const
{
    return Neighbor(Model::Direction::Left);
}

CellHandle ViewCell::UpperLeft() const
{
    return Neighbor(Model::Direction::UpperLeft);
}

CellHandle ViewCell::UpperRight() const
{
    return Neighbor(Model::Direction::UpperRight);
}

// An occupied cell has to be emptied with DetachPiece first, because the parent link of the
// earlier piece is not cleared here.
void ViewCell::AttachPiece(PieceHandle piece)
{
    Piece = piece;
    piece->SetParent(this);
    FillPocket();
}

void ViewCell::DetachPiece()
{
    // Must run while both members are still set, or it would find nothing to separate. The member
    // is then cleared before SetParent, so the cell already counts as empty during that call.
    SeparatePieceFromFixture();
    if (const PieceHandle piece = std::exchange(Piece, {})) {
        piece->SetParent({});
    }
}

void ViewCell::AttachFixture(FixtureHandle fixture)
{
    Fixture = fixture;
    fixture->SetParent(this);
    FillPocket();
}

void ViewCell::DetachFixture()
{
    SeparatePieceFromFixture();
    if (const FixtureHandle fixture = std::exchange(Fixture, {})) {
        fixture->SetParent({});
    }
}

// Called from both attach methods, so the effect starts with whichever of the two arrives second.
void ViewCell::FillPocket()
{
    if (Piece && Fixture && Fixture->HasDescriptor(Descriptors::dAllowsMatchlessSwaps())) {
        Fixture->PlayPocketEffect(true);
    }
}

void ViewCell::SeparatePieceFromFixture()
{
    if (!Piece || !Fixture) {
        return;
    }
    // The piece returns to full colour whichever of the two is leaving.
    if (Fixture->HasDescriptor(Descriptors::dBlocksMatches())) {
        Piece->RenderFullColor();
    }
    if (Fixture->HasDescriptor(Descriptors::dAllowsMatchlessSwaps())) {
        Fixture->PlayPocketEffect(false);
    }
}

// Disabled is only recorded; an existing overlay is left alone. Repeating the current state is
// allowed and sets its trigger again, while an earlier state is refused.
void ViewCell::UpdateAlchemyState(Alchemy newState)
{
    if (newState == Alchemy::Disabled) {
        AlchemyState = newState;
        return;
    }
    if (!alchemyStatePrefabInstance) {
        const std::vector<ObjectHandle>& overlays = BoardProperties::Instance()->AlchemyStatePrefab;
        // The overlay is made on first need and picked by shade, so BackgroundColor should be
        // settled by then; at() throws if there is no overlay for it. Its animations are new to
        // the cell, hence the offset update that follows.
        alchemyStatePrefabInstance = Instantiate(overlays.at(static_cast<std::size_t>(BackgroundColor)), Owner());
        UpdateFixtureAnimationForLocation();
    }
    // Alchemy only ever goes forward.
    if (newState < AlchemyState) {
        return;
    }
    AlchemyState = newState;
    // Clear needs the overlay but no transition.
    if (newState != Alchemy::Clear) {
        const char* trigger = newState == Alchemy::Gold ? "transition_gold" : "transition_lead";
        alchemyStatePrefabInstance->Find<Engine::Animator>()->SetTrigger(trigger);
    }
}

void ViewCell::OnTouch()
{
    if (Fixture) {
        Fixture->Owner().Send("OnTouch");
    }
    if (Piece) {
        Piece->Owner().Send("OnTouch");
    }
}

void ViewCell::ResetSpawnerToDefault()
{
    ViewBoard::Instance()->SetSpawnerToDefault(*this);
}

SpawnWaypoint* ViewCell::GetSpawnWaypoint(int index)
{
    if (!IsSpawnpoint || index < 0 || index > HIGHEST_SPAWN_WAYPOINT) {
        return nullptr;
    }
    // Waypoints are made on demand and without gaps, so position and index agree: asking for 3 on
    // an empty list creates 0 to 3.
    while (std::ssize(spawnWaypoints) <= index) {
        const int next = static_cast<int>(spawnWaypoints.size());
        spawnWaypoints.push_back(ViewBoard::Instance()->Arena().New<SpawnWaypoint>(*this, next, CellSize));
    }
    return spawnWaypoints[static_cast<std::size_t>(index)];
}

IViewAction* ViewCell::CurrentAction() const
{
    return model ? model->CurrentAction() : nullptr;
}

IViewActionSource& ViewCell::ActionSource()
{
    // A reference cannot be null, so unlike CurrentAction this throws when the cell is not bound.
    return model ? *model : throw std::logic_error("The cell has no model");
}

Engine::Vec3 ViewCell::Position() const
{
    return Owner().Position();
}

std::string ViewCell::WaypointName() const
{
    return Owner().Name();
}

} // namespace Tessarine::View

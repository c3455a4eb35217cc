/*
 * Turns a piece from one kind into another in place while its descriptors, the flags cached from
 * them and the board's knowledge of both stay in step. A change to another gem or a cube replaces
 * the behaviour set, reports the lost descriptors to the board, drops the template's extras and
 * ends in Refresh, which caches the flags again and announces the change through the owning cell.
 * Damage, effect and swap queries work from those flags, so they are out of date between a
 * descriptor change and Refresh. Move stamps hold the post-move countdown to one run per move.
 */
#include "board/model/ModelPiece.h"

#include "board/model/IModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/model/commands/ICommandFactory.h"
#include "board/model/damage/IDamagePattern.h"
#include "board/model/recording/IEffectFactory.h"
#include "board/model/spawning/ISpawnablePiece.h"
#include "content/descriptors/Descriptors.h"

namespace Tessarine::Model {
namespace {

/// How many cells a rain-deer gem hits below itself.
constexpr int RAIN_DEPTH = 3;

// Removes one occurrence at most: a cell listed twice stays in once, and a cell that is not
// listed, or null, leaves the list as it was.
CellList WithoutFirst(CellList cells, const ModelCell* cell)
{
    if (const auto found = std::ranges::find(cells, cell); found != cells.end()) {
        cells.erase(found);
    }
    return cells;
}

// The two lists are joined without removing duplicates, so a cell that both queries return appears
// twice.
CellList ColumnThenRow(const ICellCollection& board, const ModelCell& center)
{
    CellList cells = board.QueryColumns(center);
    const CellList row = board.QueryRows(center);
    cells.insert(cells.end(), row.begin(), row.end());
    return cells;
}

/// What makes a piece of that colour an ordinary, destructible gem.
DescriptorSet GemBehavior(const Descriptor* color)
{
    DescriptorSet behavior{Descriptors::dTakesDetonationDamage(), Descriptors::dTakesMatchDamage(),
                           Descriptors::dSwappable()};
    if (color) {
        behavior.Add(color);
    }
    return behavior;
}

} // namespace

ModelPiece::ModelPiece(const DescriptorArray& matchDescriptors, const DescriptorArray& descriptors,
                       std::unique_ptr<IModelSequencer> sequencer, const ISpawnableFixture* replacementFixture,
                       const IDamagePattern* damagePattern, const IEffectPrefab* detonationEffectPrefab)
    : MatchDescriptors(matchDescriptors), Sequencer(std::move(sequencer)), ReplacementFixture(replacementFixture),
      DetonationDamagePattern(damagePattern), DetonationEffectPrefab(detonationEffectPrefab)
{
    // The flags can be cached only once the behaviour set is filled. The damage pattern, which
    // also decides IsPowerGem, is already set by the initializer list.
    BehaviorDescriptors.UnionWith(descriptors);
    CacheDescriptors();
}

ModelPiece::ModelPiece(const ISpawnablePiece& spawnable)
    : ModelPiece(spawnable.MatchDescriptors(), spawnable.BehaviorDescriptors(), spawnable.CreateSequencer(),
                 spawnable.ReplacementFixture(), spawnable.DetonationDamagePattern(),
                 spawnable.DetonationEffectPrefab())
{
}

void ModelPiece::Init(IModelBoard& board, IBoardEvent* why, int initialMoveStamp)
{
    // A piece that starts with the board's current stamp sits out the post-move step of the move
    // in which it appeared.
    LastMoveStamp = initialMoveStamp;
    InjectFeatures(board, why);
}

void ModelPiece::InjectFeatures(IModelBoard& board, IBoardEvent* why)
{
    // This runs again after each conversion, so whatever was registered for the former kind has to
    // go first.
    PostMoveProcessors.clear();
    if (IsButterfly) {
        board.Features().UseFeature(GameplayFeature::Butterflies);
    }
    if (HasDescriptor(Descriptors::dMoustache())) {
        board.Features().UseFeature(GameplayFeature::Moustaches);
    }
    if (IsRaindeer) {
        board.Features().UseFeature(GameplayFeature::Raindeers);
    }
    // A piece outside a cell has nobody to tell; the features above are switched on all the same.
    if (Owner) {
        Owner->PieceHasDirtyDescriptors(why);
    }
}

void ModelPiece::CacheDescriptors()
{
    HasColor = !MatchDescriptors.Empty();
    TakesMatchDamage = HasDescriptor(Descriptors::dTakesMatchDamage());
    TakesDetonationDamage = HasDescriptor(Descriptors::dTakesDetonationDamage());
    TakesMatchProximityDamage = HasDescriptor(Descriptors::dTakesMatchProxDamage());
    TakesDetonationProximityDamage = HasDescriptor(Descriptors::dTakesDetonationProxDamage());
    IsSwappable = HasDescriptor(Descriptors::dSwappable());
    IsFlameGem = HasDescriptor(Descriptors::dFlameGem());
    IsStarGem = HasDescriptor(Descriptors::dStarGem());
    IsHyperCube = HasDescriptor(Descriptors::dHyperCube());
    IsButterfly = HasDescriptor(Descriptors::dButterfly());
    IsDarkCube = HasDescriptor(Descriptors::dDarkCube());
    IsGoal = HasDescriptor(Descriptors::dGoal());
    IsDaBomb = HasDescriptor(Descriptors::dBomb());
    IsRaindeer = HasDescriptor(Descriptors::dRaindeerDamage());
    IsDiagonalDetonator = HasDescriptor(Descriptors::dDiagonalDetonator());
    IsPromotionGem = HasDescriptor(Descriptors::dPromotionGem());
    // Reads the damage pattern as well as the flags above, so a conversion must drop the pattern
    // before it caches again, or the new gem would still count as a power gem.
    IsPowerGem = IsFlameGem || IsStarGem || IsHyperCube || IsDarkCube || IsRaindeer || IsDiagonalDetonator ||
                 DetonationDamagePattern != nullptr;
}

const Descriptor* ModelPiece::Color() const
{
    return MatchDescriptors.Empty() ? nullptr : MatchDescriptors[0];
}

bool ModelPiece::MatchesPiece(const DescriptorList& colors, const DescriptorArray& otherColors)
{
    return colors.Intersects(otherColors);
}

bool ModelPiece::SwapResultsInAutoMatch(const ModelPiece* other) const
{
    if (!other || !IsSwappable || !other->IsSwappable) {
        return false;
    }
    // A hypercube needs a coloured partner or a second hypercube, whereas a dark cube works with
    // any swappable piece, even a colourless one.
    return (other->IsHyperCube && (IsHyperCube || HasColor)) || (IsHyperCube && other->HasColor) || IsDarkCube ||
           other->IsDarkCube;
}

// The first kind that applies decides, so a piece flagged as both star and flame hits as a star.
// DetonationEffect tests the kinds in the same order; change both together, or the effect shown
// will not fit the cells hit.
CellList ModelPiece::GetDamageReceivers(const ICellCollection& board, ModelCell* location,
                                        const ModelPiece* initiator) const
{
    const int x = location->X;
    const int y = location->Y;
    if (IsHyperCube) {
        // A cube leaves out the cell that owns it, while the other built-in kinds leave out
        // `location`.
        return WithoutFirst(board.QueryMatches(initiator), Owner);
    }
    if (IsStarGem) {
        return WithoutFirst(ColumnThenRow(board, *location), location);
    }
    if (IsFlameGem) {
        return WithoutFirst(board.QuerySquare(*location, 1), location);
    }
    if (IsDarkCube) {
        return WithoutFirst(board.QueryMatches(initiator), Owner);
    }
    if (IsRaindeer) {
        // The box is one column wide and starts at the gem's own row: at y = 2 it spans rows 2 to
        // 5, and dropping the gem's cell leaves 3, 4 and 5.
        return WithoutFirst(board.QueryBox(x, x, y, y + RAIN_DEPTH), location);
    }
    if (IsDiagonalDetonator) {
        return WithoutFirst(board.QueryDiagonals(x, y), location);
    }
    if (DetonationDamagePattern) {
        return DetonationDamagePattern->FilterCells(board, {location, location, location});
    }
    return {};
}

const IEffectPrefab* ModelPiece::DetonationEffect(const IEffectFactory& effects) const
{
    if (IsHyperCube) {
        return effects.GetHyperCubeEffectPrefab();
    }
    if (IsStarGem) {
        return effects.GetStarGemEffectPrefab();
    }
    if (IsFlameGem) {
        return effects.GetFlameGemEffectPrefab();
    }
    if (IsDarkCube) {
        return effects.GetDarkCubeEffectPrefab();
    }
    if (IsRaindeer) {
        return effects.GetRainGemEffectPrefab();
    }
    if (IsDiagonalDetonator) {
        return effects.GetPhoenixDetonationEffectPrefab();
    }
    // Null for an ordinary gem, whose template extras are gone or were never set.
    return DetonationEffectPrefab;
}

void ModelPiece::MakeBaseGem(IModelBoard& board, const Descriptor* color, IBoardEvent* why, bool addBaseGemDescriptor)
{
    DescriptorSet behavior = GemBehavior(color);
    if (addBaseGemDescriptor) {
        behavior.Add(Descriptors::dBaseGem());
    }
    // Further colours are lost here; the piece keeps just the one.
    MatchDescriptors = {color};
    ReplaceBehavior(behavior, why);
    DropTemplateExtras();
    Refresh(board, why);
}

bool ModelPiece::MakeFlameGem(IModelBoard& board, IBoardEvent* why)
{
    return MakeColoredPowerGem(board, Descriptors::dFlameGem(), why);
}

bool ModelPiece::MakeStarGem(IModelBoard& board, IBoardEvent* why)
{
    return MakeColoredPowerGem(board, Descriptors::dStarGem(), why);
}

// Colours stay in MatchDescriptors, but only the main one goes into the new behaviour set. A star
// gem turned into a flame gem loses its star descriptor, which ReplaceBehavior reports as
// destroyed.
bool ModelPiece::MakeColoredPowerGem(IModelBoard& board, const Descriptor* kind, IBoardEvent* why)
{
    if (HasDescriptor(kind)) {
        // The old gem has gone off and counts as used, though one just like it takes its place.
        ReportDestroyed(DescriptorSet(kind), why);
        return false;
    }
    DescriptorSet behavior = GemBehavior(Color());
    behavior.Add(kind);
    DropTemplateExtras();
    ReplaceBehavior(behavior, why);
    Refresh(board, why);
    return true;
}

bool ModelPiece::MakeHyperCube(IModelBoard& board, IBoardEvent* why)
{
    // Unlike a repeated flame or star gem, a repeated cube reports nothing as destroyed.
    if (IsHyperCube) {
        return false;
    }
    BecomeCube(*board.EffectFactory().GetHyperCubePrefab(), why);
    Refresh(board, why);
    return true;
}

bool ModelPiece::MakeDarkCube(IModelBoard& board, IBoardEvent* why)
{
    if (IsDarkCube) {
        return false;
    }
    BecomeCube(*board.EffectFactory().GetDarkCubePrefab(), why);
    Refresh(board, why);
    return true;
}

// Takes only the behaviour from the cube's template. Clearing the colours is what makes HasColor
// false, but not before the caller runs Refresh.
void ModelPiece::BecomeCube(const ISpawnablePiece& cube, IBoardEvent* why)
{
    MatchDescriptors.Clear();
    DropTemplateExtras();
    ReplaceBehavior(DescriptorSet(cube.BehaviorDescriptors()), why);
}

bool ModelPiece::AppendDescriptors(IModelBoard& board, const Descriptor* appendedDescriptor, IBoardEvent* why)
{
    // A piece with exactly one colour is first reduced to a plain gem, so a star gem given the
    // flame descriptor ends as a flame gem, not as both. Pieces with no colour or several keep
    // their behaviour unless they become a cube.
    if (MatchDescriptors.Count() == 1) {
        MakeBaseGem(board, Color(), why, false);
    }
    if (appendedDescriptor == Descriptors::dHyperCube()) {
        BecomeCube(*board.EffectFactory().GetHyperCubePrefab(), why);
    } else if (appendedDescriptor == Descriptors::dDarkCube()) {
        BecomeCube(*board.EffectFactory().GetDarkCubePrefab(), why);
    }
    BehaviorDescriptors.Add(appendedDescriptor);
    BehaviorDescriptors.Add(Descriptors::dTakesMatchDamage());
    // MakeBaseGem may have refreshed already, but that was before the descriptors above were
    // added.
    Refresh(board, why);
    return true;
}

void ModelPiece::ExplodeButterfly(IModelBoard& board, IBoardEvent* why)
{
    // Edits the set directly, so the butterfly descriptor is not reported as destroyed; the cell
    // hears only that the descriptors changed.
    BehaviorDescriptors.Remove(Descriptors::dButterfly());
    BehaviorDescriptors.Add(Descriptors::dDeadButterfly());
    Refresh(board, why);
}

void ModelPiece::MakeBombBlowUpable()
{
    if (!IsDaBomb) {
        return;
    }
    // `HasColor` is left as it is: the bomb must not be picked as a keystone on its way out.
    TakesMatchDamage = true;
    TakesDetonationDamage = true;
    BehaviorDescriptors.Add(Descriptors::dTakesMatchDamage());
    BehaviorDescriptors.Add(Descriptors::dTakesDetonationDamage());
    BehaviorDescriptors.Add(Descriptors::dBlue());
    // From here on the match descriptors hold a colour, so any later CacheDescriptors turns
    // HasColor on. That is why the two damage flags are set by hand and Refresh is not called.
    MatchDescriptors.Add(Descriptors::dBlue());
}

void ModelPiece::CreatePostMoveCommands(IModelBoard& board, ICommandFactory& commandFactory, CommandList& commands)
{
    const int stamp = board.MoveStamp();
    // With a stored stamp of 7, a call at stamp 7 does nothing, the first at 8 counts once and a
    // second at 8 does nothing. After AdvanceTime the stored stamp is 7 again, and one more count
    // goes through.
    if (stamp == LastMoveStamp) {
        return;
    }
    // The count advances before the bomb test, so a sequencer also runs on in a piece that is no
    // bomb, such as one converted since, without detonating it.
    if (Sequencer && Sequencer->AdvanceSequenceCount() && IsDaBomb) {
        commands.push_back(commandFactory.DetonateBomb(Owner, this));
    }
    LastMoveStamp = stamp;
}

void ModelPiece::Refresh(IModelBoard& board, IBoardEvent* why)
{
    // InjectFeatures reads the flags, so they have to be cached first.
    CacheDescriptors();
    InjectFeatures(board, why);
}

void ModelPiece::ReplaceBehavior(const DescriptorSet& behavior, IBoardEvent* why)
{
    DescriptorSet removed = BehaviorDescriptors;
    removed.ExceptWith(behavior);
    // Reported before the assignment, so the board is handed a piece that still has its old
    // descriptors. Only what the new set lacks is reported.
    ReportDestroyed(removed, why);
    BehaviorDescriptors = behavior;
}

void ModelPiece::ReportDestroyed(const DescriptorSet& descriptors, IBoardEvent* why)
{
    if (Owner) {
        Owner->Board->DestroyPieceDescriptors(Owner, descriptors, this, why);
    }
}

void ModelPiece::DropTemplateExtras()
{
    // These objects are not owned by the piece, so clearing the pointers frees nothing. The
    // sequencer is left in place.
    DetonationDamagePattern = nullptr;
    DetonationEffectPrefab = nullptr;
    ReplacementFixture = nullptr;
}

} // namespace Tessarine::Model

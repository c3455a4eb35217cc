/*
 * Models what lies over a cell: its descriptors decide how it takes damage, whether it blocks or
 * freezes, and which post-move processors it gets. The descriptors are the source of truth, and
 * the bool flags are copies that the rest of the code reads. A method that edits the descriptors
 * must therefore call `CacheDescriptors` before anyone relies on the flags. Damage either uses up
 * hit points or changes descriptors, and the outcome is reported through delegates and the board.
 */
#include "board/model/ModelFixture.h"

#include "board/model/Arena.h"
#include "board/model/IModelBoard.h"
#include "board/model/commands/ICommandFactory.h"
#include "board/model/processors/CannonProcessors.h"
#include "board/model/processors/FixturePostMoveProcessors.h"
#include "board/model/recording/IViewBlingActionFactory.h"
#include "board/model/spawning/ISpawnablePiece.h"
#include "content/descriptors/Descriptors.h"

namespace Tessarine::Model {

ModelFixture::ModelFixture(const DescriptorArray& descriptors, int hitPoints, const Descriptor* damageAffinity)
    : HitPoints(hitPoints), DamageAffinity(damageAffinity)
{
    // The descriptors go in first, because both the flags and the buttercup test read them.
    BehaviorDescriptors.UnionWith(descriptors);
    CacheDescriptors();
    if (HasDescriptor(Descriptors::dButtercup())) {
        ButtercupState = ButtercupConfig{};
    }
}

ModelFixture::ModelFixture(const ISpawnableFixture& spawnable)
    : ModelFixture(spawnable.GetDescriptors(), spawnable.GetHitPoints(), spawnable.GetDamageAffinity())
{
}

// Recomputes every flag from scratch, so it can be repeated after any change and also clears flags
// whose descriptor is gone.
void ModelFixture::CacheDescriptors()
{
    IsFrozen = HasDescriptor(Descriptors::dFreezesGems());
    PreventGemFill = HasDescriptor(Descriptors::dPreventGemFill());
    IsGoal = HasDescriptor(Descriptors::dGoal());
    IsDamageBlocker = HasDescriptor(Descriptors::dBlocksDamage());
    TakesMatchDamage = HasDescriptor(Descriptors::dTakesMatchDamage());
    TakesMatchProximityDamage = HasDescriptor(Descriptors::dTakesMatchProxDamage());
    TakesDetonationDamage = HasDescriptor(Descriptors::dTakesDetonationDamage());
    TakesDetonationProximityDamage = HasDescriptor(Descriptors::dTakesDetonationProxDamage());
    TogglesGoal = HasDescriptor(Descriptors::dGoalToggle());
    IsMatchBlocker = HasDescriptor(Descriptors::dBlocksMatches());
    IsRocket = HasDescriptor(Descriptors::dRocket());
    IsLitRocket = HasDescriptor(Descriptors::dLitRocket());
    IsFuse = HasDescriptor(Descriptors::dFuse());
    IsCocoon = HasDescriptor(Descriptors::dCocoon());
    IsCannon = HasDescriptor(Descriptors::dCannon());
    IsSlingshot = HasDescriptor(Descriptors::dSlingshot());
}

// Answers for a bare descriptor list, without a fixture having to be built.
bool ModelFixture::TestIsFrozen(const DescriptorArray& descriptors)
{
    return std::ranges::find(descriptors, Descriptors::dFreezesGems()) != descriptors.end();
}

void ModelFixture::InjectFeatures(IModelBoard& board, IBoardEvent* /*why*/)
{
    // Old processors are detached before the list forgets them, so a repeated call replaces them
    // instead of adding a second set.
    for (IPostMoveProcessor* processor : PostMoveProcessors) {
        processor->Detach();
    }
    PostMoveProcessors.clear();

    if (IsCannon || IsSlingshot) {
        board.Features().UseFeature(GameplayFeature::FixtureProcessor);
    }
    if (IsCannon) {
        PostMoveProcessors.push_back(board.GetArena().New<CannonPostMoveProcessor>(*this));
    }
    // Not an alternative to the cannon: a fixture with both descriptors gets both processors, the
    // cannon's first.
    if (IsSlingshot) {
        PostMoveProcessors.push_back(board.GetArena().New<SlingshotPostMoveProcessor>(*this));
    }
}

// The first matching kind decides, so the order of the branches is a priority: a rocket that also
// toggles a goal is treated as a rocket. The fixture does not remove itself; `wasDestroyed` tells
// the caller that its hit points are used up.
void ModelFixture::Damage(IModelBoard& board, ICommandFactory& commandFactory, int hits,
                          const OnDescriptorDamageDelegate& onDescriptorDamage,
                          const OnDescriptorsChangeDelegate& onDescriptorsChange, IBoardEvent* why)
{
    const auto reportHit = [&](bool wasDestroyed) {
        if (onDescriptorDamage) {
            onDescriptorDamage(wasDestroyed);
        }
    };

    if (IsRocket) {
        // With 2 hit points, 3 hits leave -1 and light the rocket, yet the report says not
        // destroyed, because the lit rocket stays on the board. A rocket that has no hit points to
        // begin with ignores the hit without a report.
        if (HitPoints >= 1) {
            HitPoints -= hits;
            if (HitPoints <= 0) {
                LightRocket(commandFactory);
            }
            reportHit(false);
        }
    } else if (IsLitRocket) {
        // Its own command takes it off the board.
    } else if (IsCannon) {
        // A cannon reports the hit but loses no hit points, so damage never destroys it.
        reportHit(false);
    } else if (TogglesGoal) {
        // Neither `hits` nor the hit points matter here: one call flips the goal once, even for 3
        // hits.
        ToggleGoal();
        ReportDescriptorsChanged(board, onDescriptorsChange, why);
    } else {
        // With 2 hit points, 1 hit reports false and 2 hits report true.
        HitPoints -= hits;
        reportHit(HitPoints < 1);
    }
}

void ModelFixture::LightRocket(ICommandFactory& commandFactory)
{
    BehaviorDescriptors.Remove(Descriptors::dRocket());
    BehaviorDescriptors.Add(Descriptors::dLitRocket());
    // Refreshed before the command is submitted, so that a further hit finds a lit rocket and
    // cannot light it again.
    CacheDescriptors();
    commandFactory.LightRocket(Owner)->Submit();
}

void ModelFixture::ToggleGoal()
{
    // `Remove` tells whether the goal was there: if so it is now off, otherwise it is added. The
    // toggle descriptor stays, so the next hit flips it back.
    if (!BehaviorDescriptors.Remove(Descriptors::dGoal())) {
        BehaviorDescriptors.Add(Descriptors::dGoal());
    }
    CacheDescriptors();
}

void ModelFixture::RemoveGoalToggle(IModelBoard& board, const OnDescriptorsChangeDelegate& onDescriptorsChange,
                                    IBoardEvent* why)
{
    if (!TogglesGoal) {
        return;
    }
    // Ends as a goal whichever way the toggle stood. With the toggle gone, a second call does
    // nothing, and later hits no longer flip the goal.
    BehaviorDescriptors.Remove(Descriptors::dGoalToggle());
    BehaviorDescriptors.Add(Descriptors::dGoal());
    CacheDescriptors();
    ReportDescriptorsChanged(board, onDescriptorsChange, why);
}

void ModelFixture::ReportDescriptorsChanged(IModelBoard& board, const OnDescriptorsChangeDelegate& onDescriptorsChange,
                                            IBoardEvent* why)
{
    if (onDescriptorsChange) {
        onDescriptorsChange(BehaviorDescriptors);
    }
    // The board is told even without a delegate. It is given `Owner`, so the fixture should be
    // attached to a cell by then.
    board.FixtureHasDirtyDescriptors(Owner, why);
}

ICommand* ModelFixture::CreatePreGameCommand(IModelBoard& board, ICommandFactory& commandFactory)
{
    if (!AccordionState) {
        return nullptr;
    }
    // Saved before the state is closed below, because both the moves left and the view need the
    // state the level asked for.
    const bool expanded = AccordionState->StateExpanded;
    // With 3 moves in the state and a count of 1, 2 moves are left.
    const int movesLeft = AccordionState->MovesInState(expanded) - AccordionState->MoveCount;

    ICommand* opening = nullptr;
    if (expanded) {
        // It has no arms yet: it starts closed, and opens the way it does in play.
        AccordionState->StateExpanded = false;
        opening = commandFactory.SetAccordionState(Owner, board.GetArena().New<ChainEvent>());
    }
    // Also runs for a closed accordion, which gets its view update but returns no command.
    board.BlingActionFactory().UpdateAccordionStateAction(nullptr, this, expanded, movesLeft);
    return opening;
}

void ModelFixture::CreatePostMoveCommands(IModelBoard& board, ICommandFactory& commandFactory, CommandList& commands)
{
    // The board's processors append to `commands` themselves; `ModelCell` calls this after the
    // piece has added its own.
    board.GetFixturePostMoveProcessors().CreateFixturePostMoveCommands(*this, commandFactory, commands);
}

} // namespace Tessarine::Model

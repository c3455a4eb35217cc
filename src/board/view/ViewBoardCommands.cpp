/*
 * Forwards moves, boosts and level events from the view to the board model, and answers whether
 * they were accepted. Commands given a cell handle first test that the cell has a model, then
 * translate it to a model pointer and pass it to the model or the game. Boost commands also run
 * their answer through one helper that raises the boost event on success. Activating a boost ties
 * its effect to the inventory, the counters and the boost icon, and touch control is switched off
 * and on here too.
 */
#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/flow/IGameStateProvider.h"
#include "board/elements/clouds/CellGroup.h"
#include "board/model/ModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/model/commands/ICommandFactory.h"
#include "board/model/game/ModelGame.h"
#include "board/view/BoardViewEvents.h"
#include "board/view/ViewBoard.h"
#include "content/maps/Counters.h"
#include "level/boosts/BoostDescription.h"
#include "level/input/BoardTouchControl.h"
#include "profile/IPlayerInventory.h"
#include "profile/IPlayerProfile.h"
#include "profile/IPlayerStats.h"
#include "profile/LocalRecords.h"

// The board's door to the model.

namespace Tessarine::View {

namespace {

constexpr bool PlayerInvoked = true;

} // namespace

// Hands the answer back unchanged, so a boost command can return this call directly. The argument
// is evaluated first, so the model has already answered when the event goes out, and a refusal
// raises nothing.
bool ViewBoard::TrySendBoostEvent(bool accepted)
{
    if (accepted) {
        BoostActiveEvent()(true);
    }
    return accepted;
}

// The order of the tests matters: GetHandle runs only on cells that have passed IsModeled. A cell
// without a model makes the command false and the game is not asked.
bool ViewBoard::BoardSwapCommand(CellHandle cellA, CellHandle cellB)
{
    return IsModeled(cellA) && IsModeled(cellB) && Game().BoardSwapCommand(GetHandle(cellA), GetHandle(cellB));
}

// Only the starting cell is tested here. The direction goes on as it is, so a swap that leads off
// the board is for the game to judge.
bool ViewBoard::BoardSwapCommand(CellHandle cellA, int direction)
{
    return IsModeled(cellA) && Game().BoardSwapCommand(GetHandle(cellA), direction);
}

bool ViewBoard::BoardDeleteOneCommand(CellHandle cell)
{
    return IsModeled(cell) && Game().BoardDeleteOneCommand(GetHandle(cell));
}

bool ViewBoard::BoardAppendDescriptorCommand(CellHandle cell, const Descriptor* descriptor)
{
    return IsModeled(cell) && Model().AppendDescriptorCommand(GetHandle(cell), descriptor);
}

bool ViewBoard::BoardPlaceCommand(CellHandle cell, const Model::ISpawnablePiece* piece)
{
    return IsModeled(cell) && Model().PlaceCommand(GetHandle(cell), piece);
}

// The list is tested as a whole before it is translated, so the fixtures are requested for all the
// given cells or for none.
bool ViewBoard::PlaceFixturesCommand(const ViewCells& cells, const Model::ISpawnableFixture* fixture)
{
    return AreModeled(cells) && Model().PlaceFixturesCommand(GetHandles(cells), fixture);
}

bool ViewBoard::SwapCellsCommand(const ViewCells& cells)
{
    return AreModeled(cells) && Model().SwapCellsCommand(GetHandles(cells));
}

bool ViewBoard::TimeMachineCommand()
{
    return Model().TimeMachineCommand();
}

bool ViewBoard::ButterflyMagnetCommand(float animationDelay)
{
    return Model().ButterflyMagnetCommand(animationDelay);
}

void ViewBoard::ReverseShuffleDirectionCommand()
{
    Model().ReverseShuffleDirectionCommand();
}

bool ViewBoard::RotateRocketCommand(FixtureHandle rocket)
{
    return IsModeled(rocket) && Model().CommandFactory().RotateRocket(GetHandle(rocket))->Submit();
}

// Both lookups are made first and tested for null, so a group or an anchor without a model gives
// false and the model is not asked.
bool ViewBoard::AnchorGroupCommand(Engine::Handle<CellGroup> group, Engine::Handle<GroupAnchor> anchor)
{
    Model::CloudNodeCollection* cloud = GetHandle(group);
    Model::CloudNodeAnchor* place = GetHandle(anchor);
    return cloud && place && Model().AnchorDragGroupCommand(cloud, place);
}

void ViewBoard::AnchorAllGroupsCommand()
{
    for (const Engine::Handle<CellGroup>& group : GetActiveCellGroups()) {
        group->AnchorToNearest();
    }
}

// The targets are not tested with IsModeled as in the other commands. The delegate is moved into
// the call, so it must not be used here afterwards.
bool ViewBoard::GetBoardIdleCommand(const ViewCells& targets, GetBoardStartDelegate onStartAction)
{
    const Model::CellList cells = GetHandles(targets);
    return Model().GetBoardIdleCommand({cells.begin(), cells.end()}, std::move(onStartAction));
}

// The model's command has to come first: the other way round, the game would dequeue before this
// call had asked for anything.
void ViewBoard::TriggerLastHurrahOnBoard()
{
    Model().LastHurrahCommand();
    Game().DequeueLastHurrahCommands();
}

// The cell test sits inside the argument, so an unmodeled cell counts as a refusal and sends no
// boost event.
bool ViewBoard::BoardHammerBoostCommand(CellHandle cell)
{
    return TrySendBoostEvent(IsModeled(cell) && Game().BoardHammerBoostCommand(GetHandle(cell)));
}

bool ViewBoard::BoardMegaHammerBoostCommand(CellHandle cell)
{
    return TrySendBoostEvent(IsModeled(cell) && Model().MegaHammerBoostCommand(GetHandle(cell)));
}

bool ViewBoard::BoardMicroScrambleCommand(CellHandle cell)
{
    return TrySendBoostEvent(IsModeled(cell) && Model().MicroScrambleCommand(GetHandle(cell), NoScrambleList()));
}

bool ViewBoard::BoardScrambleCommand()
{
    return TrySendBoostEvent(Model().ScrambleCommand(NoScrambleList(), PlayerInvoked));
}

bool ViewBoard::BoardBlazingSteedCommand()
{
    return TrySendBoostEvent(Model().BlazingSteedCommand(&Game(), NoScrambleList(), PlayerInvoked));
}

bool ViewBoard::BoardStarwhalCommand(int numToChange, const Descriptor* newDescriptor, float timeDelayForEffect)
{
    // The inner braces fill the nested part with the no-scramble list and the player flag; the
    // other three values follow in the order of the struct's members.
    const Model::StarwhalParameters parameters{
        {NoScrambleList(), PlayerInvoked}, numToChange, newDescriptor, timeDelayForEffect};
    return TrySendBoostEvent(Model().StarwhalCommand(&Game(), parameters));
}

bool ViewBoard::BoardRainDeerCommand()
{
    return TrySendBoostEvent(Model().RainDeerCommand(&Game(), NoScrambleList(), PlayerInvoked));
}

bool ViewBoard::BoardPhoenixCommand(int gemsToPromote)
{
    return TrySendBoostEvent(Model().PhoenixGemCommand(&Game(), gemsToPromote));
}

bool ViewBoard::BoardMysteryGemCommand(const std::vector<Model::PowerUpRatio>& powerUpList)
{
    return TrySendBoostEvent(Model().MysteryGemCommand(&Game(), NoScrambleList(), powerUpList));
}

bool ViewBoard::BoardDetonatorCommand(const Model::DescriptorArray& meteoDescriptors)
{
    return TrySendBoostEvent(Model().DetonatorCommand(meteoDescriptors));
}

bool ViewBoard::BoardWildBullCommand(CellHandle cell)
{
    return TrySendBoostEvent(IsModeled(cell) && Model().WildBullCommand(&Game(), GetHandle(cell)));
}

// Effect, counters and event sit in the callback given to SpendInventory, so none of them happens
// before the inventory is asked. The callback captures this method's parameters and its profile
// reference by reference, so it has to run before the method returns. The boost must not be null.
void ViewBoard::InvokeActiveBoost(BoostDescription* boost, const ViewCells& cells)
{
    // The game is decided some time before the controls are taken away, and a boost would only be wasted.
    if (Game().Halted() || !boost->Effect()->CanAct(*this, cells)) {
        return;
    }
    Meta::IPlayerProfile& profile = Profile();
    profile.GetInventory().SpendInventory(boost, [&] {
        boost->Effect()->InvokeActive(*this, cells);
        profile.GetCounters().Increment(Counters::ActiveBoostsUsed());
        App::EventManager().SendEvent(Events::BoostSpent{boost});
        profile.GetCounters().Increment(boost);
    });
    // The icon effect may be unset, so it is tested before the call.
    if (BoostIconExplode) {
        BoostIconExplode();
    }
}

// There may be no touch control at all, and the game state hears of the change only when
// DisableControl returns true.
void ViewBoard::DisableControl()
{
    if (const auto touch = BoardTouchControl::Instance(); touch && touch->DisableControl()) {
        App::GameState().NotifyControlDisabled(true);
    }
}

void ViewBoard::EnableControl()
{
    // The flag tells whether control is disabled, so false here reports that the player has it
    // back.
    if (const auto touch = BoardTouchControl::Instance(); touch && touch->EnableControl()) {
        App::GameState().NotifyControlDisabled(false);
    }
}

} // namespace Tessarine::View

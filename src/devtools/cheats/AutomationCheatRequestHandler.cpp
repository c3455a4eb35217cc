/*
 * Carries out a test driver's cheat commands by changing the inventory, sending events or steering
 * scenes. HandleRequest checks that the game is ready, and Perform picks the helper for the
 * command; a helper with nothing to act on may simply return. Several commands borrow the item
 * lists of entries in the CheatList through FindCheat, so the keys of those entries must stay in
 * step with the texts here. Parameters are parsed before anything changes, so that a bad one
 * throws and leaves the game as it was.
 */
#include "devtools/cheats/AutomationCheatRequestHandler.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/flow/ISceneNavigator.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "devtools/cheats/CheatEvents.h"
#include "devtools/cheats/CheatList.h"
#include "devtools/performance/Overlays.h"
#include "engine/assets/Resources.h"
#include "engine/util/Numbers.h"
#include "engine/util/Random.h"
#include "engine/util/Text.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "features/crafting/RecipeDescription.h"
#include "features/crafting/screens/list/PowerFormulaList.h"
#include "level/boosts/Boosts.h"
#include "level/boosts/IBoostEffect.h"
#include "profile/LocalRecords.h"
#include "profile/save/GamePersistableManager.h"
#include "profile/save/ID.h"
#include "profile/save/LocalStorage.h"
#include "services/ads/placements/FennixManager.h"
#include "shell/hud/Hud.h"
#include "tutorial/TutorialEvents.h"

namespace Tessarine::Automation {
namespace {

using Cheats::CheatItem;
using Cheats::CheatList;
using Engine::Handle;
using Parameter = std::optional<std::string>;
using Handler = AutomationCheatRequestHandler;

// Bounds the search for a boost that qualifies, which would never end if none did. If one in four
// qualifies and the draws are even, the chance that all 20 miss is 0.75 to the 20th power, about
// 0.3%, and then nothing is added.
constexpr int RANDOM_BOOST_DRAWS = 20;
// A name must match in full: "Hammer_Boost" passes and "Hammer" does not. The size has to be
// raised with each new name, as 16 names in an array of 15 do not compile.
constexpr std::array<std::string_view, 15> IMPLEMENTED_BOOSTS{
    "Hammer_Boost",       "Scrambler_Boost",   "SwapperFlame_Boost", "SwapperHyper_Boost", "SwapperStar_Boost",
    "TideTurner_Boost",   "CellSwapper_Boost", "TimeMachine_Boost",  "Moustache_Boost",    "ButterflyMagnet_Boost",
    "BlazingSteed_Boost", "Buttercup_Boost",   "MysteryGem_Boost",   "RainDeer_Boost",     "PositiveThinking_Boost"};

const std::string& Required(const Parameter& parameter)
{
    if (!parameter) {
        throw std::invalid_argument("The command needs a Parameter");
    }
    return *parameter;
}

/// An absent parameter counts as 0.
int Integer(const Parameter& parameter)
{
    // Without a parameter the number is 0, so the throw below only dereferences a parameter that
    // exists.
    const std::optional<int> number = parameter ? Engine::Numbers::ParseInt(*parameter) : 0;
    if (!number) {
        throw std::invalid_argument(fmt::format("\"{}\" is not a whole number", *parameter));
    }
    return *number;
}

template <class Event>
void Send(const Event& event = {})
{
    App::EventManager().SendEvent(event);
}

// Null when there is no list; ItemsOf and SwitchOn check the result before using it.
CheatItem* FindCheat(std::string_view key)
{
    CheatList* list = Engine::Resources::Load<CheatList>(CheatList::ResourceFile);
    return list ? list->GetItem(key) : nullptr;
}

/// The list says which items a command touches, and the request how many.
std::vector<InventoryItem*> ItemsOf(std::string_view cheatKey)
{
    std::vector<InventoryItem*> items;
    if (const CheatItem* cheat = FindCheat(cheatKey)) {
        std::ranges::transform(cheat->InventoryAddQuantities, std::back_inserter(items),
                               &CheatItem::InventoryAddItem::Item);
    }
    return items;
}

InventoryItem* FirstItemOf(std::string_view cheatKey)
{
    const std::vector<InventoryItem*> items = ItemsOf(cheatKey);
    return items.empty() ? nullptr : items.front();
}

// Sets the state rather than flipping it, so a repeated command asks for the same state again,
// unlike a second press in the cheat menu.
void SwitchOn(std::string_view cheatKey)
{
    if (CheatItem* cheat = FindCheat(cheatKey)) {
        cheat->SetState(true);
    }
}

void ChangeLives(int change)
{
    if (change > 0) {
        Inventory().AddInventory(FirstItemOf("add5lives"), change);
    } else {
        // A change of -3 spends 3, and 0 comes here too and spends 0. The sign is flipped as a
        // double because 2147483648, the opposite of the smallest int, does not fit in an int.
        Inventory().SpendInventory(FirstItemOf("add5lives"), Engine::Numbers::Saturate(-static_cast<double>(change)));
    }
}

void AddGold(int quantity)
{
    Inventory().AddInventory(FirstItemOf("add100coins"), quantity);
}

void AddIngredients(int quantity)
{
    const std::vector<InventoryItem*> ingredients = ItemsOf("plus5ingredients");
    // ItemsOf returns items only if the cheat exists, so past this check FindCheat is dereferenced
    // without a test of its own.
    if (ingredients.empty()) {
        return;
    }
    for (const RecipeDescription* recipe : FindCheat("plus5ingredients")->RecipesToUnlock) {
        // A recipe is tied to its boost by name alone: the key "Hammer" gives "Hammer_Boost",
        // which is in the table, so the recipe is unlocked. A recipe whose boost is not there is
        // passed over.
        if (Handler::isBoostImplemented(recipe->Key() + "_Boost")) {
            Inventory().Unlock(recipe);
        }
    }
    for (const InventoryItem* item : ingredients) {
        if (const auto* unlockable = dynamic_cast<const IUnlockableItem*>(item)) {
            Inventory().Unlock(unlockable);
        }
        Inventory().AddInventory(item, quantity);
    }
}

// Only the quantities are set to 0; nothing here locks again what AddIngredients unlocked.
void ClearIngredients()
{
    for (const InventoryItem* item : ItemsOf("plus5ingredients")) {
        Inventory().SetInventoryDirectForCheat(item, 0);
    }
}

void AddImplementedBoosts(int quantity)
{
    for (const InventoryItem* boost : ItemsOf("plus5boosts")) {
        if (Handler::isBoostImplemented(boost->Name())) {
            Inventory().AddInventory(boost, quantity);
        }
    }
}

// "Hammer:3" splits into "Hammer" and "3" and adds 3 of the boost whose key is Hammer. The
// quantity is parsed before the loop, so a bad one throws with nothing added. A key that matches
// no boost adds nothing, and the table of implemented boosts is not consulted.
void AddNamedBoost(const std::string& keyAndQuantity)
{
    const std::vector<std::string> parts = Engine::Text::Split(keyAndQuantity, ':');
    if (parts.size() < 2) {
        throw std::invalid_argument("The Parameter must be a key and a quantity, such as Hammer:3");
    }
    const int quantity = Integer(parts[1]);
    for (const InventoryItem* boost : ItemsOf("plus5boosts")) {
        if (boost->Key() == parts[0]) {
            Inventory().AddInventory(boost, quantity);
        }
    }
}

template <class T>
const T& AnyOf(const std::vector<T>& choices)
{
    return choices[Engine::Random::Range(0, static_cast<int>(choices.size()))];
}

void AddRandomBoost()
{
    for (int draw = 0; draw < RANDOM_BOOST_DRAWS; ++draw) {
        const BoostDescription* boost = AnyOf(Boosts::All()->Items());
        if (Handler::isBoostImplemented(boost->Name()) && Inventory().IsUnlocked(boost)) {
            Inventory().AddInventory(boost, 1);
            return;
        }
    }
}

// Goes through the game's own boost list rather than a cheat's, so boosts outside "plus5boosts"
// are cleared as well.
void ClearBoosts()
{
    for (const BoostDescription* boost : Boosts::All()->Items()) {
        if (Inventory().QuantityInInventory(boost) > 0) {
            Inventory().SetInventoryDirectForCheat(boost, 0);
        }
    }
}

/// The first cell on which the boost can be used, or else any; none on a board without cells.
View::ViewCells GetCellsToAcivateBoost(View::ViewBoard& board, const BoostDescription& boost)
{
    const std::vector<Handle<View::ViewCell>> cells = Engine::Stage().FindAllInChildren<View::ViewCell>();
    for (const Handle<View::ViewCell>& cell : cells) {
        // Whether the boost can be spent does not depend on the cell: if it cannot, no cell passes
        // and the result is a random one.
        if (Inventory().CanSpendInventory(&boost) && boost.Effect()->CanAct(board, {cell})) {
            return {cell};
        }
    }
    return cells.empty() ? View::ViewCells() : View::ViewCells{AnyOf(cells)};
}

// Does nothing when the key yields no boost, when no board is up and initialized, or when the
// board has no cells.
void ActivateBoost(const std::string& key)
{
    BoostDescription* boost = Boosts::FromKey(key);
    const Handle<View::ViewBoard> board = View::ViewBoard::Instance();
    if (!boost || !board || !board->IsInitialized()) {
        return;
    }
    if (const View::ViewCells cells = GetCellsToAcivateBoost(*board, *boost); !cells.empty()) {
        board->InvokeActiveBoost(boost, cells);
    }
}

Handle<PowerFormulaList> GetFormulaList()
{
    for (const char* layout : {"FormulaListWebGL(Clone)", "FormulaListMobile(Clone)"}) {
        if (const auto list = Engine::FindObject(layout)) {
            return list->Find<PowerFormulaList>();
        }
    }
    return nullptr;
}

// The row is found by its object name, so "Hammer" looks for "Formula_ListItem_Hammer". Unless
// both the list and the row are there, nothing scrolls.
void ScrollToRecipe(const std::string& name)
{
    const Handle<PowerFormulaList> list = GetFormulaList();
    if (const auto row = Engine::FindObject("Formula_ListItem_" + name); list && row) {
        list->ScrollToItem(*row->Find<FormulaListItemControl>());
    }
}

void ToggleMetrics()
{
    Send(Events::ToggleMetricsCheat{.isGemMetrics = false});
    if (const auto overlay = Engine::Stage().FindInChildren<Performance::CrossPlatformAutomationPerformanceMetrics>()) {
        overlay->EnableMemoryLogging();
    }
}

void GoToMap()
{
    // The map leans on what the title screen starts.
    if (!Hud::Instance()->FinishedLoadingTitleScreenSequence()) {
        throw std::runtime_error("The game has not reached its title screen");
    }
    App::SceneNavigator().GoToMap();
}

void JumpToLevelIndex(int index)
{
    // This comes first because it throws while the title screen is unfinished, and then the unlock
    // must not have been sent.
    GoToMap();
    Send(Events::UnlockUpToLevelIndexCheat{index});
}

void SetAutoPlay(bool enable, bool addBoosts)
{
    Send(Events::SetAutoPlayStateCheat{
        .ShouldEnable = enable, .StopWhenGameEnds = true, .AddBoostsBasedOnDifficulty = addBoosts});
}

void UnlockCraftingAndBoosts()
{
    Inventory().Unlock(ConstellationUnlockables::CraftingUnlock());
    Send<Events::UnlockAllBoostsCheat>();
}

// The id is the tag behind a prefix: "run7" gives "Automation-run7", and a missing parameter gives
// the bare "Automation-".
void TagPlayer(const std::string& tag)
{
    Persistence::GamePersistableManager::PlayerID().SetID("Automation-" + tag);
    Persistence::LocalStorage::Instance().DoLocalSavesImmediately(true);
}

void SkipAds()
{
    if (const auto ads = FennixManager::Instance()) {
        ads->SkipAdsForCheat();
    }
}

// Only the exact text "High" selects the high caps; "high" or anything else selects Low.
void SetDetail(const std::string& level)
{
    using Caps = Platform::HardwareDevice::DeviceCaps;
    Send(Events::SetDeviceCapsCheat{level == "High" ? Caps::High : Caps::Low});
}

// A missing parameter is treated in three ways: Required throws, Integer yields 0, so that
// JumpToLevel asks for index 0, and value_or passes on an empty text. With no default branch,
// compilers can warn of a command that lacks its case.
void Perform(AutomationCheatCommandType command, const Parameter& parameter)
{
    using enum AutomationCheatCommandType;
    // clang-format off
    switch (command) {
    case PerformanceMetrics:           return ToggleMetrics();
    case ResetProfile:                 return Send<Events::ResetPlayerProfileCheat>();
    case JumpToLevel:                  return JumpToLevelIndex(Integer(parameter));
    case WinGame:                      return Send(Events::WinGameCheat{.Automation = true});
    case LoseGame:                     return Send(Events::LoseGameCheat{.Automation = true});
    case LoseGameWithZeroMoves:        return Send(Events::LoseGameWithZeroMovesCheat{.Automation = true});
    // The parameter decides about added boosts, not about playing: "TRUE" asks for them, and any
    // word other than true asks for play without them.
    case AutoPlayGame:                 return SetAutoPlay(true, Engine::Text::ToLower(Required(parameter)) == "true");
    case DisableAutoPlayer:            return SetAutoPlay(false, false);
    case AddLives:                     return ChangeLives(Integer(parameter));
    case AddCoins:                     return AddGold(Integer(parameter));
    case AddAllIngredients:            return AddIngredients(Integer(parameter));
    case UnlockAllBoosts:              return UnlockCraftingAndBoosts();
    case AddAllBoosts:                 return AddImplementedBoosts(Integer(parameter));
    case AddBoost:                     return AddNamedBoost(Required(parameter));
    case AddRandomUnlockedBoost:       return AddRandomBoost();
    case BoardActivateBoost:           return ActivateBoost(Required(parameter));
    case ClearAllBoosts:               return ClearBoosts();
    case UnlockAllLevels:              return Send<Events::UnlockAllLevelsCheat>();
    case UnlockBoost:                  return Send(Events::UnlockBoostCheat{parameter.value_or("")});
    case ClearAllIngredients:          return ClearIngredients();
    case ClearCoins:                   return Send<Events::SetZeroCoins>();
    case UnlockHaloGems:               return Send<Events::UnlockAllHaloGemsCheat>();
    case AutoCompleteFUE:              return Send<Events::AutoCompleteFUE>();
    case UnlockAllFeatures:            return Send<Events::UnlockAllFeaturesCheat>();
    case SetPerformanceMetricID:       return TagPlayer(parameter.value_or(""));
    case JumpToMap:                    return GoToMap();
    case NoFennix:                     return SkipAds();
    case ChangeLOD:                    return SetDetail(Required(parameter));
    case DisableNetworkErrors:         return;
    case ScrollToFormula:              return ScrollToRecipe(parameter.value_or(""));
    case UnlockFPS:                    return SwitchOn("unlockFPS");
    case UnlockAllCharms:              return SwitchOn("unlockallcharms");
    case GemMetrics:                   return Send(Events::ToggleMetricsCheat{.isGemMetrics = true});
    case CompleteCurrentConstellation: return Send<Events::CompleteConstellationCheat>();
    }
    // clang-format on
}

} // namespace

AutomationResponseMessage AutomationCheatRequestHandler::HandleRequest(const AutomationCheatRequest& request)
{
    // GoToMap uses the Hud without testing it, so this check must come before Perform.
    if (!Hud::Instance() || !App::Instance().HasLocalPlayer()) {
        throw std::runtime_error("The game has not finished starting");
    }
    Perform(request.Command, request.Parameter);
    return AutomationResponseMessage::To(AutomationRequestType::Cheat, PASS);
}

bool AutomationCheatRequestHandler::isBoostImplemented(std::string_view assetName)
{
    return std::ranges::count(IMPLEMENTED_BOOSTS, assetName) > 0;
}

} // namespace Tessarine::Automation

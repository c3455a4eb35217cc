#include "profile/meta/Metagame.h"

#include "app/flow/IGameStateProvider.h"
#include "board/model/ModelBoard.h"
#include "board/view/ViewBoard.h"
#include "content/meta/MetagameDescription.h"
#include "engine/util/Numbers.h"

namespace Tessarine::Meta {

using TimeCostRow = MetagameDescription::TimeCostRow;

namespace {

int WholeSecondsOf(Engine::TimeSpan time)
{
    return std::max(0, Engine::Numbers::RoundToInt(static_cast<float>(time.TotalSeconds())));
}

/// The last row that is not beyond `seconds`, or else the first.
std::size_t RowFor(const std::vector<TimeCostRow>& table, int seconds)
{
    std::size_t row = table.size() - 1;
    while (row > 0 && table.at(row).seconds > seconds) {
        --row;
    }
    return row;
}

} // namespace

int Metagame::GetCostForTime(Engine::TimeSpan time) const
{
    const std::vector<TimeCostRow>& table = description.TimeCostTable;
    const int seconds = WholeSecondsOf(time);
    const std::size_t row = RowFor(table, seconds);
    const TimeCostRow lower = table.at(row);
    const TimeCostRow upper = row + 1 < table.size() ? table[row + 1] : TimeCostRow{lower.seconds * 2, lower.cost * 2};

    const float rise = static_cast<float>(seconds - lower.seconds) * static_cast<float>(upper.cost - lower.cost);
    return Engine::Numbers::RoundToInt(rise / static_cast<float>(upper.seconds - lower.seconds) +
                                       static_cast<float>(lower.cost));
}

int Metagame::GetKeyCostForTime(Engine::TimeSpan time) const
{
    const std::vector<TimeCostRow>& table = description.TimeCostTableForKeys;
    return table.at(RowFor(table, WholeSecondsOf(time))).cost;
}

Metagame::SpawnablePiece Metagame::ToPiece(const Descriptor* descriptor) const
{
    return description.ToPiece(descriptor);
}

Metagame::SpawnablePiece Metagame::ToPiece(const IInventoryItem* item) const
{
    return description.ToPiece(item);
}

InventoryItem* Metagame::ToInventory(const Descriptor* descriptor) const
{
    return description.ToInventory(descriptor);
}

Descriptor* Metagame::ToDescriptor(SpawnablePiece piece) const
{
    return description.ToDescriptor(piece);
}

Descriptor* Metagame::ToDescriptor(const IInventoryItem* item) const
{
    return description.ToDescriptor(item);
}

bool Metagame::ShouldShowCraftingUI() const
{
    // TODO(constellations): PlayerInventory().IsUnlocked(ConstellationUnlockables::CraftingUnlock()).
    return false;
}

bool Metagame::ShouldShowConstellationsUI() const
{
    // TODO(constellations): PlayerInventory().IsUnlocked(ConstellationUnlockables::ConstellationsFeatureUnlock()).
    return false;
}

void Metagame::HandleOnGameplayConnect(View::ViewBoard& board)
{
    if (const LevelDescription* level = gameState.Level()) {
        ingredientDrops.Connect(board.Model(), board.SpawnSequencerUsed, *level);
    }
}

void Metagame::HandleOnGameplayDisconnect(View::ViewBoard& /*board*/)
{
    ingredientDrops.Disconnect();
}

} // namespace Tessarine::Meta

/*
 * Saves the fields of the chest record and settles a conflict between two copies of it. OnResolve
 * first looks for a chest that was paid for twice, and otherwise compares the two copies by rank,
 * which is the start time of the lock and then the stage reached. The start time thus also tells
 * one chest from another.
 */
#include "features/charms/chests/SpawnedTreasureChestData.h"

namespace Tessarine {
namespace {

// The kind takes the two top bits, and this one marks UTC. The mask covers the 62 bits below it,
// which hold the ticks.
constexpr std::int64_t UTC_BIT = std::int64_t{1} << 62;
constexpr std::int64_t TICKS_MASK = UTC_BIT - 1;

// RankOf compares these by their order, so they must stay in the order in which a chest goes
// through them.
enum class Stage { None, Held, Drawn, Claimed };

Stage StageOf(const TreasureChestData& chest)
{
    // Tested first, because claiming clears the prize but not the chest's key, so a claimed chest
    // would otherwise count as Held.
    if (chest.playerClaimed) {
        return Stage::Claimed;
    }
    if (!chest.pendingReward.empty()) {
        return Stage::Drawn;
    }
    return chest.chestKey.empty() ? Stage::None : Stage::Held;
}

auto RankOf(const SpawnedTreasureChestData& record)
{
    // The time decides first: a chest started at 10:05 and merely Held beats one started at 10:00
    // and Claimed.
    return std::pair(record.treasureChestInfo.CreationTime(), StageOf(record.treasureChestInfo));
}

bool WasPaidForTwice(const TreasureChestData& here, const TreasureChestData& there)
{
    // A 0 on either side proves no second payment, so such copies go by rank.
    return here.CreationTime() == there.CreationTime() && here.keysPaidTicks != 0 && there.keysPaidTicks != 0 &&
           here.keysPaidTicks != there.keysPaidTicks;
}

} // namespace

void TreasureChestData::Describe(Engine::Fields<TreasureChestData>& fields)
{
    fields.Add("chestKey", &TreasureChestData::chestKey);
    fields.Add("rarityIndex", &TreasureChestData::rarityIndex);
    fields.Add("creationTime", &TreasureChestData::creationTime);
    fields.Add("pendingReward", &TreasureChestData::pendingReward);
    fields.Add("fueChest", &TreasureChestData::fueChest);
    fields.Add("playerClaimed", &TreasureChestData::playerClaimed);
    fields.Add("isUnlocked", &TreasureChestData::isUnlocked);
    fields.Add("keysPaidTicks", &TreasureChestData::keysPaidTicks);
}

Engine::DateTime TreasureChestData::CreationTime() const
{
    return Engine::DateTime(creationTime & TICKS_MASK, Engine::DateTimeKind::Utc);
}

void TreasureChestData::SetCreationTime(Engine::DateTime utc)
{
    creationTime = utc.Ticks() | UTC_BIT;
}

void SpawnedTreasureChestData::Describe(Engine::Fields<SpawnedTreasureChestData>& fields)
{
    fields.Add("treasureChestInfo", &SpawnedTreasureChestData::treasureChestInfo);
    fields.Add("spawnPending", &SpawnedTreasureChestData::spawnPending);
}

SpawnedTreasureChestData SpawnedTreasureChestData::OnResolve(const SpawnedTreasureChestData&,
                                                             const SpawnedTreasureChestData& dataSent,
                                                             const SpawnedTreasureChestData& dataOnServer)
{
    // This must precede the ranking, which could replace a prize paid for here with the other
    // device's.
    if (WasPaidForTwice(dataSent.treasureChestInfo, dataOnServer.treasureChestInfo)) {
        return dataSent;
    }
    // On equal rank the copy that was sent stays.
    return RankOf(dataSent) < RankOf(dataOnServer) ? dataOnServer : dataSent;
}

void SpawnedTreasureChestData::Reset()
{
    treasureChestInfo = {};
    spawnPending = false;
}

} // namespace Tessarine

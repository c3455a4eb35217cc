/*
 * Compares saved positions, counts the stars behind a record and uses both to merge two copies of
 * it. The merge first picks the copy whose position is further on, then compares the totals and
 * makes up any shortfall in pending stars. The totals depend on the loaded constellation list,
 * since a record stores only where the player stands and not how many stars lie behind.
 */
#include "features/constellations/ConstellationData.h"

#include "features/constellations/Constellations.h"

namespace Tessarine::Meta {
namespace {

// Tuples compare from left to right, so (1, 0, 2) is ahead of (0, 3, 9). Pending stars are left
// out because they have no place yet.
auto PositionOf(const ConstellationData& record)
{
    return std::tuple(record.CurrentConstellationIndex, record.CurrentSubConstellationIndex, record.CurrentStarCount);
}

} // namespace

void ConstellationData::Describe(Engine::Fields<ConstellationData>& fields)
{
    fields.Add("AreConstellationsComplete", &ConstellationData::AreConstellationsComplete);
    fields.Add("CurrentConstellationIndex", &ConstellationData::CurrentConstellationIndex);
    fields.Add("CurrentSubConstellationIndex", &ConstellationData::CurrentSubConstellationIndex);
    fields.Add("CurrentStarCount", &ConstellationData::CurrentStarCount);
    fields.Add("PendingStars", &ConstellationData::PendingStars);
    fields.Add("LevelOverrides", &ConstellationData::LevelOverrides);
}

int ConstellationData::CompareCommitedProgress(const ConstellationData& left, const ConstellationData& right)
{
    if (PositionOf(left) == PositionOf(right)) {
        return 0;
    }
    return PositionOf(left) < PositionOf(right) ? -1 : 1;
}

int ConstellationData::GetTotalStars(const ConstellationData& record)
{
    const std::pair current(record.CurrentConstellationIndex, record.CurrentSubConstellationIndex);
    // With rings of 5 and 7 stars in the first constellation, a record at (0, 1) with 3 placed and
    // 2 pending gives 3 + 2 + 5 = 10.
    int total = record.CurrentStarCount + record.PendingStars;
    int position = 0;
    for (const ConstellationDescription* constellation : Constellations::All()->Items()) {
        // The pair test stops before the current ring, whose stars are already in the total. Later
        // constellations fail it at their first ring and add nothing.
        for (int sub = 0; sub < constellation->SubConstellationsCount() && std::pair(position, sub) < current; ++sub) {
            total += constellation->GetSubConstellationStarCount(sub);
        }
        ++position;
    }
    return total;
}

ConstellationData ConstellationData::ConstellationPlayerDataResolve(const ConstellationData&,
                                                                    const ConstellationData& dataSent,
                                                                    const ConstellationData& dataOnServer)
{
    const int order = CompareCommitedProgress(dataSent, dataOnServer);
    // At equal positions the larger pending count decides, and a full tie keeps the sent copy.
    const bool serverWins = order != 0 ? order < 0 : dataSent.PendingStars < dataOnServer.PendingStars;
    const ConstellationData& loser = serverWins ? dataSent : dataOnServer;

    ConstellationData merged = serverWins ? dataOnServer : dataSent;
    // If the winner totals 20 and the loser 23, 3 pending stars are added. The floor of 0 keeps a
    // winner with the higher total from losing stars.
    merged.PendingStars += std::max(0, GetTotalStars(loser) - GetTotalStars(merged));
    // Completion noted in either copy survives. The level overrides, by contrast, come from the
    // winner alone.
    merged.AreConstellationsComplete |= loser.AreConstellationsComplete;
    return merged;
}

} // namespace Tessarine::Meta

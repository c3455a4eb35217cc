/*
 * Binds a leaderboard's fields to their names in the content data, and finds the id by which a
 * network knows the board.
 */
#include "social/leaderboards/LeaderBoardDescription.h"

namespace Tessarine {

void LeaderBoardIdDescriptor::Describe(Engine::Fields<LeaderBoardIdDescriptor>& fields)
{
    fields.Add("network", &LeaderBoardIdDescriptor::network);
    fields.Add("enabled", &LeaderBoardIdDescriptor::enabled);
    fields.Add("id", &LeaderBoardIdDescriptor::id);
}

void LeaderBoardDescription::Describe(Engine::Fields<LeaderBoardDescription>& fields)
{
    fields.Add("Key", &LeaderBoardDescription::key);
    fields.Add("Name", &LeaderBoardDescription::title);
    fields.Add("Description", &LeaderBoardDescription::description);
    fields.Add("Ids", &LeaderBoardDescription::Ids);
}

// Only the first entry for the network counts. If it is disabled the result is empty, even when a
// later entry for the same network is enabled.
std::optional<std::string> LeaderBoardDescription::ID(SocialNetwork network) const
{
    const auto found = std::ranges::find(Ids, network, &LeaderBoardIdDescriptor::network);
    return found != Ids.end() && found->enabled ? std::optional(found->id) : std::nullopt;
}

} // namespace Tessarine

/*
 * Holds a leaderboard that several networks keep under ids of their own. Describe names the fields
 * to the engine, and callers read them through the overrides, passing ID the network they are
 * dealing with.
 */
#pragma once

#include "content/maps/IContentItem.h"
#include "engine/assets/Asset.h"
#include "social/ISocial.h"

namespace Tessarine {

/// What one network calls a leaderboard.
struct LeaderBoardIdDescriptor {
    static void Describe(Engine::Fields<LeaderBoardIdDescriptor>& fields);

    SocialNetwork network = SocialNetwork::Null;
    // Off by default, so an entry that doesn't set it yields no id.
    bool enabled = false;
    std::string id;
};

/// A leaderboard that the networks keep, as content.
class LeaderBoardDescription : public Engine::Asset, public ILeaderBoard, public IContentItem {
public:
    static void Describe(Engine::Fields<LeaderBoardDescription>& fields);

    const std::string& Key() const override { return key; }
    const std::string& Name() const override { return title; }
    const std::string& Description() const override { return description; }
    std::optional<std::string> ID(SocialNetwork network) const override;

private:
    std::string key;
    std::string title;
    std::string description;
    std::vector<LeaderBoardIdDescriptor> Ids;
};

} // namespace Tessarine

#pragma once

namespace Tessarine {
class LevelDescription;
}

namespace Tessarine::Meta {

class BasicPlayerProfile;

/// Pays for won levels.
class ILootAwarder {
public:
    virtual ~ILootAwarder() = default;

    /// The win must already be recorded.
    virtual void GrantLevelEndAward(const LevelDescription& level, bool firstTimeWon) = 0;
};

/// Pays the coins of each star once, however often its level is won.
class LootAwarder final : public ILootAwarder {
public:
    explicit LootAwarder(BasicPlayerProfile& profile) : owner(profile) {}

    void GrantLevelEndAward(const LevelDescription& level, bool firstTimeWon) override;

private:
    BasicPlayerProfile& owner;
};

} // namespace Tessarine::Meta

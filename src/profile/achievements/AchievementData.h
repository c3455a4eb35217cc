#pragma once

#include "profile/save/Persistable.h"
#include "profile/save/PersistableValues.h"

namespace Tessarine::Meta {

/// The saved tiers of each achievement, by its key. Tiers count from 0; no entry means none.
class AchievementData : public Persistence::BundledPersistable<AchievementData> {
public:
    static constexpr std::string_view TypeName = "AchievementData";

    static void Describe(Engine::Fields<AchievementData>& fields);
    static AchievementData AchievementDataResolve(const AchievementData& last, const AchievementData& sent,
                                                  const AchievementData& server);

    BundledResolveCallback GetBundledResolveCallback() const override { return AchievementDataResolve; }
    /// What has been earned can then be claimed again.
    void Reset() { highestAchievementTierClaimed.clear(); }

    Persistence::PersistableIntDictionary highestAchievementTierClaimed;
    Persistence::PersistableIntDictionary highestAchievementTierEarned;
};

} // namespace Tessarine::Meta

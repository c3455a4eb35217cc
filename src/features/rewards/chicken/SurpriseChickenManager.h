#pragma once

#include "features/rewards/chicken/SurpriseChickenData.h"

namespace Tessarine {

class ITemporalItem;

namespace Events {

/// The number of free treats has changed, or may have.
struct SurpriseChickenFreeTreatsUpdated {
    int newAmount = 0;
};

} // namespace Events

/// The treats for the chicken: a free one each period, and a cap on the others until the next free one is granted.
class SurpriseChickenManager : public Persistence::IPersistableConsumer, public Engine::Tracked {
public:
    static constexpr int freeTreatLimit = 1;
    static constexpr int maxFeedLimit = 10;

    static SurpriseChickenManager& Instance();

    /// Needs the local player.
    void Initialize();
    void OnNetworkDataLoaded(const Persistence::PersistableType& type,
                             const std::shared_ptr<Persistence::IPersistable>& newData) override;

    static bool IsLocked();
    /// Whether the hub should call the player to the chicken.
    bool WantsBadge() const;

    bool HasFreeTreats() const;
    void UseFreeTreat();
    void AddFreeTreats(int count);
    /// Going down to none starts the wait for the next.
    void SetFreeTreatCount(int count);
    static Engine::TimeSpan GetTimeToNextFreeTreat();
    /// In UTC.
    static Engine::DateTime GetNextFreeTreatTime();

    /// For a crafted, gifted or video treat.
    void TrackRecentFeed() { SetTimesFed(GetTimesFed() + 1); }
    int GetTimesFed() const { return persistentData->numTimesFed; }
    void SetTimesFed(int count);

    /// Crafted and gifted.
    static int GetInventoryTreats();
    static bool CanSpendTreats();
    int GetTotalTreats() const;

    void ResetPersistentData();
    void CheatResetTimesFed() { CheatSetTimesFed(0); }
    void CheatSetChickenFedLevelToMax() { CheatSetTimesFed(maxFeedLimit); }

private:
    static void StartFreeFeedTime();
    /// Crafted treats, and their recipe, are locked as long as the chicken is.
    static void UnlockTreats();

    bool IsFreeTreatDue() const;
    void HandleFreeFeedTimeComplete();
    void OnTemporalExpired(const ITemporalItem* item);
    /// It is longer once the period is shortened or the clock put back, or if another device, which knew nothing of the
    /// last free feed, has begun it anew.
    void KeepWaitWithinPeriod();
    void UpdateFreeFeedTimeForSST();
    void OnFreeTreatsChanged() const;
    void CheatSetTimesFed(int count);

    std::shared_ptr<SurpriseChickenData> persistentData;
};

} // namespace Tessarine

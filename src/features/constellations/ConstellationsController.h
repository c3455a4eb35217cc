#pragma once

#include "engine/core/Event.h"
#include "features/constellations/ConstellationsState.h"

namespace Tessarine {

class ConstellationDescription;
struct RewardPack;

namespace Meta {
class ConstellationData;
class IPlayerProfile;
} // namespace Meta

/// Keeps the pool of pending stars, moves them into the constellations, and pays what those give.
///
/// Its state can run ahead of the saved record until Commit. A restart then plays the same stars again.
class ConstellationsController : public Engine::Tracked {
public:
    static bool IsValidConstellation(int subConstellationIndex, const ConstellationDescription& description);
    static void GrantSubConstellationReward(int constellationIndex, int subConstellationIndex);
    static void GrantConstellationUnlocks(int constellationIndex);
    static void GrantStaticRewards(const RewardPack& rewardPack);
    static void GrantSilverEggReward(const RewardPack& rewardPack);
    /// Raises the profile's count of completed constellations, unless it includes this one already.
    static void CountAsCompleted(int constellationIndex);

    ConstellationsController(std::shared_ptr<Meta::ConstellationData> record, Meta::IPlayerProfile* profile);

    /// Rebuilds the state from the record. With a profile, its count of completed constellations catches up.
    void SynchronizeFromData(Meta::IPlayerProfile* profile);
    void Reset();

    ConstellationsState& state() { return progress; }
    int pendingStarCount() const { return pendingStars; }
    bool areConstellationsComplete() const { return allComplete; }
    /// Whether the pending stars would fill the current sub-constellation.
    bool CanCompleteSubConstellation() const;

    /// These three go by the last commit.
    int currentConstellationIndex() const;
    int currentSubConstellationIndex() const;
    bool IsConstellationComplete(const ConstellationDescription& description) const;

    void AddPendingStars(int count, bool highlightAdd);
    /// Moves pending stars into the current sub-constellation, until it is full.
    void AdvanceStars() { pendingStars = progress.AdvanceStars(pendingStars); }
    /// Notes that the last constellation is complete, if it is.
    void AdvanceConstellations() { allComplete |= progress.isComplete(); }
    /// Writes the state into the record, and saves it.
    void Commit();
    /// Moves on from whatever is full, pays all that has been completed since the last commit, and commits. A kill
    /// leaves all of that or none, and a second call pays nothing.
    void AdvancePayAndCommit();

    /// The stars of the last win that the map has yet to fly to its counter.
    int HighlightAddedStarCount = 0;
    Engine::Event<> PendingStarCountChanged;

private:
    void CreateConstellationsState();
    void ReopenProgress();
    void CatchUpCounter(Meta::IPlayerProfile& profile) const;
    void PayForNewlyCompleted(int position) const;
    void Save();

    std::shared_ptr<Meta::ConstellationData> data;
    bool allComplete = false;
    int pendingStars = 0;
    ConstellationsState progress;
};

/// The local player's. The cloud save can replace it: ask each time.
ConstellationsController& LocalConstellations();

} // namespace Tessarine

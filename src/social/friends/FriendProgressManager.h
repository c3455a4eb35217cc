#pragma once

#include "profile/cloud/Loader.h"
#include "profile/player/LevelProgressData.h"
#include "social/ISocial.h"
#include "social/SocialData.h"

namespace Tessarine {

namespace Persistence {
class BundledPersistableData;
}

/// Loads what the friends have published of their games, at each login, every hour and when their tab opens, and ranks
/// people by it.
/// The player's own id, or none, is answered from the local profile.
class FriendProgressManager : public Engine::Tracked {
public:
    using Ids = std::vector<std::string>;
    using UserId = ISocial::UserId;

    static constexpr float refreshSeconds = 3600;

    static FriendProgressManager& Instance();

    /// The hourly refresh runs on the host.
    static void Initialize(Engine::Component& host);

    /// Whether the friends of this login have come.
    bool isLoaded() const { return isDataLoaded; }

    /// Whether the latest question has failed. The next comes within the hour, or by RetryIfFailed.
    bool HasFailed() const { return hasFailed; }
    void RetryIfFailed();

    /// Asks again, too, when the last answer is older than a minute: a friend may have connected since.
    void RefreshIfOld();

    /// The friends whose games have published anything.
    const Ids& FriendIDs() const { return friendIDs; }
    Ids GetFriendIDsWithAnyProgress() const;

    // Null for someone unknown.
    const SocialData* GetSocialTrackedData(const std::string& fbId) const { return friendSocialDatas.TryGet(fbId); }
    const Persistence::LevelProgressData* GetLevelProgress(const UserId& id) const;

    // -1 for someone who has won nothing.
    int GetNextLevelForFriend(const UserId& friendID) const;
    int GetHighestLevelCompleted(const UserId& id) const;

    // By scene file name.
    int GetLevelHighScore(const UserId& id, const std::string& level) const { return ResultOf(id, level).HighScore; }
    int GetLevelStars(const UserId& id, const std::string& level) const { return ResultOf(id, level).StarsEarned; }

    void SortByLevelProgressionDescending(Ids& ids) const;
    void SortByProgressionAndName(Ids& ids, bool playerAheadInCaseOfTie) const;
    void SortByClosestInLevelProgression(Ids& ids, bool playerAheadInCaseOfTie, bool useHighestLevelNotCurrentLevel,
                                         int playerCurrentLvl) const;

    /// By score on that level, best first. Each of the star scores joins the list as a marker.
    void SortByLevelProgression(Ids& ids, const std::string& levelName, bool playerAheadInCaseOfTie,
                                const std::vector<int>& starScores) const;

    /// How many stars the id stands for; 0 for a person.
    static int StarsOfMarker(const std::string& id, const std::vector<int>& starScores);

    Engine::Event<> loaded;
    Engine::Event<> loadFailed;

private:
    using DocumentLoader = Varnok::Loader<Persistence::BundledPersistableData>;

    static Engine::Routine GetFacebookDataRepeatedly();
    void Load();
    void HandleBundledResponse(const DocumentLoader::Results& documents);
    void Forget();
    Persistence::LevelProgressData::LevelScoreData ResultOf(const UserId& id, const std::string& level) const;

    bool isDataLoaded = false;
    bool hasFailed = false;
    double askedAt = 0;
    Ids friendIDs;
    Engine::OrderedMap<std::string, Persistence::LevelProgressData> levelProgressDatas;
    Engine::OrderedMap<std::string, SocialData> friendSocialDatas;

    /// Only the answer to the latest load of this login counts.
    int latestLoad = 0;
};

} // namespace Tessarine

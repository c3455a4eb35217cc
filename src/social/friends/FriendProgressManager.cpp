/*
 * Loads the friends' published documents, splits each into level progress and social data kept by
 * id, and answers questions and ranks lists from those maps. Load takes the friend ids from the
 * social manager and sends the request; a good answer replaces everything held and fires loaded, a
 * failed one keeps what there was and fires loadFailed. The counter latestLoad ties an answer to
 * its request. The hourly routine and RefreshIfOld ask the social manager for the friends again
 * instead of calling Load, which runs at start, on a retry and when social data is announced.
 */
#include "social/friends/FriendProgressManager.h"

#include "app/App.h"
#include "app/platform/IPlugIns.h"
#include "app/util/TzvUtil.h"
#include "content/levels/CampaignList.h"
#include "engine/util/Collator.h"
#include "profile/IMetagame.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "profile/cloud/BundledPersistableData.h"
#include "profile/cloud/HttpStringPoster.h"
#include "profile/cloud/VarnokStorage.h"
#include "social/SocialFacebookManager.h"
#include "social/SocialHelpers.h"

namespace Tessarine {
namespace {

using Persistence::LevelProgressData;

/// No campaign is this long, so a friend who is further has a damaged save.
constexpr int HIGHEST_BELIEVABLE_LEVEL = 9998;

constexpr double SECONDS_TO_OLD = 60;

std::string MarkerOf(std::size_t stars)
{
    return fmt::format("Star_{}", stars);
}

/// Lowest key first; among equals the player, if asked, and then by name.
void SortBy(FriendProgressManager::Ids& ids, bool isPlayerAhead, const std::function<double(const std::string&)>& keyOf)
{
    struct Entry {
        // Pairs compare by key first, then by the flag, where false sorts ahead of true. Only the
        // player's flag is false, and when the player is not to lead, an empty id takes the
        // player's place.
        std::pair<double, bool> rank;
        std::string name;
        std::string id;
    };
    const std::string player = isPlayerAhead ? OwnUid() : "";
    std::vector<Entry> entries;
    for (const std::string& id : ids) {
        const std::optional<SocialProfile> profile = SocialFacebookManager::Instance().GetProfile(id);
        entries.push_back({{keyOf(id), id != player}, profile ? profile->name : id, id});
    }
    const Engine::Collator names(App::Localizer().CurrentLocale());
    std::ranges::stable_sort(entries, [&names](const Entry& a, const Entry& b) {
        return a.rank != b.rank ? a.rank < b.rank : names.IsBefore(a.name, b.name);
    });
    std::ranges::transform(entries, ids.begin(), &Entry::id);
}

} // namespace

FriendProgressManager& FriendProgressManager::Instance()
{
    static FriendProgressManager instance;
    return instance;
}

void FriendProgressManager::Initialize(Engine::Component& host)
{
    FriendProgressManager& manager = Instance();
    ISocial& facebook = SocialFacebookManager::Instance();
    facebook.OnSocialNetworkDataLoaded.Add(&manager, [](SocialNetwork) { Instance().Load(); });
    facebook.OnSocialNetworkLoginChanged.Add(&manager, [](SocialNetwork, SocialLoginType type) {
        if (type == SocialLoginType::LogOut) {
            Instance().Forget();
        }
    });
    // Covers data that came before the listeners were added. If the friend ids are not known yet,
    // Load returns at once and the event starts it later.
    manager.Load();
    host.StartRoutine(GetFacebookDataRepeatedly());
}

Engine::Routine FriendProgressManager::GetFacebookDataRepeatedly()
{
    for (;;) {
        co_await Engine::Seconds(refreshSeconds);
        if (SocialFacebookManager::Instance().IsDataLoaded()) {
            SocialFacebookManager::Instance().RequestFriends();
        }
    }
}

void FriendProgressManager::Load()
{
    const std::optional<Ids> ids = SocialFacebookManager::Instance().GetFriendIds();
    if (!ids) {
        return;
    }
    hasFailed = false;
    askedAt = Engine::Clock::RealSeconds();
    // Each load takes the next number. If load 3 is still open when load 4 starts or Forget runs,
    // its answer finds a different number and is dropped, so old friends cannot come back after a
    // logout.
    const auto onAnswer = [this, load = ++latestLoad](Varnok::VarnokResponseStatus status, const auto& documents) {
        if (load != latestLoad) {
            return;
        }
        if (status == Varnok::VarnokResponseStatus::Success) {
            HandleBundledResponse(documents);
        } else {
            hasFailed = true;
            loadFailed();
        }
    };
    DocumentLoader::Create(std::make_shared<Persistence::HttpStringPoster>(*this),
                           Persistence::VarnokStorage::VarnokURL())
        .load(*ids, onAnswer, {.IncludePrivate = false});
}

void FriendProgressManager::RetryIfFailed()
{
    if (hasFailed) {
        Load();
    }
}

void FriendProgressManager::RefreshIfOld()
{
    RetryIfFailed();
    if (isDataLoaded && Engine::Clock::RealSeconds() - askedAt > SECONDS_TO_OLD) {
        SocialFacebookManager::Instance().RequestFriends();
    }
}

void FriendProgressManager::HandleBundledResponse(const DocumentLoader::Results& documents)
{
    // Clears first, so that friends missing from this answer disappear. It also resets
    // isDataLoaded, which is why the flag is set afterwards.
    Forget();
    isDataLoaded = true;
    for (const auto& [id, document] : documents) {
        // A friend on a newer app version than this one is left out of the list and both maps; the
        // same version is accepted.
        if (TzvUtil::CompareVersionStrings(document->appVersion, App::PlugIns().GetVersionString()) > 0) {
            continue;
        }
        friendIDs.push_back(id);
        friendSocialDatas[id] = *document->ApplyDataToObject<SocialData>();
        const auto progress = document->ApplyDataToObject<LevelProgressData>();
        const int highest = progress->HighestLevelCompleted;
        // -1 means nothing completed and is valid. A highest level of 12000 gives default
        // progress, but the friend stays in the list and keeps the social data.
        levelProgressDatas[id] = highest >= -1 && highest <= HIGHEST_BELIEVABLE_LEVEL ? *progress : LevelProgressData();
    }
    loaded();
}

void FriendProgressManager::Forget()
{
    ++latestLoad;
    isDataLoaded = false;
    hasFailed = false;
    friendIDs.clear();
    levelProgressDatas.clear();
    friendSocialDatas.clear();
}

const LevelProgressData* FriendProgressManager::GetLevelProgress(const UserId& id) const
{
    // The pointer goes into the map and is valid only until the next Forget.
    if (const LevelProgressData* published = id ? levelProgressDatas.TryGet(*id) : nullptr) {
        return published;
    }
    // The player's own id can be empty, so an empty id must not count as the player just because
    // the two are equal.
    const bool isPlayer = !id || (!id->empty() && *id == OwnUid());
    return isPlayer ? &Progress().data() : nullptr;
}

int FriendProgressManager::GetHighestLevelCompleted(const UserId& id) const
{
    const LevelProgressData* progress = GetLevelProgress(id);
    return progress ? progress->HighestLevelCompleted : -1;
}

int FriendProgressManager::GetNextLevelForFriend(const UserId& friendID) const
{
    const int highest = GetHighestLevelCompleted(friendID);
    if (highest < 0) {
        return -1;
    }
    // In a campaign of 100 levels, 41 gives 42, while 99, the last index, stays 99.
    const auto levelCount = std::ssize(Metagame().MainCampaign()->AllLevelDescriptions());
    return highest < levelCount - 1 ? highest + 1 : highest;
}

LevelProgressData::LevelScoreData FriendProgressManager::ResultOf(const UserId& id, const std::string& level) const
{
    const LevelProgressData* progress = GetLevelProgress(id);
    return progress ? progress->ScoreData.ValueOr(level) : LevelProgressData::LevelScoreData();
}

FriendProgressManager::Ids FriendProgressManager::GetFriendIDsWithAnyProgress() const
{
    Ids ids = friendIDs;
    // Nothing completed gives -1 and a highest level of 0 gives 1, so both are dropped; in a
    // campaign of 100 levels a highest level of 1 gives 2 and stays.
    std::erase_if(ids, [this](const std::string& id) { return GetNextLevelForFriend(id) <= 1; });
    return ids;
}

void FriendProgressManager::SortByLevelProgressionDescending(Ids& ids) const
{
    SortBy(ids, false, [this](const std::string& id) { return -1.0 * GetHighestLevelCompleted(id); });
}

void FriendProgressManager::SortByProgressionAndName(Ids& ids, bool playerAheadInCaseOfTie) const
{
    SortBy(ids, playerAheadInCaseOfTie, [this](const std::string& id) { return GetHighestLevelCompleted(id); });
}

void FriendProgressManager::SortByClosestInLevelProgression(Ids& ids, bool playerAheadInCaseOfTie,
                                                            bool useHighestLevelNotCurrentLevel,
                                                            int playerCurrentLvl) const
{
    SortBy(ids, playerAheadInCaseOfTie, [&](const std::string& id) {
        const double level = useHighestLevelNotCurrentLevel ? GetHighestLevelCompleted(id) : GetNextLevelForFriend(id);
        // With a current level of 20, people at 18 and 22 both get 2 and are then ordered by the
        // tie rules.
        return std::abs(level - playerCurrentLvl);
    });
}

void FriendProgressManager::SortByLevelProgression(Ids& ids, const std::string& levelName, bool playerAheadInCaseOfTie,
                                                   const std::vector<int>& starScores) const
{
    // Scores are whole, so this puts a marker behind the people who have just reached it, and before all others.
    constexpr double JUST_BEHIND = 0.5;
    for (std::size_t stars = 1; stars <= starScores.size(); ++stars) {
        ids.push_back(MarkerOf(stars));
    }
    SortBy(ids, playerAheadInCaseOfTie, [&](const std::string& id) {
        const int stars = StarsOfMarker(id, starScores);
        // For a star score of 5000 the marker's key is -4999.5, behind a person with 5000 points
        // at -5000 and ahead of one with 4999 at -4999.
        return stars > 0 ? JUST_BEHIND - starScores[stars - 1] : -1.0 * GetLevelHighScore(id, levelName);
    });
}

int FriendProgressManager::StarsOfMarker(const std::string& id, const std::vector<int>& starScores)
{
    for (std::size_t stars = 1; stars <= starScores.size(); ++stars) {
        if (id == MarkerOf(stars)) {
            return static_cast<int>(stars);
        }
    }
    return 0;
}

} // namespace Tessarine

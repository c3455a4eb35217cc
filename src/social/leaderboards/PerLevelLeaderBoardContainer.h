#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {
class Animator;
}

namespace Tessarine {

class LevelDescription;
class PerLevelLeaderBoardCellFacebook;
class PerLevelLeaderBoardCellPlayer;
class PerLevelLeaderBoardCellStars;

/// Ranks the player on one level: among the friends who have won it or, without them, among its star scores.
class PerLevelLeaderBoardContainer : public Engine::Component {
public:
    static void Describe(Engine::Fields<PerLevelLeaderBoardContainer>& fields);

    /// The template has a PrefabSelectLoader, whose layouts have the container.
    static ObjectHandle Create(ObjectHandle prefab, const LevelDescription* level, ObjectHandle anchor);

    void Close(bool animate);

private:
    void OnFirstRun() override;
    Engine::Routine CloseWithAnimation();
    void ReportScroll();

    void Build();
    void SetupOfflineCells();
    void SetupOnlineCells();
    void AddRanking(const std::vector<std::string>& entries, const std::vector<int>& starScores, int inviteIndex);
    ObjectHandle AddPerson(const std::optional<std::string>& id, int rank, ObjectHandle group);
    void AddStars(int stars, ObjectHandle group);
    void AddFacebookCell();
    void ScrollTo(const Engine::SceneObject& cell);

    /// The first place, and the others in their order.
    ObjectHandle TopPlayerGroup;
    ObjectHandle OtherPlayersGroup;
    ObjectHandle Scroll;
    Engine::Handle<PerLevelLeaderBoardCellFacebook> FacebookCellPrefab;
    Engine::Handle<PerLevelLeaderBoardCellStars> StarCellPrefab;
    Engine::Handle<PerLevelLeaderBoardCellPlayer> PlayerCellPrefab;
    Engine::Handle<PerLevelLeaderBoardCellPlayer> FriendCellPrefab;
    Engine::Handle<PerLevelLeaderBoardCellPlayer> TopPlaceCellPrefab;
    Engine::Handle<Engine::Animator> cloudAnimator;

    /// Among friends, the first place scrolls with the others.
    bool SetTopPlayerOffset = false;
    int WebGLResetAtElements = 7;
    int maxInviteButtonIndex = 6;

    const LevelDescription* level = nullptr;
    ObjectHandle currentAnchor;
    bool hasReportedScroll = false;
};

} // namespace Tessarine

#pragma once

#include "engine/scene/SceneObject.h"

namespace Tessarine {

class LevelDescription;

/// Shows a level's leaderboard at the foot of the screen, or now and then a prompt to log in. One shows at a time.
/// Its own template only names those two.
class PerLevelLeaderBoardWidget : public Engine::Component {
public:
    static void Describe(Engine::Fields<PerLevelLeaderBoardWidget>& fields);

    /// Once one has been made without an anchor, each makes itself anew at a login.
    static ObjectHandle Create(ObjectHandle prefab, const LevelDescription* level, ObjectHandle anchor = {});
    static void Close(bool animate);

    /// The leaderboard or the prompt; false while neither shows.
    static ObjectHandle InstanceGO();

private:
    ObjectHandle FacebookLoginObject;
    ObjectHandle LeaderBoardObject;
};

/// The prompt to log in.
class PerLevelLeaderBoardLogin : public Engine::Component {
public:
    static void Describe(Engine::Fields<PerLevelLeaderBoardLogin>& fields);

    void OnLoginButtonClicked();
};

/// Lifts a dialog's panel, where it would reach into the leaderboard below it.
class AboveLeaderBoard : public Engine::Component {
public:
    static void Describe(Engine::Fields<AboveLeaderBoard>& fields);

private:
    void OnLateUpdate() override;
    void FindRoom();

    /// From the foot of the screen to the panel.
    float clearance = 0;

    /// What must stay on the screen above the panel. A panel that has no room is scaled down.
    float headroom = 0;
    /// Stays when the leaderboard leaves, since the panel leaves with it.
    float largestScale = 1;
};

} // namespace Tessarine

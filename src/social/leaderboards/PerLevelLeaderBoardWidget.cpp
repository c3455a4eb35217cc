/*
 * Chooses between a level's leaderboard and a login prompt, and keeps whichever shows in variables
 * shared by the classes here. Create closes the old panel, builds the new one and remembers its
 * template and level, so that a login or the prompt's button can build it again. AboveLeaderBoard
 * reads the same shared handle each frame to keep a dialog's panel clear of it.
 */
#include "social/leaderboards/PerLevelLeaderBoardWidget.h"

#include "content/levels/LevelDescription.h"
#include "engine/scene/World.h"
#include "engine/util/Random.h"
#include "social/SocialFactory.h"
#include "social/SocialHelpers.h"
#include "social/friends/FriendProgressManager.h"
#include "social/leaderboards/PerLevelLeaderBoardContainer.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {
namespace {

using ObjectHandle = PerLevelLeaderBoardWidget::ObjectHandle;

/// One in so many openings of a level that is not yet won.
constexpr int PROMPT_ODDS = 4;

constinit ObjectHandle instanceGO;
constinit ObjectHandle templatePrefab;
constinit const LevelDescription* lastUsedLevel = nullptr;
constinit bool selfAnchored = false;

// Logged-in players and those not cleared for social features get no prompt. Of the rest, a null
// level or one without score breaks prompts every time, and a level with breaks only while its
// high score is below 1 and the draw comes up 0.
bool WantsPrompt(const LevelDescription* level)
{
    const ISocial& facebook = SocialFactory::Facebook();
    if (facebook.IsAuthenticated() || !facebook.IsCompliantForSocialFeatures()) {
        return false;
    }
    if (!level || level->ScoreBreaks.empty()) {
        return true;
    }
    return FriendProgressManager::Instance().GetLevelHighScore({}, level->SceneFilename) < 1 &&
           Engine::Random::Range(0, PROMPT_ODDS) == 0;
}

void HandleLoginChanged(SocialNetwork, SocialLoginType type)
{
    if (type == SocialLoginType::AutoLogin || type == SocialLoginType::LogIn) {
        PerLevelLeaderBoardWidget::Create(templatePrefab, lastUsedLevel);
    }
}

} // namespace

void PerLevelLeaderBoardWidget::Describe(Engine::Fields<PerLevelLeaderBoardWidget>& fields)
{
    fields.Add("FacebookLoginObject", &PerLevelLeaderBoardWidget::FacebookLoginObject);
    fields.Add("LeaderBoardObject", &PerLevelLeaderBoardWidget::LeaderBoardObject);
}

ObjectHandle PerLevelLeaderBoardWidget::Create(ObjectHandle prefab, const LevelDescription* level, ObjectHandle anchor)
{
    // Sticky: after one call without an anchor, later anchored panels subscribe to logins too, and
    // the handler rebuilds them without their anchor.
    selfAnchored = selfAnchored || !anchor;
    Close(false);
    const PerLevelLeaderBoardWidget& widget = *prefab->Find<PerLevelLeaderBoardWidget>();
    instanceGO = WantsPrompt(level) ? DialogManager::Instance()->ShowDialog(widget.FacebookLoginObject, anchor)
                                    : PerLevelLeaderBoardContainer::Create(widget.LeaderBoardObject, level, anchor);
    if (selfAnchored) {
        SocialFactory::Facebook().OnSocialNetworkLoginChanged.Add(instanceGO.Get(), HandleLoginChanged);
    }
    lastUsedLevel = level;
    templatePrefab = prefab;
    return instanceGO;
}

void PerLevelLeaderBoardWidget::Close(bool animate)
{
    // Emptying the shared handle first makes InstanceGO false at once, even while the old panel is
    // still animating out.
    const ObjectHandle shown = std::exchange(instanceGO, {});
    if (!shown || !Engine::World::Instance().IsPlaying()) {
        return;
    }
    SocialFactory::Facebook().OnSocialNetworkLoginChanged.RemoveAll(shown.Get());
    if (const auto container = shown->FindInChildren<PerLevelLeaderBoardContainer>()) {
        container->Close(animate);
    } else {
        HideInMotion(shown);
        Destroy(shown);
    }
}

ObjectHandle PerLevelLeaderBoardWidget::InstanceGO()
{
    return instanceGO;
}

void PerLevelLeaderBoardLogin::Describe(Engine::Fields<PerLevelLeaderBoardLogin>& fields)
{
    fields.Method("OnLoginButtonClicked", &PerLevelLeaderBoardLogin::OnLoginButtonClicked);
}

void PerLevelLeaderBoardLogin::OnLoginButtonClicked()
{
    // An authenticated player never gets the prompt from WantsPrompt, so this Create replaces it
    // with the leaderboard.
    if (SocialFactory::Facebook().IsAuthenticated()) {
        PerLevelLeaderBoardWidget::Create(templatePrefab, lastUsedLevel);
    } else {
        LogInIfPossible();
    }
}

void AboveLeaderBoard::Describe(Engine::Fields<AboveLeaderBoard>& fields)
{
    fields.Add("clearance", &AboveLeaderBoard::clearance);
    fields.Add("headroom", &AboveLeaderBoard::headroom);
}

void AboveLeaderBoard::OnLateUpdate()
{
    if (instanceGO) {
        FindRoom();
    }
    // While the panel pops in or out, the dialog's animator makes it smaller still.
    if (largestScale < 1 && Owner().LocalScale().y > largestScale) {
        Owner().SetLocalScale(largestScale);
    }
}

void AboveLeaderBoard::FindRoom()
{
    Engine::Layout::Flush();
    const float screenHeight = Owner().Parent()->Size().y;
    // With a screen of 1000, clearance 300 and headroom 50, a panel 600 high keeps scale 1 and is
    // lifted 300 + (600 - 1000) / 2 = 100. One 950 high is scaled to 700 / 1000 = 0.7 and lifted
    // 132.5. One 200 high gives -100, which becomes 0, so it stays put.
    largestScale = std::min(1.0f, (screenHeight - clearance) / (Owner().Size().y + headroom));
    const float lift = clearance + (largestScale * Owner().Size().y - screenHeight) / 2;
    Owner().SetAnchoredPosition({0, std::max(0.0f, lift)});
}

} // namespace Tessarine

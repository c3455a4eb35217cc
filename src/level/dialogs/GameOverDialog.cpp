/*
 * Runs the dialog at the end of a level, from showing the result to leaving for a replay or the
 * map. Create fills in the result, OnFirstRun turns the score into stars and opens the
 * leaderboard, and a button's action may first wait for an ad. Leaving happens in two steps:
 * CloseThenCallback stores what comes next and closes the dialog, and OnDestroy then runs it.
 */
#include "level/dialogs/GameOverDialog.h"

#include "app/App.h"
#include "app/flow/ISceneNavigator.h"
#include "app/localization/ILocalizer.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/levels/CampaignList.h"
#include "content/levels/LevelDescription.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "level/LevelQueries.h"
#include "level/boosts/SuperBoostAssetGroup.h"
#include "level/dialogs/DialogStars.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "services/ads/placements/FennixManager.h"
#include "shell/hud/Hud.h"
#include "social/friends/ProfileDialog.h"
#include "social/leaderboards/PerLevelLeaderBoardWidget.h"
#include "store/lives/Lives.h"
#include "ui/BackButton.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {
namespace {

// OnCreate sets this, so Instance() gives the dialog created last.
constinit Engine::Handle<GameOverDialog> gameOverDialog;

} // namespace

void GameOverDialog::Describe(Engine::Fields<GameOverDialog>& fields)
{
    fields.Base<Dialog>();
    fields.Add("scoreLabel", &GameOverDialog::scoreLabel);
    fields.Add("titleLabel", &GameOverDialog::titleLabel);
    fields.Add("levelNumber", &GameOverDialog::levelNumber);
    fields.Add("replayButton", &GameOverDialog::replayButton);
    fields.Add("leaderBoardWidget", &GameOverDialog::leaderBoardWidget);
    fields.Add("celebration", &GameOverDialog::celebration);
    fields.Method("Celebrate", &GameOverDialog::Celebrate);
}

GameOverDialog::ObjectHandle GameOverDialog::Create(ObjectHandle prefab, const std::string& titleText, int score,
                                                    const LootAwards& lootAwards, LossDescription* lossDescription)
{
    const ObjectHandle object = DialogManager::Instance()->ShowDialog(prefab);
    if (const auto dialog = object->Find<GameOverDialog>()) {
        // The score must be in place before OnFirstRun, where ShowStars works out the stars from
        // it.
        dialog->score = score;
        dialog->lootAwards = lootAwards;
        dialog->lossReason = lossDescription;
        App::Localizer().UpdateTextWithString(*dialog->titleLabel, titleText);
        if (dialog->scoreLabel) {
            dialog->scoreLabel->SetText(App::Localizer().FormatNumber(score));
        }
    }
    return object;
}

Engine::Handle<GameOverDialog> GameOverDialog::Instance()
{
    return gameOverDialog;
}

void GameOverDialog::OnCreate()
{
    gameOverDialog = this;
}

void GameOverDialog::OnFirstRun()
{
    // The level comes first because the stars, the level number and the leaderboard all read it.
    // ShowStars must also precede ShowLeaderBoard, which picks its animation by starCount.
    currentLevel = App::SceneNavigator().CurrentLevel();
    ShowStars();
    if (levelNumber) {
        App::Localizer().UpdateTextWithString(*levelNumber, LevelNumberText(*currentLevel));
    }
    Initialize();
    ShowLeaderBoard();
    Bundles::AssetBundleManager::Instance()->UnloadAssetGroup(Bundles::SuperBoostAssetGroup::Instance());
}

void GameOverDialog::OnDestroy()
{
    PerLevelLeaderBoardWidget::Close(false);
    // Taking the callback out of the member first means it can run only once. It is dropped when
    // the world is no longer playing, so that shutting down does not start a retry or a trip to
    // the map.
    const auto callback = std::exchange(closeCallback, {});
    if (callback && Engine::World::Instance().IsPlaying()) {
        callback();
    }
}

void GameOverDialog::ShowStars()
{
    const auto stars = Owner().Find<DialogStars>();
    if (!stars) {
        return;
    }
    // Outside banner mode, zero makes every waiting star visible, ready for the animation to fill
    // those earned.
    stars->Initialize(0);
    starCount = currentLevel->GetStarsEarned(score);
    stars->AnimateStarsEarned(starCount);
    if (starCount == CampaignDescription::STARS_PER_LEVEL) {
        Owner().Find<Engine::Animator>()->Play("Intro 0");
    }
}

void GameOverDialog::ShowLeaderBoard() const
{
    if (!leaderBoardWidget || !Metagame().AreWeOnTheMainCampaign()) {
        return;
    }
    const ObjectHandle widget = PerLevelLeaderBoardWidget::Create(leaderBoardWidget, currentLevel);
    if (starCount == CampaignDescription::STARS_PER_LEVEL) {
        widget->FindInChildren<Engine::Animator>()->Play("CloudEntry_3Stars");
    }
}

void GameOverDialog::Initialize()
{
    const CampaignList& campaign = *Metagame().ActiveCampaign();
    // Either campaign rule is enough to hide the replay button.
    UIUtils::SafeSetActive(replayButton, !campaign.ResetProgressionOnLoss && !campaign.OnlyPlayCurrentStage);
}

void GameOverDialog::HandleButtonClickedWithAction(const std::function<void()>& action)
{
    // The exchange tests and sets the flag in one step, so a second tap does nothing while an ad
    // is pending. A closing dialog is caught before the flag is touched.
    if (IsClosing() || std::exchange(waitForFennix, true)) {
        return;
    }
    // The ad may outlast the dialog, so the lambda holds a handle and drops the action if the
    // dialog is gone. The flag is cleared before the action runs, so the buttons work again if the
    // action leaves the dialog open.
    const auto serve = [dialog = Engine::Handle<GameOverDialog>(this), action] {
        if (dialog) {
            dialog->waitForFennix = false;
            action();
        }
    };
    if (const auto ads = FennixManager::Instance()) {
        ads->ShowPendingPlacement(FennixManager::PLACEMENT_LEVEL_END, serve);
    } else {
        // With no ad manager the action runs at once.
        serve();
    }
}

void GameOverDialog::ReplayLevel()
{
    // The level is captured by itself because this runs while the dialog is being destroyed. Lives
    // are therefore checked at that moment, not at the tap.
    CloseThenCallback([level = currentLevel] {
        if (Lives::AreUsedUp()) {
            Hud::Instance()->ShowOutOfLivesDialog(true);
        } else {
            Metagame().RetryLevel(level);
        }
    });
}

void GameOverDialog::CloseThenReturnToMap(bool won)
{
    CloseThenCallback([won] { ReturnToMap(won); });
}

void GameOverDialog::CloseThenCallback(std::function<void()> callback)
{
    // The callback has to be stored before Close, since OnDestroy is where it is picked up.
    closeCallback = std::move(callback);
    ProfileDialog::CloseOpenProfile();
    PerLevelLeaderBoardWidget::Close(true);
    Close();
}

void GameOverDialog::ReturnToMap(bool won)
{
    // The back button is paused before the trip to the map begins.
    Meta::BackButtonMonitor::Pause(true);
    Metagame().MapFromEndOfLevel(won);
}

} // namespace Tessarine

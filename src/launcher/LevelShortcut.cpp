#include "launcher/LevelShortcut.h"

#include "app/App.h"
#include "app/flow/ISceneNavigator.h"
#include "content/levels/CampaignDescription.h"
#include "content/levels/CampaignList.h"
#include "content/meta/MetagameDescription.h"
#include "engine/assets/Resources.h"
#include "engine/scene/World.h"
#include "launcher/LaunchOptions.h"
#include "level/autoplay/AutoPlay.h"
#include "shell/TzvApp.h"
#include "shell/hud/Hud.h"
#include "shell/loading/AssetErrorDialog.h"
#include "shell/startup/SceneTrampoline.h"
#include "standins/phone/Phone.h"
#include "ui/BackButton.h"

namespace Tessarine {

namespace {

/// Waits for the first scene after start-up, and leaves it for a level.
class LevelShortcut : public Engine::System {
public:
    void Run(Phase phase) override
    {
        if (phase != Phase::Input || !level || !Hud::Instance()) {
            return;
        }
        if (Hud::Instance()->FinishedLoadingTitleScreenSequence()) {
            EnterLevelDirectly(*std::exchange(level, nullptr));
        } else if (const auto offlineNotice = Engine::Stage().FindInChildren<AssetErrorDialog>()) {
            // The title waits until it has been closed.
            Engine::Destroy(offlineNotice->Owner());
        }
    }

    LevelDescription* level = nullptr;
};

/// Enables the automatic player once, as soon as there is a player to stand in for.
class AutoPlayStarter : public Engine::System {
public:
    void Run(Phase phase) override
    {
        if (phase == Phase::Input && !hasStarted && Hud::Instance() &&
            (!waitsForLevel || Hud::Instance()->UserIsInGame())) {
            hasStarted = true;
            AutoPlay::EnableAutoPlay(false);
        }
    }

    /// On the way to a level it must not press the title's button, which leads elsewhere.
    bool waitsForLevel = false;

private:
    bool hasStarted = false;
};

} // namespace

void EnterLevelAfterStartUp(int levelIndex, StandIns::Phone& phone)
{
    const auto& metagame = Engine::Resources::Get<MetagameDescription>(MetagameDescription::ResourceFile);
    std::vector<LevelDescription*> levels;
    for (const CampaignDescription* island : metagame.MainCampaignList->campaignList) {
        std::ranges::copy(island->LevelDescriptions, std::back_inserter(levels));
    }
    if (levelIndex >= std::ssize(levels)) {
        throw LaunchError(
            fmt::format("--level needs a number from 0 to {}, not {}", std::ssize(levels) - 1, levelIndex));
    }
    phone.Store().Set(SceneTrampoline::TERMS_ACCEPTED_KEY, "True");
    Engine::World::Get<LevelShortcut>().level = levels[static_cast<std::size_t>(levelIndex)];
}

void AutoPlayAfterStartUp(StandIns::Phone& phone)
{
    phone.Store().Set(SceneTrampoline::TERMS_ACCEPTED_KEY, "True");
    Engine::World::Get<AutoPlayStarter>().waitsForLevel = Engine::World::Get<LevelShortcut>().level != nullptr;
}

void EnterLevelDirectly(LevelDescription& level)
{
    // As the title's play button does.
    TzvApp::Instance()->Owner().Find<Meta::BackButton>()->SetEnabled(true);
    Hud::Instance()->ShowedPregameDialog();
    App::SceneNavigator().GoToLevel(&level, true);
}

} // namespace Tessarine

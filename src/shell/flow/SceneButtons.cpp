/*
 * Gives the scene buttons their way into the game and to the map. The enter button starts the
 * Hud's title sequence when it is created and ignores presses until that has finished. Then a win
 * on level 0 decides the destination.
 */
#include "shell/flow/SceneButtons.h"

#include "app/App.h"
#include "app/flow/ISceneNavigator.h"
#include "content/levels/CampaignList.h"
#include "profile/IMetagame.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "shell/TzvApp.h"
#include "shell/hud/Hud.h"
#include "ui/BackButton.h"

namespace Tessarine {

void UIButtonEnterGame::Describe(Engine::Fields<UIButtonEnterGame>& fields)
{
    fields.Method("OnClick", &UIButtonEnterGame::OnClick);
}

void UIButtonEnterGame::OnCreate()
{
    // The button may be created before there is a Hud; then no sequence is started from here.
    if (Hud::Instance()) {
        Hud::Instance()->DoTitleScreenSequence();
    }
}

void UIButtonEnterGame::OnClick()
{
    // Tested before anything else, so an early press leaves the back button unchanged.
    if (!Hud::Instance()->FinishedLoadingTitleScreenSequence()) {
        return;
    }
    TzvApp::Instance()->Owner().Find<Meta::BackButton>()->SetEnabled(true);
    if (Progress().HasWonLevel(0)) {
        App::SceneNavigator().GoToMap();
        return;
    }
    Hud::Instance()->ShowedPregameDialog();
    // The campaign's first level is opened directly, with the simple fade.
    App::SceneNavigator().GoToLevel(Metagame().MainCampaign()->AllLevelDescriptions().front(), true);
}

void UIButtonGoToMap::Describe(Engine::Fields<UIButtonGoToMap>& fields)
{
    fields.Method("OnClick", &UIButtonGoToMap::OnClick);
}

void UIButtonGoToMap::OnClick()
{
    App::SceneNavigator().GoToMap();
}

} // namespace Tessarine

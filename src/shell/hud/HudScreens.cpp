// The screens and dialogs that the Hud hosts for the level and the map.

#include "profile/LocalRecords.h"
#include "shell/hud/Hud.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "app/platform/os/TessarineLumensOrreryPlatform.h"
#include "board/view/ViewBoard.h"
#include "content/bundles/PrefabSelectLoader.h"
#include "features/crafting/CraftingGemTarget.h"
#include "level/LevelEvents.h"
#include "level/LevelQueries.h"
#include "level/dialogs/ObjectiveBanner.h"
#include "level/hud/LevelHUD.h"
#include "map/MapUIController.h"
#include "profile/IMetagame.h"
#include "profile/IPassiveCrafter.h"
#include "shell/loading/LoadingScreen.h"
#include "shell/platform/StaticOrreryPlatform.h"
#include "store/lives/OutOfLivesDialog.h"
#include "store/screens/StoreDialog.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {

void Hud::SetupViewBoard()
{
    // The HUD is made for the first level and kept for those that follow. It is made anew only
    // after HideLevelObjects has destroyed it.
    if (!LevelHUDObject) {
        LevelHUDObject = Instantiate(LevelHUDPrefab, LimitedScalingAnchor);
        LevelHUDObject->SetAsFirstSibling();
        GetLevelHUD()->BoostWheelParent = BoostWheelParent;
    }
    BoostWheelParent->SetActive(true);
    LevelHUDObject->SetActive(true);
    // Sent once the HUD and the boost wheel's parent are active, so that listeners find both in
    // place.
    App::EventManager().SendEvent<Events::LevelHUDActivated>();
    UpdateCraftingVisibility();
}

Engine::Handle<LevelHUD> Hud::GetLevelHUD() const
{
    // LevelHUDObject is only the outer object. Its PrefabSelectLoader supplies the LevelHUD
    // itself, so callers should come through here and be ready for null when there is no level
    // HUD.
    return LevelHUDObject ? LevelHUDObject->Find<PrefabSelectLoader>()->SelectPrefab<LevelHUD>() : nullptr;
}

Hud::ObjectHandle Hud::ShowPregameDialog(LevelDescription* level)
{
    const ObjectHandle prefab = IsDailyChallenge(*level) ? PregameDialogForDailyChallengePrefab : PregameDialogPrefab;
    return ObjectiveBanner::Create(prefab, *level, level->Name());
}

void Hud::ProcessPreGame()
{
    // The flag holds for one level. If it were not reset here, the next level would also begin
    // without waiting for its pregame dialog.
    if (std::exchange(alreadyShowedPregame, false)) {
        View::ViewBoard::Instance()->StartTheDamnGameAlready();
    }
}

void Hud::HideLevelObjects()
{
    // The handle is emptied along with the destruction, so GetLevelHUD gives null from now on and
    // the next SetupViewBoard makes a new HUD.
    Destroy(std::exchange(LevelHUDObject, {}));
    BoostWheelParent->SetActive(false);
    CraftingDisabledParent->SetActive(false);
}

void Hud::RegisterMapHud(ObjectHandle mapHud)
{
    mapHud->SetParent(LimitedScalingAnchor, Engine::Keep::Local);
    // Sent after the move, so that listeners find the map's HUD already under its anchor.
    App::EventManager().SendEvent<Events::MapHudActivated>();
}

void Hud::HideMapObjects()
{
    if (const Engine::Handle<Map::MapUIController> mapScreen = Map::MapUIController::Instance()) {
        Destroy(mapScreen->Owner());
    }
    HideConstellationsMapButton();
    CraftingDisabledParent->SetActive(false);
}

void Hud::UpdateCraftingVisibility()
{
    // A metagame that is no passive crafter gives null here, which counts the same as one that
    // does not want the crafting UI shown.
    const auto* crafter = dynamic_cast<const Meta::IPassiveCrafter*>(&Metagame());
    const bool showsCrafting = crafter && crafter->ShouldShowCraftingUI();
    // Exactly one of the two parents is active afterwards. Without crafting, for example,
    // CraftingParent goes off, CraftingDisabledParent comes on, and the gems' target is looked up
    // under the latter.
    CraftingParent->SetActive(showsCrafting);
    CraftingDisabledParent->SetActive(!showsCrafting);
    const ObjectHandle shownParent = showsCrafting ? CraftingParent : CraftingDisabledParent;
    const auto target = shownParent->FindInChildren<CraftingGemTarget>();
    // Set again on each call, because the target under the parent that was just hidden no longer
    // serves. It becomes empty if the shown parent has none, so users must check it.
    craftingGemTarget = target ? ObjectHandle(target->Owner()) : ObjectHandle();
}

Hud::ObjectHandle Hud::GetMapSettingsDialogPrefab() const
{
    return OrreryPlatform::StaticOrreryPlatform::Get().IsMobile() ? MapSettingsDialogPrefab
                                                                  : MapSettingsDialogPrefabWebGL;
}

void Hud::Close()
{
    DialogManager::Instance()->CloseAllDialogs();
    // Clouds that are about to cover the screens take them along with their scene.
    if (!LoadingScreen::IsShowing()) {
        HideLevelObjects();
        HandleMapUnloadEvent();
    }
}

void Hud::ShowCoinStore(const std::string& source, bool openOnCoinTab)
{
    // Must come before the next line, which overwrites the only handle kept here to the previous
    // store dialog.
    LeaveInMotion(CurrentDialog);
    CurrentDialog = StoreDialog::Create(CoinStorePrefab, source, openOnCoinTab);
}

void Hud::ShowOutOfLivesDialog(bool isPointOfLoss)
{
    // Set after the dialog has been created, so code that runs during its creation cannot rely on
    // this value yet.
    OutOfLivesDialog::Create(OutOfLivesDialogPrefab)->Find<OutOfLivesDialog>()->IsPointOfLoss = isPointOfLoss;
}

void Hud::ShowInterstitial(std::shared_ptr<Promotion> promotion, ObjectHandle promotionPrefab)
{
    // A template passed by the caller wins over the usual one. The queue decides whether the
    // picture shows now or later.
    interstitials.Add({std::move(promotion), promotionPrefab ? promotionPrefab : InterstitialPrefab});
}

} // namespace Tessarine

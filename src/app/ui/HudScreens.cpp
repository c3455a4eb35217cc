// The screens and dialogs that the Hud hosts for the level and the map.

#include "app/ui/Hud.h"

#include "app/App.h"
#include "app/IPlayer.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "app/platform/os/StaticOrreryPlatform.h"
#include "app/platform/os/TessarineLumensOrreryPlatform.h"
#include "app/ui/dialogs/DialogManager.h"
#include "board/view/ViewBoard.h"
#include "map/MapUIController.h"
#include "profile/IMetagame.h"
#include "profile/IPassiveCrafter.h"

namespace Tessarine {

void Hud::SetupViewBoard()
{
    if (!LevelHUDObject && LevelHUDPrefab) {
        LevelHUDObject = Instantiate(LevelHUDPrefab, LimitedScalingAnchor);
        LevelHUDObject->SetAsFirstSibling();
        // TODO(level): GetLevelHUD()->BoostWheelParent = BoostWheelParent; add GetLevelHUD, ShowPregameDialog and the
        // single-boost unlock dialog to the Hud.
    }
    BoostWheelParent->SetActive(true);
    // TODO(level): activate LevelHUDObject and send LevelHUDActivated.
    UpdateCraftingVisibility();
}

void Hud::ProcessPreGame()
{
    if (std::exchange(alreadyShowedPregame, false)) {
        View::ViewBoard::Instance()->StartTheDamnGameAlready();
    }
}

void Hud::HideLevelObjects()
{
    Destroy(std::exchange(LevelHUDObject, {}));
    BoostWheelParent->SetActive(false);
    CraftingDisabledParent->SetActive(false);
}

void Hud::RegisterMapHud(ObjectHandle mapHud)
{
    mapHud->SetParent(LimitedScalingAnchor, Engine::Keep::Local);
    App::EventManager().SendEvent<Events::MapHudActivated>();
}

void Hud::HideMapObjects()
{
    if (const Engine::Handle<Map::MapUIController> mapScreen = Map::MapUIController::Instance()) {
        Destroy(mapScreen->Owner());
    }
    // TODO(constellations): remove the constellations map button.
    CraftingDisabledParent->SetActive(false);
}

void Hud::UpdateCraftingVisibility()
{
    const auto* crafter = dynamic_cast<const Meta::IPassiveCrafter*>(&App::LocalPlayer().Metagame());
    const bool showsCrafting = crafter && crafter->ShouldShowCraftingUI();
    CraftingParent->SetActive(showsCrafting);
    CraftingDisabledParent->SetActive(!showsCrafting);
    // TODO(crafting): host the crafting panel, and remember the active parent's CraftingGemTarget.
}

Hud::ObjectHandle Hud::GetMapSettingsDialogPrefab() const
{
    return OrreryPlatform::StaticOrreryPlatform::Get().IsMobile() ? MapSettingsDialogPrefab
                                                                  : MapSettingsDialogPrefabWebGL;
}

void Hud::Close()
{
    DialogManager::Instance()->CloseAllDialogs();
    HideLevelObjects();
    HandleMapUnloadEvent();
}

void Hud::ShowCoinStore(const std::string& /*source*/, bool /*openOnCoinTab*/)
{
    Destroy(CurrentDialog);
    // TODO(store): CurrentDialog = StoreDialog::Create(CoinStorePrefab, CurrencyOfferDescription, source,
    // openOnCoinTab); add ShowOutOfLivesDialog to the Hud.
    // TODO(store): queue promotion interstitials, dropping one that yields no dialog.
}

} // namespace Tessarine

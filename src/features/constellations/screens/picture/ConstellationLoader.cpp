/*
 * Fetches a constellation's picture from the asset bundles, instantiates it under this object and
 * hands its controller to the caller. Load stores the callback and starts the request, whose
 * answer arrives in OnImagePrefabLoaded. Two members track what must be undone in OnDestroy:
 * conceptInUse names the asset asked for, and interstitial tells whether the answer is still
 * awaited.
 */
#include "features/constellations/screens/picture/ConstellationLoader.h"

#include "app/App.h"
#include "app/flow/ISceneNavigator.h"
#include "app/localization/LocalText.h"
#include "content/bundles/AssetBundleManager.h"
#include "features/constellations/screens/picture/ConstellationController.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {

using Bundles::AssetBundleManager;

void ConstellationLoader::Load(const ConstellationDescription& description, OnConstellationLoaded onComplete)
{
    onCompleteAction = std::move(onComplete);
    LoadConstellationMap(description.BackgroundConceptId());
}

void ConstellationLoader::LoadConstellationMap(const std::string& conceptId)
{
    // An empty id starts no request, so the callback is not called.
    if (conceptId.empty()) {
        return;
    }
    conceptInUse = conceptId;
    interstitial.Begin();
    AssetBundleManager::Instance()->LoadAsset<Engine::SceneObject>(conceptId,
                                                                   {this, &ConstellationLoader::OnImagePrefabLoaded});
}

void ConstellationLoader::OnImagePrefabLoaded(const std::string&, Engine::Handle<Engine::SceneObject> asset)
{
    // Clearing the name tells OnDestroy that there is nothing to unload.
    if (!asset) {
        conceptInUse.clear();
        // If this object is inactive by now, no picture is made, but the name stays, so the asset
        // is still unloaded in OnDestroy.
        ShowLoadFailure();
    } else if (Owner().IsActiveInHierarchy()) {
        const auto picture = UIUtils::InstantiatePrefab(asset, Owner())->Find<ConstellationController>();
        if (picture && onCompleteAction) {
            onCompleteAction(*picture);
        }
    }
    interstitial.End();
}

void ConstellationLoader::ShowLoadFailure()
{
    DialogManager::Instance()->ShowGenericErrorDialog({.title = Localized("Constellation_Dialog_LoadFail_Title"),
                                                       .description = Localized("Constellation_Dialog_LoadFail_Body"),
                                                       .exitButtonText = Localized("ButtonOkay"),
                                                       .callback = OnDialogClicked});
}

void ConstellationLoader::OnDialogClicked()
{
    App::SceneNavigator().GoToMap();
}

// A request still waiting is withdrawn, so that no answer reaches a destroyed object, while a
// finished load is unloaded. The bundle manager is tested first, as it may already be gone.
void ConstellationLoader::OnDestroy()
{
    const auto bundles = AssetBundleManager::Instance();
    if (!bundles || conceptInUse.empty()) {
        return;
    }
    if (interstitial.IsPending()) {
        bundles->UnregisterRequest(conceptInUse, {this, &ConstellationLoader::OnImagePrefabLoaded});
        interstitial.End();
    } else {
        bundles->UnloadAsset(conceptInUse);
    }
}

} // namespace Tessarine

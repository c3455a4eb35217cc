/*
 * Brings together a template's arrival and the request to show it, in whichever order they come:
 * the later of the two opens the dialog. If the wait is cancelled, a late template is only stored
 * for the next Show.
 */
#include "map/DeferredDialog.h"

#include "content/bundles/AssetBundleManager.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine::Map {

void DeferredDialog::Load(const std::string& conceptID)
{
    Bundles::AssetBundleManager::Instance()->LoadAsset<Engine::SceneObject>(
        conceptID, {this, [this](const std::string&, ObjectHandle loaded) { SetPrefab(loaded); }});
}

void DeferredDialog::SetPrefab(ObjectHandle newPrefab)
{
    prefab = newPrefab;
    isAnswered = true;
    if (interstitial.IsPending()) {
        interstitial.End();
        Open();
    }
}

void DeferredDialog::Show(OnShown onShown)
{
    pendingOnShown = std::move(onShown);
    if (isAnswered) {
        Open();
    } else {
        interstitial.Begin();
    }
}

void DeferredDialog::Open()
{
    const ObjectHandle dialog = prefab ? DialogManager::Instance()->ShowDialog(prefab) : nullptr;
    // Taken out before the call, so it runs once and may itself call Show with a new callback.
    if (const OnShown onShown = std::exchange(pendingOnShown, nullptr)) {
        onShown(dialog);
    }
}

} // namespace Tessarine::Map

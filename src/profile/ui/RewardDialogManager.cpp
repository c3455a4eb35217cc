/*
 * Opens a reward dialog for each request event. The handler picks a prefab id and starts loading
 * the asset, and the load callback then shows and fills the dialog, or logs an error and runs the
 * request's callback itself.
 */
#include "profile/ui/RewardDialogManager.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "content/bundles/AssetBundleManager.h"
#include "engine/core/Log.h"
#include "profile/ui/RewardDialog.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {

using Events::ShowRewardDialogRequest;

namespace {
constexpr const char* DEFAULT_CONCEPT_ID = "DefaultRewardDialog";
}

void RewardDialogManager::Initialize()
{
    App::EventManager().RegisterListenerForEvent<ShowRewardDialogRequest>(
        this, &RewardDialogManager::HandleShowRewardDialogEvent);
}

void RewardDialogManager::HandleShowRewardDialogEvent(const ShowRewardDialogRequest& request)
{
    const std::string conceptId = request.dialogConceptId.empty() ? DEFAULT_CONCEPT_ID : request.dialogConceptId;
    // The bind stores its own copy of the request, because the handler's reference may no longer
    // be valid when the load ends.
    Bundles::AssetBundleManager::Instance()->LoadAsset<Engine::SceneObject>(
        conceptId, {this, std::bind_front(OnDialogPrefabLoaded, request)});
}

void RewardDialogManager::OnDialogPrefabLoaded(const ShowRewardDialogRequest& request, const std::string& conceptId,
                                               Engine::Handle<Engine::SceneObject> prefab)
{
    // A prefab without a RewardDialog is treated like a failed load.
    if (prefab && prefab->Find<RewardDialog>()) {
        DialogManager::Instance()->ShowDialog<RewardDialog>(prefab)->Initialize(request.offerDescription,
                                                                                request.onDismissedCallback);
        return;
    }
    Engine::Log::Error("Cannot show the reward dialog {}", conceptId);
    // No dialog exists to report its closing, so the callback runs here and a caller that waits
    // for it can go on. A request may come without one.
    if (request.onDismissedCallback) {
        request.onDismissedCallback();
    }
}

} // namespace Tessarine

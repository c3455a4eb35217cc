#pragma once

#include "engine/core/Handle.h"
#include "profile/ProfileEvents.h"

namespace Engine {
class SceneObject;
}

namespace Tessarine {

/// Answers ShowRewardDialogRequest with a dialog. The request's callback is called even if none can be shown.
class RewardDialogManager : public Engine::Tracked {
public:
    /// It listens from now until it is destroyed.
    void Initialize();

private:
    void HandleShowRewardDialogEvent(const Events::ShowRewardDialogRequest& request);
    static void OnDialogPrefabLoaded(const Events::ShowRewardDialogRequest& request, const std::string& conceptId,
                                     Engine::Handle<Engine::SceneObject> prefab);
};

} // namespace Tessarine

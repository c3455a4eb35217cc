#pragma once

#include "engine/scene/SceneObject.h"
#include "shell/loading/LoadingEvents.h"

namespace Tessarine::Loading {

/// The small modal spinner that shows while at least one ShowDownloadInterstitialBegin is waiting for its end.
class InterstitialLoadingSpinner : public Engine::Component {
public:
    static void Describe(Engine::Fields<InterstitialLoadingSpinner>& fields);

    void Enable();
    void Disable();

protected:
    void OnFirstRun() override;

private:
    void OnLoadBegin(const Events::ShowDownloadInterstitialBegin& event);
    void OnLoadEnd(const Events::ShowDownloadInterstitialEnd& event);
    Engine::Routine EnableAfterDelay();

    Engine::Handle<Engine::SceneObject> root;
    int loadingCount = 0;
};

} // namespace Tessarine::Loading

#pragma once

#include "engine/ui/controls/Button.h"

namespace Tessarine {

class LiveHub;

/// Opens a hub, on the first page that has something waiting. Its object carries one badge checker for each page, in
/// the order of the pages.
class LiveHubWidget : public Engine::Component {
public:
    static constexpr int NO_OVERRIDE = -1;

    static void Describe(Engine::Fields<LiveHubWidget>& fields);

    void SetPrefab(Engine::Handle<Engine::SceneObject> prefab) { liveHubPrefab = prefab; }

    void HandleClick();

    /// A hub that is already open only turns to the page.
    void ShowPage(int pageIndex);
    void ShowLiveHubOpenAtFirstNotification() { ShowPage(GetFirstNotification()); }
    void Close();

    /// Makes the next tap open that page.
    void SetFueOverrideIndex(int index) { fueOverrideIndex = index; }

    /// 0 when nothing waits.
    int GetFirstNotification() const;

private:
    void OnFirstRun() override;
    void OnLiveHubClosed();

    /// Leave it out on a button of the map's HUD, whose taps must first pass the map's input locks.
    Engine::Handle<Engine::Button> button;
    Engine::Handle<Engine::SceneObject> liveHubPrefab;

    Engine::Handle<LiveHub> liveHub;
    int fueOverrideIndex = NO_OVERRIDE;
};

} // namespace Tessarine

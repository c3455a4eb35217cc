#pragma once

#include "map/hud/MapHUDButton.h"

namespace Tessarine {

class LiveHubWidget;

/// The map's Daily button. It shows once any page of the daily hub is unlocked, and opens the hub through its widget.
class DailyHubButton : public Map::MapHUDButton {
public:
    static void Describe(Engine::Fields<DailyHubButton>& fields);

    /// False off the map.
    static Engine::Handle<DailyHubButton> Instance();

    void Initialize(Map::MapHUDClickHandler handler) override;

    /// For the map, once a tap has passed its input locks.
    void OpenHub() const;

    Engine::Handle<LiveHubWidget> widget;

private:
    void UpdateVisibility();
};

/// A lesson's script: while the lesson runs, the Daily button opens the page that it is about.
class DailyHubLessonScript : public Engine::Component {
public:
    static void Describe(Engine::Fields<DailyHubLessonScript>& fields);

private:
    void OnCreate() override;
    void OnDestroy() override;

    int page = 0;
    Engine::Handle<LiveHubWidget> widget;
};

} // namespace Tessarine

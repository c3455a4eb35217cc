#pragma once

#include "map/hud/MapHUDButton.h"

#include <optional>
#include <string>

namespace Tessarine::Map {

/// The buttons at the side of the HUD. They come from the bundles, by a list that the server can replace.
class SideColumn : public Engine::Tracked {
public:
    using Buttons = std::vector<Engine::Handle<MapHudSideBarButton>>;

    void Initialize(Engine::Handle<Engine::SceneObject> listAnchor, std::vector<std::string> defaultConceptIDs,
                    MapHUDClickHandler handler);

    /// The templates of the buttons that show, in their order.
    const Buttons& Prefabs() const { return prefabs; }

private:
    /// One wanted button. Its template is absent until the answer comes, and false if the load failed.
    struct Request {
        std::string conceptID;
        std::optional<Engine::Handle<MapHudSideBarButton>> prefab;
    };

    void OnTunablesArrived(bool);
    void LoadButtons(std::vector<std::string> conceptIDs);
    void OnButtonLoaded(const std::string& conceptID, Engine::Handle<Engine::SceneObject> prefab);
    void ShowButtons();

    Engine::Handle<Engine::SceneObject> anchor;
    std::vector<std::string> defaultIDs;
    MapHUDClickHandler clickHandler;
    std::vector<Request> requests;
    Buttons prefabs;
    Buttons sideBarButtons;
};

} // namespace Tessarine::Map

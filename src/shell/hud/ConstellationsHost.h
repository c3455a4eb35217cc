#pragma once

#include "engine/scene/SceneObject.h"

namespace Tessarine {

class ConstellationsHUD;

/// Makes and removes the constellations' panel for the Hud.
class ConstellationsHost {
public:
    using ObjectHandle = Engine::Handle<Engine::SceneObject>;

    void Setup(ObjectHandle panelPrefab, ObjectHandle panelParent);

    /// False while there is none.
    Engine::Handle<ConstellationsHUD> Panel() const { return panel; }
    Engine::Handle<ConstellationsHUD> GetOrCreate();
    void Enable(bool enable);

    /// The map's button is the tab of a closed panel, which goes with the map.
    void ShowMapButton();
    void HideMapButton();
    void UpdateMapButtonVisibility();

private:
    void CreateConstellations();

    ObjectHandle prefab;
    ObjectHandle parent;
    /// The template selector, which holds the panel.
    ObjectHandle selector;
    ObjectHandle mapButton;
    Engine::Handle<ConstellationsHUD> panel;
};

} // namespace Tessarine

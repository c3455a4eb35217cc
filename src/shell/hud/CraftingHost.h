#pragma once

#include <functional>
#include <string>

#include "engine/scene/SceneObject.h"

namespace Tessarine {

namespace Ui {
class SelectARecipe;
}

/// The Hud's keeper of the one crafting panel, and of the bundle that it comes from.
class CraftingHost : public Engine::Tracked {
public:
    using ObjectHandle = Engine::Handle<Engine::SceneObject>;
    using PanelHandle = Engine::Handle<Ui::SelectARecipe>;
    /// The panel is false when its template could not be loaded.
    using ReadyCallback = std::function<void(PanelHandle)>;

    static void Describe(Engine::Fields<CraftingHost>& fields);

    PanelHandle Get() const { return mainCrafting; }
    /// A later request replaces one that is still waiting.
    void GetOrCreate(ReadyCallback onReady);
    /// Off, it destroys the panel and forgets a request. On, it needs the template to be loaded.
    void Enable(bool enable);
    void ForceCloseOnMapTransition() const;
    /// Unless a panel is still using them.
    void UnloadAssetBundles();

private:
    void OnPrefabLoaded(const std::string& conceptID, ObjectHandle prefab);
    void AnswerRequest();
    void Create();

    std::string CraftingUIConceptID;
    ObjectHandle CraftingPrefab;
    /// Holds the panel, in the layout that suits the device.
    ObjectHandle selector;
    PanelHandle mainCrafting;
    ReadyCallback onCraftingRecipeReadyCallback;
    bool isLoading = false;
};

} // namespace Tessarine

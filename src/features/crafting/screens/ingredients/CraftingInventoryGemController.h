/*
 * Declares a component that keeps one content object per gem but a single animator for them all,
 * so choosing a gem and animating it are separate steps.
 */
#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {
class Animator;
}

namespace Tessarine {
class Descriptor;
class IInventoryItem;
class InventoryItem;
} // namespace Tessarine

namespace Tessarine::Ui {

/// The animated halo gem of an ingredient cell.
class CraftingInventoryGemController : public Engine::Component {
public:
    // Ties an item to the object that shows it and to the descriptor that stands for it in a
    // recipe's inputs.
    struct GemMapObject {
        static void Describe(Engine::Fields<GemMapObject>& fields);

        InventoryItem* item = nullptr;
        Engine::Handle<Engine::SceneObject> GemContent;
        Descriptor* IngredientDescriptor = nullptr;
    };

    static void Describe(Engine::Fields<CraftingInventoryGemController>& fields);

    void SetGem(const IInventoryItem* item);
    bool MatchesInputList(const std::vector<Descriptor*>& inputs) const;
    bool IsInState(std::string_view state) const;

    void PlayAnim(std::string_view state);
    void PlayIdle() { PlayAnim("CraftingGem_InventoryIdle"); }
    void PlayNotUsed() { PlayAnim("TransitionTo_GemNotUsed"); }
    void PlayInactive() { PlayAnim("TransitionTo_InventoryInactive"); }
    // This transition leaves the unavailable look, so FullIngredientInventory::PlayGemsBought
    // first checks that a cell is in that state.
    void PlayBoughtAnim() { PlayAnim("TransitionFrom_GemUnavailable"); }
    /// Does not restart a gem that already looks so.
    void PlayAvailableAnim(bool isAvailable);
    /// The flight into the storm.
    void PlayUseAnim();

private:
    Engine::Handle<Engine::Animator> GemAnimator;
    std::vector<GemMapObject> GemMap;
    // Points into GemMap, so that vector must not be resized or replaced after SetGem. Null until
    // an item has matched.
    const GemMapObject* activeObject = nullptr;
};

} // namespace Tessarine::Ui

/*
 * Shows one gem out of a prepared set and plays animation states by name. SetGem switches the
 * contents and remembers the chosen entry in activeObject. MatchesInputList and PlayUseAnim depend
 * on that entry, so until an item has matched, the first answers false and the second plays
 * nothing. The other animations go straight to the shared animator, whichever gem is shown.
 */
#include "features/crafting/screens/ingredients/CraftingInventoryGemController.h"

#include "content/descriptors/Descriptor.h"
#include "content/maps/InventoryItems.h"
#include "engine/animation/Animator.h"

namespace Tessarine::Ui {

void CraftingInventoryGemController::GemMapObject::Describe(Engine::Fields<GemMapObject>& fields)
{
    fields.Add("InventoryItem", &GemMapObject::item);
    fields.Add("GemContent", &GemMapObject::GemContent);
    fields.Add("IngredientDescriptor", &GemMapObject::IngredientDescriptor);
}

void CraftingInventoryGemController::Describe(Engine::Fields<CraftingInventoryGemController>& fields)
{
    fields.Add("GemAnimator", &CraftingInventoryGemController::GemAnimator);
    fields.Add("GemMap", &CraftingInventoryGemController::GemMap);
}

void CraftingInventoryGemController::SetGem(const IInventoryItem* item)
{
    // The loop doesn't stop at a match, since the contents of the remaining entries must still be
    // switched off.
    for (const GemMapObject& entry : GemMap) {
        entry.GemContent->SetActive(entry.item == item);
        if (entry.item == item) {
            activeObject = &entry;
        }
    }
}

bool CraftingInventoryGemController::MatchesInputList(const std::vector<Descriptor*>& inputs) const
{
    return activeObject && std::ranges::count(inputs, activeObject->IngredientDescriptor) > 0;
}

bool CraftingInventoryGemController::IsInState(std::string_view state) const
{
    return GemAnimator->IsInState(state);
}

void CraftingInventoryGemController::PlayAnim(std::string_view state)
{
    GemAnimator->Play(state);
}

void CraftingInventoryGemController::PlayAvailableAnim(bool isAvailable)
{
    // Only the idle state counts as having arrived. From any other state the transition is played.
    if (!IsInState(isAvailable ? "GemAvailable_Idle" : "GemUnavailable_Idle")) {
        PlayAnim(isAvailable ? "TransitionTo_GemAvailable" : "TransitionTo_GemUnavailable");
    }
}

void CraftingInventoryGemController::PlayUseAnim()
{
    // Pairs each gem with its own flight state. Items are compared by address, and one without a
    // row here plays nothing.
    const std::pair<const InventoryItem*, std::string_view> flights[] = {
        {InventoryItems::BlueHaloGem(), "FlyIn_BlueGem"},     {InventoryItems::RedHaloGem(), "FlyIn_RedGem"},
        {InventoryItems::GreenHaloGem(), "FlyIn_GreenGem"},   {InventoryItems::PurpleHaloGem(), "FlyIn_PurpleGem"},
        {InventoryItems::YellowHaloGem(), "FlyIn_YellowGem"}, {InventoryItems::OrangeHaloGem(), "FlyIn_OrangeGem"},
        {InventoryItems::WhiteHaloGem(), "FlyIn_WhiteGem"},
    };
    for (const auto& [item, flight] : flights) {
        if (activeObject && activeObject->item == item) {
            PlayAnim(flight);
        }
    }
}

} // namespace Tessarine::Ui

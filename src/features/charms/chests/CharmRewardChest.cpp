/*
 * Ties the chest fields to their names and finds chests by colour. The list asset is loaded by
 * name, and its map is built from AllItems on the first lookup and then kept.
 */
#include "features/charms/chests/CharmRewardChest.h"

#include "engine/assets/Resources.h"
#include "engine/render/Sprite.h"
#include "features/charms/CharmColor.h"

namespace Tessarine {

void CharmRewardChest::Describe(Engine::Fields<CharmRewardChest>& fields)
{
    fields.Add("chestName", &CharmRewardChest::chestName);
    fields.Add("pluralChestName", &CharmRewardChest::pluralChestName);
    fields.Add("colorFilter", &CharmRewardChest::colorFilter);
    fields.Add("chestColor", &CharmRewardChest::chestColor);
    fields.Add("closedChest", &CharmRewardChest::closedChest);
    fields.Add("openChestTop", &CharmRewardChest::openChestTop);
    fields.Add("openChestBottom", &CharmRewardChest::openChestBottom);
}

CharmChestList* CharmChestList::Instance()
{
    return Engine::Resources::Load<CharmChestList>(ResourceFile);
}

const CharmChestList::Chests& CharmChestList::ChestByColor() const
{
    // Built only while empty, so a chest added to AllItems after the first lookup is not found by
    // colour.
    if (chestByColor.empty()) {
        for (CharmRewardChest* chest : AllItems) {
            chestByColor.emplace(chest->chestColor, chest);
        }
    }
    return chestByColor;
}

} // namespace Tessarine

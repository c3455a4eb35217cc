/*
 * Loads the list of charms, describes the keyboard's categories, and finds a charm by name through
 * a map that is built from the list on first use and then kept.
 */
#include "features/charms/CharmList.h"

#include "engine/assets/Resources.h"
#include "engine/render/Sprite.h"
#include "features/charms/CharmSetDescription.h"

namespace Tessarine {

void CharmList::Describe(Engine::Fields<CharmList>& fields)
{
    fields.Base<ContentList<CharmDescription>>();
    fields.Add("allCharmSets", &CharmList::allCharmSets);
}

CharmList* CharmList::Instance()
{
    return Engine::Resources::Load<CharmList>(ResourceFile);
}

CharmDescription* CharmList::GetCharmDescription(const std::string& charmName)
{
    const CharmList* list = Instance();
    return list && charmName != CharmDescription::SPACE_ID ? list->ItemsByName().ValueOr(charmName) : nullptr;
}

const CharmList::CharmsByName& CharmList::ItemsByName() const
{
    // An empty map stands for one that is not built yet. Once filled it is not refreshed, so a
    // charm that joins the list later is not found by name.
    if (itemsByName.empty()) {
        for (CharmDescription* charm : AllItems) {
            itemsByName.emplace(charm->Name(), charm);
        }
    }
    return itemsByName;
}

void CharmCategoryDescription::Describe(Engine::Fields<CharmCategoryDescription>& fields)
{
    fields.Add("categoryName", &CharmCategoryDescription::categoryName);
    fields.Add("icon", &CharmCategoryDescription::icon);
    fields.Add("charms", &CharmCategoryDescription::charms);
}

void CharmCategoryList::Describe(Engine::Fields<CharmCategoryList>& fields)
{
    fields.Add("categoryList", &CharmCategoryList::categoryList);
}

} // namespace Tessarine

/*
 * Lays out one category of charms under a heading icon and makes its widgets only when they are
 * first shown. The charms come either as descriptions or as keys, and SetCategoryAndCharms fills
 * one list and clears the other. The width is worked out from their number at once, so the space
 * is reserved before any widget exists. ShowCharms then starts FillGrid, which spreads the making
 * over frames, and HideCharms keeps the finished widgets for the next time.
 */
#include "features/charms/screens/keyboard/CharmCategoryContainer.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "engine/ui/Image.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/layout/LayoutElement.h"
#include "features/charms/CharmList.h"
#include "features/charms/CharmWidget.h"

namespace Tessarine {

void CategoryIcon::Describe(Engine::Fields<CategoryIcon>& fields)
{
    fields.Add("categoryImage", &CategoryIcon::categoryImage);
    fields.Add("activeBackground", &CategoryIcon::activeBackground);
    fields.Method("OnClick", &CategoryIcon::OnClick);
}

void CategoryIcon::SetCategory(const CharmCategoryDescription* category)
{
    categoryDescription = category;
    Owner().SetName(category->Name());
    categoryImage->SetSprite(Engine::Handle<Engine::Sprite>(category->icon));
    SetAsActive(false);
}

void CategoryIcon::OnClick()
{
    // The icon does not change its own look here; it only announces which category was clicked.
    App::EventManager().SendEvent(Events::CharmCategoryClicked{categoryDescription});
}

void CharmCategoryContainer::Describe(Engine::Fields<CharmCategoryContainer>& fields)
{
    fields.Add("categoryIconParent", &CharmCategoryContainer::categoryIconParent);
    fields.Add("charmGrid", &CharmCategoryContainer::charmGrid);
    fields.Add("layoutElement", &CharmCategoryContainer::layoutElement);
    fields.Add("categoryDivider", &CharmCategoryContainer::categoryDivider);
    fields.Add("maxCharmsCreatedPerFrame", &CharmCategoryContainer::maxCharmsCreatedPerFrame);
    fields.Add("charmWidgetPrefab", &CharmCategoryContainer::charmWidgetPrefab);
    fields.Add("categoryIconPrefab", &CharmCategoryContainer::categoryIconPrefab);
}

void CharmCategoryContainer::SetCategoryAndCharms(const CharmCategoryDescription* newCategory, Charms charms)
{
    charmList = std::move(charms);
    charmIDList.clear();
    // SetCategory comes after the lists are in place because FitWidth counts the charms.
    SetCategory(newCategory);
}

void CharmCategoryContainer::SetCategoryAndCharms(const CharmCategoryDescription* newCategory,
                                                  std::vector<std::string> charmKeys)
{
    // This list has to be empty, since FillGrid uses the keys only when it finds no descriptions.
    charmList.clear();
    charmIDList = std::move(charmKeys);
    SetCategory(newCategory);
}

void CharmCategoryContainer::SetCategory(const CharmCategoryDescription* newCategory)
{
    charmWidgets.clear();
    category = newCategory;

    const Engine::Handle<CategoryIcon> heading = Instantiate(categoryIconPrefab, categoryIconParent);
    heading->Owner().SetSize(categoryIconParent->Size());
    heading->SetCategory(category);
    // The heading is made from the clickable icon prefab, so its button is disabled to make it a
    // mere label.
    heading->Owner().Find<Engine::Button>()->SetEnabled(false);
    FitWidth();
}

void CharmCategoryContainer::FitWidth()
{
    const auto rows = static_cast<float>(charmGrid->ConstraintCount());
    // The division is done in floats so that a part-filled column counts as a whole one: 10 charms
    // in 3 rows need 4 columns, where whole numbers would give 3.
    const float columns = std::ceil(static_cast<float>(CharmCount()) / rows);
    const float spacing = charmGrid->Spacing().x;
    // There is one gap fewer than there are columns. With cells of 50, a spacing of 10 and 4
    // columns, this is 60 * 4 - 10 = 230.
    const float gridWidth = (charmGrid->CellSize().x + spacing) * columns - spacing;
    width = gridWidth + charmGrid->GetPadding().Total(Engine::AxisX) + categoryDivider->Size().x;
    // Only the width is replaced; the preferred height is handed back as it was.
    layoutElement->SetPreferredSize({width, layoutElement->PreferredSize().y});
}

void CharmCategoryContainer::ShowCharms()
{
    charmGrid->Owner().SetActive(true);
    // A grid that already has children is just switched on again, so showing it twice does not
    // fill it twice.
    if (charmGrid->Owner().ChildCount() == 0) {
        StartRoutine(FillGrid());
    }
}

void CharmCategoryContainer::HideCharms()
{
    charmGrid->Owner().SetActive(false);
}

Engine::Routine CharmCategoryContainer::FillGrid()
{
    for (size_t index = 0; index < CharmCount(); ++index) {
        charmWidgets.push_back(Instantiate(charmWidgetPrefab, Engine::Handle<Engine::SceneObject>(charmGrid->Owner())));
        if (charmList.empty()) {
            charmWidgets.back()->SetCharm(charmIDList[index]);
        } else {
            charmWidgets.back()->SetCharm(charmList[index]);
        }
        // The count is tested before it goes up. With a limit of 4, the routine pauses after the
        // widgets made at counts 0, 4 and 8, so the first one is followed by a pause. The limit
        // must not be 0, as it is a divisor.
        if (instantiationCounts++ % maxCharmsCreatedPerFrame == 0) {
            co_await Engine::NextFrame();
        }
    }
}

} // namespace Tessarine

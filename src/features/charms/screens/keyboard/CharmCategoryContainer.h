#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {
class GridLayout;
class Image;
class LayoutElement;
} // namespace Engine

namespace Tessarine {

class CharmCategoryDescription;
class CharmDescription;
class CharmWidget;

/// A category's icon: a tab in the keyboard's bar, or the heading of a container.
class CategoryIcon : public Engine::Component {
public:
    static void Describe(Engine::Fields<CategoryIcon>& fields);

    void SetCategory(const CharmCategoryDescription* category);
    const CharmCategoryDescription* GetCategory() const { return categoryDescription; }
    void SetAsActive(bool isActive) { activeBackground->SetActive(isActive); }
    void OnClick();

private:
    Engine::Handle<Engine::Image> categoryImage;
    Engine::Handle<Engine::SceneObject> activeBackground;

    const CharmCategoryDescription* categoryDescription = nullptr;
};

/// One category's part of the keyboard's strip. It makes its charms when it is first shown, a few in each frame.
class CharmCategoryContainer : public Engine::Component {
public:
    using Charms = std::vector<const CharmDescription*>;

    static void Describe(Engine::Fields<CharmCategoryContainer>& fields);

    void SetCategoryAndCharms(const CharmCategoryDescription* newCategory, Charms charms);
    void SetCategoryAndCharms(const CharmCategoryDescription* newCategory, std::vector<std::string> charmKeys);

    void ShowCharms();
    /// The charms stay loaded.
    void HideCharms();

    const std::vector<Engine::Handle<CharmWidget>>& GetCharmWidgets() const { return charmWidgets; }
    const CharmCategoryDescription* categoryDescription() const { return category; }
    float categoryWidth() const { return width; }

private:
    void SetCategory(const CharmCategoryDescription* newCategory);
    void FitWidth();
    size_t CharmCount() const { return charmList.size() + charmIDList.size(); }
    Engine::Routine FillGrid();

    Engine::Handle<Engine::SceneObject> categoryIconParent;
    Engine::Handle<Engine::GridLayout> charmGrid;
    Engine::Handle<Engine::LayoutElement> layoutElement;
    Engine::Handle<Engine::SceneObject> categoryDivider;
    int maxCharmsCreatedPerFrame = 6;
    Engine::Handle<CharmWidget> charmWidgetPrefab;
    Engine::Handle<CategoryIcon> categoryIconPrefab;

    /// At most one of the two lists has entries.
    Charms charmList;
    std::vector<std::string> charmIDList;
    std::vector<Engine::Handle<CharmWidget>> charmWidgets;
    int instantiationCounts = 10;
    const CharmCategoryDescription* category = nullptr;
    float width = 0;
};

} // namespace Tessarine

#pragma once

#include "engine/scene/SceneObject.h"
#include "features/charms/CharmEvents.h"

#include <map>

namespace Engine {
class RowLayout;
class ScrollView;
} // namespace Engine

namespace Tessarine {

class CategoryIcon;
class CharmCategoryContainer;
class CharmCategoryList;
class CharmInputField;

/// The dialog in which the player writes with the charms that they own. Show the template "CharmKeyboard" and give it
/// its callbacks: it calls one of them, and destroys itself.
class CharmKeyboard : public Engine::Component {
public:
    /// Blanks are CharmDescription::SPACE_ID.
    using CharmKeys = std::vector<std::string>;
    using Callback = std::function<void(const CharmKeys&)>;

    static void Describe(Engine::Fields<CharmKeyboard>& fields);

    void SetKeyboardClosedCallback(Callback callback) { closedCallback = std::move(callback); }
    /// It is called without any keys.
    void SetKeyboardCancelCallback(Callback callback) { cancelCallback = std::move(callback); }
    /// A limit of 1 has a row of its own.
    void SetInputLimit(int limit);

    /// Accepts what has been written.
    void OnCloseClick();
    void OnCancelClick();
    void OnScroll();
    void JumpToCategory(const CharmCategoryDescription* category);

    Engine::Handle<CharmInputField> inputField;

private:
    using Charms = std::vector<const CharmDescription*>;

    void OnCreate() override { activeInputField = inputField; }
    void OnFirstRun() override;
    void OnDestroy() override;

    Engine::Routine Open();
    Engine::Routine BuildCategoryMap();
    void CreateCategories();
    void CalculateCategoryPositions();

    void ShowContainersNear(float position);
    const CharmCategoryDescription* CategoryFillingView(float viewLeft) const;

    void OnSpaceClicked();
    void OnBackspaceClicked();
    void Finish(const Callback& callback, const CharmKeys& keys);

    int maxCharmsToProcessPerFrame = 200;
    /// How much of the view's width is added on each side, to have charms ready before they come in sight.
    float potentiallyVisiblePaddingPercent = 0.2f;
    /// Must be less than that padding, or the strip is empty until it is moved.
    float scrollDistanceThreshold = 0;
    Engine::Handle<Engine::RowLayout> categories;
    ObjectHandle categoryIcons;
    Engine::Handle<Engine::ScrollView> scrollArea;
    Engine::Handle<CharmInputField> inputFieldSingle;
    CharmCategoryList* categoryList = nullptr;
    CharmCategoryDescription* recentlyUsedCategory = nullptr;
    Engine::Handle<CharmCategoryContainer> categoryContainerPrefab;
    Engine::Handle<CategoryIcon> categoryIconPrefab;
    ObjectHandle inset;
    ObjectHandle insetSingle;
    /// Stands in the strip of a player who owns no charm.
    ObjectHandle noCharmsText;

    std::map<const CharmCategoryDescription*, Charms> charmCategoryMap;
    std::vector<Engine::Handle<CharmCategoryContainer>> categoryContainers;
    std::vector<Engine::Handle<CategoryIcon>> categoryIconList;
    Callback closedCallback;
    Callback cancelCallback;
    Engine::Handle<CharmInputField> activeInputField;
    bool isFinished = false;

    /// The left edge of each container in the strip.
    std::vector<float> categoryPositions;
    float totalWidthLocal = 0;
    float visibleWidthLocal = 0;
    float padding = 0;
    float screenWidth = 0;
    bool initialized = false;
    float lastProcessedScrollPosition = 0;
};

} // namespace Tessarine

#pragma once

#include "features/charms/screens/collection/CharmsSetWidget.h"

namespace Engine {
class Animator;
class ScrollView;
} // namespace Engine

namespace Tessarine {

class CharmSetListDescription;
class LiveHubPage;
class TabItem;

/// What is active while its tab is the chosen one.
class CharmsInventoryContainer : public Engine::Component {
public:
    Engine::Event<> OnContainerEnabled;

private:
    void OnEnable() override { OnContainerEnabled(); }
};

/// The two faces of a colour's tab.
class CharmsInventoryTabButton : public Engine::Component {
public:
    static void Describe(Engine::Fields<CharmsInventoryTabButton>& fields);

    void SetActive(bool on);

private:
    Engine::Handle<Engine::SceneObject> OnObject;
    Engine::Handle<Engine::SceneObject> OffObject;
    /// A note for authors.
    CharmColor* Color = nullptr;
    bool active = false;
};

/// One tab of the collection: the scrolling list of a colour's sets.
class CharmsInventory : public Engine::Component {
public:
    static void Describe(Engine::Fields<CharmsInventory>& fields);

    /// Makes one row in each frame.
    Engine::Routine Initialize();

    void UpdateNewTag();
    void UpdateText();
    /// Tells each row whether it can be seen.
    void OnScrollValueChanged();
    void OnLiveHubPageActivate(bool isActive);
    void OnTabSelectionChanged();
    void OnContainerEnabled();

    CharmTooltipEvent OnShowCharmTooltip;
    Engine::Event<> OnInitialized;

private:
    void AddRow(const CharmSetDescription* set);
    void Subscribe();
    void OnCollectionChanged();
    bool IsFingerOnList() const;

    CharmSetListDescription* AllCharmSets = nullptr;
    Engine::Handle<CharmsSetWidget> CharmSetPrefab;
    Engine::Handle<Engine::ScrollView> ScrollRect;
    ObjectHandle ScrollMask;
    ObjectHandle ContentContainer;
    ObjectHandle NewTag;
    /// Null for every colour.
    CharmColor* ColorToDisplay = nullptr;
    /// It may be absent.
    Engine::Handle<Engine::Animator> TabAnimator;
    Engine::Handle<Tessarine::TabItem> TabItem;
    Engine::Handle<CharmsInventoryContainer> InventoryContainer;
    Engine::Handle<Engine::Label> CategoryTitleText;
    Engine::Handle<Engine::Label> CharmsCollectedText;
    Engine::Handle<LiveHubPage> liveHubPage;

    std::vector<Engine::Handle<CharmsSetWidget>> charmSets;
    bool pageActive = false;
};

} // namespace Tessarine

#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
class ScrollView;
}

namespace Tessarine {

class HorizontalScrollSnap;
class LiveHubNavButton;
class LiveHubPage;

/// A full-screen dialog of pages side by side, each a feature's screen, over a row of buttons that lead to them.
class LiveHub : public Engine::Component {
public:
    struct LiveHubPageData {
        static void Describe(Engine::Fields<LiveHubPageData>& fields);

        ObjectHandle ButtonPrefab;

        /// Its name also names the page's sound.
        ObjectHandle PagePrefab;

        /// Left out for a player who may not connect with friends.
        bool isSocial = false;
    };

    static void Describe(Engine::Fields<LiveHub>& fields);

    /// The hub that is open, from its first run on.
    static Engine::Handle<LiveHub> Instance();

    void GotoPage(int pageIndex, bool instant);

    /// Does nothing to a hub that is closing.
    void Close();
    bool IsClosing() const { return isClosing; }
    void OnBackButtonPress();

    /// Lets a page keep the player on it: switches dragging and all navigation buttons together.
    void SetScrollActive(bool active);

    /// To be set before the first run.
    int InitialPage = 0;

    /// Raised as it begins to close.
    Engine::Event<> OnClosed;

private:
    void OnFirstRun() override;
    void OnUpdate() override;

    Engine::Routine CreatePagesAndOpen();
    void CreateButtons();
    int PageToOpenOn() const;
    bool IsOnWayToLesson() const;
    void PlayPageSounds(int newPageIndex, int prevPageIndex) const;

    void OnNavigationChange(int newPageIndex, int prevPageIndex);
    void OnPageChange(int newPageIndex, int prevPageIndex);
    void OnOpenAnimComplete();
    void OnCloseAnimComplete() { Destroy(Owner()); }

    ObjectHandle PageContainer;
    Engine::Handle<HorizontalScrollSnap> PageScroller;
    ObjectHandle ButtonContainer;
    std::vector<LiveHubPageData> PageData;
    ObjectHandle inputBlocker;
    Engine::Handle<Engine::ScrollView> ScrollRectComponent;

    /// By page index; false for an entry without a template.
    std::vector<Engine::Handle<LiveHubPage>> pages;
    std::vector<Engine::Handle<LiveHubNavButton>> buttons;
    bool hasOpened = false;
    bool isClosing = false;
};

} // namespace Tessarine

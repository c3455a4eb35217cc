#pragma once

#include "engine/animation/Animator.h"

namespace Tessarine {

class LiveHub;

/// The button of a hub's row that leads to one page.
class LiveHubNavButton : public Engine::Component {
public:
    static void Describe(Engine::Fields<LiveHubNavButton>& fields);

    void Initialize(LiveHub& hub, int index);
    void OnClick();

    /// Marks it as the button of the page on show.
    void SetAsActiveNav(bool active);

    /// Whether taps count.
    void SetActiveNavigation(bool active) { canClick = active; }

private:
    Engine::Handle<Engine::Animator> animator;

    Engine::Handle<LiveHub> liveHub;
    int pageIndex = 0;
    bool canClick = false;
};

} // namespace Tessarine

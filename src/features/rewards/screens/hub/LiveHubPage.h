#pragma once

#include "content/levels/CampaignDescription.h"
#include "engine/core/Event.h"
#include "engine/ui/controls/Button.h"

namespace Tessarine {

class LiveHub;

/// The root of one page of a hub.
class LiveHubPage : public Engine::Component {
public:
    static void Describe(Engine::Fields<LiveHubPage>& fields);

    /// The content shows one frame later, when the page has its size.
    void Initialize(LiveHub& hub);

    bool ActiveInHub() const { return activeInHub; }
    void SetAsActive(bool active);

    /// The strip has come to rest. The page on show offers its lessons.
    void OnPageChange(bool isActivePage);
    bool HasLessonDue() const;
    void OnClose();
    void OnCancelClick();
    void UpdateButtons();

    /// `ActiveInHub` has changed.
    Engine::Event<bool> OnActivate;

private:
    Engine::Routine ShowContent();

    Engine::Handle<Engine::SceneObject> content;

    /// What would not fade with the hub. Its particles need no mention.
    std::vector<Engine::Handle<Engine::SceneObject>> hideOnClose;

    /// Whether the page's buttons work only while it is the active one.
    bool disableButtonsOnActivate = true;
    std::vector<FUETrigger> fueTriggers;

    Engine::Handle<LiveHub> liveHub;
    std::vector<Engine::Handle<Engine::Button>> buttonsToEnableOnActivate;
    bool activeInHub = false;
};

} // namespace Tessarine

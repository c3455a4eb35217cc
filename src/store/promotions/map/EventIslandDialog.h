#pragma once

#include <functional>

#include "engine/core/Event.h"
#include "ui/dialogs/Dialog.h"

namespace Engine {
class Button;
}

namespace Tessarine {

class CampaignList;
class IOffer;
class RewardBundleWidget;

/// Invites the player to an event's island, and shows the prize for finishing it.
class EventIslandDialog final : public Dialog {
public:
    static void Describe(Engine::Fields<EventIslandDialog>& fields);

    void Initialize(const IOffer* offer, std::function<void()> onAccepted, bool isCampaignCompleted);

private:
    void OnAccept();

    Engine::Handle<Engine::Button> accept;
    Engine::Handle<Engine::Button> decline;
    Engine::Handle<RewardBundleWidget> rewardWidget;

    Engine::Event<> acceptAction;
};

/// Shows one of two objects, by whether the player has finished a campaign.
class EventCompletedDisplayToggle final : public Engine::Component {
public:
    static void Describe(Engine::Fields<EventCompletedDisplayToggle>& fields);

private:
    void OnEnable() override;

    const CampaignList* DisplayCampaign = nullptr;
    Engine::Handle<Engine::SceneObject> CompletedDisplay;
    Engine::Handle<Engine::SceneObject> NotCompletedDisplay;
};

} // namespace Tessarine

/*
 * Marks a campaign and its levels as belonging to a special event and gives the player a way into
 * it. On each map HUD it adds a navigation button and a banner; a click on the button opens a
 * dialog, and accepting that dialog switches the active campaign. Deactivate removes the button
 * and leads a player still in the event campaign back to the main one. Taps and acceptances are
 * reported as UI events.
 */
#include "store/promotions/map/SpecialCampaignBehavior.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/events/SceneEvents.h"
#include "content/levels/CampaignList.h"
#include "content/levels/LevelDescription.h"
#include "engine/core/WhileAlive.h"
#include "map/MapController.h"
#include "map/MapUIController.h"
#include "map/hud/MapHUDButton.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "store/OfferDescription.h"
#include "store/promotions/map/EventIslandDialog.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {
namespace {

void Report(const CampaignList& campaign, const char* subtype2, const char* eventType)
{
    App::EventManager().SendEvent(Events::UIBehavior{
        .Source = "Event System", .Subtype = campaign.SpecialEventName, .Subtype2 = subtype2, .EventType = eventType});
}

void ReturnToMainCampaign()
{
    // With a map HUD present, the map controller makes the switch; without one, the change is only
    // announced as an event.
    if (Map::MapUIController::MapHUD()) {
        Map::MapController::Instance()->ChangeActiveCampaign(Metagame().MainCampaign());
    } else {
        App::EventManager().SendEvent(Events::ActiveCampaignChanged{Metagame().MainCampaign()});
    }
}

} // namespace

void SpecialCampaignBehavior::Describe(Engine::Fields<SpecialCampaignBehavior>& fields)
{
    fields.Add("CampaignData", &SpecialCampaignBehavior::CampaignData);
    fields.Add("navigationButtonPrefab", &SpecialCampaignBehavior::navigationButtonPrefab);
    fields.Add("navigationDialogPrefab", &SpecialCampaignBehavior::navigationDialogPrefab);
    fields.Add("mapBannerPrefab", &SpecialCampaignBehavior::mapBannerPrefab);
    fields.Add("parentObjectTag", &SpecialCampaignBehavior::parentObjectTag);
    fields.Add("bannerPlaceholderTag", &SpecialCampaignBehavior::bannerPlaceholderTag);
}

void SpecialCampaignBehavior::Activate(const std::string& eventName)
{
    // Without a campaign nothing is registered, so the button and dialog code can use CampaignData
    // without testing it. The campaign is prepared first because the base Activate may add the
    // button at once.
    if (CampaignData) {
        PrepareCampaign(eventName);
        MapHudBehavior::Activate(eventName);
    }
}

void SpecialCampaignBehavior::PrepareCampaign(const std::string& eventName)
{
    CampaignData->Initialize();
    CampaignData->DisplayUsingOneIndex = true;
    // Report sends this name with each event, so it must be set before the button can be clicked.
    CampaignData->SpecialEventName = eventName;
    for (LevelDescription* level : CampaignData->AllLevelDescriptions()) {
        level->levelType = LevelType::SpecialEvent;
    }
}

void SpecialCampaignBehavior::Deactivate()
{
    MapHudBehavior::Deactivate();
    Destroy(std::exchange(button, {}));
    if (Metagame().ActiveCampaign() == CampaignData) {
        ReturnToMainCampaign();
    }
}

void SpecialCampaignBehavior::OnMapHudActivated()
{
    if (!button) {
        AddNavigationButton();
    }
    // Tested apart from the button: Deactivate destroys the button but leaves the banner, so a new
    // activation on the same map must add only the former.
    if (!banner) {
        banner = InstantiateUnderTag(mapBannerPrefab, bannerPlaceholderTag);
    }
}

void SpecialCampaignBehavior::AddNavigationButton()
{
    button = InstantiateUnderTag(navigationButtonPrefab, parentObjectTag);
    // If the prefab, its parent or the button component is missing, there is nothing to register
    // and the map goes on without a way in.
    if (const auto mapButton = button ? button->Find<Map::MapHUDButton>() : nullptr) {
        Map::MapUIController::Instance()->AddButton(*mapButton);
        mapButton->RegisterCustomClickHandler(Engine::WhileAlive(this, &SpecialCampaignBehavior::ShowNavigationDialog));
    }
}

void SpecialCampaignBehavior::ShowNavigationDialog()
{
    const auto dialog = DialogManager::Instance()->ShowDialog<EventIslandDialog>(navigationDialogPrefab);
    // The accept handler is bound to this behaviour's life, because the dialog is owned elsewhere
    // and may outlast the promotion.
    dialog->Initialize(CampaignData->GetCampaignCompletionRewards(),
                       Engine::WhileAlive(this, &SpecialCampaignBehavior::OnAccepted),
                       Metagame().IsCampaignCompleted(CampaignData));
    Report(*CampaignData, "", "Event Icon Tap");
}

void SpecialCampaignBehavior::OnAccepted()
{
    Report(*CampaignData, "Event Dialog", "Continue");
    Map::MapController::Instance()->ChangeActiveCampaign(CampaignData);
}

} // namespace Tessarine

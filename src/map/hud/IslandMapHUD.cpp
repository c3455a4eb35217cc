/*
 * Animates the map's HUD: the sliding header, footer and sidebar, the island buttons, the island's
 * name, and two layouts, one for the main campaign and one for events. Initialize() must come
 * first, since it stores the click handler and the resting positions that ShowHudElements()
 * returns to. LeaveIsland() fades out the old layout and name; UpdateHUDVisualization() and
 * ShowIslandName() then bring in the new ones. Presses are not acted on here but passed to the
 * handler.
 */
#include "map/hud/IslandMapHUD.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/localization/ILocalizer.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "features/charms/chests/SpawnedTreasureChestTrackedData.h"
#include "features/charms/chests/TreasureChestInstance.h"
#include "map/MapUIController.h"
#include "map/islands/IslandLoader.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "ui/BackButton.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine::Map {

using Engine::Tween;
using Engine::Vec2;

void IslandMapHUD::Describe(Engine::Fields<IslandMapHUD>& fields)
{
    fields.Add("headerAnchor", &IslandMapHUD::headerAnchor);
    fields.Add("headerOffset", &IslandMapHUD::headerOffset);
    fields.Add("hideHeaderWhenObscured", &IslandMapHUD::hideHeaderWhenObscured);
    fields.Add("footerAnchor", &IslandMapHUD::footerAnchor);
    fields.Add("footerOffset", &IslandMapHUD::footerOffset);
    fields.Add("hideFooterWhenObscured", &IslandMapHUD::hideFooterWhenObscured);
    fields.Add("sidebarButtonListAnchor", &IslandMapHUD::sidebarButtonListAnchor);
    fields.Add("sidebarOffset", &IslandMapHUD::sidebarOffset);
    fields.Add("hideSidebarWhenObscured", &IslandMapHUD::hideSidebarWhenObscured);
    fields.Add("guiHideTime", &IslandMapHUD::guiHideTime);
    fields.Add("previousButton", &IslandMapHUD::previousButton);
    fields.Add("nextButton", &IslandMapHUD::nextButton);
    fields.Add("nextButtonLocked", &IslandMapHUD::nextButtonLocked);
    fields.Add("defaultSidebarButtonConceptIDs", &IslandMapHUD::defaultSidebarButtonConceptIDs);
    fields.Add("bakedInButtons", &IslandMapHUD::bakedInButtons);
    fields.Add("canvasGroup", &IslandMapHUD::canvasGroup);
    fields.Add("treasureChestSpawnTarget", &IslandMapHUD::treasureChestSpawnTarget);
    fields.Add("emojiButtonContents", &IslandMapHUD::emojiButtonContents);
    fields.Add("islandNameCanvasGroup", &IslandMapHUD::islandNameCanvasGroup);
    fields.Add("islandName", &IslandMapHUD::islandName);
    fields.Add("nameFadeTime", &IslandMapHUD::nameFadeTime);
    fields.Add("nameShowTime", &IslandMapHUD::nameShowTime);
    fields.Add("islandHUD", &IslandMapHUD::islandHUD);
    fields.Add("eventIslandHUD", &IslandMapHUD::eventIslandHUD);
    fields.Add("backButton", &IslandMapHUD::backButton);
    fields.Add("HUDHeader", &IslandMapHUD::HUDHeader);
    fields.Add("HUDFooter", &IslandMapHUD::HUDFooter);
    fields.Add("HUDHeaderNotch", &IslandMapHUD::HUDHeaderNotch);
    fields.Add("HUDFooterNotch", &IslandMapHUD::HUDFooterNotch);
    fields.Method("OnBackButtonClicked", &IslandMapHUD::OnBackButtonClicked);
}

void IslandMapHUD::Initialize(MapHUDClickHandler handler)
{
    hudElementClicked = std::move(handler);
    sideColumn.Initialize(sidebarButtonListAnchor, defaultSidebarButtonConceptIDs, hudElementClicked);
    for (const Engine::Handle<MapHUDButton>& button : bakedInButtons) {
        button->Initialize(hudElementClicked);
    }
    FollowChest();
    if (backButton) {
        // A dialog can outlive the map that it was opened on.
        Meta::BackButtonMonitor::RegisterBelowOthers(backButton);
    }

    // Read before any slide, while the parts are at rest. Taken later, a hidden position could
    // become the one to return to.
    headerStartPos = headerAnchor->AnchoredPosition();
    footerStartPos = footerAnchor->AnchoredPosition();
    sidebarStartPos = sidebarButtonListAnchor->AnchoredPosition();
    UIUtils::FitAroundNotches({HUDHeader, HUDHeaderNotch}, {HUDFooter, HUDFooterNotch});
}

void IslandMapHUD::FollowChest()
{
    const auto update = [this](const auto&...) {
        emojiButtonContents->SetActive(!SpawnedTreasureChestTrackedData::Instance().DoesPlayerHaveExistingChest());
    };
    App::EventManager().RegisterListenerForEvent<Events::TreasureChestSpawned>(this, update);
    App::EventManager().RegisterListenerForEvent<Events::TreasureChestOpened>(this, update);
    // Called once directly, because the player may already have a chest, and no event would tell
    // of it.
    update();
}

void IslandMapHUD::OnBackButtonClicked()
{
    const bool isOnMainCampaign = Metagame().AreWeOnTheMainCampaign();
    NotifyHudElementClicked(
        {.buttonType = isOnMainCampaign ? HUDElements::ReturnToTitle : HUDElements::ReturnFromEvent});
}

void IslandMapHUD::HideHudElements()
{
    // The sidebar leaves sideways and so keeps its own height, while the footer and the header go
    // to their vertical offsets at x = 0.
    MoveParts({0, footerOffset}, {0, headerOffset}, {sidebarOffset, sidebarStartPos.y});
}

void IslandMapHUD::ShowHudElements()
{
    MoveParts(footerStartPos, headerStartPos, sidebarStartPos);
}

void IslandMapHUD::MoveParts(Vec2 footer, Vec2 header, Vec2 sidebar) const
{
    const auto move = [this](bool hides, ObjectHandle part, Vec2 target) {
        // The flag holds for both directions: a part that does not hide was not moved, so showing
        // leaves it alone too.
        if (hides) {
            // A hide that is still running would otherwise pull against the show, or the other way
            // round.
            Tween::CancelAll(part);
            Tween::MoveAnchored(part, target, guiHideTime).SetEase(Engine::Ease::InOutQuart);
        }
    };
    move(hideFooterWhenObscured, footerAnchor, footer);
    move(hideHeaderWhenObscured, headerAnchor, header);
    move(hideSidebarWhenObscured, sidebarButtonListAnchor, sidebar);
}

void IslandMapHUD::Enable(bool isInteractable)
{
    canvasGroup->SetInteractable(isInteractable);
}

void IslandMapHUD::LeaveIsland(bool isEvent)
{
    // A PresentName() that is still waiting would later set the name back to full and fade it a
    // second time.
    StopAllRoutines();
    // Starts from the present alpha, as the name may be half faded or already gone.
    FadeName(islandNameCanvasGroup->Alpha(), 0);
    // isEvent describes the campaign being entered, so the layout to fade is the other one.
    // Between two islands of the same campaign that one is inactive, and no layout fades.
    const ObjectHandle leaving = isEvent ? islandHUD : eventIslandHUD;
    if (leaving->IsActiveSelf()) {
        Tween::Alpha(leaving, 0, guiHideTime);
    }
}

void IslandMapHUD::UpdateHUDVisualization(bool isEvent)
{
    eventIslandHUD->SetActive(isEvent);
    islandHUD->SetActive(!isEvent);
    const ObjectHandle shown = isEvent ? eventIslandHUD : islandHUD;
    const ObjectHandle hidden = isEvent ? islandHUD : eventIslandHUD;
    // At 0, this layout can fade in from nothing the next time it is shown.
    hidden->Find<Engine::CanvasGroup>()->SetAlpha(0);
    // Ends a fade-out that LeaveIsland() may have left running on this same layout.
    Tween::CancelAll(shown);
    Tween::Alpha(shown, 1, guiHideTime);
}

void IslandMapHUD::UpdateNavigationButtons()
{
    const MapUIController& screen = *MapUIController::Instance();
    // The two next buttons share one condition, so exactly one of them shows.
    nextButton->SetActive(screen.CanScrollToNextIsland());
    nextButtonLocked->SetActive(!screen.CanScrollToNextIsland());
    previousButton->SetActive(screen.CanScrollToPreviousIsland());
}

void IslandMapHUD::ShowIslandName()
{
    // An earlier PresentName() would fade the new name out too soon. This stops every routine of
    // the component, so any other routine started on it would be cut off here as well.
    StopAllRoutines();
    const CampaignDescription& chunk = *IslandLoader::Instance().CurrentCampaignDescription();
    App::Localizer().UpdateTextWithLocalizedString(*islandName, chunk.GenerateTitleStringID());
    StartRoutine(PresentName());
}

Engine::Routine IslandMapHUD::PresentName()
{
    FadeName(0, 1);
    // The fade-in takes up the first part of the wait. With a fade of 1 s and a show time of 2 s,
    // the name stands in full from second 1 to second 3 and is gone at 4.
    co_await Engine::Seconds(nameFadeTime + nameShowTime);
    FadeName(1, 0);
}

void IslandMapHUD::FadeName(float from, float to)
{
    // Two running fades would both write the alpha of the same group.
    activeTween.Cancel();
    activeTween = Tween::Value(Owner(), from, to, nameFadeTime,
                               [group = islandNameCanvasGroup](float alpha) { group->SetAlpha(alpha); });
}

} // namespace Tessarine::Map

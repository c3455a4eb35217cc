/*
 * Lists the main campaign's islands as cards and scrolls to the highlighted one. Each card reads
 * its title, stars, levels and lock from its campaign chunk and the metagame, and reads them again
 * when network data arrives. A click on an unlocked card goes to the list's static handler, which
 * switches the map to that island if needed and closes the dialogs.
 */
#include "map/hud/MiniMap.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/localization/ILocalizer.h"
#include "content/levels/CampaignDescription.h"
#include "content/levels/CampaignList.h"
#include "engine/reflect/Fields.h"
#include "engine/render/Sprite.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/ScrollView.h"
#include "map/MapController.h"
#include "map/islands/IslandTheme.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "ui/dialogs/DialogManager.h"

#include <algorithm>

namespace Tessarine::Map {
namespace {

// Puts two numbers into one localized string, as its COUNT and COUNT2, so that each language can
// order them in its own way.
void WritePair(Engine::Label& label, std::string_view stringID, int first, int second)
{
    App::Localizer().UpdateTextWithLocalizedString(
        label, stringID, {{ILocalizer::COUNT, std::to_string(first)}, {ILocalizer::COUNT2, std::to_string(second)}});
}

} // namespace

void MiniMapCard::Describe(Engine::Fields<MiniMapCard>& fields)
{
    fields.Add("titleText", &MiniMapCard::titleText);
    fields.Add("starCountText", &MiniMapCard::starCountText);
    fields.Add("levelsText", &MiniMapCard::levelsText);
    fields.Add("backgroundImage", &MiniMapCard::backgroundImage);
    fields.Add("islandIcon", &MiniMapCard::islandIcon);
    fields.Add("lockedIcon", &MiniMapCard::lockedIcon);
    fields.Add("currentIslandIcon", &MiniMapCard::currentIslandIcon);
    fields.Add("starCountObjects", &MiniMapCard::starCountObjects);
    fields.Add("completeBanner", &MiniMapCard::completeBanner);
    fields.Add("incompleteBanner", &MiniMapCard::incompleteBanner);
    fields.Add("completeIcon", &MiniMapCard::completeIcon);
    fields.Add("Icon", &MiniMapCard::Icon);
    fields.Add("evenRowColor", &MiniMapCard::evenRowColor);
    fields.Add("oddRowColor", &MiniMapCard::oddRowColor);
    fields.Add("lockableContentGroup", &MiniMapCard::lockableContentGroup);
    fields.Method("OnClick", &MiniMapCard::OnClick);
}

void MiniMapCard::Initialize(CampaignDescription* chunk, ClickHandler handler, bool evenRow)
{
    campaignDescription = chunk;
    clickHandler = std::move(handler);
    // This asks which island the map has on show, while ShowProgress marks the metagame's current
    // chunk with an icon. The two can differ, and only this one decides whether a click switches
    // islands. It is set once and not refreshed with the progress.
    current = chunk == Metagame().GetCampaignChunkForIndex(MapController::Instance()->CurrentIndex());
    UpdateIconAndColor(evenRow);
    ShowProgress();
    // Another device may have won levels.
    App::EventManager().RegisterListenerForEvent<Events::NetworkDataLoaded>(this, [this](auto&) { ShowProgress(); });
}

// Runs at the start and again for each NetworkDataLoaded event, so it sets both states of
// everything it touches rather than only turning things on. The picture and row color do not
// depend on progress and stay out of it.
void MiniMapCard::ShowProgress()
{
    const Meta::IMetagame& metagame = Metagame();
    locked = metagame.IsCampaignChunkLocked(campaignDescription);
    lockedIcon->SetActive(locked);
    starCountObjects->SetActive(!locked);
    // This group is optional. The other parts of the card are used without a check and must be set
    // in the prefab.
    if (lockableContentGroup) {
        lockableContentGroup->SetAlpha(locked ? LockedAlphaValue : UnlockedAlphaValue);
    }
    currentIslandIcon->SetActive(campaignDescription == metagame.GetCurrentCampaignChunk());
    UpdateText();
    UpdateStarCountBanner();
}

void MiniMapCard::UpdateText()
{
    const CampaignDescription& chunk = *campaignDescription;
    App::Localizer().UpdateTextWithLocalizedString(*titleText, chunk.GenerateTitleStringID());
    WritePair(*starCountText, "MiniMapStarCountDisplay", chunk.GetCurrentStarCount(), chunk.GetTotalStarCount());
    // The intro level, at index 0, does not count.
    const int start = chunk.GetStartingLevelIndex();
    // A first island that starts at 0 with 20 levels shows 1 and 19; a next one that starts at 20
    // with 20 levels shows 20 and 39. The last number is inclusive, hence the minus one.
    WritePair(*levelsText, "MiniMapLevelsCountDisplay", std::max(1, start), start + chunk.GetLevelCount() - 1);
}

void MiniMapCard::UpdateIconAndColor(bool evenRow)
{
    if (IslandTheme* theme = campaignDescription->Theme()) {
        // The callback keeps its own copy of the image handle instead of the card, and tests it
        // along with the icon, so an answer that comes late or empty leaves the picture as it is.
        theme->LoadIcon([image = islandIcon](Engine::Handle<Engine::Sprite> icon) {
            if (image && icon) {
                image->SetSprite(icon.Get());
            }
        });
    }
    backgroundImage->SetColor(evenRow ? evenRowColor : oddRowColor);
}

void MiniMapCard::UpdateStarCountBanner()
{
    // The banners and icons form opposite pairs, so exactly one of each pair is on. A chunk with
    // no stars to win counts as complete, since 0 equals 0.
    const bool complete = campaignDescription->GetCurrentStarCount() == campaignDescription->GetTotalStarCount();
    completeBanner->SetActive(complete);
    completeIcon->SetActive(complete);
    incompleteBanner->SetActive(!complete);
    Icon->SetActive(!complete);
}

void MiniMapCard::OnClick()
{
    // Uses the lock state of the last ShowProgress, so an island unlocked by network data becomes
    // clickable without rebuilding the card.
    if (!locked) {
        clickHandler(campaignDescription, current);
    }
}

void MiniMapContent::Describe(Engine::Fields<MiniMapContent>& fields)
{
    fields.Add("cardAnchor", &MiniMapContent::cardAnchor);
    fields.Add("scrollView", &MiniMapContent::scrollView);
    fields.Add("cardPrefab", &MiniMapContent::cardPrefab);
}

void MiniMapContent::Initialize(std::function<void()> onInitialized)
{
    const CampaignList& saga = *Metagame().MainCampaign();
    // Goes from the last island down to the first, because cards are added from the top and the
    // first island belongs at the bottom. The row color follows the campaign index, not the place
    // in the list, so index 0 has the even color however many islands there are.
    for (int index = saga.Count() - 1; index >= 0; --index) {
        CampaignDescription* chunk = saga.GetCampaignForIndex(index);
        const Engine::Handle<Engine::SceneObject> card = Instantiate(cardPrefab, cardAnchor);
        card->SetName("MiniMapCard_" + chunk->Name());
        card->Find<MiniMapCard>()->Initialize(chunk, OnCardClicked, index % 2 == 0);
    }
    StartRoutine(ScrollToPlayer(saga.Count()));
    if (onInitialized) {
        onInitialized();
    }
}

float MiniMapContent::ScrollPositionFor(int islandIndex, int islandCount)
{
    // The list shows about four cards, so the two at either end need no scrolling.
    if (islandIndex <= 1) {
        return 0;
    }
    if (islandIndex > islandCount - 2) {
        return 1;
    }
    // With 10 islands, index 4 gives 2.5 / 6, about 0.42, and index 5 a sixth more. With 4 islands
    // the divisor would be 0 for index 2; the lower limit of 1 makes the result 0.5.
    return (0.5f + static_cast<float>(islandIndex - 2)) / static_cast<float>(std::max(1, islandCount - 4));
}

Engine::Routine MiniMapContent::ScrollToPlayer(int islandCount)
{
    // The cards are laid out by then.
    co_await Engine::NextFrame();
    // The highlighted index is read after the wait, so a change made during that frame still
    // counts.
    scrollView->SetVerticalPosition(ScrollPositionFor(MapController::Instance()->HighlightedIndex(), islandCount));
}

void MiniMapContent::OnCardClicked(CampaignDescription* chunk, bool isOnShow)
{
    // The island on show needs no switch, but its click closes the dialogs just the same.
    if (!isOnShow) {
        MapController::Instance()->SwitchToCampaignChunk(chunk);
    }
    DialogManager::Instance()->CloseAllDialogs();
}

} // namespace Tessarine::Map

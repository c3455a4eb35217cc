/*
 * Fills the tooltip for a charm and controls when it opens and closes. The controller listens to
 * several inventories but holds one tooltip, so a new request replaces the one before. For each
 * request it makes a fresh tooltip, places it above the pressed object, lets CharmsTooltip fill in
 * the texts and remembers where the list stood. A click outside, or enough movement of that list,
 * then closes it.
 */
#include "features/charms/screens/collection/CharmsTooltip.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "audio/AudioEventList.h"
#include "audio/SoundManager.h"
#include "content/meta/AchievementDescription.h"
#include "engine/input/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/ScrollView.h"
#include "features/charms/CharmDescription.h"
#include "features/charms/screens/collection/CharmsInventory.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "ui/dialogs/LeavingPicture.h"
#include "ui/widgets/input/DetectOutsideClick.h"

namespace Tessarine {

using Kestro::Audio::AudioEventList;
using Kestro::Audio::PlaySound;

namespace {

/// A list that comes to rest beneath the tooltip may still go this far.
constexpr float RESTING_DISTANCE = 30;

} // namespace

void CharmsTooltip::Describe(Engine::Fields<CharmsTooltip>& fields)
{
    fields.Add("arrows", &CharmsTooltip::arrows);
    fields.Add("charmTextArea", &CharmsTooltip::charmTextArea);
    fields.Add("achievementCharmTextArea", &CharmsTooltip::achievementCharmTextArea);
    fields.Add("achievementCounterTextArea", &CharmsTooltip::achievementCounterTextArea);
    fields.Add("achievementIcon", &CharmsTooltip::achievementIcon);
    fields.Add("inventoryTextArea", &CharmsTooltip::inventoryTextArea);
    fields.Add("achievementTree", &CharmsTooltip::achievementTree);
    fields.Add("charmTree", &CharmsTooltip::charmTree);
}

void CharmsTooltip::ShowTooltip(const CharmDescription* charm, int rarity, int arrowIndex)
{
    // Both values are stored first because UpdateDisplay and ShowAchievement read them from the
    // members.
    charmDescription = charm;
    charmRarity = rarity;
    // Only the arrow whose place equals `arrowIndex` stays on. A number outside the list switches
    // them all off.
    for (int index = 0; const ObjectHandle& arrow : arrows) {
        arrow->SetActive(index++ == arrowIndex);
    }
    UpdateDisplay(charm->IsAchievementCharm());
}

void CharmsTooltip::UpdateDisplay(bool isAchievementCharm)
{
    const ILocalizer& localizer = App::Localizer();
    localizer.UpdateTextWithString(isAchievementCharm ? *achievementCharmTextArea : *charmTextArea,
                                   charmDescription->GetTooltipText(charmRarity));
    if (isAchievementCharm) {
        ShowAchievement();
    } else {
        // A count of 3 shows 3, a count of 0 shows 1 if the charm is unlocked, and a locked charm
        // with no count shows 0.
        const Meta::IPlayerInventory& inventory = Inventory();
        // A set's bonus charm is unlocked without being counted.
        const int quantity =
            std::max(inventory.QuantityInInventory(charmDescription), inventory.IsUnlocked(charmDescription) ? 1 : 0);
        localizer.UpdateTextWithString(*inventoryTextArea, std::to_string(quantity));
    }
    // The two trees get opposite values, so exactly one of them is switched on whatever the last
    // display was.
    achievementTree->SetActive(isAchievementCharm);
    charmTree->SetActive(!isAchievementCharm);
}

// Meant only for achievement charms, since the associated achievement is used without a test for
// null.
void CharmsTooltip::ShowAchievement()
{
    const IAchievement& achievement = *charmDescription->associatedAchievement();
    // The charm's place in its set doubles as the tier number: the third charm, at index 2, asks
    // for tier 2.
    const std::string progress = achievement.GetProgressDescriptionForTier(charmDescription->indexInSet());
    App::Localizer().UpdateTextWithString(*achievementCounterTextArea, progress);
    // The set's bonus charm belongs to no tier.
    achievementCounterTextArea->Owner().SetActive(!progress.empty());

    achievementIcon->SetActive(static_cast<bool>(achievement.IconPrefab()));
    if (achievement.IconPrefab()) {
        // Old icons are removed before the new one goes in, so showing another charm in the same
        // tooltip does not pile them up.
        for (const ObjectHandle& oldIcon : achievementIcon->Children()) {
            Destroy(oldIcon);
        }
        Instantiate(achievement.IconPrefab(), achievementIcon)->SetLocalScale({0.5f, 0.5f, 1});
    }
}

void CharmsTooltipController::Describe(Engine::Fields<CharmsTooltipController>& fields)
{
    fields.Add("inventories", &CharmsTooltipController::inventories);
    fields.Add("tooltipContainer", &CharmsTooltipController::tooltipContainer);
    fields.Add("tooltipPrefab", &CharmsTooltipController::tooltipPrefab);
    fields.Add("detectOutsideClick", &CharmsTooltipController::detectOutsideClick);
}

void CharmsTooltipController::OnCreate()
{
    for (const auto& inventory : inventories) {
        inventory->OnShowCharmTooltip.Add(this, &CharmsTooltipController::ShowTooltip);
    }
    detectOutsideClick->OnClickOutside.Add(this, &CharmsTooltipController::OnOutsideClick);
}

void CharmsTooltipController::ShowTooltip(ObjectHandle pressed, const CharmDescription* charm, int rarity,
                                          int arrowIndex)
{
    // The old tooltip must go first. Its handle is about to be overwritten, and it could no longer
    // be closed after that.
    HideTooltip();
    tooltip = Instantiate(tooltipPrefab, tooltipContainer);
    // The world position is set first so that the next line can read the matching local y. From a
    // local y of 200 and a pressed height of 80 it makes 240. The x becomes 0, so the tooltip
    // stays centred in its container and the arrow points out the charm.
    tooltip->SetPosition(pressed->Position());
    tooltip->SetLocalPosition({0, tooltip->LocalPosition().y + pressed->Size().y / 2, 0});
    // The tooltip is new each time, so the click detector has to be given the present one to tell
    // inside from outside.
    detectOutsideClick->overrideRectTransformToCheck = tooltip;
    tooltip->Find<CharmsTooltip>()->ShowTooltip(charm, rarity, arrowIndex);
    // The pressed object must lie within a scroll view, since the result is used at once. Finding
    // the list from the object lets one controller serve several inventories.
    list = pressed->FindInParents<Engine::ScrollView>()->Content();
    listPosition = list->AnchoredPosition();
    // Lifting the finger must not open the chest that it has asked about.
    Engine::Input::Instance().NoteNewMeaning();
    PlaySound(AudioEventList::PLAY_UI_BUTTON_CHARMSINVENTORY_INFOOPEN);
}

void CharmsTooltipController::OnUpdate()
{
    // The distance is measured from where the list was at opening, not from the last frame, so a
    // slow scroll adds up. A move of 29 keeps the tooltip and one of 31 closes it.
    if (tooltip && glm::distance(list->AnchoredPosition(), listPosition) > RESTING_DISTANCE) {
        HideTooltip();
    }
}

void CharmsTooltipController::HideTooltip()
{
    if (tooltip) {
        // The handle is emptied as the tooltip is sent off, so calling this again neither repeats
        // the sound nor touches the one that is leaving.
        LeaveInMotion(std::exchange(tooltip, {}));
        PlaySound(AudioEventList::PLAY_UI_BUTTON_CHARMSINVENTORY_INFOCLOSE);
    }
}

} // namespace Tessarine

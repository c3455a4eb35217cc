/*
 * Runs one row of the collection: a set's charms, the chest or ghost in its last slot, its new
 * tags and the sound of its bonus charm. SetCharmSet must come first, since the other methods read
 * the set it stores. Charms are made at the first ShowCharms and made again when an unlock or
 * loaded data changes the set. `onScreen` holds the last reported visibility, and a change in it
 * starts the hiding of new tags and switches the bonus charm's sound.
 */
#include "features/charms/screens/collection/CharmsSetWidget.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/localization/ILocalizer.h"
#include "audio/AudioRTPCList.h"
#include "content/meta/AchievementDescription.h"
#include "engine/animation/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "features/charms/CharmColor.h"
#include "features/charms/CharmDescription.h"
#include "features/charms/CharmSetDescription.h"
#include "features/charms/CharmWidget.h"
#include "features/charms/chests/CharmRewardChest.h"
#include "features/charms/screens/chests/TreasureChest.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/save/SaveTogether.h"
#include "ui/widgets/input/LongPressDetector.h"

namespace Tessarine {

using Engine::Tween;

namespace {

/// The first two of a set come from common chests, the next two from rare ones, and the fifth from epic ones.
constexpr int CHARMS_PER_RARITY = 2;
// HideNewTags uses this both for the tween and for the wait after it, so the tags are switched off
// when they have finished shrinking.
constexpr float TAG_SHRINK_SECONDS = 0.25f;
/// What the sound of a bonus charm is told at the top of the view; at the bottom, as much below 0.
constexpr float FARTHEST_FROM_CENTER = 10;

// Goes through the achievements in list order and takes the first whose tier 0 rewards include the
// charm. The result is null if there is none.
const IAchievement* AchievementThatFirstGives(const CharmDescription* charm)
{
    for (const AchievementDescription* achievement : AchievementList::Instance()->Items()) {
        if (std::ranges::count(achievement->GetRewardsForTier(0), charm) > 0) {
            return achievement;
        }
    }
    return nullptr;
}

} // namespace

void CharmsSetWidget::Describe(Engine::Fields<CharmsSetWidget>& fields)
{
    fields.Add("TitleText", &CharmsSetWidget::TitleText);
    fields.Add("RegularCharmsContainer", &CharmsSetWidget::RegularCharmsContainer);
    fields.Add("BonusCharmContainer", &CharmsSetWidget::BonusCharmContainer);
    fields.Add("NewTag", &CharmsSetWidget::NewTag);
    fields.Add("NewTagsForCharms", &CharmsSetWidget::NewTagsForCharms);
    fields.Add("CharmContainer", &CharmsSetWidget::CharmContainer);
    fields.Add("CharmPrefab", &CharmsSetWidget::CharmPrefab);
    fields.Add("ChestPrefab", &CharmsSetWidget::ChestPrefab);
    fields.Add("GhostChestPrefab", &CharmsSetWidget::GhostChestPrefab);
    fields.Add("RegularCharmSize", &CharmsSetWidget::RegularCharmSize);
    fields.Add("BonusCharmSize", &CharmsSetWidget::BonusCharmSize);
    fields.Add("AchievementCharmColor", &CharmsSetWidget::AchievementCharmColor);
    fields.Add("timeToHideNewTags", &CharmsSetWidget::timeToHideNewTags);
}

bool CharmsSetWidget::SetCharmSet(const CharmSetDescription* set)
{
    charmSet = set;
    Owner().SetName("CharmSet_" + set->Name());

    Meta::IPlayerInventory& inventory = Inventory();
    // This must be read before the unlock below, which makes the same question answer differently
    // from then on.
    const bool isNew = !inventory.IsUnlocked(set);
    NewTag->SetActive(isNew);
    if (isNew) {
        inventory.Unlock(set);
    }
    App::Localizer().UpdateTextWithLocalizedString(*TitleText, set->GenerateNameStringID());
    // The set's first charm stands for the whole set here. SetUpNewTags hands the result to all
    // its charms, so the search has to come before that call.
    if (set->setColor == AchievementCharmColor) {
        achievementForThisSet = AchievementThatFirstGives(set->charms.front());
    }
    SetUpNewTags();

    IEventManager& events = App::EventManager();
    inventory.OnInventoryItemUnlocked.Add(this, &CharmsSetWidget::OnItemUnlocked);
    events.RegisterListenerForEvent<Events::NetworkDataLoaded>(this, [this](const auto&) { Refill(); });
    // A charm is listed as new only after it is unlocked.
    events.RegisterListenerForEvent<Events::CharmAwarded>(this, [this](const auto&) { SetUpNewTags(); });
    return isNew;
}

int CharmsSetWidget::UnlockedCharmCount() const
{
    return charmSet->UnlockedCharmCount();
}

int CharmsSetWidget::CharmCount() const
{
    return static_cast<int>(charmSet->charms.size());
}

void CharmsSetWidget::OnItemUnlocked(const IUnlockableItem* item)
{
    // The inventory reports other kinds of item as well. For those the cast gives null and the row
    // stays as it is.
    const auto* charm = dynamic_cast<const CharmDescription*>(item);
    if (charm && charm->setDescription() == charmSet) {
        Refill();
    }
}

void CharmsSetWidget::Refill()
{
    // A row that has not yet been shown has no charms to replace, so only its tags are brought up
    // to date and the making is left to ShowCharms.
    if (charms.empty()) {
        SetUpNewTags();
    } else {
        InitializeCharms();
    }
    // The player is looking at what another device has brought.
    if (onScreen && HasNewTags()) {
        // Tags otherwise start to hide when the row enters or leaves the screen. A row that is
        // already on screen gets no such change, so the hiding is started here.
        StartRoutine(HideNewTags());
    }
}

void CharmsSetWidget::InitializeCharms()
{
    // A chest that the prize dialog has taken is no longer in its slot.
    for (const ObjectHandle& slot : {RegularCharmsContainer, BonusCharmContainer}) {
        // The slots are emptied by their children and not by `charms`, because a chest or ghost is
        // never put in that list.
        for (const ObjectHandle& object : slot->Children()) {
            Destroy(object);
        }
    }
    charms.clear();

    // In a set of five this is 4, which is both the place of the bonus charm and the number of
    // charms that must be unlocked before its chest appears.
    const int bonusIndex = CharmCount() - 1;
    for (int index = 0; const CharmDescription* charm : charmSet->charms) {
        const bool isLocked = !Inventory().IsUnlocked(charm);
        // Only a locked last charm fails this test. With 4 of 5 unlocked it becomes the chest, and
        // with 3 it becomes the ghost. Those branches leave `index` alone, which does no harm as
        // they come at the end of the list.
        if (index < bonusIndex || !isLocked) {
            CreateCharm(index++, isLocked);
        } else if (UnlockedCharmCount() == bonusIndex) {
            CreateBonusChest();
        } else {
            CreateGhostChest();
        }
    }
    SetUpNewTags();
}

void CharmsSetWidget::CreateCharm(int index, bool isLocked)
{
    const CharmDescription* charm = charmSet->charms.at(static_cast<size_t>(index));
    const bool isBonus = index == CharmCount() - 1;
    const Engine::Handle<CharmWidget> widget = Instantiate(CharmPrefab);
    // Chests and ghosts are not added here, so `charms` is as long as the set only when the bonus
    // charm itself is in the row. UpdateBonusCharmSound depends on that.
    charms.push_back(widget);

    Engine::SceneObject& object = widget->Owner();
    object.SetParent(isBonus ? BonusCharmContainer : RegularCharmsContainer, Engine::Keep::Local);
    object.SetSize(Engine::Vec2(isBonus ? BonusCharmSize : RegularCharmSize));
    widget->SetCharmAudioAux(Kestro::Audio::AudioCharmsAuxSends::CHARMS_AUX_INVENTORY);
    widget->SetCharm(charm);
    widget->ShowAsLocked(isLocked);
    object.Find<Ui::LongPressDetector>()->OnLongPress.Add(this, [this, charm, index](ObjectHandle pressed) {
        // The division drops the remainder: places 0 and 1 give 0, places 2 and 3 give 1, and
        // place 4 gives 2. The undivided index goes along to choose the tooltip's arrow.
        OnShowCharmTooltip(pressed, charm, index / CHARMS_PER_RARITY, index);
    });
}

// The chest's data is made on the spot, with the set's last charm already fixed as its reward.
void CharmsSetWidget::CreateBonusChest()
{
    const auto instance = std::make_shared<TreasureChestInstance>();
    instance->chestDescription = CharmChestList::Instance()->GetChestForColor(charmSet->setColor);
    instance->expireTimeInMinutes = std::numeric_limits<int>::min();
    instance->expireDate = Engine::DateTime::MinValue();
    instance->pendingReward = charmSet->charms.back()->Key();
    instance->inInventory = true;

    const Engine::Handle<TreasureChest> chest = Instantiate(ChestPrefab);
    chest->Initialize(instance, BonusCharmContainer, this);
    ShowBonusTooltipOnLongPress(chest->GetButton()->Owner());
}

void CharmsSetWidget::CreateGhostChest()
{
    ShowBonusTooltipOnLongPress(*Instantiate(GhostChestPrefab, BonusCharmContainer));
}

void CharmsSetWidget::ShowBonusTooltipOnLongPress(Engine::SceneObject& object)
{
    object.Find<Ui::LongPressDetector>()->OnLongPress.Add(this, [this](ObjectHandle) {
        // The tooltip is placed by the slot and not by the pressed object, so chest and ghost give
        // it the same position. NO_RARITY replaces the number that CreateCharm would work out.
        OnShowCharmTooltip(BonusCharmContainer, charmSet->charms.back(), NO_RARITY, CharmCount() - 1);
    });
}

// The award comes back through OnItemUnlocked, which calls Refill. The last charm is no longer
// locked by then, so InitializeCharms puts the charm itself where the chest was.
void CharmsSetWidget::BonusCharmChestOpened()
{
    // The unlock refills the row.
    Persistence::SaveTogether(
        [&] { charmSet->charms.back()->AwardThisCharm(0, Events::CharmAwarded::Type::SetCompletion); });
}

void CharmsSetWidget::ShowCharms(bool isShown)
{
    // An empty list means that nothing has been made yet. Later calls only switch the container,
    // and scrolling back does not build the charms again.
    if (isShown && charms.empty()) {
        InitializeCharms();
    }
    CharmContainer->SetActive(isShown);
}

void CharmsSetWidget::SetIsOnScreen(bool isOnScreen, float fractionFromBottom)
{
    // Both entering and leaving count as a change. The old `onScreen` is needed here and in the
    // sound update, so it is overwritten last.
    if (isOnScreen != onScreen && HasNewTags() && Owner().IsActiveInHierarchy()) {
        StartRoutine(HideNewTags());
    }
    UpdateBonusCharmSound(isOnScreen, fractionFromBottom);
    onScreen = isOnScreen;
}

void CharmsSetWidget::UpdateBonusCharmSound(bool isOnScreen, float fractionFromBottom) const
{
    // With fewer charms than the set has, the last one in the list is not the bonus charm, or the
    // list is empty.
    if (std::ssize(charms) < CharmCount()) {
        return;
    }
    CharmWidget& bonus = *charms.back();
    if (isOnScreen != onScreen) {
        bonus.SendCharmToAudioAux(isOnScreen);
    }
    // The fraction 0 gives -10, 0.5 gives 0 and 1 gives 10. A fraction of 0.375 gives -2.5, which
    // is floored to -3.
    const float distance = std::lerp(-FARTHEST_FROM_CENTER, FARTHEST_FROM_CENTER, Engine::Clamp01(fractionFromBottom));
    bonus.SetAudioParameter(Kestro::Audio::AudioRTPCList::CHARMS_INVENTORYDIALOGBOX_DISTANCETOCENTER,
                            std::floor(distance));
}

// Also ties each charm to its set, its place and its achievement, whether or not it is new. Tags
// are only switched on here; HideNewTags switches them off.
void CharmsSetWidget::SetUpNewTags()
{
    for (size_t index = 0; index < charmSet->charms.size(); ++index) {
        CharmDescription& charm = *charmSet->charms[index];
        charm.SetCharmSet(charmSet, static_cast<int>(index));
        charm.SetAchievement(achievementForThisSet);
        if (!Profile().IsCharmRecentlyUnlocked(charm.Key()) || !Inventory().IsUnlocked(&charm)) {
            continue;
        }
        if (index < NewTagsForCharms.size()) {
            NewTagsForCharms[index]->SetActive(true);
        } else {
            // There is no tag for a charm this far along, so its mark is dropped at once instead
            // of waiting for a tag to be hidden.
            Profile().RemoveRecentlyUnlockedCharm(charm.Key());
        }
    }
}

bool CharmsSetWidget::HasNewTags() const
{
    // The tag's own flag is asked for, so a tag still counts while an object above it is inactive.
    const auto isShown = [](const ObjectHandle& tag) { return tag->IsActiveSelf(); };
    return isShown(NewTag) || std::ranges::any_of(NewTagsForCharms, isShown);
}

Engine::Routine CharmsSetWidget::HideNewTags()
{
    co_await Engine::Seconds(timeToHideNewTags);
    // The row's own tag joins the copy, so all of them shrink together and the member list stays
    // as it was.
    std::vector<ObjectHandle> tags = NewTagsForCharms;
    tags.push_back(NewTag);
    for (const ObjectHandle& tag : tags) {
        Tween::Scale(tag, Engine::Vec3(0), TAG_SHRINK_SECONDS).SetEase(Engine::Ease::InBack);
    }
    co_await Engine::Seconds(TAG_SHRINK_SECONDS);
    for (const ObjectHandle& tag : tags) {
        // The tween is stopped before the scale is put back to 1. A tag left at 0 would be
        // invisible the next time it was switched on.
        Tween::CancelAll(tag);
        tag->SetActive(false);
        tag->SetLocalScale(1);
    }
    // Without this, the next SetUpNewTags would light the same tags again.
    for (const CharmDescription* charm : charmSet->charms) {
        Profile().RemoveRecentlyUnlockedCharm(charm->Key());
    }
    co_await Engine::NextFrame();
    // Told only after the tags are off, because the inventory answers by asking HasNewTags again.
    OnNewTagsHidden();
}

} // namespace Tessarine

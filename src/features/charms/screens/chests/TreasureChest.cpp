/*
 * Draws a treasure chest and takes it from its placing through the lock's countdown to its
 * opening. Initialize must come first: it stores the shared TreasureChestInstance that the later
 * steps read, then places the chest under a parent at once or starts its placing on the map.
 * Settle picks the lock, the idle animation and the timer, and leaves MonitorLock running until
 * the chest is ready. SetToOpenMode prepares the chest for the prize dialog, and from then on
 * isInOpenMode keeps taps, re-enabling and the events about the player's chest from changing it.
 * The opening and collection animations rely on that step.
 */
#include "features/charms/screens/chests/TreasureChest.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/localization/ILocalizer.h"
#include "app/localization/LocalText.h"
#include "audio/AudioRTPCList.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "features/charms/CharmDescription.h"
#include "features/charms/CharmWidget.h"
#include "features/charms/chests/CharmRewardChest.h"
#include "features/charms/screens/chests/CharmPrizeReward.h"
#include "features/charms/screens/chests/TreasureChestLock.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "shell/hud/Hud.h"
#include "store/IOffer.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {

using enum ChestAnimationStates;

namespace {

constexpr float LOCK_CHECK_SECONDS = 0.5f;
// Matches no index, so ShowOnly hides every object when given it.
constexpr int NONE = -1;

void ShowOnly(const std::vector<TreasureChest::ObjectHandle>& objects, int shownIndex)
{
    for (int index = 0; const auto& object : objects) {
        object->SetActive(index++ == shownIndex);
    }
}

// With a count of 2, the objects at 0 and 1 are shown and the rest hidden; a count of 0 hides them
// all.
void ShowFirst(const std::vector<TreasureChest::ObjectHandle>& objects, int count)
{
    for (int index = 0; const auto& object : objects) {
        object->SetActive(index++ < count);
    }
}

/// Without a picture of its own, a chest tints the one that all share.
void Dress(Engine::Image& image, const CharmRewardChest& chest, Engine::Sprite* ownPicture)
{
    // The closed picture decides for the top and the bottom as well, so the three images of a
    // chest are either all its own or all shared and tinted.
    if (chest.closedChest) {
        image.SetSprite(Engine::Handle<Engine::Sprite>(ownPicture));
    }
    image.SetColor(chest.closedChest ? Engine::Color() : chest.colorFilter);
}

} // namespace

void TreasureChest::Describe(Engine::Fields<TreasureChest>& fields)
{
    fields.Add("closedImage", &TreasureChest::closedImage);
    fields.Add("openTopImage", &TreasureChest::openTopImage);
    fields.Add("openBottomImage", &TreasureChest::openBottomImage);
    fields.Add("rarityTrimClosed", &TreasureChest::rarityTrimClosed);
    fields.Add("rarityTrimOpenTop", &TreasureChest::rarityTrimOpenTop);
    fields.Add("rarityTrimOpenBottom", &TreasureChest::rarityTrimOpenBottom);
    fields.Add("rarityEffects", &TreasureChest::rarityEffects);
    fields.Add("renderers", &TreasureChest::renderers);
    fields.Add("animator", &TreasureChest::animator);
    fields.Add("subObjectTransform", &TreasureChest::subObjectTransform);
    fields.Add("spawnScale", &TreasureChest::spawnScale);
    fields.Add("hudScale", &TreasureChest::hudScale);
    fields.Add("dialogScale", &TreasureChest::dialogScale);
    fields.Add("inventoryScale", &TreasureChest::inventoryScale);
    fields.Add("moveDelay", &TreasureChest::moveDelay);
    fields.Add("moveTime", &TreasureChest::moveTime);
    fields.Add("lockPart", &TreasureChest::lockPart);
    fields.Add("button", &TreasureChest::button);
    fields.Add("prizePosition", &TreasureChest::prizePosition);
    fields.Add("timerObject", &TreasureChest::timerObject);
    fields.Add("readyObject", &TreasureChest::readyObject);
    fields.Add("lockSprites", &TreasureChest::lockSprites);
    fields.Add("spawnSparklePrefab", &TreasureChest::spawnSparklePrefab);
    fields.Add("prizeDialogPrefab", &TreasureChest::prizeDialogPrefab);
    fields.Add("prizePrefab", &TreasureChest::prizePrefab);
    fields.Add("timerTextField", &TreasureChest::timerTextField);
    fields.Add("timeFieldsToShow", &TreasureChest::timeFieldsToShow);
    fields.Method("OnClick", &TreasureChest::OnClick);
    fields.Method("UpdateGraphics", &TreasureChest::UpdateGraphics);
}

// MakeModal can run twice on one chest, in Initialize and again in SetToOpenMode. Adding to these
// recorded orders, not to the current ones, keeps the second call from stacking on the first.
void TreasureChest::OnCreate()
{
    for (const auto& renderer : renderers) {
        ownSortingOrders.push_back(renderer->SortingOrder());
    }
}

void TreasureChest::Initialize(std::shared_ptr<TreasureChestInstance> instance, ObjectHandle parent,
                               Engine::Handle<CharmsSetWidget> setWidget)
{
    chestInstance = std::move(instance);
    charmSetWidget = setWidget;
    initialCost = chestInstance->openOffer ? chestInstance->openOffer->Cost() : 0;
    App::EventManager().RegisterListenerForEvent<Events::TreasureChestColorChanged>(this,
                                                                                    &TreasureChest::OnColorChanged);
    App::EventManager().RegisterListenerForEvent<Events::TreasureChestOpened>(this, &TreasureChest::OnOpened);

    ShowFirst(rarityEffects, chestInstance->rarity);
    // Disabled, the button leaves taps to whatever the chest lies on.
    button->SetEnabled(chestInstance->inInventory && chestInstance->HasExpired());
    if (parent) {
        // Must come before the timer and reminder updates below: it clears showTimerAbove, without
        // which both do nothing. A chest in a dialog thus leaves the reminders alone.
        MakeModal(*Engine::Canvas::Of(*Hud::Instance()->ModalDialogAnchor));
    }
    subObjectTransform->SetActive(false);
    UpdateGraphics();
    UpdateTimer();
    UpdateLocalNotifications();

    if (parent) {
        PlaceUnder(parent);
    } else {
        StartRoutine(PlaceOnMap());
    }
}

void TreasureChest::PlaceUnder(ObjectHandle parent)
{
    Owner().SetParent(parent, Engine::Keep::Local);
    Show(chestInstance->inInventory ? inventoryScale : dialogScale);
    isPlaced = true;
    Settle();
}

void TreasureChest::Show(Engine::Vec3 scale)
{
    subObjectTransform->SetLocalScale(scale);
    subObjectTransform->SetActive(true);
}

/// Hiding a chest ends its routines and resets its animators.
void TreasureChest::OnEnable()
{
    // Until the chest is placed, its placing does this work. In the prize dialog, Settle would
    // bring back the idle animation and perhaps the lock in the middle of the opening.
    if (isPlaced && !isInOpenMode) {
        UpdateGraphics();
        Settle();
    }
}

void TreasureChest::OnDisable()
{
    FinishArrival();
}

// Can be called again at any time after placing, as OnEnable does. A chest that is inactive here
// gets no MonitorLock, since the next OnEnable settles it anew.
void TreasureChest::Settle()
{
    const bool isReady = chestInstance->HasExpired();
    // A chest for sale keeps its lock even when nothing is left to wait for.
    lockPart->Owner().SetActive(!isReady || chestInstance->inStore);
    animator->Play(TreasureChestInstance::NameOf(isReady && chestInstance->inInventory ? IdleCollect : Idle));
    UpdateTimer();
    if (isReady) {
        chestInstance->EndLock();
    } else if (Owner().IsActiveInHierarchy()) {
        StartRoutine(MonitorLock());
    }
}

// Looks at the lock twice a second until the chest is ready, then ends the lock and plays the
// unlocking. It reads the offer afresh each time, because the price in keys can change while the
// chest waits.
Engine::Routine TreasureChest::MonitorLock()
{
    while (!chestInstance->HasExpired()) {
        co_await Engine::Seconds(LOCK_CHECK_SECONDS);
        // The reminders are built from the expiry date, so they are set anew when this call
        // reports true.
        if (chestInstance->KeepLockStartInPast()) {
            UpdateLocalNotifications();
        }
        const auto& offer = chestInstance->openOffer;
        // Despite its name, initialCost holds the cost last seen here, so the picture is changed
        // only when the price has moved since then.
        if (offer && offer->Cost() != initialCost) {
            initialCost = offer->Cost();
            UpdateLock();
        }
        UpdateTimer();
    }
    chestInstance->EndLock();
    if (!chestInstance->inStore) {
        lockPart->PlayUnlockAnimation();
    }
    UpdateTimer();
}

// The flag also governs UpdateTimer and UpdateLocalNotifications, which return at once while it is
// false. Showing turns on both objects; the next UpdateTimer leaves just the one that fits.
void TreasureChest::SetTimerVisible(bool isVisible)
{
    showTimerAbove = isVisible;
    timerObject->SetActive(isVisible);
    readyObject->SetActive(isVisible);
}

void TreasureChest::MakeModal(const Engine::Canvas& canvas)
{
    for (size_t index = 0; index < renderers.size(); ++index) {
        renderers[index]->SetSortingLayerName(canvas.SortingLayerName());
        // One above the canvas at the least, with the renderers' own order kept among themselves:
        // on a canvas at 100, orders 0 and 2 become 101 and 103.
        renderers[index]->SetSortingOrder(canvas.SortingOrder() + ownSortingOrders.at(index) + 1);
    }
    SetTimerVisible(false);
    ShowFirst(rarityEffects, 0);
}

void TreasureChest::UpdateGraphics()
{
    const CharmRewardChest& chest = *chestInstance->chestDescription;
    Dress(*closedImage, chest, chest.closedChest);
    Dress(*openTopImage, chest, chest.openChestTop);
    Dress(*openBottomImage, chest, chest.openChestBottom);

    // The trims are drawn for the shared picture, so a chest with a picture of its own shows none.
    const int trim = chest.closedChest ? NONE : chestInstance->rarity;
    ShowOnly(rarityTrimClosed, trim);
    ShowOnly(rarityTrimOpenTop, trim);
    ShowOnly(rarityTrimOpenBottom, trim);
    UpdateLock();
}

void TreasureChest::UpdateLock()
{
    const bool takesKeys = chestInstance->openOffer && !chestInstance->inStore;
    // The sprites for keys start at one key, so a cost of 3 takes index 2. A cost of 0 gives -1,
    // which ShowLockSprite ignores, leaving the picture as it was.
    ShowLockSprite(takesKeys ? chestInstance->openOffer->Cost() - 1 : chestInstance->rarity);
}

void TreasureChest::ShowLockSprite(int index)
{
    if (index >= 0) {
        // An index past the end takes the last sprite: with 4 sprites, index 6 becomes 3. The list
        // must hold at least one.
        lockPart->SetLockSprite(lockSprites.at(std::min(static_cast<size_t>(index), lockSprites.size() - 1)));
    }
}

std::string TreasureChest::GetTreasureChestName() const
{
    return Localized(chestInstance->chestDescription->GenerateNameStringID(),
                     {{ILocalizer::RARITY, TreasureChestInstance::RarityName(chestInstance->rarity)}});
}

void TreasureChest::PlayKeyAnimations(int keyCount)
{
    StartRoutine(PutKeysIn(keyCount));
}

// For 3 keys it shows the sprites at 2, 1 and 0, each followed by deductKeySignal and a key
// animation, then unlocks and gives the completion signal once.
Engine::Routine TreasureChest::PutKeysIn(int keyCount)
{
    if (chestInstance->HasExpired()) {
        // Without this wait a chest that is already open to the player would give its signal
        // during the call to PlayKeyAnimations, before a caller could start listening after it.
        co_await Engine::NextFrame();
        keyAnimationCompleteSignal();
        co_return;
    }
    for (; keyCount > 0; --keyCount) {
        ShowLockSprite(keyCount - 1);
        co_await Engine::NextFrame();
        deductKeySignal();
        co_await lockPart->PlayKeyAnimation();
    }
    co_await lockPart->PlayUnlockAnimation();
    keyAnimationCompleteSignal();
}

void TreasureChest::SetToOpenMode(const Engine::Canvas& canvas, const CharmDescription* prize, float moveSeconds)
{
    // Ends MonitorLock too, which could otherwise play the unlocking or change the lock while the
    // dialog opens the chest.
    StopAllRoutines();
    isInOpenMode = true;
    button->SetEnabled(false);
    MakeModal(canvas);
    // Has to be settled before the prize is granted, after which the charm would count as
    // unlocked. Both the opening and the collection follow this one answer; without a charm it is
    // false.
    useSpecialOpenAnims = prize && !Inventory().IsUnlocked(prize);

    prizeWidget = CharmWidget::CreateCharmWidget(prizePrefab, prize, prizePosition);
    prizeWidget->SetCharmAudioAux(Kestro::Audio::AudioCharmsAuxSends::CHARMS_AUX_PRIZEREWARD);
    prizeWidget->SendCharmToAudioAux(true);
    prizeWidget->Owner().SetSize(prizePosition->Size());

    lockPart->Owner().SetActive(false);
    animator->Play(TreasureChestInstance::NameOf(Idle));
    Engine::Tween::Scale(subObjectTransform, dialogScale, moveSeconds).SetEase(Engine::Ease::InOutQuad);
}

Engine::RoutineHandle TreasureChest::PlayOpenAnimation()
{
    return StartRoutine(Open());
}

Engine::Routine TreasureChest::Open()
{
    constexpr float RISE_SECONDS = 0.7f;
    co_await Play(useSpecialOpenAnims ? OpenSpecial : ChestAnimationStates::Open);
    // Runs on its own after the opening animation, so whoever awaits this routine is not held up
    // for the further 0.7 seconds.
    CallAfter(RISE_SECONDS, [this] { prizeWidget->Greet(); });
}

Engine::RoutineHandle TreasureChest::PlayCollectionAnimation()
{
    return StartRoutine(Play(useSpecialOpenAnims ? CollectSpecial : TreasureCollection));
}

Engine::Routine TreasureChest::Play(ChestAnimationStates state)
{
    animator->Play(TreasureChestInstance::NameOf(state));
    co_await WaitForCurrentAnimation(animator);
}

void TreasureChest::OnClick()
{
    // The open mode is checked because the dialog takes over this very chest, and a second tap
    // must not show another dialog for it.
    if (chestInstance->inInventory && chestInstance->HasExpired() && !isInOpenMode) {
        DialogManager::Instance()
            ->ShowDialog<CharmPrizeReward>(prizeDialogPrefab)
            ->Load(charmSetWidget, chestInstance->pendingReward, this);
    }
}

/// A bonus chest, a chest for sale and one in the prize dialog are not touched by what becomes of the player's own.
bool TreasureChest::FollowsPlayersChest() const
{
    return !isInOpenMode && !chestInstance->inInventory && !chestInstance->inStore;
}

void TreasureChest::OnOpened(const Events::TreasureChestOpened&)
{
    if (!FollowsPlayersChest()) {
        return;
    }
    CancelLocalNotifications();
    // Routines run only on an active chest, so a hidden one skips its farewell and is destroyed at
    // once. The reminders are cancelled in either case.
    if (IsActiveAndEnabled()) {
        StopAllRoutines();
        StartRoutine(Disappear());
    } else {
        Destroy(Owner());
    }
}

Engine::Routine TreasureChest::Disappear()
{
    SetTimerVisible(false);
    co_await Play(ChestAnimationStates::Disappear);
    Destroy(Owner());
}

void TreasureChest::OnColorChanged(const Events::TreasureChestColorChanged& event)
{
    if (!FollowsPlayersChest()) {
        return;
    }
    // The images are not redrawn at this point but when UpdateGraphics next runs; for a placed
    // chest that was hidden, OnEnable sees to that. The reminders name the chest, so they need the
    // new description at once.
    chestInstance->chestDescription = event.newChest;
    UpdateLocalNotifications();
    if (IsActiveAndEnabled()) {
        StartRoutine(Reroll());
    }
}

Engine::Routine TreasureChest::Reroll()
{
    co_await Play(ChestAnimationStates::Reroll);
    App::EventManager().SendEvent<Events::TreasureChestSpinStopped>();
}

} // namespace Tessarine

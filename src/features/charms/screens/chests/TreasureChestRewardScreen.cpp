/*
 * Runs the screen on which a chest is opened or spun for another colour. `Initialize` takes the
 * chest and either resumes an unrevealed prize or starts `CountDown`, which keeps time, price and
 * buttons current. A paid opening goes from `OnOpenClick` through the drawing of the prize and the
 * key animation to the prize dialog, which grants the prize on its reveal. A spin changes the
 * colour at once but keeps the title neutral until the stop event arrives. The flags `opening` and
 * `spinning` shut out further clicks meanwhile.
 */
#include "features/charms/screens/chests/TreasureChestRewardScreen.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/localization/ILocalizer.h"
#include "content/items/InventoryItem.h"
#include "content/meta/MetagameDescription.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "features/charms/chests/CharmRewardChest.h"
#include "features/charms/chests/CharmRewardChestControlData.h"
#include "features/charms/chests/SpawnedTreasureChestTrackedData.h"
#include "features/charms/screens/chests/CharmPrizeReward.h"
#include "features/charms/screens/chests/TreasureChest.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "features/crafting/CraftingEvents.h"
#include "features/crafting/Recipes.h"
#include "features/rewards/screens/hub/LiveHub.h"
#include "map/hud/MapHUDButtonParementers.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/save/SaveTogether.h"
#include "shell/hud/Hud.h"
#include "store/purchase/MTXDecider.h"
#include "ui/BackButton.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {

using Screen = TreasureChestRewardScreen;

namespace {

constexpr float COUNTDOWN_SECONDS = 0.5f;

const CharmRewardChestControlData& Rules()
{
    return *Metagame().Description().charmChestControlData;
}

/// The payment and what `onAccepted` records reach the disk together.
void BuyAndSave(IOffer* offer, const Meta::OnOfferDelegate& onAccepted)
{
    Persistence::SaveTogether([&] { Profile().PurchaseOffer(offer, onAccepted); });
}

} // namespace

void Screen::Describe(Engine::Fields<Screen>& fields)
{
    fields.Add("graphicParent", &Screen::graphicParent);
    fields.Add("openButtonState", &Screen::openButtonState);
    fields.Add("unlockButtonState", &Screen::unlockButtonState);
    fields.Add("createButtonState", &Screen::createButtonState);
    fields.Add("openButton", &Screen::openButton);
    fields.Add("spinButton", &Screen::spinButton);
    fields.Add("rarityText", &Screen::rarityText);
    fields.Add("titleText", &Screen::titleText);
    fields.Add("expireText", &Screen::expireText);
    fields.Add("expireDescriptionText", &Screen::expireDescriptionText);
    fields.Add("readyDescriptionText", &Screen::readyDescriptionText);
    fields.Add("keyInventoryText", &Screen::keyInventoryText);
    fields.Add("keyInventoryTextRed", &Screen::keyInventoryTextRed);
    fields.Add("keyCostText", &Screen::keyCostText);
    fields.Add("spinCostText", &Screen::spinCostText);
    fields.Add("timeFieldsToShow", &Screen::timeFieldsToShow);
    fields.Add("disableSpinsWhenExpired", &Screen::disableSpinsWhenExpired);
    fields.Add("rewardMomentPrefab", &Screen::rewardMomentPrefab);
    fields.Add("treasureChestPrefab", &Screen::treasureChestPrefab);
    fields.Add("LButton", &Screen::LButton);
    fields.Add("RButton", &Screen::RButton);
    fields.Add("CreateSprite", &Screen::CreateSprite);
    fields.Add("CreateSpriteColor", &Screen::CreateSpriteColor);
    fields.Add("UnlockSprite", &Screen::UnlockSprite);
    fields.Add("UnlockSpriteColor", &Screen::UnlockSpriteColor);
    fields.Method("OnOpenClick", &Screen::OnOpenClick);
    fields.Method("OnSpinClick", &Screen::OnSpinClick);
    fields.Method("ShowTitleText", &Screen::ShowTitleText);
}

void Screen::OnCreate()
{
    // These can fire before `Initialize` has supplied a chest, which is why the handlers test
    // `chestInstance` or a flag first.
    IEventManager& events = App::EventManager();
    Inventory().OnInventoryChanged.Add(this, &Screen::OnInventoryChanged);
    events.RegisterListenerForEvent<Events::NetworkDataLoaded>(this, &Screen::HandleNetworkDataLoadEvent);
    events.RegisterListenerForEvent<Events::TreasureChestSpinStopped>(this, &Screen::HandleTreasureChestSpinStopped);
}

void Screen::Initialize(std::shared_ptr<TreasureChestInstance> instance)
{
    // A countdown left from an earlier chest would go on beside the new one, and a hold from its
    // opening would outlive it.
    StopAllRoutines();
    HoldPlayer(false);
    chestInstance = std::move(instance);
    opening = false;
    spinning = false;
    CreateChest();

    UpdateTitleText();
    App::Localizer().UpdateTextWithLocalizedString(*spinCostText, "TreasureChestSpinCost",
                                                   {{ILocalizer::COST, chestInstance->respinOffer->CostString()}});
    // The tutorial's chest holds the same charm in every colour.
    spinButton->Owner().SetActive(!chestInstance->fueChest);
    rarityText->SetText(TreasureChestInstance::RarityName(chestInstance->rarity));
    ShowRarity(chestInstance->rarity > 0);
    UpdateKeyCount();

    pendingLoot = ChestPrize::Resume(*chestInstance);
    if (pendingLoot.charm) {
        // No countdown runs on this path, so a single call sets the time labels and the buttons.
        UpdateTime();
        opening = true;
        ShowPrizeRewardDialog();
    } else {
        StartRoutine(CountDown());
    }
}

void Screen::CreateChest()
{
    for (const ObjectHandle& oldChest : graphicParent->Children()) {
        Destroy(oldChest);
    }
    treasureChest = Instantiate(treasureChestPrefab);
    treasureChest->Initialize(chestInstance, graphicParent);
    // One signal lowers the shown count key by key, the other opens the prize dialog once the keys
    // are in.
    treasureChest->deductKeySignal.Add(this, &Screen::DeductOneKey);
    treasureChest->keyAnimationCompleteSignal.Add(this, &Screen::KeyAnimationComplete);
}

bool Screen::CanOpen() const
{
    return Profile().CanPurchaseOffer(chestInstance->openOffer.get());
}

void Screen::ShowTitleText(bool isShown)
{
    titleText->Owner().SetActive(isShown);
}

void Screen::ShowRarity(bool isShown)
{
    ShowOrHideInMotion(rarityText, isShown);
}

void Screen::UpdateTitleText()
{
    // Callers change `spinning` and the description first, as both decide the text. During a spin
    // the title does not give away the colour already chosen.
    const std::string id = spinning ? "SpinningTitle" : chestInstance->chestDescription->GenerateSimpleNameStringID();
    App::Localizer().UpdateTextWithLocalizedString(*titleText, id);
}

void Screen::UpdateKeyCount(std::optional<int> overrideCount)
{
    const IOffer& offer = *chestInstance->openOffer;
    const int quantity = Inventory().QuantityInInventory(offer.Currency());
    displayedKeyCount = overrideCount.value_or(quantity);
    keyInventoryText->SetText(std::to_string(displayedKeyCount));
    keyInventoryTextRed->SetText(std::to_string(displayedKeyCount));

    // With 2 keys and a price of 3 the red label shows. An override stays in the normal colour:
    // after paying 3 of 4 keys only 1 is left in the inventory, which would otherwise look like a
    // shortage during the animation.
    const bool isShort = !overrideCount && quantity < offer.Cost();
    keyInventoryText->Owner().SetActive(!isShort);
    keyInventoryTextRed->Owner().SetActive(isShort);
}

void Screen::OnInventoryChanged(const IInventoryItem* item, int)
{
    if (chestInstance && item == chestInstance->openOffer->Currency()) {
        RefreshKeys();
    }
}

/// While the keys go into the lock, it is the lock that counts them down.
void Screen::RefreshKeys()
{
    // With 5 keys and a price of 3, the lock takes the label from 5 through 4 and 3 to 2. A
    // refresh right after the payment would put 2 there, and the lock would carry on down to -1.
    if (chestInstance && !opening) {
        UpdateKeyCount();
    }
}

Engine::Routine Screen::CountDown()
{
    while (!opening) {
        // Read before the refresh, so the loop ends only after a pass that began with the time
        // already up. Read afterwards, it could stop the loop just as the time ran out, with the
        // locked state still on display.
        const bool hadExpired = chestInstance->HasExpired();
        UpdateTime();
        // The price falls with the time.
        UpdateKeyCount();
        if (hadExpired) {
            break;
        }
        co_await Engine::Seconds(COUNTDOWN_SECONDS);
    }
}

void Screen::UpdateTime()
{
    const Engine::TimeSpan timeLeft = chestInstance->GetTimeToExpire();
    const bool isLocked = timeLeft > Engine::TimeSpan::Zero();
    expireText->Owner().SetActive(isLocked);
    expireDescriptionText->Owner().SetActive(isLocked);
    readyDescriptionText->Owner().SetActive(!isLocked);
    spinButton->SetInteractable(isLocked || !disableSpinsWhenExpired);
    if (isLocked) {
        expireText->SetText(App::Localizer().GetTimeString(timeLeft, timeFieldsToShow));
    }
    // The empty text tells `UpdateButtons` that the time is up; it is not a price to display.
    UpdateButtons(isLocked ? chestInstance->openOffer->CostString() : "");
}

void Screen::UpdateButtons(const std::string& costText)
{
    // A payable offer with the text "3" gets the unlock face, a payable one with empty text the
    // open face, and one that cannot be paid the create face, whatever the text.
    const bool canOpen = CanOpen();
    if (canOpen) {
        keyCostText->SetText(costText);
        DisplayButtonState(costText.empty() ? openButtonState : unlockButtonState);
    } else {
        DisplayButtonState(createButtonState);
    }
    for (const auto& half : {LButton, RButton}) {
        half->SetSprite(Engine::Handle<Engine::Sprite>(canOpen ? UnlockSprite : CreateSprite));
        half->SetColor(canOpen ? UnlockSpriteColor : CreateSpriteColor);
    }
    // Chests come two levels before crafting does.
    const bool canCraft = Inventory().IsUnlocked(ConstellationUnlockables::CraftingUnlock());
    // Without enough keys the button still works once crafting is unlocked, as `OnOpenClick` then
    // leads to the recipe.
    openButton->SetInteractable(canOpen || canCraft);
}

void Screen::DisplayButtonState(ObjectHandle state)
{
    for (const ObjectHandle& each : {openButtonState, unlockButtonState, createButtonState}) {
        each->SetActive(each == state);
    }
}

void Screen::OnOpenClick()
{
    if (!chestInstance || IsBusy()) {
        return;
    }
    if (!CanOpen()) {
        GoToKeyRecipe();
        return;
    }
    // Set before the payment, because taking the keys can raise `OnInventoryChanged`, and
    // `RefreshKeys` must by then leave the count to the lock. It also ends `CountDown` at its next
    // check.
    opening = true;
    HoldPlayer(true);
    BuyAndSave(chestInstance->openOffer.get(), [this](IOffer* offer) { OnOpenOfferAccepted(offer); });
}

void Screen::GoToKeyRecipe()
{
    OnDone();
    App::EventManager().SendEvent(Events::CraftingDeeplink{
        .recipeDescription = Recipes::TreasureChestKey(),
        .fromMap = true,
        .mapSource = static_cast<int>(Map::HUDElements::Charms),
    });
}

void Screen::OnOpenOfferAccepted(IOffer* offer)
{
    // The prize is settled here, before the animation, and waits in `pendingLoot` until
    // `KeyAnimationComplete` shows the dialog.
    pendingLoot = ChestPrize::Draw(*chestInstance);
    treasureChest->PlayKeyAnimations(offer->Cost());
}

// Reached from the end of the key animation or straight from `Initialize`, so `pendingLoot` and
// `treasureChest` must both be set by then. The reveal handlers are attached before `Load`, so
// that they are in place for any reveal it leads to.
void Screen::ShowPrizeRewardDialog()
{
    const auto dialog = DialogManager::Instance()->ShowDialog<CharmPrizeReward>(rewardMomentPrefab);
    // What the dialog shows is granted, even if this screen has gone by then.
    dialog->OnPrizeRevealed.Add(dialog.Get(), [prize = pendingLoot, chest = chestInstance] { prize.Claim(*chest); });
    dialog->OnPrizeRevealed.Add(this, &Screen::OnDone);
    dialog->Load(pendingLoot.charm, treasureChest);
    // From here on the dialog covers the screen, and the back key opens the chest.
    HoldPlayer(false);
}

void Screen::OnSpinClick()
{
    // The reroll in `OnSpinOfferAccepted` repeats until the colour differs, so with a single
    // possible chest it would never end. That case is turned away here, before any coins are
    // spent.
    const bool hasOtherColors = Rules().potentialChests.size() > 1;
    if (!chestInstance || IsBusy() || !hasOtherColors) {
        return;
    }
    if (Profile().CanPurchaseOffer(chestInstance->respinOffer)) {
        BuyAndSave(chestInstance->respinOffer, [this](IOffer* offer) { OnSpinOfferAccepted(offer); });
    } else {
        Hud::Instance()->ShowCoinStore("Treasure Chest Respin", true);
    }
}

void Screen::OnSpinOfferAccepted(IOffer* offer)
{
    App::EventManager().SendEvent(Events::VirtualCurrencySpent{offer, "CharmsChestSpin"});
    spinning = true;
    CharmRewardChest* newChest = chestInstance->chestDescription;
    // Repeats are thrown away, so a paid spin changes the colour: from blue, the rolls blue, blue,
    // red end at red.
    while (newChest == chestInstance->chestDescription) {
        newChest = Rules().RollForColor();
    }
    ShowRarity(false);
    // The record and the shared instance both change before the event goes out, so its listeners
    // find them on the same chest. The spawner gives up an instance that does not match the
    // record.
    SpawnedTreasureChestTrackedData::Instance().UpdateChest(*newChest);
    chestInstance->chestDescription = newChest;
    UpdateTitleText();
    App::EventManager().SendEvent(Events::TreasureChestColorChanged{newChest});
}

void Screen::HandleTreasureChestSpinStopped(const Events::TreasureChestSpinStopped&)
{
    // A stop that arrives while this screen has no spin under way is ignored, which also covers a
    // screen without a chest.
    if (std::exchange(spinning, false)) {
        UpdateTitleText();
        ShowRarity(chestInstance->rarity > 0);
    }
}

void TreasureChestRewardPanel::Describe(Engine::Fields<TreasureChestRewardPanel>& fields)
{
    fields.Base<Screen>();
    fields.Add("rarityContainer", &TreasureChestRewardPanel::rarityContainer);
    fields.Method("OnStoreClick", &TreasureChestRewardPanel::OnStoreClick);
}

void TreasureChestRewardPanel::HoldPlayer(bool isHeld)
{
    // Only a real change passes, so pausing and resuming the back key come in pairs, although
    // `Initialize` and `OnDisable` release without asking whether anything is held.
    if (std::exchange(isHoldingPlayer, isHeld) == isHeld) {
        return;
    }
    Meta::BackButtonMonitor::Pause(isHeld);
    if (const auto hub = LiveHub::Instance()) {
        hub->SetScrollActive(!isHeld);
    }
}

void TreasureChestRewardPanel::ShowRarity(bool isShown)
{
    ShowOrHideInMotion(rarityContainer, isShown);
    Screen::ShowRarity(isShown);
}

void TreasureChestRewardPanel::OnStoreClick()
{
    if (!IsBusy()) {
        Hud::Instance()->ShowChestStore("TreasureChestRewardPanel");
    }
}

void TreasureChestRewardDialog::Describe(Engine::Fields<TreasureChestRewardDialog>& fields)
{
    fields.Base<Screen>();
    fields.Method("OnCloseClick", &TreasureChestRewardDialog::OnCloseClick);
}

void TreasureChestRewardDialog::OnCloseClick()
{
    // Leaving by hand is refused during an opening or a spin. After the reveal `OnDone` leaves
    // without this check, since `opening` is still set then.
    if (!IsBusy()) {
        LeaveInMotion(Owner());
    }
}

} // namespace Tessarine

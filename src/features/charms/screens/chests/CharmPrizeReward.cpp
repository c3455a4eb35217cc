/*
 * Runs the screen on which a chest is opened and its charm revealed. The Load overloads end in one
 * that fills in the texts, hides them and brings the chest to its anchor. From then on the stage
 * goes from Waiting through Opening and Revealed to Closing, and each handler acts in one stage
 * only. Two routines wait for the chest's animations: one then reveals the prize, the other
 * removes the screen.
 */
#include "features/charms/screens/chests/CharmPrizeReward.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "audio/AudioEventList.h"
#include "audio/SoundManager.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "features/charms/CharmList.h"
#include "features/charms/CharmWidget.h"
#include "features/charms/screens/chests/TreasureChest.h"
#include "features/charms/screens/collection/CharmsSetWidget.h"
#include "features/rewards/loot/SurpriseLootDescription.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "shell/loading/AssetErrorDialog.h"
#include "tutorial/FUEHelper.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"
#include "ui/widgets/RewardMoment.h"
#include "ui/widgets/motion/FadeCanvasGroup.h"

namespace Tessarine {

using Engine::Tween;
using Kestro::Audio::AudioEventList;
using Kestro::Audio::PlaySound;

void CharmPrizeReward::Describe(Engine::Fields<CharmPrizeReward>& fields)
{
    fields.Add("descriptionText", &CharmPrizeReward::descriptionText);
    fields.Add("charmNameText", &CharmPrizeReward::charmNameText);
    fields.Add("tapToOpenText", &CharmPrizeReward::tapToOpenText);
    fields.Add("treasureChestAnchor", &CharmPrizeReward::treasureChestAnchor);
    fields.Add("closeButtonGO", &CharmPrizeReward::closeButtonGO);
    fields.Add("specialCharmEffects", &CharmPrizeReward::specialCharmEffects);
    fields.Add("regularCharmEffects", &CharmPrizeReward::regularCharmEffects);
    fields.Add("treasureChestObjectScale", &CharmPrizeReward::treasureChestObjectScale);
    fields.Add("explosionEffect", &CharmPrizeReward::explosionEffect);
    fields.Add("canvas", &CharmPrizeReward::canvas);
    fields.Add("moveTime", &CharmPrizeReward::moveTime);
    fields.Add("errorDialogPrefab", &CharmPrizeReward::errorDialogPrefab);
    fields.Add("rewardMoment", &CharmPrizeReward::rewardMoment);
    fields.Add("fadeForegroundCanvas", &CharmPrizeReward::fadeForegroundCanvas);
    fields.Method("OnChestClicked", &CharmPrizeReward::OnChestClicked);
    fields.Method("OnCloseButtonClicked", &CharmPrizeReward::OnCloseButtonClicked);
    fields.Method("OnBackButtonPress", &CharmPrizeReward::OnBackButtonPress);
}

void CharmPrizeReward::Load(const SurpriseLootDescription& loot, ChestHandle chest)
{
    // Loot that is not a charm gives null here, which leads to an empty name and the regular
    // effects.
    Load(dynamic_cast<const CharmDescription*>(loot.LootItem), chest);
}

void CharmPrizeReward::Load(Engine::Handle<CharmsSetWidget> setWidget, const std::string& charmKey, ChestHandle chest)
{
    // Only this overload sets the widget, which OnChestOpened later tells that the chest is open.
    charmSetWidget = setWidget;
    Load(CharmList::GetCharmDescription(charmKey), chest);
}

void CharmPrizeReward::Load(const CharmDescription* charm, ChestHandle chest)
{
    charmPrize = charm;
    // Asked now and kept, so that the effects at the reveal go by what the player had when the
    // screen was loaded, even if the charm is granted in between.
    isNewCharm = charm && !Inventory().IsUnlocked(charm);
    UpdateChest(chest);

    App::Localizer().UpdateTextWithLocalizedString(*descriptionText, "CharmPrizeRewardTitle");
    App::Localizer().UpdateTextWithString(*charmNameText, charm ? charm->DisplayName() : "");
    PlaySound(AudioEventList::PLAY_CHARMS_PRIZEREWARD_SCREENOPEN);
    // The texts and the close button stay hidden until OnChestOpened, so that the prize is not
    // given away early.
    descriptionText->Owner().SetActive(false);
    charmNameText->Owner().SetActive(false);
    closeButtonGO->SetActive(false);
    if (rewardMoment) {
        rewardMoment->LoadRewardMoment();
    }
}

void CharmPrizeReward::UpdateChest(ChestHandle chest)
{
    treasureChest = chest;
    // The chest keeps its place on the screen when its parent changes, so the tweens below can
    // move it smoothly from there to the anchor's origin.
    chest->Owner().SetParent(treasureChestAnchor, Engine::Keep::World);
    chest->SetToOpenMode(*canvas, charmPrize, moveTime);
    Tween::MoveLocal(chest->Owner(), {}, moveTime).SetEase(Engine::Ease::InOutQuad);
    Tween::Scale(chest->Owner(), treasureChestObjectScale, moveTime).SetEase(Engine::Ease::InOutQuad);
    tapToOpenText->Owner().SetActive(true);
}

/// The key cannot skip the prize: it takes the next step.
void CharmPrizeReward::OnBackButtonPress()
{
    // At most one of the two calls acts on a press. In Waiting the first starts the opening, and
    // the second finds the stage at Opening and does nothing. In Revealed the first does nothing
    // and the second closes. While an animation runs, neither acts.
    OnChestClicked();
    OnCloseButtonClicked();
}

void CharmPrizeReward::OnChestClicked()
{
    // A second tap must not start the opening again.
    if (stage != Stage::Waiting) {
        return;
    }
    // Set before the routine starts, since that routine ends by moving the stage on to Revealed.
    stage = Stage::Opening;
    HideInMotion(tapToOpenText->Owner());
    treasureChestAnchor->Find<Engine::Button>()->SetInteractable(false);
    StartRoutine(OpenChest());
    PlaySound(AudioEventList::PLAY_CHARMS_PRIZEREWARD_CHESTCLICKED);
    if (rewardMoment) {
        rewardMoment->PlayOpenAnim();
    }
}

Engine::Routine CharmPrizeReward::OpenChest()
{
    // The reveal waits for the whole animation, and until then the close handler ignores presses.
    co_await treasureChest->PlayOpenAnimation();
    OnChestOpened();
}

void CharmPrizeReward::OnChestOpened()
{
    // From here on the close button and the back key can end the screen.
    stage = Stage::Revealed;
    Instantiate(explosionEffect, Owner());
    PlaySound(AudioEventList::PLAY_CHARMS_PRIZEREWARD_CHESTOPENED);
    descriptionText->Owner().SetActive(true);
    charmNameText->Owner().SetActive(true);
    closeButtonGO->SetActive(true);
    // Exactly one of the two effects is on: the special one for a charm that was not unlocked at
    // loading, the regular one for a duplicate or for no charm.
    specialCharmEffects->SetActive(isNewCharm);
    regularCharmEffects->SetActive(!isNewCharm);

    OnPrizeRevealed();
    // Empty unless the chest was loaded for a set.
    if (charmSetWidget) {
        charmSetWidget->BonusCharmChestOpened();
    }
    CheckDownloads();
}

void CharmPrizeReward::CheckDownloads() const
{
    // The error is held back during a tutorial, and comes after the reveal, so it does not stop
    // the prize from being shown.
    if (CharmWidget::GetAllCharmsDownloadFailure() && !FUEHelper::IsTutorialShowing()) {
        const auto dialog = DialogManager::Instance()->ShowDialog<AssetErrorDialog>(errorDialogPrefab);
        // Put under this screen's canvas, so the dialog belongs to the screen and goes with it.
        dialog->Owner().SetParent(canvas->Owner(), Engine::Keep::World);
        dialog->SetAsPreloadDialog(false);
    }
}

void CharmPrizeReward::OnCloseButtonClicked()
{
    if (stage == Stage::Revealed) {
        // Leaving Revealed at once keeps a second press from starting another routine that would
        // collect and destroy again.
        stage = Stage::Closing;
        StartRoutine(CollectAndLeave());
        PlaySound(AudioEventList::PLAY_CHARMS_PRIZEREWARD_SCREENCLOSE);
    }
}

Engine::Routine CharmPrizeReward::CollectAndLeave()
{
    // The fades are started without waiting, so they run alongside the collection animation.
    if (rewardMoment) {
        rewardMoment->FadeOut();
        rewardMoment->StopParticles();
    }
    if (fadeForegroundCanvas) {
        fadeForegroundCanvas->FadeOut();
    }
    co_await treasureChest->PlayCollectionAnimation();
    // Comes only after the animation, because the chest hangs under this screen and would vanish
    // with it.
    Destroy(Owner());
}

} // namespace Tessarine

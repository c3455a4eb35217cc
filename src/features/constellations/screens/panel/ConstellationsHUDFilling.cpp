// How the panel plays pending stars into the sky, and celebrates the rings and constellations that they complete.

#include "features/constellations/screens/panel/ConstellationsHUD.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/localization/LocalText.h"
#include "content/maps/InventoryItems.h"
#include "engine/core/WhileAlive.h"
#include "features/constellations/ConstellationEvents.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "features/constellations/ConstellationsController.h"
#include "features/constellations/screens/dialogs/ConstellationCompleteDialog.h"
#include "features/constellations/screens/dialogs/ConstellationNotices.h"
#include "features/constellations/screens/dialogs/SubConstellationCompleteDialog.h"
#include "features/constellations/screens/panel/ConstellationsHeader.h"
#include "features/constellations/screens/picture/ConstellationController.h"
#include "profile/IPlayerInventory.h"
#include "profile/LocalRecords.h"
#include "tutorial/DialogSequence.h"
#include "tutorial/FUEHelper.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {
namespace {

const ConstellationState& CurrentState()
{
    return LocalConstellations().state().GetCurrentConstellationState();
}

// Null gives false, so a caller may use the pointer once this is true.
bool IsUntold(const DialogSequence* tutorial)
{
    return tutorial && !tutorial->IsComplete();
}

// Ring 0 has no entry, so the list is shifted by one: with three tutorials, ring 1 gives the first
// and ring 3 the third, while rings 0 and 4 give null, which PlayTutorial accepts.
DialogSequence* TutorialOnReaching(const ConstellationDescription& description, int ring)
{
    const auto& tutorials = description.SubConstellationUnlockFUEs;
    return ring >= 1 && ring <= std::ssize(tutorials) ? tutorials[static_cast<std::size_t>(ring - 1)] : nullptr;
}

/// The first key comes long before the first chest.
bool HoldsKeyForLater(const RewardPack& pack)
{
    // Counts matching entries in the pack, not the number of keys in them.
    return !Inventory().IsUnlocked(ConstellationUnlockables::CharmsFeatureUnlock()) &&
           std::ranges::count(pack.ItemCounts, InventoryItems::Key(), &ItemCount::item) > 0;
}

} // namespace

// One turn of a loop: the picture plays the pending stars, and OnFillComplete comes back here
// until none are pending or a ring is full. While another constellation is on screen the panel
// only goes idle, since stars go into the current one.
void ConstellationsHUD::ShowStarsFilling()
{
    if (StateIs(State::Closing) || !picture) {
        return;
    }
    const ConstellationsController& sky = LocalConstellations();
    if (sky.areConstellationsComplete() || sky.pendingStarCount() < 1 || !IsShowingCurrent()) {
        GoIdle();
        return;
    }
    SetState(State::StarsFilling);
    picture->ShowNewStarsPopulating(CurrentRingIndex(), sky.pendingStarCount(),
                                    Engine::WhileAlive(this, &ConstellationsHUD::OnFillComplete));
}

// IdleZoomedIn is left for a constellation of several rings that is not complete and cannot be
// zoomed into now. If another tutorial is showing, the departure tutorial waits for a later rest.
void ConstellationsHUD::GoIdle()
{
    const bool showsWhole = HasSingleRing() || CanZoomIn() || ShowingState().isComplete();
    SetState(showsWhole ? State::IdleZoomedOut : State::IdleZoomedIn);
    if (IsUntold(departureFUE) && !FUEHelper::IsTutorialShowing()) {
        departureFUE->Begin("Constellations");
    }
}

void ConstellationsHUD::CommitStarFill()
{
    LocalConstellations().Commit();
}

void ConstellationsHUD::OnFillComplete()
{
    LocalConstellations().AdvanceStars();
    if (CurrentState().GetCurrentSubConstellationState().isComplete()) {
        // The full ring stays uncommitted for now. The flag blocks input and makes Hide or
        // OnDestroy roll the ring back, until AdvancePayAndCommit has run.
        isRewardOwed = true;
        picture->ShowCompleteSubConstellation(Engine::WhileAlive(this, &ConstellationsHUD::ShowSubConstellationDialog));
        ZoomOut(false);
    } else {
        CommitStarFill();
        ShowStarsFilling();
    }
}

ConstellationsHUD::ObjectHandle ConstellationsHUD::OpenBanner(ObjectHandle prefab) const
{
    return DialogManager::Instance()->ShowNonModalDialog(prefab, BannerAnchor);
}

// The location is taken by value because the routine outlives the call that starts it. IsUntold is
// asked after the wait, so a tutorial completed in the meantime is not begun again.
Engine::Routine ConstellationsHUD::PlayTutorial(DialogSequence* tutorial, std::string location,
                                                void (ConstellationsHUD::*next)())
{
    // An egg may have left a remark, whose shade would lie over the stars.
    co_await Engine::Until([] { return !FUEHelper::IsTutorialShowing(); });
    if (IsUntold(tutorial)) {
        tutorial->Begin(location);
        co_await Engine::Until([&] { return !tutorial->IsRunning(); });
    }
    (this->*next)();
}

void ConstellationsHUD::ShowSubConstellationDialog()
{
    // When the whole constellation is full, its own dialog follows, so the one for the ring is
    // skipped.
    if (CurrentState().isComplete()) {
        OnSubConstellationClosed();
        return;
    }
    const auto dialog = OpenBanner(SubConstellationCompleteDialogPrefab)->Find<Ui::SubConstellationCompleteDialog>();
    const ConstellationDescription& description = GetCurrentConstellationDescription();
    // The ring index has not advanced yet, so it still names the ring that was just filled.
    const RewardPack& pack = description.SubConstellationRewards.at(static_cast<std::size_t>(CurrentRingIndex()));
    dialog->Initialize(
        description, CurrentRingIndex(), Localized("SubConstellationCompleteTitle"),
        Localized(HoldsKeyForLater(pack) ? "SubConstellationCompleteBodyWithKey" : "SubConstellationCompleteBody"));
    dialog->OnDismiss.Add(this, &ConstellationsHUD::OnSubConstellationClosed);
}

void ConstellationsHUD::OnSubConstellationClosed()
{
    // From here CurrentRingIndex stands for the ring being reached, as TutorialOnReaching expects.
    // The advance itself is still uncommitted.
    LocalConstellations().state().AdvanceSubConstellation();
    if (CurrentState().isComplete()) {
        CelebrateConstellation();
        return;
    }
    StartRoutine(PlayTutorial(TutorialOnReaching(GetCurrentConstellationDescription(), CurrentRingIndex()),
                              "SubConstellationUnlock", &ConstellationsHUD::CompleteSubConstellation));
}

void ConstellationsHUD::CompleteSubConstellation()
{
    LocalConstellations().AdvancePayAndCommit();
    // Cleared after the commit and before filling resumes, so closing the panel during the next
    // ring does not roll back this one.
    isRewardOwed = false;
    ZoomInAndBeginFill();
}

void ConstellationsHUD::CelebrateConstellation()
{
    // Kept because AdvanceConstellation moves the current description on, while the dialog, the
    // tutorial and the final event still need this one.
    completedConstellation = &GetCurrentConstellationDescription();
    SetState(State::StarsFilling);
    RefreshHeaders();
    ChangeHeader(CompleteConstellationAnimationState);
    picture->ShowCompleteConstellation(Engine::WhileAlive(this, &ConstellationsHUD::ShowConstellationDialog));
}

void ConstellationsHUD::ShowConstellationDialog()
{
    const auto dialog =
        OpenBanner(completedConstellation->CompleteDialogPrefab)->Find<Ui::ConstellationCompleteDialog>();
    dialog->Initialize(*completedConstellation,
                       Engine::WhileAlive(this, &ConstellationsHUD::OnConstellationDialogDismissed),
                       Ui::ConstellationCompleteDialog::Payer::Opener);
    // The index is still that of the finished constellation, since it advances only when the
    // dialog is dismissed. The payment is left to CommitConstellation, as Payer::Opener tells the
    // dialog.
    ConstellationsController::CountAsCompleted(CurrentIndex());
}

void ConstellationsHUD::OnConstellationDialogDismissed()
{
    SetState(State::IdleZoomedOut);
    LocalConstellations().state().AdvanceConstellation();
    RefreshHeaders();
    DialogSequence* tutorial = completedConstellation->FUEToTriggerOnComplete;
    if (IsUntold(tutorial) && completedConstellation->DoesFUEOnCompleteCloseConstellations) {
        // This tutorial closes the panel, and Hide would roll back a ring still owed, so the
        // commit comes first. In the other branch it waits until the tutorial is over.
        CommitConstellation();
        tutorial->Begin("ConstellationComplete");
    } else {
        StartRoutine(PlayTutorial(tutorial, "ConstellationComplete", &ConstellationsHUD::FinishCompletion));
    }
}

void ConstellationsHUD::FinishCompletion()
{
    if (LocalConstellations().state().isComplete()) {
        ShowAllComplete();
    } else {
        IntroduceNextConstellation();
    }
}

void ConstellationsHUD::ShowAllComplete()
{
    DialogManager::Instance()->ShowGenericDialog({.title = Localized("ConstellationsCompleteTitle"),
                                                  .description = Localized("ConstellationsCompleteBody"),
                                                  .exitButtonText = Localized("ButtonOK")});
    // Does not wait for the dialog to be closed. ShowStarsFilling then finds the sky complete and
    // goes idle.
    CommitConstellation();
    ShowStarsFilling();
}

void ConstellationsHUD::IntroduceNextConstellation()
{
    // Reset before the pan, so that a picture built while the dialog is open does not start
    // filling behind it. Whichever comes second, the built picture or the closed dialog, starts
    // the filling.
    isShowNextDialogClosed = false;
    ShowConstellation(CurrentIndex());
    const auto dialog = OpenBanner(IntroduceConstellationDialogPrefab)->Find<Ui::IntroduceConstellationDialog>();
    dialog->Initialize(Localized("IntroduceConstellationTitle"), Localized("IntroduceConstellationBody"),
                       Engine::WhileAlive(this, &ConstellationsHUD::OnIntroductionClosed));
}

/// If the new picture is not built yet, it zooms in by itself when it is.
void ConstellationsHUD::OnIntroductionClosed()
{
    isShowNextDialogClosed = true;
    CommitConstellation();
    BeginFillingNewConstellation();
}

void ConstellationsHUD::CommitConstellation()
{
    LocalConstellations().AdvancePayAndCommit();
    isRewardOwed = false;
    // Input may open here without a change of state, so the buttons have to be refreshed directly.
    RefreshButtonState();
    App::EventManager().SendEvent(Events::ConstellationComplete{completedConstellation});
}

} // namespace Tessarine

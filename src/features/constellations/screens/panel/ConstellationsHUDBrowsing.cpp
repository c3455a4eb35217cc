// How the panel loads its pictures, pans between them and keeps its headers in step.

#include "features/constellations/screens/panel/ConstellationsHUD.h"

#include "content/bundles/AssetBundleManager.h"
#include "engine/animation/Animator.h"
#include "engine/core/WhileAlive.h"
#include "engine/ui/CanvasGroup.h"
#include "features/constellations/ConstellationsController.h"
#include "features/constellations/screens/panel/ConstellationsHeader.h"
#include "features/constellations/screens/picture/ConstellationController.h"
#include "features/constellations/screens/picture/ConstellationLoader.h"
#include "tutorial/DialogSequence.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {

using Engine::Tween;

// Browsing stops at the constellation being filled: with progress at 4, position 3 may go on and
// position 4 may not.
bool ConstellationsHUD::CanShowNextConstellation() const
{
    return CanScrollConstellations() && showingConstellationIndex < CurrentIndex();
}

void ConstellationsHUD::ShowPrevious()
{
    if (CanShowPreviousConstellation()) {
        ShowConstellation(showingConstellationIndex - 1);
    }
}

void ConstellationsHUD::ShowNext()
{
    if (CanShowNextConstellation()) {
        ShowConstellation(showingConstellationIndex + 1);
    }
}

// The first picture loads directly, as there is nothing to pan off. An earlier position is already
// complete, so its header can appear as such at once; a later one plays Loading until
// OnConstellationLoaded looks up its progress.
void ConstellationsHUD::ShowConstellation(int position)
{
    if (position == showingConstellationIndex) {
        return;
    }
    nextConstellationIndex = position;
    if (initialShowing) {
        LoadConstellation(position);
    } else if (position < showingConstellationIndex) {
        PanOff(PAN_LEFT);
        ChangeHeader(CompleteConstellationAnimationState);
    } else {
        PanOff(PAN_RIGHT);
        ChangeHeader(LoadingAnimationState);
    }
}

/// A state knows only its own header, so the others leave a picture that fades.
void ConstellationsHUD::ChangeHeader(std::string_view animationState)
{
    for (const auto& header : {subConstellationsHeader, incompleteConstellationsHeader, completeConstellationsHeader}) {
        LeavingPicture::Of(header->Owner());
    }
    ZoomAnimator->Play(animationState);
}

// Going left, the old picture leaves to the right: with an offset of 800 it moves to 800, and
// PanIn starts the new one at -800. Without a picture nothing moves and no load is started.
void ConstellationsHUD::PanOff(int direction)
{
    if (!picture) {
        return;
    }
    panningDirection = direction;
    isPictureBuilt = false;
    // A picture that is still fading in must not start anything.
    Tween::CancelAll(ConstellationAnchor);
    // The target is read when the pan ends, so a further ShowConstellation call during the pan
    // decides what is loaded.
    PanTo(direction == PAN_LEFT ? PanningOffset : -PanningOffset).OnComplete([this] {
        LoadConstellation(nextConstellationIndex);
    });
    SetState(direction == PAN_LEFT ? State::PanningOutLeft : State::PanningOutRight);
}

void ConstellationsHUD::PanIn()
{
    picture->Owner().SetLocalPosition({panningDirection == PAN_LEFT ? -PanningOffset : PanningOffset, 0, 0});
    PanTo(0).OnComplete([this] { SetState(State::IdleZoomedOut); });
    SetState(panningDirection == PAN_LEFT ? State::PanningInLeft : State::PanningInRight);
}

// Cancels the running pair first, since two moves on one picture would pull against each other.
// Both tweens last PanningTime, and the move is returned so that callers can hang their next step
// on it.
Tween ConstellationsHUD::PanTo(float x)
{
    StopMoving();
    pictureScaling =
        Tween::Scale(picture->Owner(), {PanningZoomScale, PanningZoomScale, 0}, PanningTime).SetEase(PanningZoomCurve);
    pictureMove = Tween::MoveLocalX(picture->Owner(), x, PanningTime).SetEase(PanningTranslationCurve);
    return pictureMove;
}

void ConstellationsHUD::StopMoving()
{
    pictureMove.Cancel();
    pictureScaling.Cancel();
}

// The index is set before Load, because OnConstellationLoaded looks up the progress and the
// description by it.
void ConstellationsHUD::LoadConstellation(int position)
{
    const ConstellationDescription& description = DescriptionAt(position);
    DestroyContent();
    Bundles::AssetBundleManager::Instance()->PrepareLoadAsset(GetConceptId(description));
    showingConstellationIndex = position;
    constellationLoader = Instantiate(description.ConstellationPrefab, ConstellationAnchor);
    constellationLoader->Find<ConstellationLoader>()->Load(
        description, Engine::WhileAlive(this, &ConstellationsHUD::OnConstellationLoaded));
}

// The handle is stored before Initialize, whose callback and count event lead to methods that read
// it. Alpha 0 hides the picture until the fade in OnConstellationsInitialized.
void ConstellationsHUD::OnConstellationLoaded(ConstellationController& loaded)
{
    const ConstellationState& progress = ShowingState();
    picture = loaded;
    loaded.Owner().SetActive(true);
    loaded.StarCountChanged.Add(this, &ConstellationsHUD::ShowCountsOfPicture);
    loaded.Initialize(DescriptionAt(showingConstellationIndex), progress.isComplete(), progress.subConstellationIndex(),
                      progress.GetCurrentSubConstellationState().starCount(),
                      Engine::WhileAlive(this, &ConstellationsHUD::OnConstellationsInitialized));
    if (progress.isComplete()) {
        ZoomAnimator->Play(CompleteAnimationState);
    }
    loaded.Owner().Find<Engine::CanvasGroup>()->SetAlpha(0);
    RefreshHeaders();
    ShowCountsOfState();
    RefreshButtonState();
}

void ConstellationsHUD::OnConstellationsInitialized()
{
    isPictureBuilt = true;
    ZoomOut(true);
    if (!initialShowing) {
        PanIn();
    }
    const auto fade = [group = picture->Owner().Find<Engine::CanvasGroup>()](float alpha) { group->SetAlpha(alpha); };
    // A picture that pans in begins outside the screen.
    const float seconds = initialShowing ? FadeInTime : 0;
    Tween::Value(ConstellationAnchor, 0, 1, seconds, fade).OnComplete([this] { StartRoutine(EndFade()); });
    // The first picture is left out because EndFade starts its filling. For one that pans in, an
    // introduction closed before the picture was built takes effect here.
    if (isShowNextDialogClosed && !initialShowing) {
        ZoomInAndBeginFill();
    }
}

// For a picture that pans in, only the refresh at the end matters. For the first one,
// ShowStarsFilling goes idle by itself when nothing is pending, and initialShowing is cleared
// before the refresh because RefreshButtonState holds back the arrows while it is set.
Engine::Routine ConstellationsHUD::EndFade()
{
    if (initialShowing) {
        co_await Engine::Until([&] { return !arrivalFUE || !arrivalFUE->IsRunning(); });
        if (CanZoomIn()) {
            ZoomInAndBeginFill();
        } else if (!zooming()) {
            ShowStarsFilling();
        }
    }
    initialShowing = false;
    RefreshHeaders();
    RefreshButtonState();
}

// Also works with nothing loaded, as on the first load. The fade hangs on the anchor, which
// outlives the picture, while its function holds the picture's canvas group, so it has to be
// cancelled here.
void ConstellationsHUD::DestroyContent()
{
    StopMoving();
    Tween::CancelAll(ConstellationAnchor);
    isPictureBuilt = false;
    picture = {};
    if (const ObjectHandle loader = std::exchange(constellationLoader, {})) {
        // Ends the picture's routines now. The loader lets go of its bundle when it is destroyed.
        loader->SetActive(false);
        Destroy(loader);
    }
}

// Needs a valid showingConstellationIndex. A complete constellation shows its name; otherwise the
// zoom decides between the rewards of the whole and those of the current ring. A ring that
// IsValidConstellation refuses gets an empty list, so the rewards are not indexed with it.
void ConstellationsHUD::RefreshHeaders()
{
    const ConstellationDescription& description = DescriptionAt(showingConstellationIndex);
    const int ring = ShowingState().subConstellationIndex();
    if (ShowingState().isComplete()) {
        incompleteConstellationsHeader->SetName(description.DisplayName());
        completeConstellationsHeader->SetName(description.DisplayName());
    } else if (!isZoomedIn()) {
        incompleteConstellationsHeader->ShowRewards(description.ConstellationCompleteRewards,
                                                    description.UnlockableItems);
    } else if (ConstellationsController::IsValidConstellation(ring, description)) {
        subConstellationsHeader->ShowRewards(description.SubConstellationRewards[static_cast<std::size_t>(ring)]);
    } else {
        subConstellationsHeader->ShowRewards({});
    }
}

// Used on loading, when the picture may not be built yet and cannot be asked.
void ConstellationsHUD::ShowCountsOfState()
{
    const SubConstellationState& ring = ShowingState().GetCurrentSubConstellationState();
    subConstellationsHeader->SetCount(ring.starCount(), ring.starTotal());
    ShowWholeCount(ShowingState().starCount(), ShowingState().starTotal());
}

// Used while stars land, when the picture is ahead of the state, which OnFillComplete advances
// only at the end. Rings at 5 of 5 and 2 of 6 give 7 of 11 for the whole.
void ConstellationsHUD::ShowCountsOfPicture()
{
    subConstellationsHeader->SetCount(picture->CurrentStarCount(), picture->CurrentStarTotal());
    int stars = 0;
    int total = 0;
    for (const auto& ring : picture->SubConstellationControllers()) {
        stars += ring->awardedCount();
        total += ring->CalculateStarCount();
    }
    ShowWholeCount(stars, total);
}

void ConstellationsHUD::ShowWholeCount(int stars, int total)
{
    incompleteConstellationsHeader->SetCount(stars, total);
    completeConstellationsHeader->SetCount(stars, total);
}

} // namespace Tessarine

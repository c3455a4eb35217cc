/*
 * Runs the effects that go with boosts: a hammer blow, overlay animations, a super boost's animal
 * and the lighting of cells about to be hit. Effects take something on their first run, such as a
 * place on the overlay camera, the touch control or a set of highlights, and give it back in
 * OnDestroy. The first run may not have taken it, so the hammer and the boost keep a flag or a
 * handle that tells OnDestroy what there is to undo.
 */
#include "board/animation/effects/BoostViewEffects.h"

#include "board/elements/camera/CameraController.h"
#include "board/elements/frame/BoardScreen.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "board/view/ViewPiece.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View {

namespace {

void LeaveOverlay(Engine::SceneObject& object)
{
    // On teardown the controller may be gone before the effect, so this asks for it without
    // insisting, unlike the first runs.
    if (const auto camera = CameraController::InstanceOrNull()) {
        camera->RemoveFromOverlayCamera(object);
    }
}

} // namespace

void HammerViewEffect::Describe(Engine::Fields<HammerViewEffect>& fields)
{
    fields.Base<ViewEffect>();
    fields.Add("ImpactTrigger", &HammerViewEffect::impactTrigger);
    fields.Add("OwnBlow", &HammerViewEffect::ownBlow);
    fields.Add("YieldsToTag", &HammerViewEffect::yieldsToTag);
}

void HammerViewEffect::OnFirstRun()
{
    ViewEffect::OnFirstRun();
    // Looked up once, at the start: a tagged object that turns up later no longer hides this blow.
    if (!yieldsToTag.empty() && Engine::FindObjectWithTag(yieldsToTag)) {
        for (const ObjectHandle& part : ownBlow) {
            part->SetActive(false);
        }
    }
    // Without targets the hammer stays off the overlay and isOnOverlay stays false, so OnDestroy
    // has nothing to take off.
    if (Targets.empty()) {
        return;
    }
    // The pieces shrink away at once; their art has to wait for the blow.
    for (const PieceHandle& target : Targets) {
        if (const ObjectHandle art = target ? target->DetachArt() : ObjectHandle()) {
            art->SetParent(Owner());
            struckArt.push_back(art);
        }
    }
    CameraController::Instance()->AddToOverlayCamera(Owner());
    isOnOverlay = true;
}

void HammerViewEffect::OnUpdate()
{
    // The trigger object may stay active for many frames; the second test keeps the blow to one of
    // them.
    if (impactTrigger->IsActiveInHierarchy() && !IsVisualEventTriggered()) {
        TriggerVisualEvent();
        for (const ObjectHandle& art : struckArt) {
            Engine::Destroy(art);
        }
    }
}

void HammerViewEffect::OnDestroy()
{
    if (isOnOverlay) {
        LeaveOverlay(Owner());
    }
}

void AnimatedViewEffect::Describe(Engine::Fields<AnimatedViewEffect>& fields)
{
    fields.Base<ViewEffect>();
    fields.Method("OnAnimationComplete", &AnimatedViewEffect::OnAnimationComplete);
}

void OverlayViewEffect::OnFirstRun()
{
    ViewEffect::OnFirstRun();
    CameraController::Instance()->AddToOverlayCamera(Owner());
}

void OverlayViewEffect::OnDestroy()
{
    if (IsActive()) {
        LeaveOverlay(Owner());
    }
}

void BoostViewEffect::Describe(Engine::Fields<BoostViewEffect>& fields)
{
    fields.Base<AnimatedViewEffect>();
    fields.Add("direction", &BoostViewEffect::direction);
    fields.Add("speed", &BoostViewEffect::speed);
    fields.Add("headStart", &BoostViewEffect::headStart);
    fields.Add("BoardScreenPrefab", &BoostViewEffect::boardScreenPrefab);
    fields.Add("ShakeIntensity", &BoostViewEffect::shakeIntensity);
    fields.Add("ShakeSeconds", &BoostViewEffect::shakeSeconds);
    fields.Add("overrideOriginTransform", &BoostViewEffect::overrideOriginTransform);
}

void BoostViewEffect::OnFirstRun()
{
    ViewEffect::OnFirstRun();
    if (boardScreenPrefab) {
        // The callback ignores the list it is given and reads highlightCells at the time of the
        // call, so cells set after this point count too.
        boardScreen = BoardScreen::Create(boardScreenPrefab, [this](const Model::CellList&) { return highlightCells; });
    }
    CameraController::Instance()->ShakeForSeconds(shakeIntensity, shakeSeconds);
    // Kept so that OnDestroy unlocks the same board, and only if this effect has locked it.
    lockedBoard = ViewBoard::Instance();
    lockedBoard->DisableControl();
}

void BoostViewEffect::OnDestroy()
{
    // When the whole scene goes, there is nothing left to fade.
    if (boardScreen && boardScreen->IsActiveInHierarchy()) {
        boardScreen->Send("Exit");
    }
    if (lockedBoard) {
        lockedBoard->EnableControl();
    }
}

void BoardScreenEffect::OnBoardUnlocked()
{
    Owner().Send("Exit");
}

void CellHighlightEffect::Describe(Engine::Fields<CellHighlightEffect>& fields)
{
    fields.Base<ViewEffect>();
    fields.Add("Highlights", &CellHighlightEffect::highlights);
}

void CellHighlightEffect::OnFirstRun()
{
    ViewEffect::OnFirstRun();
    for (const CellHandle& cell : highlightCells) {
        if (cell && cell->Piece) {
            highlights.HighlightCell(*this, cell->Position(), EffectColor);
        }
    }
}

void CellHighlightEffect::OnDestroy()
{
    highlights.ReleaseAll();
}

} // namespace Tessarine::View

#include "tutorial/FUEHelper.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/flow/IGameStateProvider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "level/input/BoardTouchControl.h"
#include "shell/hud/Hud.h"
#include "tutorial/CellHighlightController.h"
#include "tutorial/DialogSequence.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"

#include <algorithm>

namespace Tessarine {

namespace {

constexpr int CHICKEN_PAGE = 0;
constexpr int QUESTION_PAGE = 1;
constexpr int CHALLENGE_PAGE = 2;
constexpr int EMOJI_PAGE = 0;
constexpr float HUD_FADE_SECONDS = 0.2f;

constinit Engine::Handle<FUEHelper> helper;

} // namespace

void FUEHelper::Describe(Engine::Fields<FUEHelper>& fields)
{
    fields.Add("colorMultiplier", &FUEHelper::colorMultiplier);
    fields.Add("MainObject", &FUEHelper::MainObject);
    fields.Add("WhitelistParent", &FUEHelper::WhitelistParent);
    fields.Add("FUEInputBlocker", &FUEHelper::FUEInputBlocker);
    fields.Add("FUEInputBlockerTransparent", &FUEHelper::FUEInputBlockerTransparent);
    fields.Add("FUEInputBlockerMap", &FUEHelper::FUEInputBlockerMap);
    fields.Add("DialogBubbleParent", &FUEHelper::DialogBubbleParent);
    fields.Add("DialogBubbleGroup", &FUEHelper::DialogBubbleGroup);
    fields.Method("DeactivateTheChicken", &FUEHelper::DeactivateTheChicken);
    fields.Method("DeactivateTheQuestion", &FUEHelper::DeactivateTheQuestion);
    fields.Method("DeactivateTheChallenge", &FUEHelper::DeactivateTheChallenge);
    fields.Method("DeactivateTheEmoji", &FUEHelper::DeactivateTheEmoji);
    fields.Method("DeactivateTheDaily", &FUEHelper::DeactivateTheDaily);
    fields.Method("DeactivateEmojiHub", &FUEHelper::DeactivateEmojiHub);
}

Engine::Handle<FUEHelper> FUEHelper::Instance()
{
    return helper;
}

bool FUEHelper::IsTutorialShowing()
{
    return helper && helper->InFUEMode();
}

void FUEHelper::OnCreate()
{
    if (helper) {
        return;
    }
    helper = this;
    Engine::World::Instance().SceneUnloaded.Add(this, &FUEHelper::OnSceneUnloaded);
    Engine::World::Instance().SceneLoaded.Add(this, &FUEHelper::OnSceneLoaded);
    App::EventManager().RegisterListenerForEvent<Events::PlayerWonLevel>(
        this, [this](auto&) { hasIntroducedFeature = false; });
}

void FUEHelper::OnSceneUnloaded(const std::string& /*sceneName*/)
{
    if (!currentDialogSequence) {
        waitingSequences.clear();
        return;
    }
    const DialogElement* element = currentDialogSequence->GetCurrentElement();
    if (!element) {
        // Only the last bubble's outro was left.
        waitingSequences.clear();
        currentDialogSequence->Finish();
    } else if (element->triggerToAdvance != AdvancementTrigger::SceneLoaded) {
        AbortFUE();
    }
}

void FUEHelper::OnSceneLoaded(const std::string& /*sceneName*/)
{
    if (currentDialogSequence) {
        currentDialogSequence->OnSceneLoaded();
    }
    for (const Action& action : std::exchange(sceneLoadActions, {})) {
        action();
    }
    LockBoard(InFUEMode());
}

void FUEHelper::BeginFUE(DialogSequence& sequence, InputBlockerType blockerType)
{
    currentDialogSequence = &sequence;
    hasIntroducedFeature |= sequence.introducesFeature;
    MainObject->SetActive(true);
    SetBlockerType(blockerType);
    LockBoard(true);
}

void FUEHelper::BeginLater(DialogSequence& sequence, std::string metricsLocation)
{
    if (std::ranges::count(waitingSequences, &sequence, &WaitingSequence::sequence) == 0) {
        waitingSequences.push_back(
            {&sequence, std::move(metricsLocation), DialogManager::Instance()->AreDialogsOpen()});
    }
}

void FUEHelper::EndFUE()
{
    currentDialogSequence = nullptr;
    ClearWhitelist();
    HideInMotion(MainObject);
    if (const auto touch = BoardTouchControl::Instance()) {
        touch->BlockAllBoardInput(false);
    }
    LockBoard(false);
    if (!waitingSequences.empty()) {
        StartRoutine(BeginNextWaiting());
    }
}

Engine::Routine FUEHelper::BeginNextWaiting()
{
    co_await Engine::Until([this] { return waitingSequences.empty() || NextWaiting() != waitingSequences.end(); });
    if (const auto turn = NextWaiting(); turn != waitingSequences.end()) {
        const WaitingSequence next = std::move(*turn);
        waitingSequences.erase(turn);
        next.sequence->Begin(next.metricsLocation);
    }
}

std::vector<FUEHelper::WaitingSequence>::iterator FUEHelper::NextWaiting()
{
    // The overlay would lie over the dialog, which in turn keeps the map's buttons from doing what a lesson asks.
    if (currentDialogSequence || Hud::Instance()->IsShowingBoostUnlockDialog()) {
        return waitingSequences.end();
    }
    const bool isCovered = DialogManager::Instance()->AreDialogsOpen();
    return std::ranges::find_if(waitingSequences, [isCovered](const WaitingSequence& waiting) {
        return waiting.belongsToDialog || !isCovered;
    });
}

void FUEHelper::AbortFUE()
{
    waitingSequences.clear();
    if (currentDialogSequence) {
        currentDialogSequence->Abort();
    }
    SetActiveBlocker({});
    CellHighlightController::Instance()->ClearHighlights();
    EndFUE();
}

bool FUEHelper::InFUEMode() const
{
    return MainObject->IsActiveSelf();
}

void FUEHelper::LockBoard(bool locked)
{
    const Engine::Handle<BoardTouchControl> wanted = locked ? BoardTouchControl::Instance() : nullptr;
    if (wanted == lockedControl) {
        return;
    }
    if (const auto previous = std::exchange(lockedControl, wanted); previous && previous->EnableControl()) {
        // An effect that ended under the tutorial's lock has not told the boost wheel.
        App::GameState().NotifyControlDisabled(false);
    }
    if (wanted) {
        wanted->DisableControl();
    }
}

bool FUEHelper::IsBlocked(bool DialogElement::MapInputDisabler::*input) const
{
    if (!currentDialogSequence) {
        return false;
    }
    // There is no element while the last bubble leaves, and a tap too many must not reach the map behind it.
    const DialogElement* element = currentDialogSequence->GetCurrentElement();
    return !element || element->mapInputDisabler.*input;
}

void FUEHelper::SetBlockerType(InputBlockerType blockerType)
{
    currentBlockerType = blockerType;
    ResetColors();
    switch (blockerType) {
    case InputBlockerType::Transparent:
        SetActiveBlocker(FUEInputBlockerTransparent);
        break;
    case InputBlockerType::Dark:
        SetActiveBlocker(FUEInputBlocker);
        break;
    case InputBlockerType::DarkExceptBoard:
        SetActiveBlocker(FUEInputBlockerTransparent);
        DarkenHud();
        break;
    case InputBlockerType::DarkExceptMap:
        SetActiveBlocker(FUEInputBlockerMap);
        DarkenHud();
        break;
    }
    for (LiftedObject& lifted : liftedObjects) {
        lifted.hasStoodOut |= HasShade();
    }
}

void FUEHelper::SetActiveBlocker(ObjectHandle blocker) const
{
    for (const ObjectHandle& each : {FUEInputBlocker, FUEInputBlockerTransparent, FUEInputBlockerMap}) {
        if (each == blocker) {
            each->SetActive(true);
        } else {
            HideInMotion(each);
        }
    }
}

void FUEHelper::LightenUnless(InputBlockerType nextType)
{
    if (currentBlockerType != nextType) {
        SetBlockerType(InputBlockerType::Transparent);
    }
}

void FUEHelper::OnLateUpdate()
{
    if (const float target = isHudDark ? colorMultiplier : 1; hudLight != target) {
        const float step = (1 - colorMultiplier) * Engine::Time::UnscaledDelta() / HUD_FADE_SECONDS;
        SetHudLight(Engine::MoveTowards(hudLight, target, step));
    }
    if (WhitelistParent->Size() != liftedOnSize) {
        FollowWindow();
    }
}

void FUEHelper::DarkenHud()
{
    isHudDark = true;
    const Hud& hud = *Hud::Instance();
    for (const ObjectHandle& anchor :
         {hud.ScalingAnchor, hud.LimitedScalingAnchor, hud.BoostWheelParent, hud.CraftingParent}) {
        // What a change of state shows in the dark is dark too.
        for (const auto& graphic : anchor->FindAllInChildren<Engine::Graphic>(Engine::Inactive::Include)) {
            if (std::ranges::count(modifiedRenderers, graphic, &DarkenedGraphic::graphic) == 0) {
                modifiedRenderers.push_back({graphic, graphic->Tint()});
            }
        }
    }
    SetHudLight(hudLight);
}

void FUEHelper::SetHudLight(float light)
{
    hudLight = light;
    for (const auto& [graphic, tint] : modifiedRenderers) {
        if (graphic) {
            graphic->SetTint(tint * Engine::Color{light, light, light, 1});
        }
    }
    if (light == 1 && !isHudDark) {
        modifiedRenderers.clear();
    }
}

void FUEHelper::RestoreColorsWithin(const Engine::SceneObject& object)
{
    std::erase_if(modifiedRenderers, [&](const DarkenedGraphic& darkened) {
        const auto& [graphic, tint] = darkened;
        const bool isWithin = graphic && graphic->Owner().IsWithin(object);
        if (isWithin) {
            graphic->SetTint(tint);
        }
        return isWithin;
    });
}

void FUEHelper::EnableBubbleClicks(bool enable)
{
    DialogBubbleGroup->SetTakesHits(enable);
    DialogBubbleGroup->SetInteractable(enable);
}

void FUEHelper::WhitelistGameObject(ObjectHandle object)
{
    if (!object || IsObjectWhitelisted(object)) {
        return;
    }
    LiftedObject lifted{object, object->Parent(), object->SiblingIndex(), {}, {}, HasShade()};
    if (lifted.originalParent) {
        lifted.gap = Engine::CreateObject("Gap", lifted.originalParent);
        lifted.gap->CopyPlacementFrom(*object);
        lifted.gap->SetSiblingIndex(lifted.originalSiblingIndex);
    }
    object->SetParent(WhitelistParent);
    RestoreColorsWithin(*object);

    const auto overlay = MainObject->Find<Engine::Canvas>();
    for (const auto& canvas : object->FindAllInChildren<Engine::Canvas>(Engine::Inactive::Include)) {
        if (canvas->OverridesSorting()) {
            lifted.canvases.push_back({canvas, canvas->SortingLayerName(), canvas->SortingOrder()});
            canvas->SetSortingLayerName(overlay->SortingLayerName());
            canvas->SetSortingOrder(overlay->SortingOrder() + canvas->SortingOrder() + 1);
        }
    }
    liftedObjects.push_back(std::move(lifted));
}

void FUEHelper::FollowWindow()
{
    liftedOnSize = WhitelistParent->Size();
    for (const LiftedObject& lifted : liftedObjects) {
        if (lifted.object && lifted.gap) {
            lifted.object->SetSize(lifted.gap->Size());
            lifted.object->SetPosition(lifted.gap->Position());
        }
    }
}

bool FUEHelper::IsObjectWhitelisted(ObjectHandle object) const
{
    return std::ranges::count(liftedObjects, object, &LiftedObject::object) > 0;
}

void FUEHelper::RemoveGameObjectFromWhitelist(ObjectHandle object)
{
    const auto found = std::ranges::find(liftedObjects, object, &LiftedObject::object);
    if (found != liftedObjects.end()) {
        const LiftedObject lifted = std::move(*found);
        liftedObjects.erase(found);
        RestoreParentAndCanvasSettings(lifted);
    }
}

void FUEHelper::ClearWhitelist()
{
    // Last first, so that each finds its siblings as it left them.
    while (!liftedObjects.empty()) {
        RemoveGameObjectFromWhitelist(liftedObjects.back().object);
    }
    ResetColors();
}

void FUEHelper::RestoreParentAndCanvasSettings(const LiftedObject& lifted)
{
    DestroyNow(lifted.gap);
    if (!lifted.object) {
        return;
    }
    if (lifted.originalParent.WasGiven() && !lifted.originalParent) {
        // It would have gone with its parent.
        Destroy(lifted.object);
        return;
    }
    if (lifted.hasStoodOut) {
        // Its light goes with the shade that it goes back under.
        LeavingPicture::Of(*lifted.object);
    }
    lifted.object->SetParent(lifted.originalParent);
    lifted.object->SetSiblingIndex(lifted.originalSiblingIndex);
    for (const auto& [canvas, layerName, order] : lifted.canvases) {
        if (canvas) {
            canvas->SetSortingLayerName(layerName);
            canvas->SetSortingOrder(order);
        }
    }
}

void FUEHelper::DelayedActionHelper(Action action, float delay)
{
    StartRoutine(DelayedActionCoroutine(std::move(action), delay));
}

Engine::Routine FUEHelper::DelayedActionCoroutine(Action action, float delay)
{
    co_await Engine::Seconds(delay);
    action();
}

void FUEHelper::DeactivateLiveHub(int page)
{
    if (page == CHICKEN_PAGE) {
        DeactivateTheChicken();
    } else if (page == QUESTION_PAGE) {
        DeactivateTheQuestion();
    } else if (page == CHALLENGE_PAGE) {
        DeactivateTheChallenge();
    }
}

void FUEHelper::DeactivateEmojiHub(int page)
{
    if (page == EMOJI_PAGE) {
        DeactivateTheEmoji();
    }
}

} // namespace Tessarine

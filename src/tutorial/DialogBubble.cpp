/*
 * Shows one tutorial element as a bubble that slides in, speaks, points an arrow and slides out
 * again. Create hands over the sequence and the element and starts Enter, which waits for the
 * loading screen and then runs DoTransition. A transition that is not interrupted ends in
 * FinishTransition, which waits for the board and then arms the taps and the arrow on the way in,
 * or calls back or destroys the bubble on the way out. An outro first stops the running routines,
 * so an unfinished intro cannot enable the button again. The sequence and the element are kept as
 * plain pointers and must outlive the bubble.
 */
#include "tutorial/DialogBubble.h"

#include "app/App.h"
#include "app/flow/IGameStateProvider.h"
#include "app/flow/ISceneNavigator.h"
#include "app/localization/ILocalizer.h"
#include "audio/SoundManager.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "content/levels/LevelDescription.h"
#include "engine/input/Input.h"
#include "engine/render/Sprite.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScreenSpace.h"
#include "engine/ui/controls/Button.h"
#include "features/charms/CharmWidget.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "shell/hud/Hud.h"
#include "shell/loading/LoadingScreen.h"
#include "tutorial/CellHighlightController.h"
#include "tutorial/DialogSequence.h"
#include "tutorial/FUEArrow.h"
#include "tutorial/FUEHelper.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"

#include <fmt/format.h>

namespace Tessarine {

namespace {

using TransitionType = DialogElement::TransitionType;

constexpr float SLIDE_DISTANCE = 850;
constexpr float SLIDE_SECONDS = 0.4f;

// Counted from OnCreate to OnDestroy, so a bubble still hidden behind the loading screen counts
// too.
int liveBubbles = 0;

bool HasBoardSettled()
{
    const auto board = View::ViewBoard::Instance();
    // Without a board there is nothing to wait for, and a finished game counts as settled even if
    // the board is not idle.
    return !board || board->IsIdle() || App::GameState().GameOver();
}

Engine::Handle<Engine::SceneObject> ArrowTargetOf(const DialogElement& element)
{
    // When a name is given the cell is not consulted, even if no object has that name.
    if (!element.ArrowTargetNameIfNotCell.empty()) {
        return Engine::FindObject(element.ArrowTargetNameIfNotCell);
    }
    const View::CellHandle cell = CellHighlightController::GetCellAtPosition(element.ArrowCellTarget);
    return cell ? &cell->Owner() : nullptr;
}

} // namespace

void DialogBubbleSubLayout::Describe(Engine::Fields<DialogBubbleSubLayout>& fields)
{
    fields.Add("characterLayout", &DialogBubbleSubLayout::characterLayout);
    fields.Add("characterFace", &DialogBubbleSubLayout::characterFace);
    fields.Add("speechText", &DialogBubbleSubLayout::speechText);
    fields.Add("charmGrid", &DialogBubbleSubLayout::charmGrid);
    fields.Add("tapToContinue", &DialogBubbleSubLayout::tapToContinue);
    fields.Add("charmPrefab", &DialogBubbleSubLayout::charmPrefab);
}

void DialogBubbleSubLayout::Initialize(const DialogSequence& sequence, const DialogElement& definition)
{
    // Charms take the place of words: when the sequence has some, the label is hidden and its text
    // is left untouched.
    const std::vector<CharmDescription*> charms = sequence.GetCurrentCharmSpeech();
    tapToContinue->SetActive(definition.AdvancesOnTap());
    speechText->Owner().SetActive(charms.empty());
    charmGrid->SetActive(!charms.empty());
    if (charms.empty()) {
        UpdateText(sequence.GetCurrentStringID());
    }
    for (const CharmDescription* charm : charms) {
        CharmWidget::CreateCharmWidget(charmPrefab, charm, charmGrid);
    }
    if (definition.CharacterFace && characterFace) {
        characterFace->SetSprite(Engine::Handle<Engine::Sprite>(definition.CharacterFace));
    }
}

void DialogBubbleSubLayout::SetText(std::string_view text)
{
    speechText->SetText(text);
}

void DialogBubbleSubLayout::UpdateText(std::string_view stringId)
{
    App::Localizer().UpdateTextWithLocalizedString(*speechText, stringId);
}

void DialogBubble::Describe(Engine::Fields<DialogBubble>& fields)
{
    fields.Add("InputBlocker", &DialogBubble::InputBlocker);
    fields.Add("Content", &DialogBubble::Content);
    fields.Add("layouts", &DialogBubble::layouts);
    fields.Add("clickResponseDelay", &DialogBubble::clickResponseDelay);
    fields.Method("OnClick", &DialogBubble::OnClick);
    fields.Method("LoadMapScreen", &DialogBubble::LoadMapScreen);
}

Engine::Handle<DialogBubble> DialogBubble::Create(DialogSequence& sequence, const DialogElement& element,
                                                  ObjectHandle anchor)
{
    const ObjectHandle prefab =
        element.BubbleTemplateOverride ? element.BubbleTemplateOverride : sequence.BubbleTemplateDefault;
    if (!prefab) {
        return {};
    }
    const auto bubble = DialogManager::Instance()->ShowNonModalDialog(prefab, anchor)->Find<DialogBubble>();
    bubble->Sequence = &sequence;
    bubble->Definition = &element;
    // Show reads both pointers, so it has to come after they are set.
    bubble->Show();
    return bubble;
}

bool DialogBubble::Any()
{
    return liveBubbles > 0;
}

void DialogBubble::OnCreate()
{
    ++liveBubbles;
}

void DialogBubble::OnDestroy()
{
    --liveBubbles;
}

void DialogBubble::OnDisable()
{
    tweener.Cancel();
    // Switched off during the wait after an outro, the bubble destroys itself here, and onFinished
    // is not called.
    if (waitingForIdleAndThenDestroy) {
        Destroy(Owner());
    }
}

void DialogBubble::Show()
{
    // The button stays off until AcceptTapsSoon, which runs after the intro and the wait for the
    // board.
    InputBlocker->Find<Engine::Button>()->SetInteractable(false);
    ChooseLayout();
    if (Definition->triggerToAdvance == AdvancementTrigger::Match) {
        App::GameState().OnActionsActive.Add(this, &DialogBubble::OnBoardMoves);
    }
    StartRoutine(Enter());
}

void DialogBubble::ChooseLayout()
{
    // None means that the element has no speaker of its own, so the sequence's default speaks.
    // With DontShowDialog no layout is chosen, and later calls of SetText and UpdateText do
    // nothing.
    const bool isOverridden = Definition->CharacterLayoutOverride != DialogElement::CharacterLayout::None;
    const auto speaker = isOverridden ? Definition->CharacterLayoutOverride : Sequence->CharacterLayoutDefault;
    for (const auto& layout : layouts) {
        const bool speaks = !Definition->DontShowDialog && layout->characterLayout == speaker;
        layout->Owner().SetActive(speaks);
        if (speaks) {
            layout->Initialize(*Sequence, *Definition);
            activeSubLayout = layout;
        }
    }
}

void DialogBubble::SetShown(bool isShown)
{
    InputBlocker->SetActive(isShown && Definition->AdvancesOnTap());
    Content->SetActive(isShown && !Definition->DontShowDialog);
}

Engine::Routine DialogBubble::Enter()
{
    if (LoadingScreen::IsShowing()) {
        SetShown(false);
        co_await Engine::Until([] { return !LoadingScreen::IsShowing(); });
    }
    // The delay starts once the loading screen has gone, and it counts only for an element with an
    // intro transition.
    if (Definition->waitToShow > 0 && Definition->IntroTransition != TransitionType::None) {
        SetShown(false);
        co_await Engine::Seconds(Definition->waitToShow);
    }
    SetShown(true);
    DoTransition(true);
}

void DialogBubble::DoTransition(bool forward, Callback callback)
{
    if (!forward) {
        StopTransition();
        InputBlocker->Find<Engine::Button>()->SetInteractable(false);
    }
    // A callback still waiting from an interrupted transition is replaced here and does not get
    // called.
    onFinished = std::move(callback);
    StopPointing();

    // An outro that comes while Enter is still waiting finds the content hidden, and skips the
    // voice and the slide.
    const bool isSeen = Content->IsActiveSelf();
    if (isSeen && Definition->CharacterFace) {
        const std::string& face = Definition->CharacterFace->Name();
        Kestro::Audio::PlaySound(fmt::format("Play_VO_FTUE_{0}_{1}", forward ? "In" : "Out", face), Owner());
    }
    const TransitionType transition = forward ? Definition->IntroTransition : Definition->OutroTransition;
    if (isSeen && transition != TransitionType::None) {
        // The side is chosen anew only for an intro or from the resting place. An intro from the
        // right that is stopped at 0.4 stands at 340, and taking the left side for its outro would
        // throw it to -340.
        if (forward || distanceAway == 0) {
            side = transition == TransitionType::Right ? 1 : -1;
        }
        Slide(forward);
    } else {
        distanceAway = forward ? 0 : 1;
        StartRoutine(FinishTransition(forward));
    }
}

void DialogBubble::Slide(bool forward)
{
    // It fades as it goes, since the slide is too short to take it off a wide screen.
    const auto place = [this](float away) {
        distanceAway = away;
        Owner().SetAnchoredPosition({side * SLIDE_DISTANCE * away, 0});
        Content->Find<Engine::CanvasGroup>()->SetAlpha(1 - away);
    };
    // A bubble that is sent away while it still comes in turns back where it is.
    const float from = forward ? 1 : distanceAway;
    // Placed at once, so that no frame shows the bubble in its resting place before the tween
    // first runs.
    place(from);
    tweener = Engine::Tween::Value(Owner(), from, forward ? 0 : 1, SLIDE_SECONDS, place)
                  .SetEase(forward ? Engine::Ease::OutExpo : Engine::Ease::InCubic)
                  .OnComplete([this, forward] { StartRoutine(FinishTransition(forward)); });
}

Engine::Routine DialogBubble::FinishTransition(bool forward)
{
    if (View::ViewBoard::Instance()) {
        // Set only for an outro, so that OnDisable can finish the removal if the bubble is
        // switched off meanwhile.
        waitingForIdleAndThenDestroy = !forward;
        co_await Engine::NextFrame();
        // A move made over the bubble ends this wait even on a busy board, as LeaveForMove sets
        // the flag.
        co_await Engine::Until([this] { return hasPlayerMoved || HasBoardSettled(); });
        waitingForIdleAndThenDestroy = false;
    }
    if (forward) {
        StartRoutine(AcceptTapsSoon());
        CreateArrow();
    }
    // The callback is taken out before the call, so that it can start another transition with a
    // callback of its own. After an outro with a callback, destroying the bubble is left to
    // whoever gave it.
    if (const Callback callback = std::exchange(onFinished, {})) {
        callback();
    } else if (!forward) {
        DestroyMe();
    }
}

Engine::Routine DialogBubble::AcceptTapsSoon()
{
    co_await Engine::Seconds(clickResponseDelay);
    // A finger that has been down since before was not meant for the bubble.
    co_await Engine::Until([] { return Engine::Input::Instance().TouchCount() == 0; });
    InputBlocker->Find<Engine::Button>()->SetInteractable(Definition->AdvancesOnTap());
}

void DialogBubble::CreateArrow()
{
    Destroy(arrow);
    const ObjectHandle target = Definition->ArrowPrefab ? ArrowTargetOf(*Definition) : nullptr;
    // With nothing to point at, an arrow would stand in the middle of the screen, over the text.
    if (!target) {
        return;
    }
    arrow = Instantiate(Definition->ArrowPrefab, Owner());
    arrow->SetLayerRecursively(Owner().Layer());
    arrow->Find<FUEArrow>()->SetTarget(target, Definition->ArrowOffset, Definition->ArrowRotation);
}

void DialogBubble::StopPointing()
{
    // The handle is emptied at once, so IsPointingAt is false while the old arrow is still
    // leaving.
    LeaveInMotion(std::exchange(arrow, {}));
}

bool DialogBubble::IsPointingAt(const Engine::SceneObject& object) const
{
    return arrow && ArrowTargetOf(*Definition).Get() == &object;
}

bool DialogBubble::TakesTaps() const
{
    return InputBlocker->Find<Engine::Button>()->IsUsable();
}

bool DialogBubble::Covers(Engine::Vec2 screenPoint) const
{
    return Content->IsActiveSelf() && Engine::ContainsScreenPoint(*Content, screenPoint);
}

void DialogBubble::LeaveForMove()
{
    // The flag goes first, because the click may start the outro whose wait reads it.
    hasPlayerMoved = true;
    InputBlocker->Find<Engine::Button>()->Click();
}

void DialogBubble::OnBoardMoves(bool areActionsActive)
{
    // Without an arrow nothing happens, so a second report during the wait does not start a second
    // PointAgain.
    if (areActionsActive && arrow) {
        StopPointing();
        StartRoutine(PointAgain());
    }
}

Engine::Routine DialogBubble::PointAgain()
{
    // A swap that is taken back leaves the model idle.
    co_await Engine::Until([] {
        const auto board = View::ViewBoard::Instance();
        return board && board->IsAtRest();
    });
    // An outro begun during the wait has stopped this routine, so the arrow does not come back to
    // a leaving bubble.
    CreateArrow();
}

void DialogBubble::StopTransition()
{
    StopAllRoutines();
    tweener.Cancel();
}

void DialogBubble::DestroyMe()
{
    StopTransition();
    Destroy(Owner());
}

void DialogBubble::AdjustBubbleDialogPosition(float x, float y)
{
    // The offset is added to the current place, so two calls with 10 move the content by 20. Slide
    // moves the owner instead, so neither overwrites the other's position.
    Content->SetAnchoredPosition(Content->AnchoredPosition() + Engine::Vec2(x, y));
}

void DialogBubble::SetText(std::string_view text)
{
    if (activeSubLayout) {
        activeSubLayout->SetText(text);
    }
}

void DialogBubble::UpdateText(std::string_view stringId)
{
    if (activeSubLayout) {
        activeSubLayout->UpdateText(stringId);
    }
}

void DialogBubble::StopAllFUE()
{
    FUEHelper::Instance()->AbortFUE();
}

void DialogBubble::LoadMapScreen()
{
    const LevelDescription* level = App::SceneNavigator().CurrentLevel();
    if (hasPlayerMoved || (level && level->extraMovesAvailable > 0)) {
        // Leaving would throw away the move, or those that were bought for this attempt.
        InputBlocker->Find<Engine::Button>()->Click();
        return;
    }
    StopAllFUE();
    Meta::IMetagame& metagame = Metagame();
    ISceneNavigator& navigator = App::SceneNavigator();
    // A negative number stands for no level won yet. This is asked before the map check, so such a
    // player goes to the title from a level too, and without a refund of the life.
    if (metagame.GetHighestLevelCompleted(metagame.MainCampaign()) < 0) {
        navigator.GoToMainMenu();
    } else if (navigator.IsOnMap()) {
        navigator.GoToMainMenu();
        Hud::Instance()->Close();
    } else {
        metagame.RefundLifeForLevelExit();
        navigator.GoToMap();
    }
    DestroyMe();
}

} // namespace Tessarine

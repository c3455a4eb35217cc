/*
 * Shows messages over the board: a text that grows and shrinks, praise after cascades, and notices
 * for a win, a loss and a board without moves. Events of the board and the game start praise and
 * the scramble notices, while AnnounceWin, AnnounceLoss and TakeBackLoss report the ending. They
 * share GameIsOver, which holds back new praise and scramble notices; HurrahStarted holds back
 * praise alone. Board text and praise each keep one running routine, which is stopped before the
 * next begins. Listeners added in OnEnable have to be removed in OnDisable.
 */
#include "level/hud/LevelNotices.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/flow/IGameStateProvider.h"
#include "app/localization/LocalText.h"
#include "audio/MusicManager.h"
#include "audio/SoundManager.h"
#include "board/model/ModelBoard.h"
#include "board/view/ViewBoard.h"
#include "content/levels/LevelDescription.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "engine/util/Random.h"
#include "features/crafting/CraftingDeeplinkHandler.h"
#include "features/crafting/screens/panel/SelectARecipe.h"
#include "level/boosts/BoostDescription.h"
#include "tutorial/FUEHelper.h"
#include "tutorial/TutorialEvents.h"
#include "ui/dialogs/LeavingPicture.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {
namespace {

using Engine::Ease;
using Engine::Seconds;
using Engine::Tween;
using Engine::Vec3;
using Kestro::Audio::SoundManager;

constexpr float BOARD_TEXT_SECONDS = 0.4f;
constexpr float READING_SECONDS = 2.3f;
constexpr float INVISIBLE_SCALE = 0.01f;
constexpr float LONGEST_WAIT_FOR_BAR = 1.2f;
constexpr float PRAISE_ENTRY_SECONDS = 0.3f;
constexpr float PRAISE_SWAY_SECONDS = 0.4f;
constexpr float NOTICE_SECONDS = 1;

// Praise is timed to the next bar unless that is too far off. A bar 0.9 seconds away is waited
// for; with 1.8 seconds to go the next beat is taken instead. Without a music manager there is no
// wait.
float SecondsUntilStrongBeat()
{
    const Kestro::Audio::MusicManager* music = SoundManager::GetMusicManager();
    if (!music) {
        return 0;
    }
    const float untilBar = music->GetTimeUntilNextBar();
    return untilBar > LONGEST_WAIT_FOR_BAR ? music->GetTimeUntilNextBeat() : untilBar;
}

void Announce(int praiseIndex)
{
    if (SoundManager* sound = SoundManager::GetInstance()) {
        sound->PlayAnnouncerEvent(praiseIndex);
    }
}

} // namespace

void LevelNotices::Praise::Describe(Engine::Fields<Praise>& fields)
{
    fields.Add("minimumCascadeCount", &Praise::minimumCascadeCount);
    fields.Add("Probability", &Praise::Probability);
    fields.Add("PraiseText", &Praise::PraiseText);
    fields.Add("fancyPrefab", &Praise::fancyPrefab);
}

void LevelNotices::Describe(Engine::Fields<LevelNotices>& fields)
{
    fields.Add("HammerLabel", &LevelNotices::HammerLabel);
    fields.Add("PraiseLabel", &LevelNotices::PraiseLabel);
    fields.Add("ScrambleLabel", &LevelNotices::ScrambleLabel);
    fields.Add("Praises", &LevelNotices::Praises);
    fields.Add("useFancyPraises", &LevelNotices::useFancyPraises);
    fields.Add("NoMoreMovesPrefab", &LevelNotices::NoMoreMovesPrefab);
    fields.Add("LevelCompletePrefab", &LevelNotices::LevelCompletePrefab);
    fields.Add("GameOverPrefab", &LevelNotices::GameOverPrefab);
}

void LevelNotices::OnEnable()
{
    // Comes before the listeners, since their handlers switch on objects that this creates the
    // first time.
    ResetNotices();
    GameIsOver = false;
    HurrahStarted = false;
    View::ViewBoard::Instance()->Model().OnIdle.Add(this, &LevelNotices::HandleOnIdle);
    App::GameState().OnScrambleBegin.Add(this, &LevelNotices::HandleOnNoMovesRemaining);
    App::GameState().OnScrambleFailed.Add(this, &LevelNotices::HandleOnScrambleFailed);
    IEventManager& events = App::EventManager();
    events.RegisterListenerForEvent<Events::CraftingDeeplink>(this, &LevelNotices::HandleCraftingDeeplink);
    events.RegisterListenerForEvent<Events::DialogSequenceStarted>(this, &LevelNotices::HandleDialogSequenceStarted);
}

void LevelNotices::OnFirstRun()
{
    for (Praise& praise : Praises) {
        // Otherwise fancyObject stays empty, which is how PraiseOnTheBeat knows to use the plain
        // label.
        if (useFancyPraises && praise.fancyPrefab) {
            praise.fancyObject = InstantiateInactive(praise.fancyPrefab, Owner());
        }
    }
}

void LevelNotices::OnDisable()
{
    // The board may be gone or not set up when this runs, so it is not taken for granted as in
    // OnEnable.
    if (const auto board = View::ViewBoard::InstanceOrNull(); board && board->IsInitialized()) {
        board->Model().OnIdle.RemoveAll(this);
    }
    App::GameState().OnScrambleBegin.RemoveAll(this);
    App::GameState().OnScrambleFailed.RemoveAll(this);
    IEventManager& events = App::EventManager();
    events.UnregisterListenerForEvent<Events::CraftingDeeplink>(this, &LevelNotices::HandleCraftingDeeplink);
    events.UnregisterListenerForEvent<Events::DialogSequenceStarted>(this, &LevelNotices::HandleDialogSequenceStarted);
    // AnnounceWin makes the override anew, outside the three notices that ResetNotices keeps and
    // hides.
    Destroy(LevelCompleteObjectOverride);
}

void LevelNotices::ResetNotices()
{
    if (!LevelCompleteObject) {
        LevelCompleteObject = InstantiateInactive(LevelCompletePrefab, Owner());
        NoMoreMovesObject = InstantiateInactive(NoMoreMovesPrefab, Owner());
        GameOverObject = InstantiateInactive(GameOverPrefab, Owner());
    }
    for (const ObjectHandle& notice : {LevelCompleteObject, NoMoreMovesObject, GameOverObject}) {
        UIUtils::SafeSetActive(notice, false);
    }
    ScrambleLabel->Owner().SetActive(false);
    PraiseLabel->Owner().SetActive(false);
    // ShowPlainPraise grows the label from the size it has, so it must begin at nothing.
    PraiseLabel->Owner().SetLocalScale(0);
}

void LevelNotices::AnnounceWin(const LevelDescription* level)
{
    if (level && level->LevelCompleteAknowledgementOverridePrefab) {
        LevelCompleteObjectOverride = Instantiate(level->LevelCompleteAknowledgementOverridePrefab, Owner());
        LevelCompleteObjectOverride->SetActive(true);
    } else {
        LevelCompleteObject->SetActive(true);
    }
    GameIsOver = true;
    // The flag stops new praise, but one that is waiting for its beat or already on show has to be
    // ended here.
    HidePraise();
}

void LevelNotices::AnnounceLoss()
{
    GameOverObject->SetActive(true);
    GameIsOver = true;
    HidePraise();
}

void LevelNotices::TakeBackLoss()
{
    GameOverObject->SetActive(false);
    GameIsOver = false;
}

void LevelNotices::ShowBoardText(std::string_view text, Vec3 position)
{
    SetBoardText(text, position);
    AnimateBoardText(ScaleTextIn(BOARD_TEXT_SECONDS));
}

void LevelNotices::HideBoardText()
{
    AnimateBoardText(ScaleTextOut(BOARD_TEXT_SECONDS));
}

void LevelNotices::SetBoardText(std::string_view text, Vec3 position)
{
    // The last text fades while this one grows.
    LeavingPicture::Of(HammerLabel->Owner());
    // The picture has to be taken before the label changes, or it would show the new text.
    App::Localizer().UpdateTextWithString(*HammerLabel, text);
    HammerLabel->Owner().SetLocalPosition(position);
    OnBoardText();
}

void LevelNotices::AnimateBoardText(Engine::Routine animation)
{
    // Growing and shrinking both write the label's scale each frame, so only one may run at a
    // time.
    textScaleCoroutine.Stop();
    textScaleCoroutine = StartRoutine(std::move(animation));
}

Engine::Routine LevelNotices::ScaleTextIn(float duration)
{
    for (float time = Engine::Time::Delta(); time < duration; time += Engine::Time::Delta()) {
        HammerLabel->Owner().SetLocalScale(time / duration);
        co_await Engine::NextFrame();
    }
    // The loop ends without writing the full size: its last value might be 0.95, at 0.38 of 0.4
    // seconds.
    HammerLabel->Owner().SetLocalScale(1);
}

Engine::Routine LevelNotices::ScaleTextOut(float duration)
{
    Engine::SceneObject& text = HammerLabel->Owner();
    for (float time = Engine::Time::Delta(); text.LocalScale().x > INVISIBLE_SCALE; time += Engine::Time::Delta()) {
        // The amount taken off grows with time and comes off what is left, so the shrinking speeds
        // up. With frames of 0.04 seconds and a duration of 0.4, the scale goes from 1 to 0.9,
        // 0.7, 0.4 and 0.
        text.SetLocalScale(std::max(0.0f, text.LocalScale().x - Engine::Clamp01(time / duration)));
        co_await Engine::NextFrame();
    }
    text.SetLocalScale(0);
}

/// A tap on a boost that the player has none of.
void LevelNotices::HandleCraftingDeeplink(const Events::CraftingDeeplink& link)
{
    // Where there is a crafting panel and a recipe, that is the answer.
    const bool isAnswered = Ui::SelectARecipe::Current() && CraftingDeeplinkHandler::CanTransitionToCrafting(link);
    if (link.fromBoostWheel && !isAnswered) {
        SetBoardText(Localized("HudBoostUsedUp"), {link.boostDescription->PromptLocation, 0});
        AnimateBoardText(ScaleTextInThenOut());
    }
}

Engine::Routine LevelNotices::ScaleTextInThenOut()
{
    co_await ScaleTextIn(BOARD_TEXT_SECONDS);
    co_await Seconds(READING_SECONDS);
    co_await ScaleTextOut(BOARD_TEXT_SECONDS);
}

void LevelNotices::HandleOnIdle(bool idled, int cascadeCount)
{
    // The search runs from the last praise down, so the list must be sorted by rising
    // minimumCascadeCount for the highest match to win. With minimums of 3, 5 and 8, a cascade
    // count of 6 gives index 1. An empty list starts at -1 and is skipped, thanks to the signed
    // index.
    for (int index = static_cast<int>(Praises.size()) - 1; idled && index >= 0; --index) {
        if (Praises[static_cast<size_t>(index)].minimumCascadeCount <= cascadeCount) {
            // There is one try per idle: if chance turns this praise down, no lesser one takes its
            // place.
            ShowPraise(index);
            return;
        }
    }
}

void LevelNotices::ShowPraise(int intensity)
{
    // With a Probability of 0.25, a draw of 0.2 passes and one of 0.25 does not.
    if (HurrahStarted || GameIsOver || Engine::Random::Value() >= Praises[static_cast<size_t>(intensity)].Probability) {
        return;
    }
    HidePraise();
    praiseRoutine = StartRoutine(PraiseOnTheBeat(intensity));
}

void LevelNotices::HidePraise()
{
    // The routine is stopped first; one still waiting for its beat would otherwise bring the
    // praise back.
    praiseRoutine.Stop();
    HideInMotion(PraiseLabel->Owner());
    for (const Praise& praise : Praises) {
        if (praise.fancyObject) {
            HideInMotion(praise.fancyObject);
        }
    }
}

Engine::Routine LevelNotices::PraiseOnTheBeat(int index)
{
    co_await Seconds(SecondsUntilStrongBeat());
    // Asked after the wait, as a tutorial may have begun in the meantime.
    if (FUEHelper::IsTutorialShowing()) {
        co_return;
    }
    if (Praises[static_cast<size_t>(index)].fancyObject) {
        co_await ShowFancyPraise(index);
    } else {
        co_await ShowPlainPraise(index);
    }
}

Engine::Routine LevelNotices::ShowPlainPraise(int index)
{
    const ObjectHandle text = PraiseLabel->Owner();
    // The exit of the last praise runs on after its routine has ended, and would shrink the label
    // against the new entry.
    Tween::CancelAll(text);
    text->SetActive(true);
    PraiseLabel->SetText(Praises[static_cast<size_t>(index)].PraiseText);
    Tween::Scale(text, Vec3(1.2f), PRAISE_ENTRY_SECONDS).SetEase(Ease::OutCubic);
    co_await Seconds(PRAISE_ENTRY_SECONDS);

    Announce(index);
    const Tween sway = Tween::Scale(text, Vec3(1), PRAISE_SWAY_SECONDS).SetEase(Ease::InOutCubic).PingPong();
    // Two halves of 0.4 seconds make one full sway, from 1.2 to 1 and back. The sway is then
    // cancelled, or it would fight the exit over the same scale.
    co_await Seconds(2 * PRAISE_SWAY_SECONDS);

    sway.Cancel();
    const Tween exit = Tween::Scale(text, Vec3(0), PRAISE_ENTRY_SECONDS).SetEase(Ease::InCubic);
    exit.OnComplete([text] { text->SetActive(false); });
}

Engine::Routine LevelNotices::ShowFancyPraise(int index)
{
    const ObjectHandle praise = Praises[static_cast<size_t>(index)].fancyObject;
    praise->SetActive(true);
    // This needs an Animator with at least one clip and takes the first as its measure. A clip of
    // 1.5 seconds keeps the object up for 1.8, since the entry is waited for as well.
    const float length = praise->Find<Engine::Animator>()->Clips().front().length;
    co_await Seconds(PRAISE_ENTRY_SECONDS);
    Announce(index);
    co_await Seconds(length);
    praise->SetActive(false);
}

void LevelNotices::HandleOnNoMovesRemaining()
{
    if (!GameIsOver) {
        NoMoreMovesObject->SetActive(true);
        // The routine also takes this notice down, 2 seconds after it came up.
        StartRoutine(ScrambleKillCoroutine());
    }
}

void LevelNotices::HandleOnScrambleFailed()
{
    if (GameIsOver) {
        return;
    }
    ScrambleLabel->Owner().SetActive(true);
    HidePraise();
    App::Localizer().UpdateTextWithLocalizedString(*ScrambleLabel, "ScrambleFailed");
    // An earlier ScrambleKillCoroutine may have left the label transparent.
    ScrambleLabel->SetColor(Engine::Color::White());
    StartRoutine(ScrambleKillCoroutine());
}

Engine::Routine LevelNotices::ScrambleKillCoroutine()
{
    co_await Seconds(NOTICE_SECONDS);
    // The picture is taken while the text can still be seen. The label itself then turns
    // transparent at once and is switched off a second later.
    LeavingPicture::Of(ScrambleLabel->Owner());
    ScrambleLabel->SetColor(Engine::Color::White().WithAlpha(0));
    co_await Seconds(NOTICE_SECONDS);
    ScrambleLabel->Owner().SetActive(false);
    NoMoreMovesObject->SetActive(false);
}

} // namespace Tessarine

/*
 * Shows the player's lives, the time to the next one and a beating heart, all drawn by Refresh
 * from the current state. Refresh runs every second while the widget is enabled, and also when the
 * lives change or updates are released. It does nothing until OnFirstRun has set hasStarted, so
 * earlier calls have no effect. OnDisable stops the loop and the beat and removes the listeners
 * that OnEnable added.
 */
#include "store/widgets/LivesWidget.h"

#include "app/App.h"
#include "app/flow/ISceneNavigator.h"
#include "app/localization/ILocalizer.h"
#include "content/maps/TemporalItems.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "shell/hud/Hud.h"
#include "store/lives/Lives.h"
#include "store/widgets/WidgetSupport.h"

namespace Tessarine {
namespace {

constexpr float REFRESH_SECONDS = 1;
constexpr float SMALLEST_HEART = 0.95f;
constexpr float LARGEST_HEART = 1.1f;

/// The fewer the lives, the faster the heart beats.
float BeatSeconds(int lives)
{
    // No lives give 0.4, raised to 0.5; 3 lives give 0.7; from 5 lives on it stays at 0.9.
    return std::clamp(0.4f + 0.1f * static_cast<float>(lives), 0.5f, 0.9f);
}

} // namespace

void LivesWidget::Describe(Engine::Fields<LivesWidget>& fields)
{
    fields.Add("HeartIcon", &LivesWidget::HeartIcon);
    fields.Add("InfiniteHeartIcon", &LivesWidget::InfiniteHeartIcon);
    fields.Add("HalfTimeHeartIcon", &LivesWidget::HalfTimeHeartIcon);
    fields.Add("HeartIconContainer", &LivesWidget::HeartIconContainer);
    fields.Add("LivesLabel", &LivesWidget::LivesLabel);
    fields.Add("TimeLabel", &LivesWidget::TimeLabel);
    fields.Add("GetMoreButton", &LivesWidget::GetMoreButton);
    fields.Add("controlHeartColor", &LivesWidget::controlHeartColor);
    fields.Add("countsLifeInPlay", &LivesWidget::countsLifeInPlay);
    fields.Add("CollectionAnimator", &LivesWidget::CollectionAnimator);
    fields.Method("OnClick", &LivesWidget::OnClick);
}

Engine::Handle<LivesWidget> LivesWidget::LastInstance()
{
    return NewestWidget<LivesWidget>();
}

void LivesWidget::OnEnable()
{
    Metagame().OnLivesUpdated.Add(this, [this](int) { Refresh(); });
    // A failed level load opens the same dialog as a tap.
    App::SceneNavigator().OnLevelLoadFailed.Add(this, &LivesWidget::OnClick);
    SetLivesDirty();
    refreshRoutine = StartRoutine(RefreshEverySecond());
}

void LivesWidget::OnFirstRun()
{
    LiveWidgets<LivesWidget>().emplace_back(this);
    // Must be set before the Refresh below, which would otherwise return at once.
    hasStarted = true;
    ServerSideTunablesManager& tunables = ServerSideTunablesManager::Instance();
    if (tunables.HasOnlineData()) {
        ReadHalfTimeTunable();
    } else {
        // HandleOnlineData takes this listener off again, so the tunable is read once.
        tunables.OnAllClientsHaveOnlineData.Add(this, &LivesWidget::HandleOnlineData);
    }
    Refresh();
    CallAfter(REFRESH_SECONDS, [this] { SetLivesDirty(); });
}

void LivesWidget::OnDisable()
{
    // The loop in RefreshEverySecond has no end of its own; OnEnable starts a new one.
    refreshRoutine.Stop();
    livesScaleTween.Cancel();
    Metagame().OnLivesUpdated.RemoveAll(this);
    App::SceneNavigator().OnLevelLoadFailed.RemoveAll(this);
}

void LivesWidget::ReadHalfTimeTunable()
{
    usingHalfTimeHeart = ServerSideTunablesManager::Instance().GetBoolProperty("halfTimeHeart", false);
}

void LivesWidget::HandleOnlineData(bool)
{
    ServerSideTunablesManager::Instance().OnAllClientsHaveOnlineData.RemoveAll(this);
    ReadHalfTimeTunable();
    Refresh();
}

void LivesWidget::OnClick()
{
    Hud::Instance()->ShowOutOfLivesDialog(false);
}

void LivesWidget::DisableUpdates(bool disable)
{
    updatesDisabled = disable;
    Refresh();
}

void LivesWidget::EnableAddButton(bool enable)
{
    // Remembered because Refresh sets the button's state again each time and would undo a change
    // made only here.
    isAddButtonEnabled = enable;
    GetMoreButton->Owner().SetActive(enable);
}

void LivesWidget::PlayCollectAnimation()
{
    // Unlike the currency widget's animation, this one does not turn updates back on; whoever
    // turned them off must do so.
    if (Owner().IsActiveInHierarchy()) {
        StartRoutine(PlayCollectState(CollectionAnimator));
    }
}

Engine::Routine LivesWidget::RefreshEverySecond()
{
    while (true) {
        Refresh();
        co_await Engine::Seconds(REFRESH_SECONDS);
    }
}

void LivesWidget::Refresh()
{
    if (updatesDisabled || !hasStarted) {
        return;
    }
    Meta::ILifeGate& lifeGate = Metagame();
    Engine::TimeSpan untilNextLife;
    const int lives = lifeGate.LifeCheck(untilNextLife, countsLifeInPlay);
    const bool areFull = lives >= lifeGate.MaxLives();
    const bool areInfinite = Lives::AreInfinite();

    ShowHeart(lives, areInfinite);
    // Infinite lives go before full ones: with 5 of 5 lives and the infinite item running, the
    // label counts that item down.
    if (areInfinite) {
        const Meta::IPlayerTemporals& temporals = Profile().GetTemporals();
        TimeLabel->SetText(Lives::CountdownTextWithHours(temporals.TimeRemaining(TemporalItems::InfiniteLives())));
    } else if (areFull) {
        App::Localizer().UpdateTextWithLocalizedString(*TimeLabel, "LivesFull");
    } else {
        TimeLabel->SetText(Lives::CountdownText(untilNextLife));
    }
    // The new count is stored even without a container, and the beat changes only when the count
    // does, not every second.
    if (std::exchange(previousLifeCount, lives) != lives && HeartIconContainer) {
        Pulse(lives);
    }
    GetMoreButton->SetInteractable(!areFull);
    // Lives that fill up hide the button, and a lost life brings it back if it is enabled.
    GetMoreButton->Owner().SetActive(isAddButtonEnabled && !areFull);
}

void LivesWidget::ShowHeart(int lives, bool areInfinite)
{
    // One of the three hearts shows at a time; infinite lives take precedence over the half-time
    // choice.
    InfiniteHeartIcon->Owner().SetActive(areInfinite);
    HeartIcon->Owner().SetActive(!areInfinite && !usingHalfTimeHeart);
    HalfTimeHeartIcon->Owner().SetActive(!areInfinite && usingHalfTimeHeart);
    if (controlHeartColor) {
        (usingHalfTimeHeart ? HalfTimeHeartIcon : HeartIcon)->SetGrey(lives < 1);
    }
    LivesLabel->Owner().SetActive(!areInfinite);
    LivesLabel->SetText(std::to_string(lives));
}

void LivesWidget::Pulse(int lives)
{
    if (lives < 1) {
        livesScaleTween.Cancel();
    } else if (livesScaleTween.IsRunning()) {
        // Changes the pace without starting a new tween: going from 5 lives to 4 shortens the beat
        // from 0.9 to 0.8 seconds.
        livesScaleTween.SetDuration(BeatSeconds(lives));
    } else {
        livesScaleTween = Engine::Tween::Scale(HeartIconContainer, Engine::Vec3(LARGEST_HEART), BeatSeconds(lives));
        livesScaleTween.From(Engine::Vec3(SMALLEST_HEART)).SetEase(Engine::Ease::InOutSine).PingPong();
    }
}

} // namespace Tessarine

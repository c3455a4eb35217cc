/*
 * Times the end of a level by the music. Bar events keep the bar length and raise a flag, string
 * events launch fireworks, and the first beat starts the end routine, which runs once. That
 * routine plays the win or lose sound, waits for bars and for the board to come to rest, and then
 * hands over to the level HUD's FinishLevelSequence. Without fireworks it starts at once and waits
 * for the board alone.
 */
#include "level/hud/LastHurrahSequence.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/flow/IGameStateProvider.h"
#include "audio/AudioEventList.h"
#include "audio/SoundManager.h"
#include "board/view/ViewBoard.h"
#include "engine/core/Log.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/Time.h"
#include "engine/util/Random.h"
#include "level/hud/LevelHUD.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "shell/hud/Hud.h"
#include "telemetry/Counters.h"
#include "telemetry/WendermoorObject.h"

namespace Tessarine {
namespace {

using Engine::Vec3;
using Kestro::Audio::AudioEventList;

constexpr int BARS_OF_FIREWORKS = 3;
constexpr Vec3 LARGE_ROCKET_SCALE{2.5f, 2.5f, 1};

constinit Engine::Handle<LastHurrahSequence> lastHurrah;

Vec3 RandomPointBetween(Engine::Vec2 min, Engine::Vec2 max)
{
    const float x = Engine::Random::Range(min.x, max.x);
    const float y = Engine::Random::Range(min.y, max.y);
    return {x, y, 0};
}

} // namespace

void LastHurrahSequence::Describe(Engine::Fields<LastHurrahSequence>& fields)
{
    fields.Add("RocketPrefab", &LastHurrahSequence::RocketPrefab);
    fields.Add("GlitterPrefab", &LastHurrahSequence::GlitterPrefab);
    fields.Add("ShouldPlayFireworks", &LastHurrahSequence::ShouldPlayFireworks);
}

Engine::Handle<LastHurrahSequence> LastHurrahSequence::Instance()
{
    return lastHurrah;
}

void LastHurrahSequence::OnCreate()
{
    if (lastHurrah) {
        Engine::Log::Error("Created multiple LastHurrahSequences");
    }
    lastHurrah = this;
}

void LastHurrahSequence::OnFirstRun()
{
    // Without fireworks there is no beat to wait for. The listeners are still added, but a later
    // beat finds hasBegunEndSequence set and does nothing.
    if (!ShouldPlayFireworks) {
        BeginEndSequence();
    }
    IEventManager& events = App::EventManager();
    events.RegisterListenerForEvent<Events::MusicBar>(this, &LastHurrahSequence::HandleMusicBar);
    events.RegisterListenerForEvent<Events::MusicBeat>(this, [this](auto&) { BeginEndSequence(); });
    events.RegisterListenerForEvent<Events::MusicString>(this, &LastHurrahSequence::HandleMusicString);
}

void LastHurrahSequence::OnDestroy()
{
    Engine::Time::SetScale(1);
}

void LastHurrahSequence::SetNextBarTime()
{
    nextBarTime = Engine::Time::SinceSceneLoad() + BarDuration;
}

float LastHurrahSequence::GetTimeUntilNextBar() const
{
    return static_cast<float>(nextBarTime - Engine::Time::SinceSceneLoad());
}

void LastHurrahSequence::HandleMusicBar(const Events::MusicBar& bar)
{
    // The length is stored first because SetNextBarTime adds it to the clock: a bar of 2 seconds
    // reported at 10 puts the next one at 12, so GetTimeUntilNextBar gives 0.5 at 11.5.
    BarDuration = bar.Duration;
    isBar = true;
    SetNextBarTime();
}

void LastHurrahSequence::HandleMusicString(const Events::MusicString& cue)
{
    if (!ShouldPlayFireworks) {
        return;
    }
    if (cue.callback == "Trigger_Firework") {
        SpawnFirework();
    } else if (cue.callback == "Trigger_Firework_Initial") {
        SpawnInitialFirework();
    } else if (cue.callback == "Trigger_Firework_Large") {
        SpawnLargeFirework();
    }
}

void LastHurrahSequence::SpawnFirework() const
{
    Instantiate(RocketPrefab, RandomPointBetween({-3, -4}, {3, 4}));
}

void LastHurrahSequence::SpawnInitialFirework() const
{
    SpawnLargeFirework();
    Instantiate(GlitterPrefab);
}

void LastHurrahSequence::SpawnLargeFirework() const
{
    // Large rockets keep closer to the middle and low down: x within 1 and y from -4 to -1, where
    // ordinary ones spread over 3 and 4 to either side.
    Instantiate(RocketPrefab, RandomPointBetween({-1, -4}, {1, -1}))->SetLocalScale(LARGE_ROCKET_SCALE);
}

void LastHurrahSequence::BeginEndSequence()
{
    // The exchange returns the old value, so only the first call starts the routine, however many
    // beats follow.
    if (!std::exchange(hasBegunEndSequence, true)) {
        StartRoutine(EndSequenceCoroutine());
    }
}

Engine::Routine LastHurrahSequence::EndSequenceCoroutine()
{
    Meta::IPlayerCounters& counters = Profile().GetCounters();
    counters.Pause();
    WendermoorObject::Instance().FrameRate().Pause();
    const bool won = App::GameState().GameWon();
    // Settled once for the whole routine, so the bars before and after the wait for the board go
    // together.
    const bool celebrates = won && ShouldPlayFireworks;
    SendAudioEvent(won);

    // Counts bar events, not seconds. If the routine starts halfway through a bar, the first wait
    // takes only the other half, and the three waits last about two and a half bars.
    for (int bar = 0; celebrates && bar < BARS_OF_FIREWORKS; ++bar) {
        co_await WaitForNextBar();
    }
    co_await Engine::Until([] { return View::ViewBoard::Instance()->IsIdle(); });
    // The board can come to rest in the middle of a bar; this brings the ending back onto the
    // music.
    if (celebrates) {
        co_await WaitForNextBar();
    }
    // A loss with fireworks enabled waits here too, though it skipped the bars above. The length
    // is 0 if no bar was ever reported.
    if (ShouldPlayFireworks) {
        co_await Engine::Seconds(BarDuration);
    }

    Hud::Instance()->GetLevelHUD()->FinishLevelSequence();
    counters.Resume();
    if (!won) {
        Destroy(Owner());
    }
}

Engine::Routine LastHurrahSequence::WaitForNextBar()
{
    // Cleared first, or a bar that came before the call would end the wait at once.
    isBar = false;
    co_await Engine::Until([&] { return isBar; });
}

void LastHurrahSequence::SendAudioEvent(bool won) const
{
    auto& win = ShouldPlayFireworks ? AudioEventList::SET_GAMEPLAY_STATE_GAMEPLAY_WIN
                                    : AudioEventList::SET_GAMEPLAY_STATE_GAMEPLAY_WIN_NOFIREWORKS;
    Kestro::Audio::PlaySound(won ? win : AudioEventList::SET_GAMEPLAY_STATE_GAMEPLAY_LOSE);
}

} // namespace Tessarine

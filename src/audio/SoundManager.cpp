/*
 * Turns what happens in the game into posts and parameter values for the platform's sound engine.
 * OnCreate brings up the engine and the helper managers, OnFirstRun subscribes to game events, and
 * the handlers answer those events with a sound or a parameter. They go through PlaySoundEvent and
 * SetGameParameter, which check soundEngine, so once OnApplicationQuit has cleared that pointer
 * they fall silent without checks of their own. Routines keep the pan of moving objects fresh
 * between events. The free functions at the end take the same path through instance.
 */
#include "audio/SoundManager.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "app/flow/IGameStateProvider.h"
#include "app/flow/ISceneNavigator.h"
#include "audio/AudioQualityManager.h"
#include "audio/MixManager.h"
#include "audio/MusicManager.h"
#include "audio/PanHandler.h"
#include "audio/SoundBankManager.h"
#include "audio/adapters/StaticPlatformAudioFactory.h"
#include "board/view/BoardViewEvents.h"
#include "content/levels/LevelDescription.h"
#include "engine/core/Log.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "engine/util/Text.h"
#include "level/boosts/BoostDescription.h"

#include <algorithm>

namespace Kestro::Audio {

using Tessarine::App;

namespace {

constexpr int ArticulationIntervalMilliseconds = 50;
constexpr float CLOUD_TICK_SECONDS = 0.1f;
/// The world x at which a moving object is heard fully from one side.
constexpr float PAN_EDGE = 5;
constexpr float PERCENT = 100;

// Set in OnCreate and read by the static getters, the component below and the free functions.
// constinit fixes its starting value before any code runs, so an early caller finds it empty
// rather than uninitialised.
constinit Engine::Handle<SoundManager> instance;

/// Null for a scene that has no sound.
AudioEvent* SceneLoadedEvent(std::string_view scene, const Tessarine::LevelDescription* level)
{
    // Exact names come first, and a row with a null event ends the search too: such a scene stays
    // silent even while a level is current.
    const std::pair<std::string_view, AudioEvent*> namedScenes[] = {
        {"", nullptr},
        {"GameEntry", nullptr},
        {"LegalScreen", &AudioEventList::PLAY_LEVELLOADED_LEGALSCREEN},
        {"Intro_page_1", &AudioEventList::PLAY_LEVELLOADED_INTRO_PAGE1},
        {"Intro_page_2", &AudioEventList::PLAY_LEVELLOADED_INTRO_PAGE2},
        {"MainMenu", &AudioEventList::PLAY_LEVELLOADED_MAINMENU},
    };
    for (const auto& [name, event] : namedScenes) {
        if (scene == name) {
            return event;
        }
    }
    using Engine::Text::Contains;
    // Tested before the level, so a map opened while a level is still current gets the map's event
    // and not a gameplay one.
    if (Contains(scene, "Map") || Contains(scene, "Crafting") || Contains(scene, "Constellations")) {
        return &AudioEventList::PLAY_LEVELLOADED_MAP;
    }
    if (level && Contains(level->SceneFilename, "Tutorial")) {
        return &AudioEventList::PLAY_LEVELLOADED_GAMEPLAY_TUTORIAL;
    }
    if (!level || scene == "LevelMenuTransition") {
        return nullptr;
    }
    const bool isDaily = level->levelType == Tessarine::LevelType::DailyChallenge;
    return isDaily ? &AudioEventList::PLAY_LEVELLOADED_GAMEPLAY_DAILYCHALLENGE
                   : &AudioEventList::PLAY_LEVELLOADED_GAMEPLAY_DEFAULT;
}

} // namespace

void SoundManager::ArticulatedSoundComponent::OnDestroy()
{
    // The manager can go before the object does, and then there is no list left to leave.
    if (instance) {
        instance->StopArticulatingSound(Owner());
    }
}

// Defined here, where the helper managers are complete types: the unique_ptr members could not be
// destroyed from the header, which only forward-declares them.
SoundManager::SoundManager() = default;
SoundManager::~SoundManager() = default;

void SoundManager::Describe(Engine::Fields<SoundManager>& fields)
{
    fields.Add("_showDebug", &SoundManager::_showDebug);
    fields.Add("audioParticleTrackerPrefab", &SoundManager::audioParticleTrackerPrefab);
    fields.Add("borrowedBoostSounds", &SoundManager::borrowedBoostSounds);
}

SoundManager* SoundManager::GetInstance()
{
    return instance.Get();
}

MusicManager* SoundManager::GetMusicManager()
{
    return instance ? instance->musicManager.get() : nullptr;
}

SoundBankManager* SoundManager::GetSoundBankManager()
{
    return instance ? instance->soundBankManager.get() : nullptr;
}

MixManager* SoundManager::GetMixManager()
{
    return instance ? instance->mixManager.get() : nullptr;
}

void SoundManager::OnCreate()
{
    instance = this;
    Owner().KeepAcrossScenes();
    soundEngine = &PlatformAudio::StaticPlatformAudioFactory::SoundEngine();
    soundEngine->Initialize();
    // Before anything is posted: an end that nobody hears would leave its event's count raised for good.
    soundEngine->RegisterFinishCallback(&SoundManager::EventFinishCallback);

    musicManager = std::make_unique<MusicManager>(*soundEngine, *this);
    soundBankManager = std::make_unique<SoundBankManager>(*soundEngine, *this);
    mixManager = std::make_unique<MixManager>(*soundEngine, *this);
}

void SoundManager::OnFirstRun()
{
    soundEngine->RegisterGameObject(Owner());
    ListenToCrafting();
    App::EventManager().RegisterListenerForEvent<Tessarine::Events::BoostSpent>(this, &SoundManager::HandleBoostSpent);
    App::EventManager().RegisterListenerForEvent<Tessarine::Events::FirstDialogOpened>(
        this, [this](const auto&) { PlaySoundEvent(AudioEventList::MUSICMIX_FEEDDOWN_UIUP); });
    App::EventManager().RegisterListenerForEvent<Tessarine::Events::LastDialogClosed>(
        this, [this](const auto&) { PlaySoundEvent(AudioEventList::MUSICMIX_FEEDUP_UIDOWN); });
    App::GameState().OnScoreWillBecomeFinal.Add(this, &SoundManager::HandleOnScoreWillBecomeFinal);

    Engine::World& world = Engine::World::Instance();
    world.SceneLoaded.Add(this, &SoundManager::OnSceneLoaded);
    // The listener above hears only of later scenes, so the one already open is handled by hand.
    // This needs musicManager, which OnCreate has made.
    OnSceneLoaded(world.SceneName());
}

void SoundManager::OnLateUpdate()
{
    if (soundEngine) {
        soundEngine->RenderUpdate();
    }
}

void SoundManager::OnDisable()
{
    // The flag is cleared along with the listeners, so the next scene load subscribes again
    // through FollowLevelProgress.
    if (std::exchange(isFollowingLevelProgress, false)) {
        App::GameState().OnGameplayGoalUpdated.RemoveAll(this);
        App::GameState().OnGameplayLimitUpdated.RemoveAll(this);
    }
}

void SoundManager::OnDestroy()
{
    PlaySoundEvent(AudioEventList::MUSIC_GLOBAL_STOP);
}

void SoundManager::OnApplicationPause(bool paused)
{
    if (soundEngine && paused) {
        soundEngine->EngineSuspend();
    } else if (soundEngine) {
        soundEngine->EngineResume();
    }
}

void SoundManager::OnApplicationQuit()
{
    // The pointer is cleared before the engine ends, so a call that arrives while Terminate runs
    // finds no engine. A second quit finds null and does nothing.
    if (PlatformAudio::SoundEngine* engine = std::exchange(soundEngine, nullptr)) {
        engine->Terminate();
    }
}

void SoundManager::PlaySoundEvent(AudioEvent& event, Emitter eventObject)
{
    if (!soundEngine || !event.CanPlay()) {
        return;
    }
    const Emitter target = eventObject.WasGiven() ? eventObject : Emitter(Owner());
    if (event.TrackEvent()) {
        // The count goes up before the post, so the end of a sound cannot be counted ahead of its
        // start. Events that are not tracked ask for no finish callback and raise no count.
        event.EventStarted();
        soundEngine->PostEventWithFinishCallback(event, target);
    } else {
        soundEngine->PostEvent(event, target);
    }
    // Takes the object as given, not target: a sound without one leaves the manager's own pan
    // alone.
    SetObjectPan(eventObject);
}

void SoundManager::PlaySoundEvent(std::string_view eventName, Emitter eventObject)
{
    if (AudioEvent* event = AudioEventTools::FindEvent(Engine::Text::ToUpper(eventName))) {
        PlaySoundEvent(*event, eventObject);
    }
}

void SoundManager::PlayEventOfFamily(std::string_view prefix, std::string_view itemName)
{
    // Spaces are taken out of the item's name, and the lookup raises the case: with the prefix
    // "Play_UI_Gameplay_Boost_Spent_", an item "Moon Lamp" asks for
    // PLAY_UI_GAMEPLAY_BOOST_SPENT_MOONLAMP.
    PlaySoundEvent(std::string(prefix) + Engine::Text::Replace(itemName, " ", ""));
}

void SoundManager::EventFinishCallback(Engine::SoundId eventID)
{
    // The engine hands back only the id, which is enough to find the event and lower its count. An
    // unknown id is ignored.
    if (AudioEvent* event = AudioEventTools::FindEvent(eventID)) {
        event->EventFinished();
    }
}

void SoundManager::SetGameParameter(const AudioRTPC& parameter, float value, Emitter object)
{
    if (soundEngine) {
        soundEngine->SetRTPCValue(parameter, value, object);
    }
}

void SoundManager::SetGameParameter(std::string_view parameter, float value, Emitter object)
{
    if (soundEngine) {
        soundEngine->SetRTPCValue(parameter, value, object);
    }
}

void SoundManager::SetObjectPan(Emitter object)
{
    // The camera is looked up on first need, and again whenever the handle has gone empty. If
    // there is none, no new pan is sent.
    if (object && !mainCamera) {
        mainCamera = Engine::Camera::Main();
    }
    if (object && mainCamera) {
        SetGameParameter(AudioRTPCList::OBJECTPAN, PanHandler::SetPanWithCameraView(object, mainCamera), object);
    }
}

void SoundManager::SendCharmToAux(Engine::SoundId aux, bool isActive, Emitter charm)
{
    if (soundEngine) {
        soundEngine->RegisterGameObject(charm);
        soundEngine->RouteToAux(aux, isActive ? 1 : 0, charm);
    }
}

void SoundManager::SetAudioQuality()
{
    if (soundEngine) {
        AudioQualityManager(*soundEngine, *this).Init();
    }
}

void SoundManager::OnSceneLoaded(const std::string& sceneName)
{
    // Runs before the early return below, so a scene without a sound still gets its listeners back
    // after OnDisable.
    FollowLevelProgress();
    const Tessarine::LevelDescription* level = App::SceneNavigator().CurrentLevel();
    AudioEvent* event = SceneLoadedEvent(sceneName, level);
    if (!event) {
        return;
    }
    // The title is not always the first scene: the terms can come before it, and the command line leads past it.
    if (sceneName == "MainMenu" || !hasStartedMusic) {
        musicManager->PostMusicEvent(AudioEventList::MUSIC_GLOBAL_START);
        hasStartedMusic = true;
    }
    PlaySoundEvent(*event);
}

void SoundManager::FollowLevelProgress()
{
    // This is called on each scene load; the flag keeps the handlers from being added twice.
    if (!std::exchange(isFollowingLevelProgress, true)) {
        App::GameState().OnGameplayGoalUpdated.Add(this, &SoundManager::HandleOnGoalSummaryChanged);
        App::GameState().OnGameplayLimitUpdated.Add(this, &SoundManager::OnLimitSummaryChanged);
    }
}

void SoundManager::HandleOnScoreWillBecomeFinal(bool win, int /*score*/, int /*stars*/)
{
    PlaySoundEvent(AudioEventList::STOP_ALL_LEVEL_LOOPS);
    if (win) {
        PlaySoundEvent(AudioEventList::PLAY_GEM_SWAP_SUCCESS_LASTHURRAHWIN);
        PlaySoundEvent(AudioEventList::SET_GAMEPLAY_STATE_GAMEPLAY_WIN);
    }
}

void SoundManager::HandleOnGoalSummaryChanged(Tessarine::IGoalState& /*newState*/)
{
    const std::vector<Tessarine::IGoalState*> goals = App::GameState().Goals();
    if (goals.empty()) {
        return;
    }
    float sum = 0;
    for (const Tessarine::IGoalState* goal : goals) {
        sum += goal->PercentComplete();
    }
    // The mean of the goals as a percentage: goals at 1 and 0.5 give 1.5 / 2 * 100 = 75. The
    // return above keeps an empty list from dividing by zero.
    SetGameParameter(AudioRTPCList::PERCENTOBJECTIVESCOMPLETE, sum / static_cast<float>(goals.size()) * PERCENT);
}

void SoundManager::OnLimitSummaryChanged(Tessarine::ILimitState& newState)
{
    const float remaining = newState.PercentRemaining();
    // A report that leaves the fraction as it was is dropped, so neither the tally sound nor the
    // parameter is repeated. The stored value starts at 0.
    if (remaining == RemainingMovesPercent) {
        return;
    }
    if (App::GameState().GameOver()) {
        PlaySoundEvent(AudioEventList::PLAY_LASTHURRAH_MOVESLEFT_TALLY);
    }
    // Sent as the share used up: 0.25 remaining gives (1 - 0.25) * 100 = 75.
    SetGameParameter(AudioRTPCList::PERCENTMOVESCOMPLETE, (1 - remaining) * PERCENT);
    RemainingMovesPercent = remaining;
}

void SoundManager::OnSwap(bool success, Emitter swapCell)
{
    PlaySoundEvent(success ? AudioEventList::PLAY_GEM_SWAP_SUCCESS : AudioEventList::PLAY_GEM_SWAP_FAIL, swapCell);
    // A swap starts a new chain, so the next cascade counts as 1.
    CascadeCount = 0;
}

void SoundManager::PlayCascadeEvent()
{
    if (!soundEngine) {
        return;
    }
    ++CascadeCount;
    // Sent before the event, so the sound starts with its place in the chain already set. The
    // value is global, as no object is given.
    SetGameParameter("CascadeCount", static_cast<float>(CascadeCount));
    PlaySoundEvent(AudioEventList::PLAY_GEM_CASCADE);
    if (_showDebug) {
        Engine::Log::Error("Audio: CascadeCount == {}", CascadeCount);
    }
}

void SoundManager::GamePlayBoostSelected(const Tessarine::BoostDescription* boost)
{
    if (boost) {
        isBoostAimed = true;
        PlaySoundEvent(AudioEventList::MIX_BOOSTSELECT);
        PlayBoostEvent("Play_UI_Gameplay_Boost_Select_", *boost);
    }
}

void SoundManager::GamePlayBoostDeselected()
{
    // Testing and clearing in one step makes a second cancel silent, and also a cancel after
    // HandleBoostSpent, which has cleared the flag.
    if (std::exchange(isBoostAimed, false)) {
        PlaySoundEvent(AudioEventList::MIX_BOOSTSELECT_UNDO);
        PlaySoundEvent(AudioEventList::PLAY_UI_GAMEPLAY_BOOST_CANCEL);
    }
}

void SoundManager::HandleBoostSpent(const Tessarine::Events::BoostSpent& event)
{
    isBoostAimed = false;
    PlaySoundEvent(AudioEventList::MIX_BOOSTSELECT_UNDO);
    PlayBoostEvent("Play_UI_Gameplay_Boost_Spent_", *event.Boost);
}

void SoundManager::PlayBoostEvent(std::string_view prefix, const Tessarine::BoostDescription& boost)
{
    // An entry in borrowedBoostSounds replaces the boost's name in the event; without one, the
    // boost's own name is used.
    const std::string* lender = borrowedBoostSounds.TryGet(boost.Name());
    PlayEventOfFamily(prefix, lender ? *lender : boost.Name());
}

void SoundManager::RecipeClicked(Emitter object)
{
    PlaySoundEvent(AudioEventList::PLAY_UI_CRAFTING_BUTTON_SELECTRECIPE, object);
    StartArticulatingSound(object);
}

void SoundManager::SetPanByWorldPosition(Emitter object)
{
    SetGameParameter(AudioRTPCList::OBJECTPAN, PanHandler::SetPanWithMinMaxValues(object, -PAN_EDGE, PAN_EDGE), object);
}

void SoundManager::StartArticulatingSound(Emitter soundObject)
{
    // The component tells the manager when the object is destroyed. The object must exist, since
    // the handle is dereferenced at once.
    soundObject->FindOrAdd<ArticulatedSoundComponent>();
    if (std::ranges::count(ArticulatedSounds, soundObject) == 0) {
        ArticulatedSounds.push_back(soundObject);
    }
    // One routine serves the whole list. It ends by itself when the list runs empty, so it may
    // have to be started anew.
    if (!articulation.IsRunning()) {
        articulation = StartRoutine(Articulate());
    }
}

void SoundManager::StopArticulatingSound(Emitter soundObject)
{
    std::erase(ArticulatedSounds, soundObject);
    if (soundObject) {
        Engine::Destroy(soundObject->Find<ArticulatedSoundComponent>());
    }
}

Engine::Routine SoundManager::Articulate()
{
    while (true) {
        std::erase_if(ArticulatedSounds, [](Emitter object) { return !object; });
        if (ArticulatedSounds.empty()) {
            co_return;
        }
        for (const Emitter& object : ArticulatedSounds) {
            SetPanByWorldPosition(object);
        }
        // The wait lies outside the loop over the list, so objects can be added or removed between
        // rounds without upsetting an iteration.
        co_await Engine::Seconds(ArticulationIntervalMilliseconds / 1000.0);
    }
}

void SoundManager::BeginCloudDrag(Emitter cloud)
{
    PlaySoundEvent(AudioEventList::PLAY_CLOUD_MOVE_PICKUP, cloud);
    cloudRoutines.push_back(StartRoutine(FollowCloud(cloud)));
}

void SoundManager::EndCloudDrag(Emitter cloud)
{
    PlaySoundEvent(AudioEventList::PLAY_CLOUD_MOVE_RELEASE, cloud);
    // Stops the routines of all clouds, not just this one's, and leaves the list empty for the
    // next drag.
    for (const Engine::RoutineHandle& routine : std::exchange(cloudRoutines, {})) {
        routine.Stop();
    }
}

Engine::Routine SoundManager::FollowCloud(Emitter cloud)
{
    Engine::Vec3 lastPosition = cloud ? cloud->Position() : Engine::Vec3();
    while (cloud) {
        // The distance since the last tick over the tick's length gives the speed: 0.3 units in
        // 0.1 s is 3 units a second. The first pass measures from where the cloud stands and sends
        // 0.
        const float distance = glm::distance(cloud->Position(), lastPosition);
        SetPanByWorldPosition(cloud);
        SetGameParameter(AudioRTPCList::OBJECTSPEED, distance / CLOUD_TICK_SECONDS, cloud);
        lastPosition = cloud->Position();
        co_await Engine::Seconds(CLOUD_TICK_SECONDS);
    }
}

void PlaySound(AudioEvent& event, SoundManager::Emitter eventObject)
{
    if (instance) {
        instance->PlaySoundEvent(event, eventObject);
    }
}

void PlaySound(std::string_view eventName, SoundManager::Emitter eventObject)
{
    if (instance) {
        instance->PlaySoundEvent(eventName, eventObject);
    }
}

void PlaySoundOfRow(AudioEvent& event, int place)
{
    if (instance) {
        // Set first and without an object, so that the event, posted on the manager's own, starts
        // with the right place.
        instance->SetGameParameter(AudioRTPCList::GENERICCOUNTER, static_cast<float>(place));
        instance->PlaySoundEvent(event);
    }
}

} // namespace Kestro::Audio

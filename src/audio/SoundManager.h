#pragma once

#include "audio/AudioEventList.h"
#include "audio/AudioRTPCList.h"
#include "engine/scene/Component.h"
#include "engine/util/OrderedMap.h"

#include <memory>
#include <string>
#include <vector>

namespace Engine {
class Camera;
} // namespace Engine

namespace PlatformAudio {
class SoundEngine;
} // namespace PlatformAudio

namespace Tessarine {
class BoostDescription;
class IGoalState;
class ILimitState;
class RecipeDescription;

namespace Crafting {
class ICraftLab;
}

namespace Events {
struct BoostSpent;
struct CraftingDeeplink;
struct CraftingDialogClosed;
struct CraftingFinished;
struct CraftingHurried;
struct CraftingRedeemed;
struct CraftingStarted;
} // namespace Events
} // namespace Tessarine

namespace Kestro::Audio {

class MixManager;
class MusicManager;
class SoundBankManager;

/// The one place through which the game makes sound. It lives for the whole run, on the object tagged "SoundEngine".
/// A sound that is posted on an object is panned to that object's place on the screen.
class SoundManager : public Engine::Component {
public:
    using Emitter = Engine::Handle<Engine::SceneObject>;

    /// Marks an object whose pan is being followed, and ends that when the object goes.
    class ArticulatedSoundComponent : public Engine::Component {
    private:
        void OnDestroy() override;
    };

    SoundManager();
    ~SoundManager() override;

    static void Describe(Engine::Fields<SoundManager>& fields);

    /// These are null until start-up has made the manager.
    static SoundManager* GetInstance();
    static MusicManager* GetMusicManager();
    static SoundBankManager* GetSoundBankManager();
    static MixManager* GetMixManager();

    /// Null once the application has quit, and then the manager does nothing.
    PlatformAudio::SoundEngine* SoundEngine() const { return soundEngine; }
    void SetSoundEngine(PlatformAudio::SoundEngine* engine) { soundEngine = engine; }

    /// An event at its instance limit is dropped.
    void PlaySoundEvent(AudioEvent& event, Emitter eventObject = {});
    /// In any case of letters. A name that is no event is dropped without a message.
    void PlaySoundEvent(std::string_view eventName, Emitter eventObject = {});

    /// Without an object the value is global.
    void SetGameParameter(const AudioRTPC& parameter, float value, Emitter object = {});
    void SetGameParameter(std::string_view parameter, float value, Emitter object = {});
    void SetObjectPan(Emitter object);
    /// The bus is one of AudioCharmsAuxSends.
    void SendCharmToAux(Engine::SoundId aux, bool isActive, Emitter charm);
    void SetAudioQuality();

    /// Keeps the object's pan up to date while it moves.
    void StartArticulatingSound(Emitter soundObject);
    void StopArticulatingSound(Emitter soundObject);

    void OnSwap(bool success, Emitter swapCell);
    void PlayCascadeEvent();
    /// The object is that of the cell group.
    void BeginCloudDrag(Emitter cloud);
    void EndCloudDrag(Emitter cloud);
    void GamePlayBoostSelected(const Tessarine::BoostDescription* boost);
    /// Is silent for a boost that has been spent.
    void GamePlayBoostDeselected();
    void CraftingDialogOpened();
    void RecipeClicked(Emitter object);

    /// The score and the praise have no sound of the manager's making: their effects bring their own.
    void IncrementScore(int /*points*/) {}
    void PlayAnnouncerEvent(int /*announcerEvent*/) {}

    /// The template of an object that follows one particle and sounds for it; see AudioParticleTracker.
    Emitter audioParticleTrackerPrefab;

private:
    void OnCreate() override;
    void OnFirstRun() override;
    void OnLateUpdate() override;
    void OnDisable() override;
    void OnDestroy() override;
    void OnApplicationPause(bool paused) override;
    void OnApplicationQuit() override;

    static void EventFinishCallback(Engine::SoundId eventID);
    void OnSceneLoaded(const std::string& sceneName);
    void FollowLevelProgress();
    void HandleBoostSpent(const Tessarine::Events::BoostSpent& event);
    void HandleOnScoreWillBecomeFinal(bool win, int score, int stars);
    void HandleOnGoalSummaryChanged(Tessarine::IGoalState& newState);
    void OnLimitSummaryChanged(Tessarine::ILimitState& newState);
    void PlayEventOfFamily(std::string_view prefix, std::string_view itemName);

    void PlayBoostEvent(std::string_view prefix, const Tessarine::BoostDescription& boost);
    void SetPanByWorldPosition(Emitter object);
    Engine::Routine Articulate();
    Engine::Routine FollowCloud(Emitter cloud);

    // In SoundManagerCrafting.cpp.
    void ListenToCrafting();
    void HandleCraftingDialogClosed(const Tessarine::Events::CraftingDialogClosed& event);
    void HandleCraftingStarted(const Tessarine::Events::CraftingStarted& event);
    void HandleCraftingFinished(const Tessarine::Events::CraftingFinished& event);
    void HandleCraftingHurried(const Tessarine::Events::CraftingHurried& event);
    void HandleCraftingRedeemed(const Tessarine::Events::CraftingRedeemed& event);
    void HandleRecipeSelected(const Tessarine::Events::CraftingDeeplink& event);
    void PlayRecipeEvent(std::string_view prefix, const Tessarine::RecipeDescription* recipe);
    Engine::Routine MonitorCrafting(const Tessarine::Crafting::ICraftLab& lab);

    PlatformAudio::SoundEngine* soundEngine = nullptr;
    std::unique_ptr<MusicManager> musicManager;
    std::unique_ptr<SoundBankManager> soundBankManager;
    std::unique_ptr<MixManager> mixManager;

    /// By asset name: for a boost that has no events of its own, the boost that it sounds like.
    Engine::OrderedMap<std::string, std::string> borrowedBoostSounds;

    std::vector<Emitter> ArticulatedSounds;
    Engine::RoutineHandle articulation;
    Engine::RoutineHandle monitorCraftingCoroutine;
    std::vector<Engine::RoutineHandle> cloudRoutines;
    Engine::Handle<Engine::Camera> mainCamera;
    float RemainingMovesPercent = 0;
    int CascadeCount = 0;
    bool isFollowingLevelProgress = false;
    bool isBoostAimed = false;
    bool hasStartedMusic = false;
    bool _showDebug = false;
};

/// Posts through the sound manager if there is one: `PlaySound(AudioEventList::PLAY_GEM_DROP_END, Owner())`.
void PlaySound(AudioEvent& event, SoundManager::Emitter eventObject = {});
void PlaySound(std::string_view eventName, SoundManager::Emitter eventObject = {});
/// For one of a row of like sounds that rise: its place, from 0, is the parameter GENERICCOUNTER.
void PlaySoundOfRow(AudioEvent& event, int place);

} // namespace Kestro::Audio

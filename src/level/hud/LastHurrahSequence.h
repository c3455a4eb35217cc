#pragma once

#include "audio/MusicEvents.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine {

/// An ending that follows the music: fireworks on its cues, a wait of whole bars, and then the HUD's finish.
/// It runs from the moment that content creates it, and knows nothing of the board's own LastHurrah.
class LastHurrahSequence : public Engine::Component {
public:
    static void Describe(Engine::Fields<LastHurrahSequence>& fields);

    /// The one that was created last.
    static Engine::Handle<LastHurrahSequence> Instance();

    void DisableFireworks() { ShouldPlayFireworks = false; }
    void SetNextBarTime();
    float GetTimeUntilNextBar() const;

private:
    void OnCreate() override;
    void OnFirstRun() override;
    void OnDestroy() override;

    void HandleMusicBar(const Events::MusicBar& bar);
    void HandleMusicString(const Events::MusicString& cue);
    void SpawnFirework() const;
    void SpawnInitialFirework() const;
    void SpawnLargeFirework() const;

    void BeginEndSequence();
    Engine::Routine EndSequenceCoroutine();
    Engine::Routine WaitForNextBar();
    void SendAudioEvent(bool won) const;

    Engine::Handle<Engine::SceneObject> RocketPrefab;
    Engine::Handle<Engine::SceneObject> GlitterPrefab;
    bool ShouldPlayFireworks = true;

    /// 0 until the music has reported a bar.
    float BarDuration = 0;
    bool isBar = false;
    double nextBarTime = 0;
    bool hasBegunEndSequence = false;
};

} // namespace Tessarine

/*
 * Spawns a configured list of effects at a configured position at three moments of the first
 * steps. The first script waits for a successful swap, celebrates it and destroys its own object.
 * The second acts as soon as it is enabled and arranges for the intro cinematic to follow. The
 * third starts the map's animation on creation and its effects on first run, and gives each effect
 * timers of its own.
 */
#include "tutorial/scripts/FirstStepsScripts.h"

#include "app/App.h"
#include "app/flow/IGameStateProvider.h"
#include "app/flow/ISceneNavigator.h"
#include "board/elements/camera/CameraController.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "level/hud/LevelHUD.h"
#include "shell/hud/Hud.h"
#include "tutorial/DialogSequence.h"
#include "tutorial/DialogSequences.h"

namespace Tessarine {

namespace {

constexpr float SHAKE_INTENSITY = 3;
constexpr float SHAKE_SECONDS = 2;
constexpr float MAP_EFFECT_SECONDS = 4;
constexpr float MAP_EFFECT_FADE_SECONDS = 5;

void InstantiateAll(const EffectTemplates& prefabs, Engine::Vec3 position)
{
    for (const auto& prefab : prefabs) {
        Instantiate(prefab, position);
    }
}

} // namespace

void SuperFirstLevelFUECustomScript::Describe(Engine::Fields<SuperFirstLevelFUECustomScript>& fields)
{
    fields.Base<DialogSequenceController>();
    fields.Add("effectPrefabs", &SuperFirstLevelFUECustomScript::effectPrefabs);
    fields.Add("effectPosition", &SuperFirstLevelFUECustomScript::effectPosition);
}

void SuperFirstLevelFUECustomScript::OnFirstRun()
{
    // Both cells of the swap are ignored: whichever swap succeeds first sets off the celebration.
    App::GameState().OnSwapSuccessful.Add(this, [this](auto* /*first*/, auto* /*second*/) { Celebrate(); });
}

void SuperFirstLevelFUECustomScript::Celebrate()
{
    InstantiateAll(effectPrefabs, effectPosition);
    // Without a camera controller the shake is skipped, but the effects still appear and the
    // script still ends.
    if (const auto camera = View::CameraController::Instance()) {
        camera->ShakeForSeconds(SHAKE_INTENSITY, SHAKE_SECONDS);
    }
    // Removes this component with its object, so that a second swap is not celebrated again.
    Destroy(Owner());
}

void FUECustomScript_Level1_End::Describe(Engine::Fields<FUECustomScript_Level1_End>& fields)
{
    fields.Add("effectPrefabs", &FUECustomScript_Level1_End::effectPrefabs);
    fields.Add("effectPosition", &FUECustomScript_Level1_End::effectPosition);
}

void FUECustomScript_Level1_End::OnEnable()
{
    // The story follows once the level is left. A player whose game ended before that is told on the map.
    if (const auto levelHud = Hud::Instance()->GetLevelHUD()) {
        levelHud->SetShowCinematic(Cinematic::IntroPage1);
    } else {
        // With no level HUD to hand the cinematic to, the jump hangs on the end of the dialog
        // sequence instead.
        DialogSequences::Level_Dudor3_End()->OnFinished.Add(
            this, [] { App::SceneNavigator().GoToCinematic(Cinematic::IntroPage1); });
    }
    Hud::Instance()->BlockUI(false);
    InstantiateAll(effectPrefabs, effectPosition);
}

void FUECustomScript_Map1::Describe(Engine::Fields<FUECustomScript_Map1>& fields)
{
    fields.Add("effectPrefabs", &FUECustomScript_Map1::effectPrefabs);
    fields.Add("effectPosition", &FUECustomScript_Map1::effectPosition);
}

void FUECustomScript_Map1::OnCreate()
{
    const auto sagaMap = Engine::FindObject("SagaMap");
    // A missing map object and a map without an animator both end up as null here, and the
    // animation is left out.
    if (const auto mapAnimator = sagaMap ? sagaMap->Find<Engine::Animator>() : nullptr) {
        mapAnimator->Play("NodeUp_Animation");
    }
}

void FUECustomScript_Map1::OnFirstRun()
{
    for (const auto& prefab : effectPrefabs) {
        // Each effect keeps its own time: a quick reader ends the sequence, and this script, sooner.
        const auto effect = Instantiate(prefab, effectPosition);
        // The timer is tied to the effect and captures no `this`, so it can outlast the script. An
        // effect made at 0 s stops emitting at 4 s and is destroyed at 9 s, which leaves its last
        // particles 5 s to fade.
        Engine::Tween::After(effect, MAP_EFFECT_SECONDS, [effect] {
            for (const auto& particles : effect->FindAllInChildren<Engine::ParticleSystem>()) {
                particles->Stop();
            }
            Destroy(effect, MAP_EFFECT_FADE_SECONDS);
        });
    }
}

} // namespace Tessarine

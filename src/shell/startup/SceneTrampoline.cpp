#include "shell/startup/SceneTrampoline.h"

#include "app/App.h"
#include "app/platform/IPlugIns.h"
#include "engine/assets/Resources.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/util/Text.h"
#include "shell/legal/AgeCompliance.h"

namespace Tessarine {

void SceneTrampoline::Describe(Engine::Fields<SceneTrampoline>& fields)
{
    fields.Add("LegalScene", &SceneTrampoline::LegalScene);
    fields.Add("NextScene", &SceneTrampoline::NextScene);
    fields.Add("sceneCamera", &SceneTrampoline::sceneCamera);
}

void SceneTrampoline::OnCreate()
{
    if (sceneCamera) {
        sceneCamera->SetBackground(Engine::Color::Black());
    }
}

void SceneTrampoline::OnFirstRun()
{
    // Its art is drawn while the services start.
    Engine::Graphics::Instance().Warm(*Engine::Resources::Get<Engine::Scene>(SceneToCome()).Root());
}

bool SceneTrampoline::HasAcceptedTermsOfService()
{
    return Engine::Text::ParseBool(App::PlugIns().GetValueFromRegistry(TERMS_ACCEPTED_KEY, "", true)).value_or(false);
}

const std::string& SceneTrampoline::SceneToCome() const
{
    return HasAcceptedTermsOfService() ? NextScene : LegalScene;
}

void SceneTrampoline::ChooseScene()
{
    if (HasAcceptedTermsOfService()) {
        // Players who accepted before there was an age gate count as adults.
        constexpr int ASSUMED_AGE = 25;
        AgeCompliance::GetInstance().SetUserAge(ASSUMED_AGE);
    }
    StartRoutine(LoadNextFrame(SceneToCome()));
}

Engine::Routine SceneTrampoline::LoadNextFrame(std::string scene)
{
    // The choice can come a frame before the root makes the Hud, which the new scene expects to find.
    co_await Engine::NextFrame();
    Engine::World::Instance().LoadScene(scene);
}

} // namespace Tessarine

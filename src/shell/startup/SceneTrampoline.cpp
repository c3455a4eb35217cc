#include "shell/startup/SceneTrampoline.h"

#include "app/App.h"
#include "app/platform/IPlugIns.h"
#include "engine/render/Camera.h"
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

bool SceneTrampoline::HasAcceptedTermsOfService()
{
    return Engine::Text::ParseBool(App::PlugIns().GetValueFromRegistry(TERMS_ACCEPTED_KEY, "", true)).value_or(false);
}

void SceneTrampoline::ChooseScene()
{
    if (!HasAcceptedTermsOfService()) {
        StartRoutine(LoadNextFrame(LegalScene));
        return;
    }
    // Players who accepted before there was an age gate count as adults.
    constexpr int ASSUMED_AGE = 25;
    AgeCompliance::GetInstance().SetUserAge(ASSUMED_AGE);
    StartRoutine(LoadNextFrame(NextScene));
}

Engine::Routine SceneTrampoline::LoadNextFrame(std::string scene)
{
    // The choice can come a frame before the root makes the Hud, which the new scene expects to find.
    co_await Engine::NextFrame();
    Engine::World::Instance().LoadScene(scene);
}

} // namespace Tessarine

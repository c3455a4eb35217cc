#pragma once

#include "engine/scene/Component.h"

#include <string>

namespace Engine {
class Camera;
} // namespace Engine

namespace Tessarine {

/// Chooses the scene that follows the boot scene.
class SceneTrampoline : public Engine::Component {
public:
    /// The entry of the phone's store that says whether the player has accepted the terms.
    static constexpr const char* TERMS_ACCEPTED_KEY = "TOSAccepted";

    static void Describe(Engine::Fields<SceneTrampoline>& fields);

    static bool HasAcceptedTermsOfService();

    /// Loads the legal scene until the terms have been accepted, and from then on the next one.
    void ChooseScene();

private:
    void OnCreate() override;
    void OnFirstRun() override;

    const std::string& SceneToCome() const;
    static Engine::Routine LoadNextFrame(std::string scene);

    std::string LegalScene;
    std::string NextScene;
    Engine::Handle<Engine::Camera> sceneCamera;
};

} // namespace Tessarine

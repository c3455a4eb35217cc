#pragma once

#include "engine/scene/Component.h"

#include <string>

namespace Tessarine {

/// Covers a scene change: clouds close, an intermediate scene frees memory, the target loads and the clouds open.
class LoadingScreen : public Engine::Component {
public:
    static constexpr const char* kLoadingSceneName = "LevelMenuTransition";

    static void Describe(Engine::Fields<LoadingScreen>& fields);

    /// False when there is none.
    static Engine::Handle<LoadingScreen> Instance();
    /// Whether its clouds are still in front of the scene.
    static bool IsShowing();

    /// A board level is loaded only once its level file has arrived. While the clouds are closing or waiting for
    /// that file, another call only changes where they lead.
    void ChangeScene(std::string sceneName, bool isBoardLevel);
    /// For the intermediate scene, once it has done its work.
    void LoadTargetScene();
    /// Opens the clouds, from the start if they are opening already.
    void DoOutro();

    void OnIntroComplete();
    void OnOutroComplete();

protected:
    void OnCreate() override;

private:
    Engine::Routine LoadWhenReady();
    void Play(std::string_view state);

    std::string _targetScene;
    bool isDestinationBoardLevel = false;
    bool isTargetPending = false;
};

} // namespace Tessarine

#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {
class Label;
class Slider;
} // namespace Engine

namespace Tessarine {

/// Stands in for the application in a test scene, and counts a level's moves down there, or follows a slider.
/// Its scene has the event bus and the platform, and no other service.
class TestManager : public Engine::Component {
public:
    static void Describe(Engine::Fields<TestManager>& fields);

private:
    void OnCreate() override;
    void OnFirstRun() override;

    void CountMove();

    float repeatTime = 3;
    int maxMoves = 50;
    Engine::Handle<Engine::SceneObject> mBackground;
    /// Both tell the moves used.
    Engine::Handle<Engine::Slider> mSlider;
    Engine::Handle<Engine::Label> mTextOut;

    int movesRemaining = 0;
    float mOldSliderValue = 0;
};

} // namespace Tessarine

#pragma once

#include "engine/animation/Curve.h"
#include "engine/animation/Tween.h"
#include "engine/scene/SceneObject.h"

// The buttons of the constellations' panel. They only show: what a press does is up to the panel.

namespace Engine {
class CanvasGroup;
class Image;
} // namespace Engine

namespace Tessarine {

/// An arrow or a zoom button: shown or not, and dimmed while it may not be pressed.
class ConstellationButton : public Engine::Component {
public:
    static void Describe(Engine::Fields<ConstellationButton>& fields);

    void UpdateButtonState(bool visible, bool active);

private:
    float inactiveButtonAlpha = 0.4f;
    Engine::Handle<Engine::CanvasGroup> canvasGroup;

    Engine::Tween fade;
    float finalAlpha = 0;
};

/// The tab that opens and closes the panel. Its meter counts the pending stars as placed, and gives way to another
/// face once they are enough to finish the constellation.
class ConstellationShowHideButton : public Engine::Component {
public:
    static void Describe(Engine::Fields<ConstellationShowHideButton>& fields);

    /// Does nothing before the tab's first frame.
    void UpdateStatus();
    /// Moves the meter, for the constellation that was current at the last UpdateStatus.
    void Refresh();
    void SetState(bool isComplete);
    void Reset() { FillMeter(0); }
    void UpdateMeter(float percent);
    void FillMeter(float value);

private:
    void OnCreate() override;
    void OnFirstRun() override;
    template <class Event>
    void UpdateStatusOn();
    int StarsCounted() const;
    int StarsNeeded() const;

    Engine::Handle<Engine::SceneObject> InProgressButton;
    Engine::Handle<Engine::SceneObject> CompleteButton;
    Engine::Handle<Engine::Image> progressMeter;
    Engine::Curve meterEase = Engine::Curve::Eased(Engine::Ease::Linear);
    /// Seconds for the whole meter.
    float meterSpeed = 1;

    std::optional<int> constellationIndex;
};

} // namespace Tessarine

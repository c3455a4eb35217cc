#pragma once

#include <functional>

#include "engine/animation/Curve.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
class GridLayout;
class Image;
class Label;
} // namespace Engine

namespace Tessarine {
class ConstellationDescription;
}

namespace Tessarine::Proto::Constellations {

class UIConstellationElement;

/// A plain view of one constellation, for trying things out: a fixed row of stars and lines, which fill in order.
class UIConstellation : public Engine::Component {
public:
    using OnConstellationPopulated = std::function<void(bool completed, const ConstellationDescription& description)>;

    static void Describe(Engine::Fields<UIConstellation>& fields);

    /// Shows `StarsFilled` at once.
    void Init();
    /// Plays `StarsPending` in, and celebrates if they complete it.
    void ShowNewStarsPopulating(OnConstellationPopulated onPopulated);
    /// Whether both backgrounds changed.
    bool ActivateCompletedBackground();

    ConstellationDescription* ThisConstellation = nullptr;
    int StarsFilled = 0;
    int StarsPending = 0;
    Engine::Handle<Engine::Label> NameLabel;
    ObjectHandle StarFillEffect;
    int StarsPerLine = 1;
    int LastElementFilledIndex = 0;

private:
    bool IsComplete() const;
    void ShowRatio();
    Engine::Routine Populate(OnConstellationPopulated onPopulated);
    Engine::Routine PlacePendingStars();
    Engine::Routine Celebrate();

    Engine::Handle<Engine::Label> TotalLabel;
    ObjectHandle IncompleteBg;
    ObjectHandle CompleteBg;
    ObjectHandle ConstellationCompleteEffect;
    std::vector<Engine::Handle<UIConstellationElement>> StarsAndLines;
    float InitialTimeDelay = 0.5f;
    /// From the share of the constellation that is being filled to the seconds that it takes.
    Engine::Curve StarPercentageToFillTime;
    float ConstellationCompleteDelay = 1;
    float ConstellationCompleteEffectWaitTime = 2;
    float HoldOnCompletedBackgroundTime = 1;
};

/// Names the parts of a celebration.
class CelebrationPrefab : public Engine::Component {
public:
    static void Describe(Engine::Fields<CelebrationPrefab>& fields);

    Engine::Handle<Engine::Label> CelebrationText;
    Engine::Handle<Engine::Image> CelebrationIcon;
    Engine::Handle<Engine::GridLayout> Grid;
};

} // namespace Tessarine::Proto::Constellations

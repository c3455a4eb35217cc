#pragma once

#include <functional>

#include "engine/scene/SceneObject.h"

namespace Engine {
class Image;
}

namespace Tessarine {

/// The line from one star to the next. Its image has its pivot at the start, and fills from there.
class StarConnection : public Engine::Component {
public:
    static void Describe(Engine::Fields<StarConnection>& fields);

    /// Takes its place behind the two stars, with nothing drawn yet.
    void SetNode(ObjectHandle star, ObjectHandle connectionStar);
    void SetPlacement();
    void SetFilled();
    void Fill(float fillTime, std::function<void()> onComplete);
    void SetAlpha(float value);
    /// For good, whatever its alpha.
    void Dim();

private:
    void OnFirstRun() override;
    Engine::Image& Line() const;
    Engine::Routine GradualFill(std::function<void()> onComplete);
    void ShowFill(float amount);

    /// Optional: a light that rides on the growing end.
    ObjectHandle tip;

    float fillTimeSeconds = 1;
    float recordedScaleY = 1;
    ObjectHandle startStar;
    ObjectHandle endStar;
};

} // namespace Tessarine

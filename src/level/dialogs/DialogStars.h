#pragma once

#include "engine/scene/SceneObject.h"

namespace Tessarine {

class LevelDescription;

/// A dialog's row of stars: those earned so far before a level, and after it those just earned, filling one by one.
class DialogStars : public Engine::Component {
public:
    static void Describe(Engine::Fields<DialogStars>& fields);

    void Initialize(int stars) { SetNumberOfStars(stars); }
    void InitializeToMaxEarnedForLevel(const LevelDescription& level);

    /// Before a level this shows that many stars. After one it shows the rest instead, which wait to be filled.
    void SetNumberOfStars(int number);
    void DisplayStarsNoAnimation(int number);
    void AnimateStarsEarned(int number);

private:
    Engine::Routine FillStars(int number);
    void FillStar(size_t index);

    std::vector<Engine::Handle<Engine::SceneObject>> Stars;
    /// Whether each star has an animator that fills it.
    bool FillAnim = false;
    std::vector<Engine::Handle<Engine::SceneObject>> Particles;
    bool IsObjectiveBanner = false;
    float delayAtStart = 1;
    float delayBetweenStars = 0.5f;
};

} // namespace Tessarine

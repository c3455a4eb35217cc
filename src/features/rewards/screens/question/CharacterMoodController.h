#pragma once

#include "engine/animation/Animator.h"
#include "features/charms/CharmDescription.h"

namespace Tessarine {

/// Lets a character act out a mood.
class CharacterMoodController : public Engine::Component {
public:
    struct MoodAnimationMap {
        static void Describe(Engine::Fields<MoodAnimationMap>& fields);

        CharmMoodType mood = CharmMoodType::None;
        std::string animationName;
    };

    static void Describe(Engine::Fields<CharacterMoodController>& fields);

    /// With `shouldReset`, the character turns neutral again after a while.
    void PlayMood(CharmMoodType mood, bool shouldReset);

private:
    void OnFirstRun() override;

    Engine::Routine ResetMood();

    Engine::Handle<Engine::Animator> characterAnimator;
    float timeUntilReset = 0;
    std::vector<MoodAnimationMap> animationMap;
    std::string animSortingLayerName;
    int animSortingOrder = -1;
};

} // namespace Tessarine

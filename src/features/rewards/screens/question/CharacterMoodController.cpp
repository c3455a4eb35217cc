/*
 * Turns a mood into an animation by looking it up in a configured list, and can bring the
 * character back to neutral after a delay. A timed reset goes through PlayMood again.
 */
#include "features/rewards/screens/question/CharacterMoodController.h"

#include "ui/widgets/UIUtils.h"

namespace Tessarine {

void CharacterMoodController::MoodAnimationMap::Describe(Engine::Fields<MoodAnimationMap>& fields)
{
    fields.Add("mood", &MoodAnimationMap::mood);
    fields.Add("animationName", &MoodAnimationMap::animationName);
}

void CharacterMoodController::Describe(Engine::Fields<CharacterMoodController>& fields)
{
    fields.Add("characterAnimator", &CharacterMoodController::characterAnimator);
    fields.Add("timeUntilReset", &CharacterMoodController::timeUntilReset);
    fields.Add("animationMap", &CharacterMoodController::animationMap);
    fields.Add("animSortingLayerName", &CharacterMoodController::animSortingLayerName);
    fields.Add("animSortingOrder", &CharacterMoodController::animSortingOrder);
}

void CharacterMoodController::OnFirstRun()
{
    UIUtils::SetSpriteRenderLayerOnChildren(Owner(), animSortingLayerName, animSortingOrder, false);
}

void CharacterMoodController::PlayMood(CharmMoodType mood, bool shouldReset)
{
    const auto entry = std::ranges::find(animationMap, mood, &MoodAnimationMap::mood);
    // A mood without an entry changes nothing, and a reset that is already waiting stays in force.
    // If a mood is listed twice, the first entry wins.
    if (entry == animationMap.end() || !characterAnimator->IsActiveAndEnabled()) {
        return;
    }
    characterAnimator->Play(entry->animationName);
    if (shouldReset) {
        // Only the latest mood's countdown may run, or an older one would cut this mood short.
        StopAllRoutines();
        StartRoutine(ResetMood());
    }
}

Engine::Routine CharacterMoodController::ResetMood()
{
    co_await Engine::Seconds(timeUntilReset);
    // Passing false keeps the reset from scheduling another one.
    PlayMood(CharmMoodType::Neutral, false);
}

} // namespace Tessarine

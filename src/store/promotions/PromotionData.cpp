/*
 * Runs one live event by switching its behaviours on and off. Between Activate and Deactivate it
 * listens for levels being entered and left, and pauses the behaviours marked with
 * IPromotionBehaviorInLevel while a level fails the criteria.
 */
#include "store/promotions/PromotionData.h"

#include "app/App.h"
#include "app/flow/IGameStateProvider.h"
#include "store/promotions/PromotionBehavior.h"
#include "store/promotions/PromotionCriteria.h"

namespace Tessarine {

void PromotionData::Describe(Engine::Fields<PromotionData>& fields)
{
    fields.Add("_levelCriterion", &PromotionData::levelCriteria);
    fields.Add("behaviors", &PromotionData::behaviors);
}

void PromotionData::Activate(const std::string& conceptID)
{
    // A second call changes nothing, so hooks and listeners are not installed twice.
    if (std::exchange(isActive, true)) {
        return;
    }
    // A reference that a damaged bundle could not resolve is null.
    std::erase(levelCriteria, nullptr);
    std::erase(behaviors, nullptr);

    eventName = conceptID;
    for (PromotionBehavior* behavior : behaviors) {
        behavior->Activate(eventName);
    }
    App::GameState().OnGameplayEnter.Add(this, &PromotionData::OnGameplayEnter);
    App::GameState().OnGameplayExit.Add(this, &PromotionData::OnGameplayExit);
}

void PromotionData::Deactivate()
{
    isActive = false;
    // The next activation starts all behaviours, so it must not begin with a pause left over from
    // this one.
    isDisabledInLevel = false;
    for (PromotionBehavior* behavior : behaviors) {
        behavior->Deactivate();
    }
    App::GameState().OnGameplayEnter.RemoveAll(this);
    App::GameState().OnGameplayExit.RemoveAll(this);
}

void PromotionData::OnGameplayEnter(LevelDescription* level)
{
    const auto holds = [&](const auto* criterion) { return criterion->IsValidLevel(eventName, level); };
    // A level must pass every criterion. With no criteria all_of is true, so such a promotion is
    // not paused in any level.
    SetDisabledInLevel(!std::ranges::all_of(levelCriteria, holds));
}

/// One level can follow another with no exit between them, so only a change reaches the behaviours.
void PromotionData::SetDisabledInLevel(bool disabled)
{
    if (std::exchange(isDisabledInLevel, disabled) == disabled) {
        return;
    }
    for (PromotionBehavior* behavior : behaviors) {
        // Behaviours without the marker keep running in a level that fails the criteria.
        if (!dynamic_cast<IPromotionBehaviorInLevel*>(behavior)) {
            continue;
        }
        if (disabled) {
            behavior->Deactivate();
        } else {
            behavior->Activate(eventName);
        }
    }
}

} // namespace Tessarine

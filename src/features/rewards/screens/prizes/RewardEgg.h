#pragma once

#include "engine/animation/Animator.h"
#include "engine/animation/Curve.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"

// The parts of the egg prize dialog.
namespace Tessarine {

class SurpriseLootDescription;

/// One of the nine eggs. It flies in, and hatches either as the chosen one or to show what the player has missed.
class RewardEgg : public Engine::Component {
public:
    static constexpr const char* EggAnimationPopParam = "pop";
    static constexpr const char* EggAnimationFallParam = "fall_down";
    static constexpr const char* EggAnimationClickedParam = "clicked";
    static constexpr const char* EggAnimationDoneStateName = "Prize_Container_Idle";

    static void Describe(Engine::Fields<RewardEgg>& fields);

    /// A picture of the egg itself.
    Engine::Sprite* RewardSprite() const { return rewardSprite; }

    /// What it shows if another egg is chosen.
    void SetReward(const SurpriseLootDescription& loot);

    void StopTakingTaps() { button->SetEnabled(false); }
    void PlaySelectedHatchAnimation();
    void PlayUnselectedHatchAnimation();
    void PlayHatchAnimation() { StartRoutine(Hatch()); }

    Engine::Event<RewardEgg&> OnClicked;
    Engine::Event<> OnEggHatched;

private:
    void OnCreate() override;

    Engine::Routine Hatch();
    void Fall();

    Engine::Handle<Engine::Animator> animator;
    Engine::Handle<Engine::Image> rewardIcon;
    Engine::Handle<Engine::Button> button;
    float flyUpStaggerTime = 0.3f;
    float hatchStaggerTime = 0.5f;
    float rewardFallDelay = 0.5f;
    Engine::Sprite* rewardSprite = nullptr;
};

/// Writes how much of what a loot is. Either label may be missing.
class RewardEggText : public Engine::Component {
public:
    static constexpr const char* TemporalDescriptionLocId = "SurpriseChickenPrizeDialogDescriptionTemporal";
    static constexpr const char* DescriptionPluralLocId = "SurpriseChickenPrizeDialogDescriptionPlural";
    static constexpr const char* DescriptionSingularLocId = "SurpriseChickenPrizeDialogDescriptionSingular";

    static void Describe(Engine::Fields<RewardEggText>& fields);

    void UpdateText(const SurpriseLootDescription& loot, std::optional<int> multiplier = {});
    void Hide();

private:
    void ShowTime(const SurpriseLootDescription& loot, int durations);
    void ShowQuantity(const SurpriseLootDescription& loot, int quantity);
    void ShowDescription(const char* stringID, const std::string& itemName);

    Engine::Handle<Engine::Label> quantityText;
    Engine::Handle<Engine::Label> descriptionText;
};

/// Carries the prize from the chosen egg to the middle of its parent.
class EggMainPrizeController : public Engine::Component {
public:
    static void Describe(Engine::Fields<EggMainPrizeController>& fields);

    void PlayAnimationOnClickedEggHatched(const Engine::SceneObject& egg);

    /// Puts it where its flight ends.
    void Skip();

private:
    Engine::Curve tweenCurve = Engine::Curve::Eased(Engine::Ease::InOutCubic);
    float delay = 0;
    float tweenTime = 0.5f;
};

} // namespace Tessarine

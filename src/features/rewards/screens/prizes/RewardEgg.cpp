/*
 * Animates the eggs, writes the texts for their loot and flies the chosen prize to its final
 * place. SetReward prepares an egg with its icon hidden; after the pick, the selected egg hatches
 * at once while the others hatch and drop at scattered times. Hatch reports back when the animator
 * reaches its done state. The text can be updated again later with a multiplier, and the main
 * prize can be flown in or skipped straight to the end.
 */
#include "features/rewards/screens/prizes/RewardEgg.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "audio/SoundManager.h"
#include "content/items/TemporalItem.h"
#include "engine/util/Random.h"
#include "features/rewards/loot/SurpriseLootDescription.h"
#include "features/rewards/screens/prizes/RareRewardBanner.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {

using Engine::Random;
using Engine::Tween;
using Engine::Vec3;

namespace {

// The quantity starts at twice its size and shrinks to normal.
constexpr float QUANTITY_POP_SCALE = 2;
constexpr float QUANTITY_POP_SECONDS = 0.45f;

// Where the main prize ends up.
const Vec3 target{0};
const Vec3 targetScale{1};

} // namespace

void RewardEgg::Describe(Engine::Fields<RewardEgg>& fields)
{
    fields.Add("animator", &RewardEgg::animator);
    fields.Add("rewardIcon", &RewardEgg::rewardIcon);
    fields.Add("button", &RewardEgg::button);
    fields.Add("flyUpStaggerTime", &RewardEgg::flyUpStaggerTime);
    fields.Add("hatchStaggerTime", &RewardEgg::hatchStaggerTime);
    fields.Add("rewardFallDelay", &RewardEgg::rewardFallDelay);
    fields.Add("rewardSprite", &RewardEgg::rewardSprite);
}

void RewardEgg::OnCreate()
{
    button->Clicked.Add(this, [this] { OnClicked(*this); });
    // The animation is frozen at first and released after a random wait, so that eggs created
    // together do not fly up in step.
    animator->SetSpeed(0);
    CallAfter(Random::Range(0.0f, flyUpStaggerTime), [this] { animator->SetSpeed(1); });
}

void RewardEgg::SetReward(const SurpriseLootDescription& loot)
{
    rewardIcon->SetSprite(loot.SupplementalSprite);
    // The icon stays hidden so that the prize is not given away before the pick.
    rewardIcon->Owner().SetActive(false);
    Owner().Find<RewardEggText>()->UpdateText(loot);
    if (const auto spawner = Owner().Find<RareRewardBannerSpawner>()) {
        spawner->SetReward(loot);
    }
}

void RewardEgg::PlaySelectedHatchAnimation()
{
    // The flag is set before the hatching starts, so that the animator already knows which kind of
    // hatch to play. The icon is left hidden here, unlike in an unselected egg.
    animator->SetBool(EggAnimationClickedParam, true);
    PlayHatchAnimation();
}

void RewardEgg::PlayUnselectedHatchAnimation()
{
    rewardIcon->Owner().SetActive(true);
    animator->SetBool(EggAnimationClickedParam, false);
    CallAfter(Random::Range(0.0f, hatchStaggerTime), [this] { PlayHatchAnimation(); });
    // The two waits are drawn separately. With a stagger of 0.5 and a fall delay of 2, an egg
    // hatches within 0.5 seconds and falls between 2 and 2.5. The fall delay should not be shorter
    // than the stagger, or an egg could fall before it hatches.
    CallAfter(rewardFallDelay + Random::Range(0.0f, hatchStaggerTime), [this] { Fall(); });
}

Engine::Routine RewardEgg::Hatch()
{
    animator->SetTrigger(EggAnimationPopParam);
    // The event waits for the animator's state rather than a fixed time, so it follows changes to
    // the clip's length. The animator must reach that state, or the event is never raised.
    co_await Engine::Until([&] { return animator->IsInState(EggAnimationDoneStateName); });
    OnEggHatched();
}

void RewardEgg::Fall()
{
    animator->SetTrigger(EggAnimationFallParam);
    Owner().Find<RewardEggText>()->Hide();
}

void RewardEggText::Describe(Engine::Fields<RewardEggText>& fields)
{
    fields.Add("quantityText", &RewardEggText::quantityText);
    fields.Add("descriptionText", &RewardEggText::descriptionText);
}

void RewardEggText::UpdateText(const SurpriseLootDescription& loot, std::optional<int> multiplier)
{
    // Without a multiplier the loot's own quantity stands; a quantity of 3 with a multiplier of 2
    // shows 6.
    const int quantity = loot.ItemQuantity * multiplier.value_or(1);
    if (loot.UseTemporalItem) {
        ShowTime(loot, quantity);
    } else {
        ShowQuantity(loot, quantity);
    }
}

void RewardEggText::ShowTime(const SurpriseLootDescription& loot, int durations)
{
    if (quantityText) {
        // For a timed item the quantity counts durations, not pieces: 2 durations of 30 minutes
        // are shown as one hour.
        const auto time = Engine::TimeSpan::FromMinutes(loot.TemporalItem->DefaultDurationInMinutes) * durations;
        quantityText->SetText(App::Localizer().GetTimeStringLong(time));
    }
    ShowDescription(TemporalDescriptionLocId, loot.NameSingular());
}

void RewardEggText::ShowQuantity(const SurpriseLootDescription& loot, int quantity)
{
    if (quantityText) {
        quantityText->SetText(std::to_string(quantity));
        // The pop plays on each update, so a multiplied quantity draws the eye again.
        Tween::Scale(quantityText->Owner(), Vec3(1), QUANTITY_POP_SECONDS)
            .From(Vec3(QUANTITY_POP_SCALE))
            .SetEase(Engine::Ease::OutCubic);
    }
    // A quantity of 1 or less takes the singular text.
    if (quantity > 1) {
        ShowDescription(DescriptionPluralLocId, loot.NamePlural());
    } else {
        ShowDescription(DescriptionSingularLocId, loot.NameSingular());
    }
}

void RewardEggText::ShowDescription(const char* stringID, const std::string& itemName)
{
    if (descriptionText) {
        App::Localizer().UpdateTextWithLocalizedString(*descriptionText, stringID, {{ILocalizer::ITEM_NAME, itemName}});
    }
}

void RewardEggText::Hide()
{
    UIUtils::SafeSetActive(quantityText, false);
    UIUtils::SafeSetActive(descriptionText, false);
}

void EggMainPrizeController::Describe(Engine::Fields<EggMainPrizeController>& fields)
{
    fields.Add("tweenCurve", &EggMainPrizeController::tweenCurve);
    fields.Add("delay", &EggMainPrizeController::delay);
    fields.Add("tweenTime", &EggMainPrizeController::tweenTime);
    fields.Method("Skip", &EggMainPrizeController::Skip);
}

void EggMainPrizeController::PlayAnimationOnClickedEggHatched(const Engine::SceneObject& egg)
{
    Owner().SetActive(true);
    // The prize starts exactly over the egg, with the scale of the egg's parent, so it seems to
    // come out of the shell.
    Owner().SetPosition(egg.Position());
    Owner().SetLocalScale(egg.Parent()->LocalScale());
    Tween::Scale(Owner(), targetScale, tweenTime).Delay(delay);
    // Both tweens share a delay and a duration, so the prize arrives and reaches full size
    // together. With a delay of 0.5 and a time of 1, it lands after 1.5 seconds, and the sound
    // plays then.
    Tween::MoveLocal(Owner(), target, tweenTime).Delay(delay).SetEase(tweenCurve).OnComplete([] {
        Kestro::Audio::PlaySound("Play_NinePickerEgg_SpecialGemRewarded_SparkleBurst");
    });
}

void EggMainPrizeController::Skip()
{
    // Running tweens are cancelled first, as they would otherwise go on moving the prize away from
    // the final values set below. Activating it here lets Skip work even before the flight has
    // begun.
    Tween::CancelAll(Owner());
    Owner().SetActive(true);
    Owner().SetLocalPosition(target);
    Owner().SetLocalScale(targetScale);
}

} // namespace Tessarine

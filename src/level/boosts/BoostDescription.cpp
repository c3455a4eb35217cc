#include "level/boosts/BoostDescription.h"

#include "app/localization/LocalText.h"
#include "content/levels/LevelDescription.h"
#include "level/boosts/BoostEffect.h"

namespace Tessarine {
namespace {

/// Stands in for an effect that the data names wrongly.
class NoEffect final : public BoostEffect {
    // CanAct asks this first, so the refusal holds for any choice of cells.
    bool SuitsBoard(View::ViewBoard& /*board*/) const override { return false; }
};

} // namespace

void BoostDescription::Describe(Engine::Fields<BoostDescription>& fields)
{
    fields.Base<UnlockableInventoryItem>();
    fields.Add("_BoostEffect", &BoostDescription::BoostEffectAsset);
    fields.Add("Passive", &BoostDescription::Passive);
    fields.Add("_TutorialLevel", &BoostDescription::TutorialLevel);
    fields.Add("_UsePrompt", &BoostDescription::UsePromptNote);
    fields.Add("_PromptLocation", &BoostDescription::PromptLocation);
    fields.Add("CustomCellIndicator", &BoostDescription::CustomCellIndicator);
    fields.Add("UberGem", &BoostDescription::UberGem);
}

IBoostEffect* BoostDescription::Effect() const
{
    // One instance serves every boost, which works because it holds no state.
    static NoEffect noEffect;
    return BoostEffectAsset ? BoostEffectAsset : &noEffect;
}

std::string BoostDescription::UsePrompt() const
{
    // The text is found by a key made from the boost's name, such as Hammer_UsePrompt for the name
    // Hammer.
    return Localized(GenerateUsePromptStringID());
}

} // namespace Tessarine

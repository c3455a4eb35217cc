#include "features/crafting/RecipeDescription.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "app/localization/LocalText.h"
#include "content/descriptors/Descriptor.h"
#include "content/items/InventoryItem.h"
#include "features/constellations/ConstellationDescription.h"
#include "store/OfferDescription.h"

namespace Tessarine {

void RecipeDescription::Describe(Engine::Fields<RecipeDescription>& fields)
{
    using Recipe = RecipeDescription;
    fields.Add("_Key", &Recipe::key);
    fields.Add("_Name", &Recipe::authoredName);
    fields.Add("_InitiallyLocked", &Recipe::initiallyLocked).Tunable();
    fields.Add("Description", &Recipe::Description);
    fields.Add("CraftDurationSeconds", &Recipe::CraftDurationSeconds).Tunable();
    fields.Add("CraftDurationMinutes", &Recipe::CraftDurationMinutes).Tunable();
    fields.Add("CraftDurationHours", &Recipe::CraftDurationHours).Tunable();
    fields.Add("Special", &Recipe::Special);
    fields.Add("Inputs", &Recipe::Inputs).Tunable();
    fields.Add("Output", &Recipe::Output);
    fields.Add("OutputQuantity", &Recipe::OutputQuantity).Tunable();
    fields.Add("InstantOffer", &Recipe::InstantOffer);
    fields.Add("CostCurrency", &Recipe::CostCurrency);
    fields.Add("CostQuanity", &Recipe::CostQuanity);
    fields.Add("skipAwardDialog", &Recipe::skipAwardDialog);
    fields.Add("unlockLevel", &Recipe::unlockLevel);
    fields.Add("unlockConstellation", &Recipe::unlockConstellation);
    fields.Add("hideEvenWhenLocked", &Recipe::hideEvenWhenLocked).Tunable();
    fields.Add("HideVideoAd", &Recipe::HideVideoAd).Tunable();
}

std::string RecipeDescription::FormattedTimeString(Engine::TimeSpan duration)
{
    return App::Localizer().GetTimeString(duration, 2, false, false);
}

Engine::TimeSpan RecipeDescription::GetTimeToCraft() const
{
    return std::min(LONGEST_CRAFT, {CraftDurationHours, CraftDurationMinutes, CraftDurationSeconds});
}

std::string RecipeDescription::DisplayName() const
{
    return Localized(GenerateNameStringID());
}

std::string RecipeDescription::TextDescription() const
{
    return Localized(GenerateDescriptionStringID());
}

std::string RecipeDescription::TextLocked() const
{
    if (unlockConstellation) {
        return Localized("PowerFormulaLockedConstellation");
    }
    return Localized("PowerFormulaLockedLevel", {{ILocalizer::LEVELNUMBER, std::to_string(unlockLevel)}});
}

} // namespace Tessarine

/*
 * Reads an effect's template name from its data and falls back to the asset's name when that is
 * empty.
 */
#include "board/model/EffectDefinition.h"

namespace Tessarine::Model {

void EffectDefinition::Describe(Engine::Fields<EffectDefinition>& fields)
{
    fields.Add("ViewTemplate", &EffectDefinition::ViewTemplate);
}

void EffectDefinition::OnLoaded()
{
    if (ViewTemplate.empty()) {
        ViewTemplate = Name();
    }
}

} // namespace Tessarine::Model

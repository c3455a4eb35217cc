/*
 * Binds the field names used in the data to the members of a fixture kind; after loading, an empty
 * template name becomes the asset's name, while a given one stays.
 */
#include "board/model/spawning/FixtureDefinition.h"

#include "content/descriptors/Descriptor.h"

namespace Tessarine::Model {

void FixtureDefinition::Describe(Engine::Fields<FixtureDefinition>& fields)
{
    fields.Add("ViewTemplate", &FixtureDefinition::ViewTemplate);
    fields.Add("BehaviorDescriptors", &FixtureDefinition::BehaviorDescriptors);
    fields.Add("HitPoints", &FixtureDefinition::HitPoints);
    fields.Add("DamageAffinity", &FixtureDefinition::DamageAffinity);
}

void FixtureDefinition::OnLoaded()
{
    if (ViewTemplate.empty()) {
        ViewTemplate = Name();
    }
}

} // namespace Tessarine::Model

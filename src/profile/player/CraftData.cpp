/*
 * Pairs each of the six fields of a craft record with a name, so that code without knowledge of
 * the type can walk them.
 */
#include "profile/player/CraftData.h"

namespace Tessarine {

void CraftData::Describe(Engine::Fields<CraftData>& fields)
{
    fields.Add("Slot", &CraftData::Slot);
    fields.Add("Start", &CraftData::Start);
    fields.Add("RecipeKey", &CraftData::RecipeKey);
    fields.Add("DurationTicks", &CraftData::DurationTicks);
    fields.Add("Complete", &CraftData::Complete);
    fields.Add("ID", &CraftData::ID);
}

} // namespace Tessarine

/*
 * Registers the fields of timed items and of their multiplying variant, and converts the duration,
 * stored in whole minutes, to a time span when asked, so 90 gives an hour and a half.
 */
#include "content/items/TemporalItem.h"

#include "engine/render/Sprite.h"
#include "tutorial/DialogSequence.h"

namespace Tessarine {

void TemporalItem::Describe(Engine::Fields<TemporalItem>& fields)
{
    fields.Add("_Key", &TemporalItem::key);
    fields.Add("DefaultDurationInMinutes", &TemporalItem::DefaultDurationInMinutes).Tunable();
    fields.Add("_NormalizedValuePerHour", &TemporalItem::normalizedValuePerHour).Tunable();
    fields.Add("_Name", &TemporalItem::displayName);
    fields.Add("SupplementalSprite", &TemporalItem::SupplementalSprite);
    fields.Add("TutorialSequence", &TemporalItem::TutorialSequence);
}

Engine::TimeSpan TemporalItem::DefaultInitialDuration() const
{
    return Engine::TimeSpan::FromMinutes(DefaultDurationInMinutes);
}

void TemporalMultiplierItem::Describe(Engine::Fields<TemporalMultiplierItem>& fields)
{
    // The base fields must be named here, because this static Describe hides the one inherited
    // from TemporalItem.
    fields.Base<TemporalItem>();
    fields.Add("_Multiplier", &TemporalMultiplierItem::multiplier).Tunable();
}

} // namespace Tessarine

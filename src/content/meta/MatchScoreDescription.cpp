/*
 * Binds the score fields to their asset names; only the two amounts are marked tunable.
 */
#include "content/meta/MatchScoreDescription.h"

#include "content/descriptors/Descriptor.h"

namespace Tessarine {

void MatchScoreDescription::Describe(Engine::Fields<MatchScoreDescription>& fields)
{
    // With a base of 100 and 10 per gem, five affected gems score 150.
    fields.Add("BaseScore", &MatchScoreDescription::BaseScore).Tunable();
    fields.Add("PerGemDestroyedScore", &MatchScoreDescription::PerGemDestroyedScore).Tunable();
    fields.Add("IsDetonationMatch", &MatchScoreDescription::IsDetonationMatch);
    fields.Add("Detonator", &MatchScoreDescription::Detonator);
}

} // namespace Tessarine

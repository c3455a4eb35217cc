/*
 * Maps asset data onto reward packs, figure corners and constellations, and derives the star
 * counts from the figure. OnLoaded calls CacheStarCounts, which fills the list that both the ring
 * count and the star lookup read. Until then a constellation reports no rings and no stars.
 */
#include "features/constellations/ConstellationDescription.h"

#include "app/localization/LocalText.h"
#include "engine/core/Json.h"
#include "engine/scene/SceneObject.h"
#include "tutorial/DialogSequence.h"

namespace Tessarine {

void RewardPack::Describe(Engine::Fields<RewardPack>& fields)
{
    fields.Add("ItemCounts", &RewardPack::ItemCounts).Tunable();
    fields.Add("IncludesSilverEgg", &RewardPack::IncludesSilverEgg).Tunable();
}

BigStar BigStar::FromJson(const Engine::Json& json, Engine::ReadContext&)
{
    // The order of the tests matters: the third element is read only once the value is known to be
    // an array of three. [10, -20, 3] passes and becomes a corner at (10, -20) with three little
    // stars, and 0 little stars is allowed too.
    if (!json.is_array() || json.size() != 3 || json[2].get<int>() < 0) {
        throw Engine::DataError("a big star is [x, y, little stars]");
    }
    return {{json[0].get<float>(), json[1].get<float>()}, json[2].get<int>()};
}

void ConstellationDescription::Describe(Engine::Fields<ConstellationDescription>& fields)
{
    using Constellation = ConstellationDescription;
    // May stay empty, in which case Key() falls back to the asset's name.
    fields.Add("_Key", &Constellation::key);
    fields.Add("Figure", &Constellation::Figure);
    fields.Add("ConstellationPrefab", &Constellation::ConstellationPrefab);
    fields.Add("CompleteDialogPrefab", &Constellation::CompleteDialogPrefab);
    fields.Add("UnlockableItems", &Constellation::UnlockableItems);
    fields.Add("SubConstellationRewards", &Constellation::SubConstellationRewards).Tunable();
    fields.Add("ConstellationCompleteRewards", &Constellation::ConstellationCompleteRewards).Tunable();
    fields.Add("SortOrderValue", &Constellation::SortOrderValue);
    fields.Add("FUEToTriggerOnComplete", &Constellation::FUEToTriggerOnComplete);
    fields.Add("SubConstellationUnlockFUEs", &Constellation::SubConstellationUnlockFUEs);
    fields.Add("DoesFUEOnCompleteCloseConstellations", &Constellation::DoesFUEOnCompleteCloseConstellations);
}

std::string ConstellationDescription::DisplayName() const
{
    // The id is built from the asset's name and not from its key, so "Pegasus" looks up
    // "Pegasus_Name" whatever the key says.
    return Localized(GenerateNameStringID());
}

int ConstellationDescription::GetSubConstellationStarCount(int index) const
{
    // The range is tested before the cast, which would turn a negative index into a huge one.
    const bool exists = index >= 0 && index < SubConstellationsCount();
    return exists ? subConstellationStarCounts[static_cast<std::size_t>(index)] : 0;
}

void ConstellationDescription::CacheStarCounts()
{
    // Other code clamps a ring index to between 0 and the count less one, which needs at least one
    // ring.
    if (Figure.empty()) {
        throw Engine::DataError("a constellation needs a figure");
    }
    for (const StarRing& ring : Figure) {
        int count = 0;
        for (const BigStar& star : ring) {
            // The 1 is the big star itself. A ring whose corners carry 2, 0 and 1 little stars
            // counts 3 + 1 + 2 = 6.
            count += 1 + star.NumberOfLittleStars;
        }
        // Appended in figure order, so a ring and its count share one index.
        subConstellationStarCounts.push_back(count);
        constellationStarCount += count;
    }
}

} // namespace Tessarine

/*
 * Finds charm colours in a list asset, by name or at random. The random draw rests on the order of
 * the list: ordinary colours first, gold at the index equal to their count. It reseeds the shared
 * generator, so what other code draws from that generator afterwards follows from the new seed
 * too.
 */
#include "features/charms/CharmColor.h"

#include "engine/assets/Resources.h"
#include "engine/time/Clock.h"
#include "engine/util/Random.h"
#include "engine/util/Text.h"
#include "features/rewards/loot/SurpriseLootTableDescription.h"

namespace Tessarine {
namespace {

constexpr int CHEST_COLOR_COUNT = 7;

/// The low half of the ticks since 1601.
std::uint32_t ClockSeed()
{
    return static_cast<std::uint32_t>((Engine::Clock::UtcNow() - Engine::DateTime(1601, 1, 1)).Ticks());
}

bool IsGold(const CharmColor* color)
{
    return Engine::Text::EqualsIgnoreCase(color->Name(), "gold");
}

} // namespace

void CharmColor::Describe(Engine::Fields<CharmColor>& fields)
{
    fields.Add("color", &CharmColor::color);
    fields.Add("displayStringLocId", &CharmColor::displayStringLocId);
    fields.Add("lootTables", &CharmColor::lootTables);
}

void CharmColorList::Describe(Engine::Fields<CharmColorList>& fields)
{
    fields.Add("Items", &CharmColorList::Items);
}

CharmColorList* CharmColorList::Instance()
{
    return Engine::Resources::Load<CharmColorList>(ResourceFile);
}

CharmColor* CharmColorList::GetCharmColor(std::string_view colorName) const
{
    const auto found = std::ranges::find_if(Items, [colorName](const CharmColor* color) {
        return Engine::Text::EqualsIgnoreCase(color->Name(), colorName);
    });
    // An empty list makes at() throw.
    return found != Items.end() ? *found : Items.at(0);
}

CharmColor* CharmColorList::GetRandomCharmColor() const
{
    CharmColor* candidate = Items.at(CHEST_COLOR_COUNT);
    if (IsGold(candidate)) {
        Engine::Random::Seed(ClockSeed());
    }
    // Gold at index 7 only starts the loop. Range leaves its upper end out, so the draws give
    // indices 0 to 6, and a gold one among them is drawn again.
    while (IsGold(candidate)) {
        candidate = Items[static_cast<std::size_t>(Engine::Random::Range(0, CHEST_COLOR_COUNT))];
    }
    return candidate;
}

} // namespace Tessarine

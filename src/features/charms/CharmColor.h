#pragma once

#include "engine/assets/Asset.h"
#include "engine/core/Math.h"

namespace Tessarine {

class SurpriseLootTableDescription;

/// A family of charm sets, which share a chest.
class CharmColor : public Engine::Asset {
public:
    static void Describe(Engine::Fields<CharmColor>& fields);

    Engine::Color color;
    std::string displayStringLocId;
    /// By the chest's rarity.
    std::vector<SurpriseLootTableDescription*> lootTables;
};

/// The asset that lists the colours: seven of chests, then gold, which is that of the achievements' sets.
class CharmColorList : public Engine::Asset {
public:
    static constexpr std::string_view ResourceFile = "CharmColor_List";

    static void Describe(Engine::Fields<CharmColorList>& fields);
    /// Null when the asset is missing.
    static CharmColorList* Instance();

    /// In any case of letters. An unknown name gives the first colour.
    CharmColor* GetCharmColor(std::string_view colorName) const;
    /// Never gold. Seeds the shared generator from the clock.
    CharmColor* GetRandomCharmColor() const;

    std::vector<CharmColor*> Items;
};

} // namespace Tessarine

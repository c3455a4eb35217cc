#pragma once

#include "content/maps/ContentList.h"
#include "engine/core/Math.h"
#include "engine/util/OrderedMap.h"

namespace Engine {
class Sprite;
}

namespace Tessarine {

class CharmColor;

/// The treasure chest of one colour. Its asset name is its key in saves.
class CharmRewardChest : public Engine::Asset {
public:
    static void Describe(Engine::Fields<CharmRewardChest>& fields);

    std::string GenerateNameStringID() const { return "CharmRewardChest_" + Name(); }
    std::string GeneratePluralNameStringID() const { return "CharmRewardChest_plural_" + Name(); }
    std::string GenerateSimpleNameStringID() const { return "CharmRewardChest_simple_" + Name(); }

    CharmColor* chestColor = nullptr;

    /// Tints the shared pictures, for a chest without its own.
    Engine::Color colorFilter;
    Engine::Sprite* closedChest = nullptr;
    Engine::Sprite* openChestTop = nullptr;
    Engine::Sprite* openChestBottom = nullptr;

    /// Notes for authors; the player reads the localized texts.
    std::string chestName;
    std::string pluralChestName;
};

/// The asset that lists the chests, one for each colour.
class CharmChestList : public ContentList<CharmRewardChest> {
public:
    using Chests = Engine::OrderedMap<const CharmColor*, CharmRewardChest*>;

    static constexpr std::string_view ResourceFile = "AllCharmsChest_List";

    /// Null when the asset is missing.
    static CharmChestList* Instance();

    const Chests& ChestByColor() const;
    CharmRewardChest* GetChestForColor(const CharmColor* color) const { return ChestByColor().at(color); }

private:
    mutable Chests chestByColor;
};

} // namespace Tessarine

#pragma once

#include "content/maps/ContentList.h"
#include "engine/util/OrderedMap.h"
#include "features/charms/CharmDescription.h"

namespace Tessarine {

class CharmSetListDescription;

/// The asset that lists every charm.
class CharmList : public ContentList<CharmDescription> {
public:
    using CharmsByName = Engine::OrderedMap<std::string, CharmDescription*>;

    static constexpr std::string_view ResourceFile = "AllCharms_List";

    static void Describe(Engine::Fields<CharmList>& fields);

    /// Null when the asset is missing.
    static CharmList* Instance();
    /// Null for the blank, and for any other name that is no charm's.
    static CharmDescription* GetCharmDescription(const std::string& charmName);

    const CharmsByName& ItemsByName() const;

    CharmSetListDescription* allCharmSets = nullptr;

private:
    mutable CharmsByName itemsByName;
};

/// One page of the charm keyboard.
class CharmCategoryDescription : public Engine::Asset {
public:
    static void Describe(Engine::Fields<CharmCategoryDescription>& fields);

    std::string GenerateNameStringID() const { return "CharmCategory_" + Name(); }

    std::string categoryName;
    Engine::Sprite* icon = nullptr;
    std::vector<CharmDescription*> charms;
};

/// The keyboard's pages, in order. The first is left empty for the charms used last.
class CharmCategoryList : public Engine::Asset {
public:
    static void Describe(Engine::Fields<CharmCategoryList>& fields);

    std::vector<CharmCategoryDescription*> categoryList;
};

} // namespace Tessarine

/*
 * Checks how content items are reached by accessor, by key and by text. One test walks the
 * registered accessors, others fill or omit the list behind a small map declared here, and the
 * rest use the maps of the game itself. A map draws its lookup and its slots from one list
 * resource, so a list that fails to load empties both. Lookups answer an unknown name with null,
 * whereas the parser of item counts throws on malformed text.
 */
#include "content/maps/Currencies.h"
#include "content/maps/Languages.h"
#include "content/maps/ReferencedItems.h"
#include "content/meta/ContentItemParser.h"
#include "content/meta/ItemCount.h"
#include "engine/core/Log.h"
#include "support/ContentTest.h"

using namespace Tessarine;

namespace {

using ContentMapTest = Testing::ContentTest;

// Its slots join the registered accessors as soon as the program starts, but its list exists only
// in a test that defines it.
class Trinkets : public GenericContentMap<Trinkets, InventoryItemList, InventoryItem> {
public:
    static constexpr std::string_view ResourceFile = "Trinkets_List";

    static inline const Slot Ring{"Ring"};
    static inline const Slot Crown{"Crown"};
};

TEST_F(ContentMapTest, EveryAccessorOfTheGameHasItsItem)
{
    for (const ContentAccessor* accessor : ContentAccessor::All()) {
        // No list is defined in this test, so the slots of Trinkets would give null and fail the
        // check.
        if (accessor->Map() != typeid(Trinkets)) {
            EXPECT_NE(accessor->Item(), nullptr)
                << ContentAccessor::FullNameOf(accessor->Map()) << "." << accessor->Name();
        }
    }
}

TEST_F(ContentMapTest, OfTwoItemsWithOneKeyTheLookupGivesTheFirstAndTheAccessorTheLast)
{
    // Bead sets no _Key and is still found by that word below, so the key falls back to the
    // object's name.
    Define(R"({
        "OldRing": {"type": "InventoryItem", "_Key": "Ring"},
        "NewRing": {"type": "InventoryItem", "_Key": "Ring"},
        "Bead": {"type": "InventoryItem"},
        "Trinkets_List": {"type": "InventoryItemList", "AllItems": ["OldRing", "NewRing", "Bead"]}
    })");
    EXPECT_EQ(Trinkets::FromKey("Ring")->Name(), "OldRing");
    EXPECT_EQ(Trinkets::Ring()->Name(), "NewRing");
    // A slot whose key is not in the list gives null.
    EXPECT_EQ(Trinkets::Crown(), nullptr);
    EXPECT_NE(Trinkets::FromKey("Bead"), nullptr);
    // FindSlot looks at declared slots only; being in the list isn't enough.
    EXPECT_EQ(Trinkets::FindSlot("Bead"), nullptr);
}

TEST_F(ContentMapTest, AMissingListIsReportedOnce)
{
    Testing::ExpectError("Can't load 'Trinkets_List' as 'InventoryItemList'!");
    EXPECT_EQ(Trinkets::Ring(), nullptr);
    EXPECT_EQ(Trinkets::FromKey("Ring"), nullptr);
    EXPECT_EQ(Trinkets::All(), nullptr);
    // Three calls needed the list, yet one error was logged, so the failed load is remembered and
    // not repeated.
    EXPECT_EQ(Engine::Log::ErrorCount(), 1);
}

TEST_F(ContentMapTest, LanguagesAreFoundByExactLocaleOrCode)
{
    EXPECT_EQ(Languages::GetLanguageFromLocale("de-DE"), Languages::German());
    EXPECT_EQ(Languages::GetLanguageFromLocale("de-de"), nullptr);
    EXPECT_EQ(Languages::GetLanguageFromLanguageCode("pt"), Languages::Portuguese());
}

TEST_F(ContentMapTest, ServerTextReachesOnlyAccessors)
{
    EXPECT_EQ(ContentItemParser::FromString("InventoryItems.Life"), InventoryItems::Life());
    EXPECT_EQ(ContentItemParser::FromString("Currencies.Gold"), Currencies::Gold());
    EXPECT_EQ(ContentItemParser::FromString("ReferencedItems.Descriptors_dStarGem"), Descriptors::dStarGem());
    // Currencies.Life pairs a real name with the wrong map, and Instance is no item accessor. Each
    // gives null instead of throwing.
    for (const char* text : {"Life", "", ".", "InventoryItems.Instance", "App.Instance", "Currencies.Life"}) {
        EXPECT_EQ(ContentItemParser::FromString(text), nullptr) << text;
    }
    EXPECT_TRUE(Testing::WasLogged("Cannot find property in type: Tessarine.InventoryItems::Instance"));
    EXPECT_TRUE(Testing::WasLogged("Type does not exist for item parsed type text: Tessarine.App"));
}

TEST_F(ContentMapTest, ItemCountsNeedACountButNotAKnownItem)
{
    using testing::FieldsAre;
    // Spaces around names and counts are dropped, a third field such as x is ignored, and Unicorn
    // keeps its count of 3 beside a null item.
    EXPECT_THAT(ItemCount::ListFromString("Life:5,  Gold : 250 :x, Unicorn:3"),
                testing::ElementsAre(FieldsAre(InventoryItems::Life(), 5), FieldsAre(Currencies::Gold(), 250),
                                     FieldsAre(nullptr, 3)));
    // In turn: no count, a count that is no number, an empty entry after the comma, and a number
    // too large for a 32-bit int.
    for (const char* text : {"Life", "Life:many", "Life:5,", "Life:99999999999"}) {
        EXPECT_ANY_THROW(ItemCount::ListFromString(text)) << text;
    }
}

} // namespace

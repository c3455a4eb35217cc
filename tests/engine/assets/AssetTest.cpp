/*
 * Feeds small JSON texts to the asset library and checks what it builds from them: assets, tables,
 * templates and their copies. A reference may name an asset, "*" with a table stands for all its
 * rows, and "@" leads to a template. Several tests unload templates and load again, to see which
 * assets keep their identity and which are made anew. The last one goes through faulty texts and
 * expects a single logged error for each.
 */
#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/scene/Template.h"
#include "engine/util/OrderedMap.h"
#include "support/engine/Probe.h"

namespace Engine {
namespace {

using Testing::Probe;

// The gap before 40 would expose a lookup that takes an enumerator's position for its value.
enum class Metal { Bronze, Silver, Gold = 40 };

struct Medal : Asset {
    // The names given here are the keys used in the data.
    static void Describe(Fields<Medal>& fields)
    {
        fields.Add("metal", &Medal::metal);
        fields.Add("points", &Medal::points);
        fields.Add("icon", &Medal::icon);
        fields.Add("related", &Medal::related);
        fields.Add("bonus", &Medal::bonus);
        fields.Add("statue", &Medal::statue);
    }

    Metal metal = Metal::Bronze;
    std::uint8_t points = 0;
    std::string icon;
    std::vector<Medal*> related;
    // Keeps the order in which keys were added, and a key may be present with null as its value.
    OrderedMap<int, std::optional<float>> bonus;
    Handle<SceneObject> statue;
};

struct Wearer : Component {
    static void Describe(Fields<Wearer>& fields) { fields.Add("medals", &Wearer::medals); }

    std::vector<Medal*> medals;
};

struct AssetTest : Testing::ProbeTest {
    // The types are registered before a test body adds data that names them.
    AssetTest()
    {
        TypeRegistry::Instance().Add<Medal>();
        TypeRegistry::Instance().Add<Wearer>();
    }
};

TEST_F(AssetTest, ReadsInheritanceTablesAndCirclesOfReferences)
{
    // Plain refers to the table and each row refers back to Plain, so references must be resolved
    // without endless recursion. A bare "Red" is a row with one cell, and an object after the
    // cells adds members for that row alone. For the second row, color is Blue, so the name
    // becomes BlueRibbon and the icon BlueRibbon_1.
    Resources::AddText("medals.assets.json", R"({
        "Plain": { "type": "Medal", "points": 5, "bonus": { "3": 1.5 }, "related": ["*Ribbons", { "points": 9 }] },
        "Ribbons": {
            "each": { "from": "Plain", "name": "${color}Ribbon", "icon": "${name}_${index}", "related": ["Plain"] },
            "columns": ["$color", "metal"],
            "rows": ["Red", ["Blue", "Gold", { "bonus": { "1": null } }]]
        } })");

    // The folders in the path don't matter here; the last part finds the asset. Its list holds two
    // ribbons and the medal written in place.
    const Medal& plain = Resources::Get<Medal>("Any/Folder/Plain");
    ASSERT_EQ(plain.related.size(), 3u);
    const Medal& blue = *plain.related[1];
    EXPECT_EQ(&blue, Resources::Load<Medal>("BlueRibbon"));
    EXPECT_EQ(blue.icon, "BlueRibbon_1");
    EXPECT_EQ(EnumName(blue.metal), "Gold");
    EXPECT_EQ(blue.points, 5);
    // A map is merged with the inherited one, so 3 from Plain comes before the row's own 1. A
    // list, as the next line shows, replaces the inherited one.
    EXPECT_THAT(blue.bonus.Keys(), testing::ElementsAre(3, 1));
    EXPECT_THAT(blue.related, testing::ElementsAre(&plain));
    EXPECT_EQ(plain.related[2]->points, 9);
    // The name exists, but as another type, and so loading gives nothing.
    EXPECT_FALSE(Resources::Load<TextAsset>("Plain"));
}

TEST_F(AssetTest, ACopyRefersToItsOwnObjectsAndSharesTemplates)
{
    // In WideRow, null removes the inherited component, the path "Cell#2/Mark" changes an object
    // deep inside the second cell, and the order of -1 puts Back before the cells. Cell and Row
    // refer to each other.
    Resources::AddText("test.templates.json", R"({
        "Cell": { "Probe": { "other": "Mark" }, "children": { "Mark": { "Probe": { "other": "@Row" } } } },
        "Row": { "Probe": {}, "children": { "Cell": { "from": "Cell" }, "Cell#2": { "from": "Cell" } } },
        "WideRow": { "from": "Row", "Probe": null, "children": {
            "Cell#2/Mark": { "Probe": { "amount": 3 } }, "Back": { "order": -1 } } } })");

    const auto row = Instantiate(LoadTemplate("WideRow"));
    EXPECT_EQ(row->Name(), "WideRow(Clone)");
    EXPECT_FALSE(row->Find<Probe>());
    EXPECT_EQ(row->Child(0)->Name(), "Back");

    // Copying a component copies its object with the children. Child 2 is the second cell, since
    // Back comes first.
    const auto copy = Instantiate(row->Child(2)->Find<Probe>());
    // A reference within the copied objects is turned to the copy's own Mark, while Mark's
    // reference to the template Row, outside them, stays as it is.
    EXPECT_EQ(copy->other->Owner().Parent().Get(), &copy->Owner());
    EXPECT_EQ(copy->other->amount, 3);
    EXPECT_EQ(copy->other->other, LoadTemplate<Probe>("Row"));
}

TEST_F(AssetTest, ALibraryUsesTheTablesOfAllItsFallbacks)
{
    AssetLibrary dependency;
    dependency.AddFile({"a.assets.json", [] { return R"({ "T": { "each": { "type": "Medal" }, "rows": ["A"] } })"; }});
    AssetLibrary bundle({&dependency, &Resources::Library()});
    bundle.AddFile({"b.assets.json", [] { return R"({ "B": { "type": "Medal", "related": ["*T"] } })"; }});
    // Compares pointers: the bundle has to refer to the dependency's own medal, not to a second
    // one built from the same text.
    EXPECT_THAT(bundle.Load<Medal>("B")->related, testing::ElementsAre(dependency.Load<Medal>("A")));
}

TEST_F(AssetTest, UnloadingTurnsHandlesToTemplatesFalse)
{
    AssetLibrary bundle({&Resources::Library()});
    bundle.AddFile({"a.templates.json", [] { return R"({ "Thing": { "Probe": { "amount": 2 } } })"; }});
    const auto original = bundle.Load<Template>("Thing")->Root();
    const auto copy = Instantiate(original);
    // The template's objects go, but the copy made from them stays, and the next load builds the
    // template again.
    bundle.UnloadTemplates();

    EXPECT_FALSE(original);
    EXPECT_EQ(copy->Find<Probe>()->amount, 2);
    EXPECT_TRUE(bundle.Load<Template>("Thing")->Root());
}

TEST_F(AssetTest, WhatLeadsToTemplatesIsWholeWhenItComesBack)
{
    AssetLibrary bundle({&Resources::Library()});
    bundle.AddFile({"a.templates.json", [] { return R"({ "Statue": {} })"; }});
    bundle.AddFile({"a.assets.json", [] {
                        return R"({ "Plain": { "type": "Medal" }, "Hero": { "type": "Medal", "statue": "@Statue" },
                                    "Set": { "type": "Medal", "related": ["Hero", "Plain"] } })";
                    }});
    const Medal* old = bundle.Load<Medal>("Set");
    bundle.UnloadTemplates();
    // The old medals can still be read after unloading; only the handle to the statue has turned
    // false.
    EXPECT_FALSE(old->related[0]->statue);
    const Medal* renewed = bundle.Load<Medal>("Set");
    EXPECT_TRUE(renewed->related[0]->statue);
    // Plain leads to no template, so the renewed set shares it with the old one, while Hero had to
    // be made again.
    EXPECT_EQ(renewed->related[1], old->related[1]);
}

TEST_F(AssetTest, LoadingATemplateAgainMakesOnlyTheAssetsThatReferToObjects)
{
    AssetLibrary bundle({&Resources::Library()});
    bundle.AddFile({"a.templates.json", [] {
                        return R"({ "Hero": { "Wearer": { "medals": [{ "points": 2 }, { "statue": "@Hero" }] } } })";
                    }});
    const auto loadMedals = [&] { return bundle.Load<Template>("Hero")->Root()->Find<Wearer>()->medals; };
    const std::vector<Medal*> before = loadMedals();
    bundle.UnloadTemplates();
    const std::vector<Medal*> after = loadMedals();

    // The first medal refers to no object and is used again. The second has lost its statue, so
    // the new load makes another and leaves the old one as it was.
    EXPECT_EQ(after[0], before[0]);
    EXPECT_FALSE(before[1]->statue);
    EXPECT_TRUE(after[1]->statue);
}

TEST_F(AssetTest, EachFaultInTheDataGivesOneErrorThatNamesItsPlace)
{
    // Each case gives a file name, its text and a part of the expected error. In the third, 300 is
    // too large for points, which holds at most 255.
    const std::array<std::string, 3> cases[] = {
        {"a.assets.json", "{ oops", "a.assets.json: [json.exception.parse_error"},
        {"b.assets.json", R"({ "X": { "type": "Nope" } })", R"(b.assets.json: X: there is no type "Nope")"},
        {"c.assets.json", R"({ "X": { "type": "Medal", "points": 300 } })", "X: points: expected a number that fits"},
        {"d.assets.json", R"({ "X": { "type": "Medal", "related": ["Y"] } })", "related: [0]: there is no asset"},
        {"e.assets.json", R"({ "X": { "from": "X" } })", "leads in a circle"},
        {"f.assets.json", R"({ "T": { "each": {}, "rows": [["a", 1, 2]] } })", "table T, row 0: has more cells"},
        {"g.templates.json", R"({ "X": { "Probe": { "amout": 1 } } })", "X, Probe: amout: Probe has no such field"},
        {"h.templates.json", R"({ "X": { "children": { "Y": { "size": "big" } } } })", "X/Y: size: expected 2 numbers"},
        {"i.templates.json", R"({ "X": { "Medal": {} } })", "Medal is not a component"},
        {"j.templates.json", R"({ "X": { "children": { "A/B": {} } } })", R"(there is no child "A")"},
        {"k.scene.json", "[1]", "k.scene.json: k: a template or child must be an object"},
    };
    for (const auto& [path, text, error] : cases) {
        // Announces the error before it is logged. The count is compared as well, so that a fault
        // reported twice would be noticed.
        Testing::ExpectError(error);
        const int errorsBefore = Log::ErrorCount();
        AssetLibrary library;
        library.AddFile({path, [&text = text] { return text; }});
        // Nothing is loaded by name here, so the library is told to check its whole content.
        library.CheckAll();
        EXPECT_EQ(Log::ErrorCount(), errorsBefore + 1) << path;
    }
}

} // namespace
} // namespace Engine

/*
 * Checks the choice of language, the lookup of texts with English as the fallback, and the
 * formatting of numbers, dates, time spans and names. Most tests ask the shared App::Localizer()
 * of the services fixture; where the choice or the tables must be read afresh, a test builds a
 * Localizer of its own after preparing them. Text tables are JSON resources found by the end of
 * their path.
 */
#include "app/localization/Localizer.h"
#include "app/App.h"
#include "app/localization/Language.h"
#include "app/util/TzvUtil.h"
#include "content/maps/Languages.h"
#include "engine/core/Json.h"
#include "engine/io/Settings.h"
#include "engine/ui/Label.h"
#include "support/ServicesTest.h"

namespace Tessarine {
namespace {

using Engine::TimeSpan;

using LocalizerTest = Testing::ServicesTest;

struct AustrianTest : Testing::ServicesTest {
    AustrianTest() : ServicesTest("de_AT.UTF-8") {}
};

// Merges the English tables into one and checks them on the way. For a new id value() returns the
// given text itself, so the comparison passes; it fails only when an earlier table had another
// text for that id.
Engine::Json EnglishTable()
{
    Engine::Json all = Engine::Json::object();
    for (const Engine::AssetFile* file : Engine::Resources::Library().FilesEndingIn("strings/en-US.json")) {
        const Engine::Json table = Engine::ParseJson(file->read());
        for (const auto& [id, text] : table.items()) {
            EXPECT_TRUE(text.is_string()) << id << " in " << file->path;
            EXPECT_EQ(all.value(id, text), text) << id << " has another text in " << file->path;
            all[id] = text;
        }
    }
    return all;
}

TEST_F(AustrianTest, TakesTheLanguageOfTheCodeUnlessThatWantsAnExactMatch)
{
    // No Austrian language is chosen, so de_AT falls to German by its language code, while links
    // still get the country AT. Once German demands an exact match, a new Localizer ends up with
    // English.
    EXPECT_EQ(App::Localizer().CurrentLocale(), "de-DE");
    EXPECT_EQ(App::Localizer().FormatLinkForLocale("https://example.org/{0}/terms"), "https://example.org/AT/terms");

    Languages::German()->onlyUseForExactLocaleMatch = true;
    EXPECT_EQ(Localizer(App::PlugIns()).CurrentLocale(), "en-US");
}

TEST_F(AustrianTest, WhatIsNotTranslatedShowsInEnglish)
{
    Engine::Resources::AddText("one/strings/en-US.json",
                               R"({"Test_Hello": "Hello", "Test_Bye": "Bye", "Test_Number": 4})");
    Engine::Resources::AddText("two/strings/de-DE.json", R"({"Test_Hello": "Hallo"})");
    const Localizer localizer(App::PlugIns());
    EXPECT_EQ(localizer.GetLocalizedString("Test_Hello"), "Hallo");
    EXPECT_EQ(localizer.GetLocalizedString("Test_Bye"), "Bye");
    // The table holds the number 4 and not a string, so the id counts as missing and the marker
    // with its name comes back.
    EXPECT_EQ(localizer.GetLocalizedString("Test_Number"), "!!!MISSING: Test_Number");
}

TEST_F(LocalizerTest, TokensAreReplacedInOrder)
{
    // Each replacement works on the result of the one before: {HAVE}/{REQUIRED} becomes
    // {REQUIRED}/{REQUIRED}, then 7/7. In the other order a {REQUIRED} would be left over.
    const Replacements chained = {{Localizer::HAVE, "{REQUIRED}"}, {Localizer::REQUIRED, "7"}};
    EXPECT_EQ(App::Localizer().GetLocalizedString(Localizer::RATIO_DISPLAY, chained), "7/7");
    EXPECT_EQ(App::Localizer().FormatDate({2031, 3, 9}), "03/09/2031");
    EXPECT_EQ(App::Localizer().FormatNumber(-1234567), "-1,234,567");
}

TEST_F(LocalizerTest, TimeTextsShowAWindowOfUnits)
{
    struct Case {
        TimeSpan span;
        int fields;
        bool zeros;
        bool minutesOnly;
        const char* brief;
        const char* full;
    };
    // The window starts at the largest unit in use and spans the given number of fields. One day
    // and 5 minutes with two fields covers days and hours, and the zero hours are dropped, leaving
    // 1d. Zero fields still show one unit. With minutesOnly, days and hours are folded into
    // minutes: 1440 + 60 + 2 = 1502. Half a second gives the brief 0s from both methods.
    const Case cases[] = {
        {TimeSpan(1, 0, 5, 9), 2, false, false, "1d", "1 day"},
        {TimeSpan(1, 1, 0), 2, false, false, "1h 1m", "1 hour and 1 minute"},
        {TimeSpan(2, 0, 0), 9, true, false, "2h 0m 0s", "2 hours, 0 minutes and 0 seconds"},
        {TimeSpan(0, 0, 42), 4, true, false, "42s", "42 seconds"},
        {TimeSpan(0, 3, 4), 0, false, false, "3m", "3 minutes"},
        {TimeSpan(1, 1, 2, 3), 4, false, true, "1502m 3s", "1502 minutes and 3 seconds"},
        {TimeSpan(0, 0, 30), 1, false, true, "0m", "0 minutes"},
        {TimeSpan::FromSeconds(0.5), 2, false, false, "0s", "0s"},
        {TimeSpan::FromSeconds(-65), 2, false, false, "-5s", "-5s"},
    };
    for (const Case& test : cases) {
        EXPECT_EQ(App::Localizer().GetTimeString(test.span, test.fields, test.zeros, test.minutesOnly), test.brief);
        EXPECT_EQ(App::Localizer().GetTimeStringLong(test.span, test.fields, test.zeros, test.minutesOnly), test.full);
    }
}

TEST_F(LocalizerTest, TheCarrierDecidesTheLegalRegion)
{
    // An empty carrier counts as both European and German. The European check minds upper and
    // lower case, the German one does not, so "de" passes only the second. CH counts as European
    // here.
    const std::tuple<const char*, bool, bool> cases[] = {
        {"", true, true}, {"DE", true, true}, {"de", false, true}, {"CH", true, false}, {"US", false, false}};
    for (const auto& [carrier, european, german] : cases) {
        Engine::Settings::Set("phone.carrierCountry", carrier);
        EXPECT_EQ(App::Localizer().IsEUCountryCode(), european) << carrier;
        EXPECT_EQ(App::Localizer().IsGermany(), german) << carrier;
    }
}

TEST_F(LocalizerTest, NoIdHasTwoEnglishTexts)
{
    // The comparisons happen inside EnglishTable(); this line keeps the test from passing when no
    // table was found.
    EXPECT_FALSE(EnglishTable().empty());
}

TEST_F(LocalizerTest, AnEventTableReplacesAllTextsOnlyIfItHasEveryId)
{
    Engine::Json table = EnglishTable();
    table["RatioDisplay"] = "festive";
    table["EventGo"] = "Go!";
    Engine::Json older = table;
    older.erase("Date");

    // Without "Date" the table is incomplete: known ids keep their texts and only the new EventGo
    // is added. The full table then overrides RatioDisplay as well.
    App::Localizer().UpdateDictionaryWithEventStrings(older);
    EXPECT_NE(App::Localizer().GetLocalizedString("RatioDisplay"), "festive");
    EXPECT_EQ(App::Localizer().GetLocalizedString("EventGo"), "Go!");
    EXPECT_TRUE(App::Localizer().HasString("Date"));
    App::Localizer().UpdateDictionaryWithEventStrings(table);
    EXPECT_EQ(App::Localizer().GetLocalizedString("RatioDisplay"), "festive");
}

TEST_F(LocalizerTest, NamesShrinkUntilTheyFit)
{
    const auto label = Build(R"({"Label": {"wrap": false}})")->Find<Engine::Label>();
    const PersonName person{"Zo\u00eb\u00eb\u00eb \u00e9toile-filante", "Zo\u00eb\u00eb\u00eb", "\u00e9toile-filante"};
    for (const char* longestThatFits : {"Zo\u00eb\u00eb\u00eb \u00e9toile-filante", "Zo\u00eb\u00eb\u00eb \u00c9",
                                        "Zo\u00eb\u00eb\u00eb", "Zo\u00eb..."}) {
        // The text is set first to measure it, and the owner is made one unit wider than that. The
        // candidates go from the full name to the first name with a capital initial, the first
        // name alone, and a cut first name. The accented letters take two bytes in UTF-8, so a cut
        // must fall between characters.
        label->SetText(longestThatFits);
        label->Owner().SetSize({label->PreferredWidth() + 1, 100});
        App::Localizer().FitNameToText(*label, person, true);
        EXPECT_EQ(label->Text(), longestThatFits);
    }
    label->Owner().SetSize({1, 100});
    App::Localizer().FitNameToText(*label, person, false);
    // Even when nothing fits, one letter and the dots remain.
    EXPECT_EQ(label->Text(), "Z...");
    EXPECT_EQ(App::Localizer().GetAbbreviatedName({"Mira", "Mira", ""}), "Mira");
}

TEST_F(LocalizerTest, ALabelLocalisesItself)
{
    Languages::English()->fontMapping = {{"Narrow", "Wide"}};
    const auto label =
        Build(R"({"Label": {"font": "Narrow"}, "Localize": {"stringID": "RatioDisplay"}})")->Find<Engine::Label>();
    // The error is announced before the object is built, because a Localize without a label beside
    // it reports one. The label built above gets its text and the mapped font.
    Testing::ExpectError("requires either");
    Build(R"({"Localize": {"stringID": "RatioDisplay"}})");
    Step();
    EXPECT_EQ(label->Text(), "{HAVE}/{REQUIRED}");
    EXPECT_EQ(label->Font(), "Wide");
}

} // namespace
} // namespace Tessarine

/*
 * Pins exact results of the engine's small helpers: containers that keep insertion order, number
 * conversion and formatting, UTF-8 text, a seeded generator and the main thread's queue. Most
 * checks compare with literals; the map is compared with a plain vector changed in step with it.
 * The generator and the queue are reached through static calls, so their tests seed or pump them
 * first.
 */
#include "engine/util/MainThread.h"
#include "engine/util/Numbers.h"
#include "engine/util/OrderedMap.h"
#include "engine/util/OrderedSet.h"
#include "engine/util/Random.h"
#include "engine/util/Text.h"
#include "support/engine/Sandbox.h"

#include <gmock/gmock.h>

#include <set>
#include <thread>

using namespace Engine;
using testing::ElementsAre;

TEST(OrderedMap, AgreesWithAPlainListAtEverySize)
{
    RandomGenerator random(1);
    OrderedMap<int, int> map;
    std::vector<int> order;
    for (int step = 0; step < 5000; ++step) {
        // Multiples of 1024 share their ten low bits, which crowds a table that masks an unmixed
        // hash. With only 60 possible keys, repeats and misses are frequent.
        const int key = random.Range(0, 60) * 1024;
        const bool present = std::ranges::count(order, key) > 0;
        ASSERT_EQ(map.contains(key), present);
        // Steps 0 to 249 insert, 250 to 499 erase, and so on. Overwriting a present key must not
        // move it, so the list grows only when the insert reports a new one.
        if (step / 250 % 2 == 1) {
            ASSERT_EQ(map.erase(key), std::erase(order, key));
        } else if (map.insert_or_assign(key, -key).second) {
            order.push_back(key);
        }
        ASSERT_EQ(map.Keys(), order);
        ASSERT_EQ(map.ValueOr(key, -key), -key);
    }
}

TEST(OrderedSet, KeepsFirstPlacesAndNeedsNoHash)
{
    // std::pair has no std::hash. Remainders first appear as 0, 39, 38 down to 1, and the second
    // round only repeats them, so 0, 2, 1 survive the erase.
    OrderedSet<std::pair<int, int>> set;
    for (int number = 80; number > 0; --number) {
        set.insert({number % 40, 0});
    }
    set.erase_if([](const auto& item) { return item.first > 2; });
    EXPECT_THAT(set, ElementsAre(std::pair(0, 0), std::pair(2, 0), std::pair(1, 0)));
}

TEST(Numbers, ConvertsWithoutUndefinedResults)
{
    // Ties go to the even neighbour.
    EXPECT_EQ(Numbers::RoundToInt(2.5), 2);
    EXPECT_EQ(Numbers::RoundToInt(-3.5), -4);
    EXPECT_EQ(Numbers::Saturate(NAN), 0);
    EXPECT_EQ(Numbers::Saturate<int64_t>(1e19), INT64_MAX);
    EXPECT_EQ(Numbers::Checked(-2147483648.9), INT32_MIN);
    EXPECT_EQ(Numbers::Checked<int64_t>(-0x1p63), INT64_MIN);
    // INT64_MAX has no exact double and rounds up to this value, so a plain "greater than" test
    // against it would let 2^63 through.
    EXPECT_THROW(Numbers::Checked<int64_t>(0x1p63), std::overflow_error);
    EXPECT_THROW(Numbers::Checked(NAN), std::overflow_error);
    EXPECT_EQ(Numbers::WrapAdd(INT32_MAX, 1), INT32_MIN);
}

TEST(Numbers, ParsesOnlyWholeTexts)
{
    EXPECT_EQ(Numbers::ParseInt(" +12 "), 12);
    EXPECT_EQ(Numbers::ParseDouble("-1.5E3"), -1500);
    for (const char* text : {"", "1.5", "12a", "+-1", "2147483648"}) {
        EXPECT_FALSE(Numbers::ParseInt(text)) << text;
    }
}

TEST(Numbers, Formats)
{
    // The double nearest 1.005 lies just below it, so 1.01 needs rounding by decimal digits. A
    // negative that rounds to zero loses its sign.
    const std::tuple<double, const char*, const char*> cases[] = {
        {0.1 + 0.2, "", "0.3"},
        {1e20, "", "1E+20"},
        {1234567.5, "N0", "1,234,568"},
        {1.005, "0.##", "1.01"},
        {2, "0.##", "2"},
        {-0.004, "0.##", "0"},
        {999.996, "N", "1,000.00"},
        {7, "00", "07"},
        {0.05, "F1", "0.1"},
        {0.00123, "P1", "0.1%"},
        {0.5, "0%", "50%"},
        {-123456, "#,##0", "-123,456"},
        {4.5, "$0.00", "$4.50"},
        {INFINITY, "N0", "Infinity"},
        {0.25, "#.##", ".25"},
    };
    for (const auto& [value, pattern, expected] : cases) {
        EXPECT_EQ(Numbers::Format(value, pattern), expected);
    }
    EXPECT_EQ(Numbers::ToString(1.0f / 3), "0.3333333");
    EXPECT_EQ(Numbers::Format(INT64_MIN, "N0"), "-9,223,372,036,854,775,808");
    EXPECT_EQ(Numbers::Format(-5, "D3"), "-005");
    EXPECT_EQ(Numbers::Format(10, "X2"), "0A");
}

TEST(Text, FillsNumberedPlacesAndLeavesBadOnes)
{
    // Widths count characters: é is two bytes but still gets two spaces in a field of three.
    EXPECT_EQ(Text::Format("{1}:{0:00} {{{2}}} {3,3}|{3,-3}|", 5, "a", true, "é"), "a:05 {True}   é|é  |");
    EXPECT_EQ(Text::Format("{1} {name} {0", 1), "{1} {name} {0");
}

TEST(Text, SplitsTrimsAndEscapes)
{
    EXPECT_THAT(Text::Split("a,,b,", ','), ElementsAre("a", "", "b", ""));
    EXPECT_THAT(Text::SplitAny("a; b", "; ", Text::Empties::Remove), ElementsAre("a", "b"));
    EXPECT_EQ(Text::Trim(" \t"), "");
    // The scan goes on behind each replacement; rescanning would shrink this to one letter.
    EXPECT_EQ(Text::Replace("aaa", "aa", "a"), "aa");
    EXPECT_EQ(Text::UrlEscape("a b+/=é"), "a+b%2b%2f%3d%c3%a9");
    EXPECT_EQ(Text::UrlUnescape("a+b%2B%zz%"), "a b+%zz%");
}

TEST(Text, NeverCutsACharacter)
{
    EXPECT_EQ(Text::ToUtf16("é😀\xff"), u"é😀\uFFFD");
    EXPECT_EQ(Text::Left("é😀x", 2), "é😀");
    EXPECT_EQ(Text::ToUpper("élan"), "ÉLAN");
}

TEST(Random, ASeedRepeatsAndRangesHold)
{
    Random::Seed(0);
    EXPECT_EQ(Random::Shared().NextBits(), 0xE220A8397B1DCDAF);
    std::set<int> seen;
    for (int draw = 0; draw < 200; ++draw) {
        seen.insert(Random::Range(-1, 2));
    }
    EXPECT_THAT(seen, ElementsAre(-1, 0, 1));
    EXPECT_EQ(Random::Range(4, 4), 4);
}

TEST(MainThread, RunsInOrderAndSurvivesAFailure)
{
    Testing::ExpectError("broken");
    std::string trace;
    std::thread([&] {
        MainThread::Post([&] { MainThread::Post([&] { trace += "later"; }); });
        MainThread::Post([] { throw std::runtime_error("broken"); });
        MainThread::Post([&] { trace += MainThread::IsCurrent() ? "main " : "other "; });
    }).join();
    // The join has queued all three tasks. The failure must not stop the third, and work posted
    // during a pump waits for the next one.
    MainThread::Pump();
    EXPECT_EQ(trace, "main ");
    MainThread::Pump();
    EXPECT_EQ(trace, "main later");
}

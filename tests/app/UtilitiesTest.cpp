/*
 * Checks small helpers that share no state with each other: version comparison, hashing, time and
 * number formatting, string and list extensions, an ordered multimap, render layers and logging.
 * Most tests compare results for a few inputs at the edges; the logging tests look at what the
 * sandbox recorded.
 */
#include "app/util/Utilities.h"
#include "app/Constants.h"
#include "app/debug/D.h"
#include "app/debug/Logger.h"
#include "app/localization/NumberFormatter.h"
#include "app/util/Extensions.h"
#include "app/util/MultiMap.h"
#include "app/util/TzvUtil.h"
#include "support/engine/Sandbox.h"

#include <gmock/gmock.h>

namespace Tessarine {
namespace {

using namespace Kestro::Extensions;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(TzvUtilTest, VersionsCompareByTheirFirstTwoNumbers)
{
    // The parts compare as numbers, so 1.10 is above 1.9. A third part is ignored. A version with
    // a single number, a letter or a number too large for an int compares as equal.
    const std::tuple<const char*, const char*, int> cases[] = {{"1.10", "1.9", 1},    {"1.9", "2.0", -1},
                                                               {"2.0.5", "2.0.1", 0}, {"2", "2.1", 0},
                                                               {"a.1", "1.1", 0},     {"1.99999999999", "1.1", 0}};
    for (const auto& [a, b, expected] : cases) {
        EXPECT_EQ(TzvUtil::CompareVersionStrings(a, b), expected) << a << " and " << b;
    }
}

TEST(UtilitiesTest, HashRunsOverUtf16CodeUnits)
{
    EXPECT_EQ(Utilities::ToSDBM("abc", 0), 807794786u);
    // The second argument is the hash so far, so a text can be hashed in pieces: "ab" and then "c"
    // gives the hash of "abc".
    EXPECT_EQ(Utilities::ToSDBM("c", Utilities::ToSDBM("ab", 0)), 807794786u);
    // The accented letter is one UTF-16 unit and the emoji is two, so three units are hashed, not
    // the six bytes of the UTF-8 text.
    EXPECT_EQ(Utilities::ToSDBM("\u00e9\U0001F600", 0), 1261384044u);
}

TEST(UtilitiesTest, ScaledSpansTruncateTowardZero)
{
    EXPECT_EQ(TimeSpanExtension::Multiply(Engine::TimeSpan(10), 0.55).Ticks(), 5);
    // The product is -5.5; rounding down would give -6.
    EXPECT_EQ(TimeSpanExtension::Multiply(Engine::TimeSpan(10), -0.55).Ticks(), -5);
}

TEST(UtilitiesTest, DigitStringsPadInFrontOfTheSign)
{
    using Formatting::NumberFormatter;
    EXPECT_EQ(NumberFormatter::MakeDigitString(4, 27), "0027");
    // The sign counts toward the width: "-5" has two characters and gets two zeros in front. A
    // number longer than the width is not cut.
    EXPECT_EQ(NumberFormatter::MakeDigitString(4, -5), "00-5");
    EXPECT_EQ(NumberFormatter::MakeDigitString(2, 12345), "12345");
}

TEST(ExtensionsTest, FastSplitsDropOnlyATrailingEmptyPart)
{
    EXPECT_THAT(StringExtension::SplitFast("a,,b,", ','), ElementsAre("a", "", "b"));
    EXPECT_THAT(StringExtension::SplitFast("", ','), IsEmpty());
    // A separator between quotes does not split, and the quotes stay in the part.
    EXPECT_THAT(StringExtension::SplitFastWithQuotes(",'a,b',c", ',', '\''), ElementsAre("", "'a,b'", "c"));
    // Only the first of the two given characters splits here, so "b;c" stays whole. Unlike the
    // fast version, this one keeps the empty part at the end.
    EXPECT_THAT(StringExtension::Split("a:b;c:", ":;"), ElementsAre("a", "b;c", ""));
}

TEST(ExtensionsTest, BitArraysGrowToWholeWords)
{
    std::vector<bool> longer(40);
    longer[39] = true;
    const std::vector<bool> both = BitArrayExtensions::SafeOr({false, true}, longer);
    // The longer length, 40, is rounded up to 64. Bits beyond the end of an input count as false,
    // so only 1 and 39 are set.
    ASSERT_EQ(both.size(), 64u);
    EXPECT_TRUE(both[1] && both[39]);
    EXPECT_EQ(std::ranges::count(both, true), 2);
}

TEST(ExtensionsTest, ListWalksSkipAbsentAndAppendedElements)
{
    int value = 0;
    std::vector<int*> list = {&value, nullptr, &value};
    std::vector<int> visited;
    ListExtension::ForEachNonNullElementWithIndex(list, [&](int* element, int index) {
        visited.push_back(index);
        // Appending may move the list's storage, so the walk must not hold iterators into it. It
        // covers the three elements there at the start, and the index still counts the null one.
        list.push_back(element);
    });
    EXPECT_THAT(visited, ElementsAre(0, 2));
}

TEST(MultiMapTest, KeepsOrderAndLearnsKeysThatAreLookedUp)
{
    MultiMap<int, char> map;
    map.Add(9, 'a');
    map.Add(2, 'b');
    map.Add(9, 'c');
    EXPECT_THAT(map[9], ElementsAre('a', 'c'));
    // Looking up an unknown key adds it with no values, so 5 appears among the keys, which keep
    // the order of their first use.
    EXPECT_THAT(map[5], IsEmpty());
    EXPECT_THAT(map.Keys(), ElementsAre(9, 2, 5));
}

TEST(ConstantsTest, RenderLayersLiftAndClamp)
{
    EXPECT_EQ(Constants::GetRenderLayer(0, RenderLayerTarget::Gem, 0), "Dynamic Layer 20");
    EXPECT_EQ(Constants::GetRenderLayer(1, RenderLayerTarget::BoardBackground, 1), "Dynamic Layer 27");
    // An order far below the range ends at the layer "Default" and not at a name that does not
    // exist.
    EXPECT_EQ(Constants::GetRenderLayer(0, RenderLayerTarget::Board, -10), "Default");
    // The shift count wraps within 32 bits: -1 becomes 31, which sets the highest bit.
    EXPECT_EQ(Constants::MaskOf(-1), 0x80000000u);
}

TEST(ConstantsTest, EveryNamedLayerExists)
{
    const Constants& constants = Constants::Instance();
    const std::array layers = {constants.BoardCellLayer,   constants.BoardUILayer, constants.UILayer,
                               constants.DetonationsLayer, constants.DefaultLayer, constants.PhysicsLayer,
                               constants.RocketLayer};
    EXPECT_THAT(layers, testing::Each(testing::Ge(0)));
}

TEST(LoggerTest, ChannelsDecideWhatIsPrinted)
{
    // On a channel without a format, plain messages are dropped but warnings are printed. Off
    // silences errors as well.
    Logger::Log("Fresh", "unheard");
    // With no arguments the text is printed as it is, so braces in it need no escaping.
    Logger::Warn("Fresh", "raw {braces}");
    Logger::SetFormat("Muted", Logger::FormatStyle::Off);
    Logger::Error("Muted", "silenced");
    Logger::SetFormat("Loud", Logger::FormatStyle::Green);
    Logger::Log("Loud", "{1} of {0}", 5, "two");

    EXPECT_FALSE(Testing::WasLogged("unheard"));
    EXPECT_TRUE(Testing::WasLogged("raw {braces}"));
    EXPECT_TRUE(Testing::WasLogged("two of 5"));
}

TEST(LoggerTest, OnlyAssertionsWithAPauseFlagAct)
{
    Testing::ExpectError("assert failed: broken");
    // Without the third argument a failed assertion does nothing. With it, even as false, the
    // failure is reported.
    D::Assert(false, "ignored");
    D::Assert(
        true, []() -> std::string { throw std::logic_error("asked for the text"); }, true);
    D::Assert(false, "broken", false);
    EXPECT_TRUE(Testing::WasLogged("at : "));
}

} // namespace
} // namespace Tessarine

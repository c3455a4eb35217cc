/*
 * Pins the exact numbers of the random generator and the slot order of the random access set, so
 * that a change to either shows up at once. The expected values are fixed results, not statistics.
 */
#include "board/model/Randoms.h"
#include "board/model/Collections.h"

#include <gmock/gmock.h>

#include <climits>

namespace Tessarine::Model {
namespace {

using testing::ElementsAre;

// The sign of a seed does not matter, so 42 and -42 deal alike. A draw is made before seeding to
// show that Seed clears all earlier state.
TEST(Randoms, EverySeedDealsItsKnownSequence)
{
    struct Case {
        int seed, first, second, hundredth;
    };
    // The large seeds overflow while the table is filled.
    for (const Case& known : {Case{0, 726243, 817325, 68518}, Case{42, 668106, 140907, 332834},
                              Case{-42, 668106, 140907, 332834}, Case{2000000000, 104509, 997444, 609734},
                              Case{INT_MAX, 726243, 817325, 68518}, Case{INT_MIN, 726243, 817325, 68518}}) {
        SCOPED_TRACE(known.seed);
        Randoms randoms(7);
        randoms.Range(0, 10);
        randoms.Seed(known.seed);
        std::vector<int> draws(100);
        std::ranges::generate(draws, [&] { return randoms.Range(0, 1000000); });
        EXPECT_THAT((std::array{draws[0], draws[1], draws[99]}),
                    ElementsAre(known.first, known.second, known.hundredth));
    }
}

TEST(Randoms, RangesKeepTheirBounds)
{
    Randoms randoms(0);
    EXPECT_NEAR(randoms.Range(10.0f, 20.0f), 17.26243f, 1e-4f);
    // The second draw of seed 0 is 0.817325, so the exact value is about -5.9. Cutting that toward
    // zero would give -5, the excluded bound.
    EXPECT_EQ(randoms.Range(-10, -5), -6);
    EXPECT_EQ(randoms.Range(3, 3), 3);
    EXPECT_THROW(randoms.Range(4, 3), std::invalid_argument);
}

TEST(RandomAccessHashSet, NewMembersTakeThePlaceFreedLast)
{
    RandomAccessHashSet<char> set;
    for (const char member : std::string_view("abcda")) {
        set.Add(member);
    }
    set.Remove('a');
    set.Remove('c');
    // Indexing counts members and skips the two gaps, so b is 0 and d is 1.
    EXPECT_EQ(set[1], 'd');
    EXPECT_THROW(set[2], std::out_of_range);
    EXPECT_THROW(set[-1], std::out_of_range);

    for (const char member : std::string_view("xyz")) {
        set.Add(member);
    }
    // The x fills the gap left by c, y the older one left by a, and z goes to the end.
    EXPECT_THAT(set.Items(), ElementsAre('y', 'b', 'x', 'd', 'z'));
}

} // namespace
} // namespace Tessarine::Model

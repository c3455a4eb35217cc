/*
 * Pins down the containers of descriptors and their text form. A DescriptorSet keeps membership by
 * id in words of bits, so its tests pick ids on both sides of the word borders, while a
 * DescriptorList keeps order and repeats. Parsing goes by accessor name, and key lookup is a
 * separate path.
 */
#include "content/descriptors/DescriptorList.h"
#include "content/descriptors/Descriptors.h"
#include "support/ContentTest.h"

using namespace Tessarine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::ThrowsMessage;

namespace {

using DescriptorTest = Testing::ContentTest;

// Ids start at 1 and the list at 0, so id 1 is item 0. Id 0 wraps to a huge index, on which at()
// throws.
Descriptor* WithId(std::size_t id)
{
    return Descriptors::All()->Items().at(id - 1);
}

TEST_F(DescriptorTest, ASetWalksByAscendingIdAcrossItsWords)
{
    EXPECT_THAT(DescriptorSet().ToArray(), IsEmpty());

    DescriptorSet set{WithId(67), WithId(65), WithId(1), WithId(64), WithId(33), WithId(32)};
    EXPECT_THAT(set.ToArray(), ElementsAre(WithId(1), WithId(32), WithId(33), WithId(64), WithId(65), WithId(67)));
    EXPECT_TRUE(set.Remove(WithId(64)));
    EXPECT_FALSE(set.Remove(WithId(64)));
    EXPECT_FALSE(set.Contains(WithId(64)));
    // A bare number is not the id that WithId takes: id 64 is gone, yet 64 is found. That fits
    // counting from zero, where id 65 sits at 64.
    EXPECT_TRUE(set.Contains(64));
    EXPECT_FALSE(set.Contains(nullptr));
    EXPECT_EQ(set.Count(), 5);
}

TEST_F(DescriptorTest, AWalkSeesChangesButKeepsItsFirstLimit)
{
    DescriptorSet set{WithId(1), WithId(5), WithId(9)};
    std::vector<int> visited;
    // The set may change during the walk. At id 1, 5 is removed and 7 and 66 are added; the walk
    // goes on to 7 and 9 but never reaches 66, which lies beyond the limit taken at the start.
    for (const Descriptor* descriptor : set) {
        visited.push_back(descriptor->IntValue());
        set.Remove(WithId(5));
        set.UnionWith({WithId(7), WithId(66)});
    }
    EXPECT_THAT(visited, ElementsAre(1, 7, 9));
}

TEST_F(DescriptorTest, SetAlgebraCoversBothWords)
{
    const DescriptorSet some{WithId(2), WithId(3), WithId(66)};
    const std::vector others{WithId(3), WithId(66), WithId(67)};

    DescriptorSet common = some;
    common.IntersectWith(others);
    EXPECT_THAT(common.ToArray(), ElementsAre(WithId(3), WithId(66)));

    DescriptorSet rest = some;
    rest.ExceptWith(common);
    EXPECT_THAT(rest.ToArray(), ElementsAre(WithId(2)));
    EXPECT_FALSE(rest.Intersects(others));
    // The only shared id is 66, so a comparison of the first word alone would miss it.
    EXPECT_TRUE(DescriptorSet(WithId(66)).Intersects(some));

    rest.UnionWith(common);
    EXPECT_EQ(rest, some);
}

TEST_F(DescriptorTest, AListKeepsOrderAndDuplicates)
{
    DescriptorList list{Descriptors::dRed(), Descriptors::dBlue(), Descriptors::dRed()};
    EXPECT_THAT(std::vector(list.begin(), list.end()),
                ElementsAre(Descriptors::dRed(), Descriptors::dBlue(), Descriptors::dRed()));
    // Asked again after Clear, so whatever the list uses to answer must be emptied along with its
    // items.
    EXPECT_TRUE(list.Intersects(DescriptorList{Descriptors::dBlue()}));
    list.Clear();
    EXPECT_FALSE(list.Intersects(DescriptorList{Descriptors::dBlue()}));
}

TEST_F(DescriptorTest, TextNamesAccessorsAndNotKeys)
{
    EXPECT_THAT(Descriptor::ArrayFromString("dBlue, dRed"), ElementsAre(Descriptors::dBlue(), Descriptors::dRed()));
    EXPECT_THAT([] { Descriptor::ArrayFromString("dBlue,,dRed"); },
                ThrowsMessage<std::exception>(HasSubstr("not found")));
    // Blue is a member of Descriptors too, but it yields an id, so the text is found and then
    // refused for its type.
    EXPECT_THAT([] { Descriptor::FromString("Blue"); }, ThrowsMessage<std::exception>(HasSubstr("wrong type")));
    EXPECT_EQ(Descriptors::FromKey("Blue"), WithId(static_cast<std::size_t>(Descriptors::Blue())));
    EXPECT_EQ(Descriptors::FromKey("blue"), nullptr);
}

} // namespace

/*
 * Checks how completed event levels are kept as one Base64 string of bits per event key. An
 * EventProgress works directly on the EventProgressData it is given, so a second one over the same
 * data reads what the first has marked.
 */
#include "store/EventProgress.h"

#include <gmock/gmock.h>

namespace {

using namespace Tessarine;

TEST(EventProgressTest, LevelsAreBitsThatGrowByWords)
{
    const auto data = std::make_shared<EventProgressData>();
    EventProgress progress(data);
    progress.MarkComplete("e", 2);
    progress.MarkComplete("e", 0);
    // Levels 0 and 2 set the bits 1 + 4 = 5, a single byte 0x05.
    EXPECT_EQ(data->EventProgressMap["e"], "BQ==");
    progress.MarkComplete("e", 40);
    // 64 is the first multiple of 32 that has room for bit 40.
    EXPECT_EQ(EventProgressData::Decode(data->EventProgressMap["e"]).size(), 64u);
    for (const int level : {-1, 0, 1, 2, 40, 64}) {
        EXPECT_EQ(progress.IsComplete("e", level), level == 0 || level == 2 || level == 40) << level;
    }
}

TEST(EventProgressTest, AnArrayGrowsFromItsCachedLengthAndIsReadBack)
{
    const auto data = std::make_shared<EventProgressData>();
    EventProgress progress(data);
    progress.MarkComplete("e", 0);
    progress.MarkComplete("e", 2);
    // Again 0x05, but level 2 came second and made the array grow, to a whole word of four bytes.
    EXPECT_EQ(data->EventProgressMap["e"], "BQAAAA==");
    EXPECT_TRUE(EventProgress(data).IsComplete("e", 2));
    progress.Clear("e");
    EXPECT_FALSE(progress.IsComplete("e", 2));
}

TEST(EventProgressTest, AMergeLosesNoLevel)
{
    const auto sent = std::make_shared<EventProgressData>();
    const auto server = std::make_shared<EventProgressData>();
    EventProgress(sent).MarkComplete("e", 1);
    EventProgress(server).MarkComplete("e", 20);
    EventProgress(sent).MarkCampaignAdvancement("e", 3);
    EventProgress(server).MarkCampaignAdvancement("e", 7);
    // A late, lower advancement must not replace the 7.
    EventProgress(server).MarkCampaignAdvancement("e", 2);

    const EventProgress merged(std::make_shared<EventProgressData>(EventProgressData::OnResolve({}, *sent, *server)));
    EXPECT_TRUE(merged.IsComplete("e", 1));
    EXPECT_TRUE(merged.IsComplete("e", 20));
    EXPECT_EQ(merged.GetHighestCompletedEventLevel("e"), 7);
}

} // namespace

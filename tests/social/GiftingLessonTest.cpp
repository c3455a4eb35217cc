#include "content/levels/LevelDescription.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "profile/LocalRecords.h"
#include "social/SocialTest.h"
#include "tutorial/DialogSequence.h"
#include "tutorial/DialogSequences.h"
#include "tutorial/FUEHelper.h"

namespace Tessarine {
namespace {

constexpr int GIFTING_LEVEL = 28;

/// Whether the player is logged in.
class GiftingLessonTest : public SocialTest, public testing::WithParamInterface<bool> {
protected:
    static DialogSequence* Running() { return FUEHelper::Instance()->CurrentSequence(); }
    static bool IsGiftingOpen() { return Inventory().IsUnlocked(ConstellationUnlockables::GiftingFeatureUnlock()); }
};

TEST_P(GiftingLessonTest, OpensGiftingAfterItsLevelAndNoSooner)
{
    BootToTitle();
    for (int index = 0; index < GIFTING_LEVEL; ++index) {
        const LevelDescription& level = *Metagame().DescriptionFromIndex(index);
        Profile().WinLevel(*Metagame().MainCampaign(), level, index, level.ScoreBreaks.front());
    }
    for (DialogSequence* lesson : DialogSequences::All()->Items()) {
        if (lesson->Name() != "Map_Unlock_Gifting") {
            Inventory().Unlock(lesson);
            lesson->CompleteSequence();
        }
    }
    if (GetParam()) {
        LogIn(ASH);
    }
    Testing::TapNamed("PlayButton");
    WaitForMap();
    EXPECT_FALSE(IsGiftingOpen());

    Win(GIFTING_LEVEL, 1);
    ASSERT_TRUE(StepUntil(Running));
    int bubbles = 0;
    for (; Running() && bubbles < 5; ++bubbles) {
        StepSeconds(2);
        Testing::Screenshot(Running()->GetCurrentStringID());
        Testing::TapNamed("TapTarget");
        StepSeconds(1);
    }
    EXPECT_EQ(bubbles, GetParam() ? 2 : 3) << "the last tells how to connect";
    EXPECT_TRUE(IsGiftingOpen());
}

INSTANTIATE_TEST_SUITE_P(, GiftingLessonTest, testing::Bool());

} // namespace
} // namespace Tessarine

/*
 * Plays the campaign up to the gifting level for three kinds of player and checks that gifting
 * opens after that win, not before. The other lessons are completed beforehand, so a sequence that
 * runs after the win can be taken for the gifting lesson. The bubbles are then tapped through and
 * counted.
 */
#include "content/levels/LevelDescription.h"
#include "engine/io/Preferences.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "profile/LocalRecords.h"
#include "shell/legal/AgeCompliance.h"
#include "social/SocialTest.h"
#include "tutorial/DialogSequence.h"
#include "tutorial/DialogSequences.h"
#include "tutorial/FUEHelper.h"

namespace Tessarine {
namespace {

constexpr int GIFTING_LEVEL = 28;

// The order counts: the test uses each value as an index into BUBBLES.
enum class Player { LoggedOut, LoggedIn, TooYoung };

class GiftingLessonTest : public SocialTest, public testing::WithParamInterface<Player> {
protected:
    static DialogSequence* Running() { return FUEHelper::Instance()->CurrentSequence(); }
    static bool IsGiftingOpen() { return Inventory().IsUnlocked(ConstellationUnlockables::GiftingFeatureUnlock()); }
};

TEST_P(GiftingLessonTest, OpensGiftingAfterItsLevelAndNoSooner)
{
    BootToTitle();
    // Wins indices 0 to 27, which leaves index 28, the gifting level itself, for the real win
    // below.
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
    if (GetParam() == Player::LoggedIn) {
        LogIn(ASH);
    } else if (GetParam() == Player::TooYoung) {
        Engine::Preferences::SetInt(AgeCompliance::savedUserCompliant, 0);
    }
    Testing::TapNamed("PlayButton");
    WaitForMap();
    EXPECT_FALSE(IsGiftingOpen());

    Win(GIFTING_LEVEL, 1);
    // Waits for either sign, since a player who is too young gets no lesson and a wait for a
    // sequence alone would fail.
    ASSERT_TRUE(StepUntil([] { return Running() || IsGiftingOpen(); }));
    StepSeconds(1);
    int bubbles = 0;
    // The cap of 5 ends the loop if a tap doesn't advance the lesson; the count then matches none
    // of the expected values.
    for (; Running() && bubbles < 5; ++bubbles) {
        StepSeconds(2);
        Testing::Screenshot(Running()->GetCurrentStringID());
        Testing::TapNamed("TapTarget");
        StepSeconds(1);
    }
    constexpr std::array BUBBLES{3, 2, 0};
    EXPECT_EQ(bubbles, BUBBLES[static_cast<size_t>(GetParam())]) << "the last tells how to connect";
    EXPECT_TRUE(IsGiftingOpen());
}

INSTANTIATE_TEST_SUITE_P(, GiftingLessonTest, testing::Values(Player::LoggedOut, Player::LoggedIn, Player::TooYoung));

} // namespace
} // namespace Tessarine

// earlierSave/ was written by the game before it had its features' screens, by a player who had won level 33.

#include "content/maps/Currencies.h"
#include "features/constellations/ConstellationsController.h"
#include "features/constellations/ConstellationsPlayerProfile.h"
#include "level/boosts/Boosts.h"
#include "profile/LocalRecords.h"
#include "support/SavedPlayer.h"
#include "support/TutorialTest.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {
namespace {

class EarlierSaveTest : public TutorialTest {
protected:
    // The save is chosen in the constructor, so it is in place before the test boots the game.
    EarlierSaveTest() { Testing::ContinueAs("earlierSave"); }

    static void Arrive()
    {
        StepSeconds(4);
        Testing::TapNamed("PlayButton");
        WaitForScene("IslandMapMain");
    }
};

TEST_F(EarlierSaveTest, LosesNothingAndIsShownOneFeatureOnArriving)
{
    BootToTitle();
    EXPECT_EQ(Metagame().GetHighestLevelCompleted(&Saga()), 33);
    EXPECT_EQ(Inventory().QuantityInInventory(Currencies::Gold()), 10655);
    EXPECT_TRUE(Inventory().IsUnlocked(Boosts::FromKey("RainDeer")));
    EXPECT_EQ(Meta::ConstellationsPlayerProfile::Local().constellationsController().pendingStarCount(), 75);

    Arrive();
    WaitForTutorial();
    // The lesson has already begun at this point, but its bubble must stay hidden until the map
    // can be seen.
    EXPECT_FALSE(Running()->CurrentDialog()->Owner().FindDescendant("Content")->IsActiveSelf()) << "behind the clouds";
    FollowTutorial();
    EXPECT_TRUE(FUEHelper::Instance()->HasIntroducedFeature());
    Testing::Screenshot("arrived");
    // Ten seconds without another introduction show that one arrival brings one feature. Running
    // is checked first, since no lesson may be active.
    EXPECT_FALSE(StepUntil([] { return Running() && Running()->introducesFeature; }, 10)) << "the next waits for a win";
}

TEST_F(EarlierSaveTest, ReadsAnErrorBeforeALessonBegins)
{
    BootToTitle();
    Arrive();
    DialogManager::Instance()->ShowLocalizedErrorDialog("PersistenceAuthenticationErrorTitle",
                                                        "PersistenceAuthenticationErrorDesc", "ButtonOk");
    // No lesson may start for five seconds while the error is open. Closing it must then let the
    // lesson begin, which shows that it was held back and not lost.
    EXPECT_FALSE(StepUntil(Running, 5));
    Testing::TapNamed("OkButton");
    WaitForTutorial();
}

} // namespace
} // namespace Tessarine

// The automatic player finds its own way from the title on.
// To the campaign's ending: TESSARINE_ROAD_TO=60 journey_tests --gtest_filter='UnattendedPlayer*'

#include "level/autoplay/AutoPlay.h"
#include "profile/IMetagame.h"
#include "support/MapTest.h"
#include "support/SavedPlayer.h"
#include "support/engine/Environment.h"
#include "support/engine/Screenshot.h"
#include "ui/dialogs/DialogManager.h"

namespace Testing {
namespace {

using Tessarine::AutoPlay;
using Tessarine::DialogManager;

class UnattendedPlayerTest : public MapTest {
protected:
    /// Long enough to lose a hard level many times over.
    static constexpr double PATIENCE_SECONDS = 60 * 60;

    static int HighestWon() { return Metagame().GetHighestLevelCompleted(Metagame().MainCampaign()); }

    // The patience counts anew for each win rather than for the whole road: with a target of 2 and
    // nothing won, there is one wait for level 1 and another for level 2. A save that is already
    // past the target skips the loop. The environment variable overrides the fallback of both
    // tests.
    static void PlayUntilWon(int fallback)
    {
        const int target = FromEnvironment("TESSARINE_ROAD_TO", fallback);
        AutoPlay::EnableAutoPlay(false);
        for (int won = HighestWon(); won < target; won = HighestWon()) {
            if (!WaitUntil([won] { return HighestWon() > won; }, PATIENCE_SECONDS)) {
                Screenshot("stalled");
                FAIL() << "after level " << won;
            }
        }
        // The automatic player is still on here, as it has to leave the won level and find the map
        // by itself.
        ASSERT_TRUE(WaitUntil([] { return SceneName() == "IslandMapMain"; }));
        StepSeconds(5);
        Screenshot("arrived");
        AutoPlay::DisableAutoPlay();
    }
};

TEST_F(UnattendedPlayerTest, GetsOnFromTheFirstTap)
{
    BootToTitle();
    PlayUntilWon(2);
}

TEST_F(UnattendedPlayerTest, GetsOnFromAnEarlierSaveWithoutLivesOrCloud)
{
    ContinueAs("earlierSave");
    BootToTitle();
    // The automatic player must cope with having no life left at the start, so they are spent one
    // by one until none remains.
    while (!Metagame().LivesEmpty()) {
        Metagame().SpendLife([] {}, [] {});
    }
    // The error dialog stands over the title when play begins, and has to be dismissed by the
    // automatic player.
    DialogManager::Instance()->ShowLocalizedErrorDialog("PersistenceAuthenticationErrorTitle",
                                                        "PersistenceAuthenticationErrorDesc", "ButtonOk");
    PlayUntilWon(34);
}

} // namespace
} // namespace Testing

// Whether a tap on a button reaches it, on many screens and at three sizes.

#include "journey/FeatureJourneyTest.h"
#include "map/islands/Island.h"
#include "map/islands/IslandLoader.h"

namespace Tessarine {
namespace {

using Engine::FindObject;
using testing::IsEmpty;

class ButtonSweepTest : public FeatureJourneyTest {
protected:
    ButtonSweepTest() { Testing::ContinueAs("finishedCampaign"); }

    static void AtEachSize(const std::function<void()>& look)
    {
        for (const glm::ivec2 size : {glm::ivec2(540, 1200), glm::ivec2(600, 800), glm::ivec2(540, 960)}) {
            SCOPED_TRACE(fmt::format("{}x{}", size.x, size.y));
            Engine::Screen::Instance().SetSize(size.x, size.y);
            // Gives the layout two frames to follow the new size. The last size stays set when the
            // loop ends, so whatever comes next runs at 540 by 960.
            Step(2);
            look();
        }
    }

    static void ExpectNoneCovered(std::string_view screen)
    {
        EXPECT_THAT(Testing::PartlyCoveredButtons(*FindObject(screen)), IsEmpty());
    }

    // The batch belongs to the island on display, so it is fetched anew for each island.
    static const auto& Nodes() { return Map::IslandLoader::Instance().CurrentIslandInstance()->GetCurrentLevelBatch(); }

    static void LookAtEachLevelsDialog()
    {
        for (const auto& node : Nodes()) {
            SCOPED_TRACE(node->Owner().Name());
            // The nodes stand in the world and not in the interface, so their position goes
            // through the camera to become a point to tap.
            Testing::Tap(Engine::Vec2(Engine::Camera::Main()->WorldToScreen(node->Owner().Position())));
            StepSeconds(1);
            AtEachSize([] { ExpectNoneCovered("PregameDialog(Clone)"); });
            Testing::PressBack();
            StepSeconds(1);
        }
    }
};

TEST_F(ButtonSweepTest, OnTheMapAndInTheDialogOfEachLevel)
{
    ReturnToTheMap();
    WaitForMap();
    AtEachSize([] { ExpectNoneCovered("MapHud(Clone)"); });
    // Ends at the island without a way back. A failed wait does not stop the test by itself, so
    // the failure check keeps the loop from going on over a broken map.
    while (!HasFailure()) {
        LookAtEachLevelsDialog();
        if (!FindObject("PreviousIslandButton")) {
            break;
        }
        Press("PreviousIslandButton");
        WaitForMap();
    }
}

TEST_F(ButtonSweepTest, InALevelHoweverTheDialOfBoostsIsTurned)
{
    constexpr int TURNS = 12;
    ReturnToTheMap();
    WaitForMap();
    Metagame().EnterLevel(Metagame().DescriptionFromIndex(20));
    WaitForScene("GameScene");
    StepSeconds(5);
    for (int turn = 0; turn < TURNS; ++turn) {
        SCOPED_TRACE(fmt::format("turn {}", turn));
        AtEachSize([] { ExpectNoneCovered("LevelHUDLayout(Clone)"); });
        // Takes hold at half of the 540 units of width, and drags 40 to the left each turn.
        Testing::Press({270, 40});
        Testing::DragBy({-40, 0});
        Testing::Release();
        StepSeconds(1);
    }
}

} // namespace
} // namespace Tessarine

/*
 * Checks which loading tip is on show, first on a bare label stepped by hand, then on the clouds
 * over many scene changes. Expected texts come from the localizer and their number from the
 * metagame description, so new tips need no change here.
 */
#include "shell/loading/TipsController.h"
#include "profile/LocalRecords.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "content/meta/MetagameDescription.h"
#include "engine/ui/Label.h"
#include "profile/IMetagame.h"
#include "shell/loading/LoadingScreen.h"
#include "support/GameTest.h"

using namespace Tessarine;

namespace {

class TipsControllerTest : public Testing::GameTest {
protected:
    static Engine::Handle<Engine::SceneObject> BuildTip()
    {
        const auto tip = Build(R"({"Label": {}, "TipsController": {"loadingTipText": "."}})");
        // Gives the controller a frame to fill its label before a caller reads it.
        Step();
        return tip;
    }

    static std::string Tip(std::size_t index)
    {
        return App::Localizer().GetLocalizedString(fmt::format("LoadingMessage{}", index));
    }

    /// Changes the scene behind the clouds, and gives the tip that stood on them.
    static std::string TipOfNextLoad()
    {
        const auto screen = LoadingScreen::Instance();
        screen->ChangeScene("MainMenu", false);
        EXPECT_TRUE(StepUntil([] { return !LoadingScreen::IsShowing(); }));
        return screen->Owner().FindDescendant("Tip")->Find<Engine::Label>()->Text();
    }
};

} // namespace

TEST_F(TipsControllerTest, ShowsNothingBeforeTheGameHasStarted)
{
    // With no first scene the game launches but never boots, and the controller must leave the
    // label empty.
    options.firstScene.clear();
    Launch();
    const auto tip = BuildTip();
    tip->Find<TipsController>()->NextTip();
    EXPECT_EQ(tip->Find<Engine::Label>()->Text(), "");
}

TEST_F(TipsControllerTest, WrapsAroundAtBothEnds)
{
    BootToTitle();
    const std::size_t count = Metagame().Description().LoadingMessages.size();
    const auto tip = BuildTip();
    const auto controller = tip->Find<TipsController>();
    const auto label = tip->Find<Engine::Label>();
    EXPECT_NE(label->Text(), "");

    // The count is one past the last index, so it wraps to 0; one back from there is count - 1.
    controller->ChangeTip(static_cast<int>(count));
    EXPECT_EQ(label->Text(), Tip(0));
    controller->PreviousTip();
    EXPECT_EQ(label->Text(), Tip(count - 1));
    controller->NextTip();
    EXPECT_EQ(label->Text(), Tip(0));
}

TEST_F(TipsControllerTest, ATipStaysForSixLoadsSoThatItCanBeRead)
{
    BootToTitle();
    std::vector<std::string> tips;
    std::generate_n(std::back_inserter(tips), 18, TipOfNextLoad);
    for (std::size_t load = 0; load < tips.size(); ++load) {
        // Whole-number division finds the first load of each group of six: load 8 gives 8 / 6 * 6
        // = 6. Eighteen loads make three groups.
        EXPECT_EQ(tips[load], tips[load / 6 * 6]) << load;
    }
    EXPECT_NE(tips[0], tips[6]);
    EXPECT_NE(tips[6], tips[12]);
}

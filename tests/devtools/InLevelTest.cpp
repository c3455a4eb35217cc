/*
 * Runs developer tools against a level in play: the object dump an automation driver reads, and
 * the metric overlays. Both tests use the same small board, on which swapping c2 and c1 matches
 * three reds, and then look for the consequence in the dump or in a label's text.
 */
#include "support/LevelTest.h"

#include "devtools/automation/AutomationScreen.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "shell/hud/Hud.h"
#include "support/engine/Screenshot.h"

namespace Tessarine::Automation {
namespace {

class InLevelTest : public Testing::LevelTest {
protected:
    /// Moving c2 up matches three reds, of which one is a halo gem.
    static constexpr const char* THREE_REDS = R"(
        r rC b y
        g b  r g
        y g  y b
    )";

    static bool DumpHasRoot(const std::string& name)
    {
        const auto roots = AutomationGetGameHierarchyRequestHandler::HandleRequest().JsonGameObjectList.value();
        return std::ranges::count(roots, name, &AutomationJsonGameObject::Name) > 0;
    }

    /// Gives the label with its values.
    static Engine::Handle<Engine::Label> ShowOverlay(const char* name)
    {
        const auto overlay = Instantiate(Engine::LoadTemplate(name), Hud::Instance()->ScalingAnchor);
        return overlay->FindChild("Values")->Find<Engine::Label>();
    }
};

TEST_F(InLevelTest, ADriverSeesTheLastHurrah)
{
    // The match brings three reds against a goal of two, so a single swap meets it with moves left
    // over.
    SetRules({"CollectRed:2"}, {"Moves:5"});
    Play(THREE_REDS);
    EXPECT_FALSE(DumpHasRoot("LastHurrah(Clone)"));
    Board().BoardSwapCommand(Cell("c2"), Cell("c1"));
    EXPECT_TRUE(StepUntil([] { return DumpHasRoot("LastHurrah(Clone)"); }));
}

TEST_F(InLevelTest, OverlaysOpenedOnTheTitleReportOnTheLevel)
{
    BootToTitle();
    // These labels are read only after the level has started, so they must survive the change from
    // the title.
    const auto gems = ShowOverlay("GemMetricsOverlay");
    const auto backendId = ShowOverlay("TarquelIdOverlay");
    ShowOverlay("PerformanceMetricsOverlay");
    StepSeconds(5);
    Play(THREE_REDS);
    Swap("c2", "c1");
    StepSeconds(1.1);
    Testing::Screenshot("overlays");

    EXPECT_THAT(gems->Text(), testing::EndsWith("\n1\n0\n0\n0\n1\n0\n0\n0\n")) << "one halo gem, which is red";
    EXPECT_NE(backendId->Text(), "\n");
}

} // namespace
} // namespace Tessarine::Automation

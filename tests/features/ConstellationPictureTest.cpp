// A constellation's picture by itself, the tools that lay one out, and the prototype view.

#include "FeaturesTest.h"
#include "engine/render/art/Bitmap.h"
#include "engine/scene/Template.h"
#include "engine/scene/Time.h"
#include "features/constellations/Constellations.h"
#include "features/constellations/screens/editing/ConstellationGuides.h"
#include "features/constellations/screens/editing/SubConstellationEditorTracker.h"
#include "features/constellations/screens/picture/ConstellationController.h"
#include "features/constellations/screens/picture/StarConnection.h"
#include "features/constellations/screens/picture/SubConstellationEditorStar.h"
#include "features/constellations/screens/prototype/UIConstellation.h"

namespace {

using namespace Tessarine;
using Engine::Handle;
using Engine::Vec2;
using Engine::Vec3;
using testing::ElementsAre;

class ConstellationPictureTest : public Testing::FeaturesTest {
protected:
    ConstellationPictureTest()
    {
        BootToTitle();
        // A point's number is the count of little stars between it and the next point, so a ring
        // has 4 big and 0 + 2 + 0 + 1 little stars, 7 in all. Along the line they come as big,
        // big, little, little, big, big, little, which is how to read the letters of StatesOf().
        const StarRing ring = {{{0, 0}, 0}, {{300, 0}, 2}, {{300, 300}, 0}, {{0, 300}, 1}};
        description.Figure = {ring, ring};
    }

    void Show(int ring, int stars)
    {
        picture = Instantiate(Engine::LoadTemplate<ConstellationController>("ConstellationPicture"));
        picture->Initialize(description, false, ring, stars, {});
        Step(3);
    }

    /// A letter for each star: Lock, Unlock, Final or Inactive.
    std::string StatesOf(std::size_t ring) const
    {
        std::string letters;
        for (const auto& star : picture->SubConstellationControllers().at(ring)->Stars()) {
            // The letter's place is the numeric value of the state. A dash stands for the values 3
            // and 4, which no expectation here contains, and at() throws for a value past the end.
            letters += std::string_view("LUF--I").at(static_cast<std::size_t>(star->CurrentState()));
        }
        return letters;
    }

    // Searches below the current picture only, so pictures from earlier calls of Show() do not add
    // to the count.
    std::size_t Lines() const { return picture->Owner().FindAllInChildren<StarConnection>().size(); }

    // Fills on top of what earlier calls have filled, so the order of the calls within a test
    // matters.
    double SecondsToFill(int stars)
    {
        const double start = Engine::Time::Now();
        bool isDone = false;
        picture->StartStarFillAnimation(stars, [&] { isDone = true; });
        // Asked for while the first fill is still running, this one has to be dropped: its
        // callback fails the test.
        picture->StartStarFillAnimation(1, [] { ADD_FAILURE() << "a second fill"; });
        EXPECT_TRUE(StepUntil([&] { return isDone; }));
        return Engine::Time::Now() - start;
    }

    static Handle<SubConstellationEditController> BuildRing()
    {
        // Preview stands between B and C but has no editor component, so the tools must neither
        // count it nor link it into the ring.
        return Build(R"({ "SubConstellationEditController": {}, "children": {
            "A": { "position": [0, 0], "SubConstellationEditorStar": { "_userSetStarCount": 2 } },
            "B": { "position": [90, 0], "SubConstellationEditorStar": {} },
            "Preview": { "SubConstellationStar": {} },
            "C": { "position": [90, 60], "SubConstellationEditorStar": { "_userSetStarCount": 1 } } } })")
            ->Find<SubConstellationEditController>();
    }

    ConstellationDescription description;
    Handle<ConstellationController> picture;
};

TEST_F(ConstellationPictureTest, ShowsStoredProgressAtOnce)
{
    const struct {
        int ring;
        int stars;
        const char* first;
        const char* second;
        std::size_t lines;
    } cases[] = {
        {0, 0, "LLLLLLL", "LLIILLI", 0},
        {0, 3, "UUULLLL", "LLIILLI", 2},
        {0, 6, "UUFFUUF", "LLIILLI", 5},
        {1, 1, "FFFFFFF", "ULLLLLL", 7},
    };
    // In an open ring n filled stars have n - 1 lines between them: 3 give 2 and 6 give 5. A
    // finished ring has its closing line too, hence 7 in the last case, where the lone star of the
    // second ring adds none. The little stars of a ring that is not yet begun are Inactive and
    // become Lock when its turn comes.
    for (const auto& [ring, stars, first, second, lines] : cases) {
        Show(ring, stars);
        EXPECT_EQ(StatesOf(0), first);
        EXPECT_EQ(StatesOf(1), second);
        EXPECT_EQ(Lines(), lines);
    }
    // Star 2 is the first of the two little stars between (300, 0) and (300, 300), a third of the
    // way along: y = 300 / 3 = 100.
    const Vec3 third = picture->SubConstellationControllers()[0]->Stars()[2]->Owner().Position();
    EXPECT_NEAR(glm::distance(third, Vec3(300, 100, 0)), 0, 0.01);
}

TEST_F(ConstellationPictureTest, AFillSharesItsTimeAndStopsWhenTheRingIsClosed)
{
    Show(0, 0);
    EXPECT_NEAR(SecondsToFill(1), 0.5, 0.1) << "a ring's first star takes no time";
    // The times fit half a second plus two seconds shared among the stars asked for: 4 stars get
    // 0.5 each, so 0.5 + 4 * 0.5 = 2.5. For 5 stars the share is 0.4, but 1 + 4 = 5 of the 7 are
    // filled by then, so only three shares are used.
    EXPECT_NEAR(SecondsToFill(4), 2.5, 0.15);
    EXPECT_NEAR(SecondsToFill(5), 0.5 + 3 * 0.4, 0.15) << "two stars and the closing line";
    EXPECT_EQ(picture->CurrentStarCount(), 7);
    EXPECT_EQ(Lines(), 7u);

    // Finishing the first ring also opens the second, whose little stars go from Inactive to Lock.
    picture->ShowCompleteSubConstellation({});
    StepSeconds(1.1);
    EXPECT_EQ(StatesOf(0) + StatesOf(1), "FFFFFFFLLLLLLL");
}

TEST_F(ConstellationPictureTest, TheEditingToolsLinkFitAndDrawARing)
{
    const auto ring = BuildRing();
    ring->RevertBigStarsToPrefab(Engine::LoadTemplate<SubConstellationEditorStar>("BigStarPlaceholder"));
    const auto stars = SubConstellationEditorStar::ChildrenOf(ring->Owner());
    // Three big stars and 2 + 0 + 1 little ones. The little counts have to outlast the change of
    // template, while Preview is no longer among the children.
    EXPECT_EQ(ring->StarCount(), 6);
    ASSERT_EQ(ring->Owner().ChildCount(), 3);
    EXPECT_EQ(stars[2]->next, stars[0]);
    EXPECT_THAT(stars[0]->LittleStarPositions(), testing::Each(Vec3(0))) << "placed by the links from before";

    ring->AutoAdjustBoundingBox(ring->Owner().Children());
    // The stars span 90 by 60 and the box adds 100 to both measures, which gives 190 by 160. The
    // owner moves to the middle of the span, (45, 30).
    EXPECT_EQ(ring->Owner().Size(), Vec2(190, 160));
    EXPECT_EQ(ring->Owner().LocalPosition(), Vec3(45, 30, 0));

    Engine::Bitmap sheet(200, 200);
    DrawConstellationGuides(ring->Owner(), sheet);
    EXPECT_EQ(sheet.At(190, 70).b, 1) << "the line from B to C";
    EXPECT_EQ(sheet.At(130, 103).a, 1) << "the first little star";
    EXPECT_EQ(sheet.At(145, 103).a, 0);

    Engine::DestroyNow(stars[1]->Owner());
    Engine::DestroyNow(stars[2]->Owner());
    // A lone star makes no ring, so the count drops to 0 even though A still asks for two little
    // stars.
    ring->RefreshStarConnections();
    EXPECT_EQ(ring->StarCount(), 0);
}

TEST_F(ConstellationPictureTest, TheTrackerTellsOfRealChangesOnly)
{
    const auto ring = BuildRing();
    int notices = 0;
    SubConstellationEditorTracker tracker([&](auto&) { ++notices; }, *ring);
    // Update() runs twice, so a notice repeated without a new change would make the count 2. The
    // count is cleared for the next step, but the changes to the ring add up.
    const auto noticesAfter = [&](auto change) {
        change();
        tracker.Update();
        tracker.Update();
        return std::exchange(notices, 0);
    };
    // The tracker's tolerance lies between these two moves: 0.05 goes unnoticed and 0.2 does not.
    EXPECT_EQ(noticesAfter([&] { ring->Owner().Child(0)->SetLocalPosition({0.05f, 0, 0}); }), 0);
    EXPECT_EQ(noticesAfter([&] { ring->Owner().Child(0)->SetLocalPosition({0.2f, 0, 0}); }), 1);
    EXPECT_EQ(noticesAfter([&] { ring->SetMargin(40); }), 1);
    EXPECT_EQ(noticesAfter([&] { Engine::DestroyNow(ring->Owner().Child(1)); }), 1);
}

TEST_F(ConstellationPictureTest, ThePrototypeFillsItsRowInOrderAndCelebrates)
{
    const auto view =
        Instantiate(Engine::LoadTemplate<Proto::Constellations::UIConstellation>("PrototypeConstellation"));
    view->StarsFilled = 4;
    Step();
    view->Init();
    EXPECT_EQ(view->LastElementFilledIndex, 1);
    EXPECT_FALSE(Engine::FindObject("Star2/Filled"));

    std::vector<bool> answers;
    // With 4 of 12 stars filled, 3 more leave the row short and 20 are more than it can take, so
    // the total stops at 12/12. The callback has to come for 0 pending stars too. The seven
    // seconds let one filling end before the next begins.
    for (const int pending : {0, 3, 20}) {
        view->StarsPending = pending;
        view->ShowNewStarsPopulating([&](bool completed, auto&) { answers.push_back(completed); });
        StepSeconds(7);
    }
    EXPECT_THAT(answers, ElementsAre(false, false, true));
    EXPECT_EQ(TextOf("PrototypeConstellation(Clone)/Total"), "12/12");
    EXPECT_TRUE(Engine::FindObject("Star3/Filled") && Engine::FindObject("PrototypeConstellation(Clone)/Complete"));

    // Switched on again by hand so that the next call has something to hide. It returns false and
    // must hide it all the same.
    view->Owner().FindChild("Incomplete")->SetActive(true);
    EXPECT_FALSE(view->ActivateCompletedBackground());
    EXPECT_FALSE(Engine::FindObject("PrototypeConstellation(Clone)/Incomplete"));
}

} // namespace

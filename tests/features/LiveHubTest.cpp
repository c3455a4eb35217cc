/*
 * Checks how a pager picks a screen after drags, flicks, wheel turns and direct calls, and how a
 * hub dialog uses such a pager. The pager tests build a small canvas from JSON and collect two
 * kinds of event, one for a change of the chosen screen and one for arrival there, each with the
 * new and the previous number. Gestures are followed by enough game time for the glide to finish
 * before anything is compared. The last test opens a real hub over the map and watches it obey its
 * scroll lock and an event from outside.
 */
#include "features/rewards/screens/hub/LiveHub.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/ui/controls/ScrollView.h"
#include "features/rewards/screens/hub/HorizontalScrollSnap.h"
#include "store/StoreEvents.h"
#include "support/ContentTest.h"
#include "support/MapTest.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {
namespace {

using namespace Testing;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

/// A pager of three screens that fills a canvas whose units are pixels.
class PagerTest : public ContentTest, public Engine::Tracked {
protected:
    PagerTest()
    {
        // Each screen is 1000 units wide inside content of 3000, so half a screen is 500 pixels of
        // drag. Inertia and the wheel step of the ScrollView are off, which leaves the movement
        // after a gesture to the snapping.
        pager = Build(R"({ "Canvas": {}, "CanvasScaler": { "mode": "Constant" }, "children": { "Pager": {
            "size": [1000, 1000], "HitArea": {}, "HorizontalScrollSnap": { "ScrollRect": ".", "NavUpdateThreshold": 400 },
            "ScrollView": { "content": "Screens", "horizontal": true, "vertical": false, "inertia": false, "wheelStep": 0 },
            "children": { "Screens": { "size": [3000, 1000], "children": { "A": {}, "B": {}, "C": {} } } } } } })")
                    ->FindInChildren<HorizontalScrollSnap>();
        pager->OnNavigationChange.Add(this, [this](int now, int before) { navigated.emplace_back(now, before); });
        pager->OnPageChange.Add(this, [this](int now, int before) { settled.emplace_back(now, before); });
        Step();
    }

    void Drag(float pixels, int frames)
    {
        Press(Engine::Screen::Instance().Size() / 2.0f);
        DragBy({pixels, 0}, frames);
        Release();
        // The wait lets the snap finish, so that its arrival is in settled when Drag returns.
        StepSeconds(3);
    }

    Engine::Handle<HorizontalScrollSnap> pager;
    std::vector<std::pair<int, int>> navigated;
    std::vector<std::pair<int, int>> settled;
};

TEST_F(PagerTest, GlidesFromTheFirstScreenToTheInitialOneHoweverSmallItsSteps)
{
    pager->InitialScreen = 2;
    pager->Initialize();
    Engine::Time::SetScale(0.05f);
    StepSeconds(45);

    // The first screen is announced with -1 as its predecessor, and the jump from 0 to 2 skips
    // screen 1. Arrival is reported once, with 2 as both numbers.
    EXPECT_THAT(navigated, ElementsAre(Pair(0, -1), Pair(2, 0)));
    EXPECT_THAT(settled, ElementsAre(Pair(2, 2)));
}

TEST_F(PagerTest, AFlickTurnsOneScreenAndADragGoesToTheNearest)
{
    struct Gesture {
        float pixels;
        int frames;
        int screen;
    };
    pager->Initialize();
    // Each gesture starts on the screen where the last one ended. From 1, -200 pixels over 45
    // frames is slow and short of 500, so it falls back to 1, while -700 passes the middle and
    // reaches 2. The quick 200 in 10 frames turns a page each time, but 90 is too short for that.
    for (const auto& [pixels, frames, screen] :
         {Gesture{-200, 20, 1}, {-200, 45, 1}, {-90, 10, 1}, {-700, 45, 2}, {200, 10, 1}, {200, 10, 0}}) {
        settled.clear();
        Drag(pixels, frames);
        EXPECT_THAT(settled, testing::Contains(Pair(screen, screen))) << pixels << " in " << frames;
    }

    settled.clear();
    // Screen 0 has nothing to its left, and 3 lies beyond the last index, 2. Neither request may
    // report an arrival.
    Drag(400, 10);
    pager->GotoScreen(3, true);
    EXPECT_THAT(settled, IsEmpty());
    EXPECT_EQ(pager->GetCurrentScreen(), 0);
}

TEST_F(PagerTest, ASecondFlickTowardsTheEdgeStillArrivesThere)
{
    pager->InitialScreen = 1;
    pager->Initialize();
    const std::function<bool()> isNearest = [&] { return pager->GetCurrentScreen() == 0; };
    const std::function<bool()> isAnnounced = [&] { return navigated.back().first == 0; };
    // The second flick is tried at two moments of the first glide: once screen 0 is the nearest,
    // and once it has been announced. Both conditions are held as std::function because two
    // lambdas have different types and could not share this list.
    for (const auto& isUnderWay : {isNearest, isAnnounced}) {
        pager->GotoScreen(1, false);
        StepSeconds(3);
        Press(Engine::Screen::Instance().Size() / 2.0f);
        DragBy({200, 0}, 5);
        Release();
        ASSERT_TRUE(StepUntil(isUnderWay));
        // Clearing here leaves only what follows the second flick, so one arrival must remain.
        settled.clear();
        Drag(150, 5);

        EXPECT_THAT(navigated.back(), Pair(0, 1));
        EXPECT_THAT(settled, ElementsAre(Pair(0, 0)));
    }
}

TEST_F(PagerTest, ANotchOfTheWheelTurnsOneScreenAndSoDoesAGestureOnATouchpad)
{
    pager->Initialize();
    Engine::Input::Instance().MovePointer(Engine::Screen::Instance().Size() / 2.0f);
    for (const auto& [notches, frames, screen] :
         {std::tuple{-1.0f, 1, 1}, {-0.1f, 40, 2}, {0.1f, 8, 2}, {1.0f, 1, 1}}) {
        for (int frame = 0; frame < frames; ++frame) {
            Engine::Input::Instance().TurnWheel(notches);
            Step();
        }
        StepSeconds(3);
        EXPECT_EQ(pager->GetCurrentScreen(), screen) << notches << " in each of " << frames;
    }
}

using LiveHubTest = MapTest;

TEST_F(LiveHubTest, APageCanHoldThePlayerAndRunningOutOfLivesClosesTheHub)
{
    OpenMapHavingWon(20);
    // The prefab is inactive so that InitialPage can be set on the shown dialog before SetActive
    // lets it start.
    const auto prefab = Build(R"({ "from": "LiveHubFrame", "active": false, "LiveHub": { "PageData": [
        { "ButtonPrefab": "@LiveHubNavButtonFrame", "PagePrefab": "@LiveHubPageFrame" },
        { "ButtonPrefab": "@LiveHubNavButtonFrame", "PagePrefab": "@LiveHubPageFrame" }] } })");
    const auto hub = DialogManager::Instance()->ShowDialog<LiveHub>(prefab);
    hub->InitialPage = 1;
    hub->Owner().SetActive(true);
    StepSeconds(2);
    Screenshot("HubFrame");
    const auto pager = hub->Owner().FindInChildren<HorizontalScrollSnap>();
    const auto firstButton = hub->Owner().FindDescendant("NavButtons")->Child(0);
    EXPECT_EQ(pager->GetCurrentScreen(), 1);

    // With scrolling off, both the button and the swipe must leave the pager on page 1; the same
    // tap works once it is on again.
    hub->SetScrollActive(false);
    Tap(*firstButton);
    Swipe({200, 0});
    EXPECT_EQ(pager->GetCurrentScreen(), 1);

    hub->SetScrollActive(true);
    Tap(*firstButton);
    StepSeconds(2);
    EXPECT_EQ(pager->GetCurrentScreen(), 0);

    App::EventManager().SendEvent<Events::OutOfLivesDialogShown>();
    StepSeconds(1);
    // The handle turns false when the hub it points to is gone.
    EXPECT_FALSE(hub);
}

} // namespace
} // namespace Tessarine

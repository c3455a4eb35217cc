/*
 * Drives the action scheduler frame by frame and checks when actions, fences and timers start and
 * finish. HoldAction stands for an effect: it queues on its things when built, starts when its
 * fence and things allow, and lasts until a test calls FinishAction. Frame passes game time, while
 * the separate clock in now is moved by hand to use up a frame's budget for starting actions.
 */
#include "board/model/Arena.h"
#include "board/model/scheduling/ActionScheduler.h"
#include "board/model/scheduling/Waypoints.h"

#include <gmock/gmock.h>

namespace Tessarine {
namespace {

using testing::ElementsAre;

struct Thing : IViewActionSource {};

// Finds no view for anything; the actions here activate their things themselves.
struct NoViews : IViewHandles {
    IViewActionTarget* FindTarget(const Model::ModelCell*) const override { return nullptr; }
    IViewActionTarget* FindTarget(const Model::ModelPiece*) const override { return nullptr; }
    IViewActionTarget* FindTarget(const Model::ModelFixture*) const override { return nullptr; }
};

/// Holds some things from its start until it is told to finish.
class HoldAction : public ViewAction<> {
public:
    // PrepareAll queues the action on its things right here, so the order in which actions are
    // built is the order in which they get their turn.
    HoldAction(ActionScheduler& scheduler, const IBoardEvent* fence, const std::vector<Thing*>& things)
        : ViewAction(scheduler, fence), things(PrepareAll(things))
    {
    }

    // Ready when it is this action's turn on every thing. With no things at all it is ready at
    // once, which Instant relies on.
    bool ViewIsReady() const override
    {
        return std::ranges::all_of(things, [this](const Thing* thing) { return thing->IsReadyForAction(this); });
    }

    // Starts as an empty lambda, since calling an empty std::function would throw.
    std::function<void()> onStart = [] {};
    int updates = 0;

private:
    void ActivateView() override { ActivateInPlace(things); }
    void OnStart() override { onStart(); }
    void OnUpdate(float) override { ++updates; }
    void OnFinish() override {}

    std::vector<Thing*> things;
};

class Scheduler : public testing::Test {
protected:
    HoldAction* Hold(const std::vector<Thing*>& things, const IBoardEvent* fence = nullptr)
    {
        return arena.New<HoldAction>(scheduler, fence, things);
    }

    // An action that holds nothing and finishes inside its own start. The real seconds are added
    // to the clock, as if the start had taken that long.
    HoldAction* Instant(const IBoardEvent* fence, double realSeconds = 0)
    {
        HoldAction* action = Hold({}, fence);
        action->onStart = [this, action, realSeconds] {
            now += realSeconds;
            action->FinishAction();
        };
        return action;
    }

    void Frame(float deltaTime = 0.25f)
    {
        scheduler.BeginFrame();
        scheduler.Update(deltaTime);
    }

    double now = 0;
    Thing a;
    Thing b;
    NoViews views;
    Model::Arena arena;
    // Declared last, so the arena, views and clock it uses are built before it and destroyed after
    // it.
    ActionScheduler scheduler{arena, views, [this] { return now; }};
};

TEST_F(Scheduler, WorkOnOneThingPlaysInOrderAndOtherWorkBesideIt)
{
    HoldAction* first = Hold({&a});
    HoldAction* second = Hold({&a});
    HoldAction* beside = Hold({&b});
    Frame();
    EXPECT_TRUE(first->IsActive() && beside->IsActive());
    EXPECT_FALSE(second->IsActive());

    first->FinishAction();
    EXPECT_FALSE(first->IsFinished() || second->IsReady()) << "not until it is retired";
    Frame();
    EXPECT_TRUE(first->IsFinished() && second->IsActive());
    EXPECT_EQ(first->updates, 1);
}

TEST_F(Scheduler, AFencedActionKeepsItsPlaceOnItsThings)
{
    TriggerEvent go;
    HoldAction* fenced = Hold({&a}, &go);
    // Has no fence of its own, but stands behind the fenced action on the same thing and must wait
    // too.
    HoldAction* later = Hold({&a});
    Frame();
    EXPECT_FALSE(fenced->IsActive() || later->IsActive());

    go.Trigger();
    Frame();
    // Lets go of the thing while the fenced action still plays, so the later one can start beside
    // it.
    a.ReleaseFromAction();
    Frame();
    EXPECT_TRUE(fenced->IsActive() && later->IsActive());
}

TEST_F(Scheduler, InstantActionsChainWithinAFrameUntilItsBudgetIsSpent)
{
    // After 0.03 seconds the chain may go on, after 0.06 it may not, so the third action waits for
    // the next frame and its fresh budget.
    HoldAction* second = Instant(Instant(nullptr, 0.03), 0.03);
    HoldAction* third = Instant(second);
    Frame();
    EXPECT_TRUE(second->IsFinished());
    EXPECT_FALSE(third->IsFinished());
    Frame();
    EXPECT_TRUE(scheduler.IsDrained());
}

TEST_F(Scheduler, AnActionRecordedByAnothersStartStartsInTheSamePass)
{
    HoldAction* recorded = nullptr;
    Hold({&a})->onStart = [&] {
        recorded = Hold({&b});
        // Far more than the budget, yet the new action still starts: time spent does not cut a
        // pass short.
        now += 1;
    };
    Frame();
    EXPECT_TRUE(recorded->IsActive());
}

TEST_F(Scheduler, AnActionThatThrowsStrandsNoOther)
{
    TriggerEvent go;
    // One action waits ahead of the broken one and one stands behind it, so a loss on either side
    // would show.
    HoldAction* before = Instant(&go);
    Hold({&a})->onStart = [] { throw std::runtime_error("broken effect"); };
    HoldAction* after = Instant(nullptr);
    EXPECT_THROW(Frame(), std::runtime_error);

    go.Trigger();
    Frame();
    EXPECT_TRUE(before->IsFinished() && after->IsFinished());
}

TEST_F(Scheduler, TheOutstandingFenceIgnoresLaterWork)
{
    HoldAction* earlier = Hold({&a});
    // Covers only the work recorded so far. The action on b comes later and never finishes, yet
    // the fence does.
    IBoardEvent* fence = scheduler.OutstandingBoardEventsFence();
    Hold({&b});
    Frame();
    Frame();
    EXPECT_FALSE(fence->IsFinished());

    earlier->FinishAction();
    Frame();
    Frame();
    EXPECT_TRUE(fence->IsFinished());
}

TEST_F(Scheduler, ReportsActivityOnlyWhileSomePlayAndOthersWait)
{
    std::vector<bool> reports;
    scheduler.NotifyActionsActive = [&](bool active) { reports.push_back(active); };
    HoldAction* first = Hold({&a});
    Hold({&a});
    Frame();
    EXPECT_THAT(reports, ElementsAre());
    Frame();
    first->FinishAction();
    Frame();
    Frame();
    // The second action still plays at the end, but nothing waits behind it, so activity is
    // reported as over. Only changes are reported.
    EXPECT_THAT(reports, ElementsAre(true, false));
}

TEST_F(Scheduler, ATimerCountsFromTheFrameItsFenceFinishes)
{
    TriggerEvent go;
    IBoardEvent* timer = scheduler.CreateTimerEvent(&go, 0.5f);
    // Ten seconds pass before the fence finishes, and none of them count. The frame in which it
    // finishes does count, so two frames of 0.25 make up the 0.5.
    Frame(10);
    EXPECT_FALSE(timer->IsActive() || timer->IsFinished());

    go.Trigger();
    Frame(0.25f);
    EXPECT_TRUE(timer->IsActive());
    Frame(0.25f);
    EXPECT_TRUE(timer->IsFinished());
    EXPECT_FALSE(timer->IsActive() || scheduler.Timers().HasTimers());
}

TEST_F(Scheduler, ARowOfTimersKeepsTimeOnFramesThatAreLongerThanItsGaps)
{
    std::vector<IBoardEvent*> row{scheduler.CreateTimerEvent(nullptr, 0.1f)};
    while (row.size() < 10) {
        row.push_back(scheduler.CreateTimerEvent(row.back(), 0.1f));
    }
    Frame(0.35f);
    // A timer hands its spare time to the next: 0.35 finishes three and leaves 0.05, and with 0.3
    // more the total of 0.65 finishes six.
    EXPECT_EQ(std::ranges::count_if(row, &IBoardEvent::IsFinished), 3);
    Frame(0.3f);
    EXPECT_EQ(std::ranges::count_if(row, &IBoardEvent::IsFinished), 6);
}

TEST_F(Scheduler, FencesMirrorWhatTheyWrap)
{
    HoldAction* action = Hold({&a});
    ChainEvent chain;
    HasStartedEvent started(&chain);
    AggregateEvent all;
    // With no events in it an aggregate counts as finished; adding an unfinished one takes that
    // back.
    EXPECT_TRUE(all.IsFinished());
    all.AddEvent(CompletedEvent::TheEvent());
    all.AddEvent(&chain);
    Frame();
    EXPECT_FALSE(started.IsFinished() || all.IsActive() || all.IsFinished());

    chain.ChainTo(action);
    EXPECT_TRUE(started.IsFinished() && all.IsActive());
    action->FinishAction();
    Frame();
    // Having started is permanent, so this fence stays finished after the action ends.
    EXPECT_TRUE(started.IsFinished() && all.IsFinished());
}

TEST(SpawnWaypoint, StacksAboveItsCell)
{
    struct Cell : IWaypoint {
        glm::vec3 Position() const override { return {3, 4, 0}; }
        std::string WaypointName() const override { return "top"; }
        bool HasTeleportLink() const override { return true; }
        IViewActionSource& ActionSource() override { return source; }
        Thing source;
    } cell;

    const SpawnWaypoint waypoint(cell, 2, 1.5f);
    // Two places of 1.5 above a cell at height 4 give 7.
    EXPECT_EQ(waypoint.Position(), glm::vec3(3, 7, 0));
    EXPECT_EQ(waypoint.WaypointName(), "top_Sp2");
}

} // namespace
} // namespace Tessarine

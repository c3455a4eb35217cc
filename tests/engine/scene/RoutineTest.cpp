/*
 * Starts coroutines on probes and checks when in the frame each kind of wait ends, and what stops
 * a routine early. The small routines at the top leave a note before and after their waits, so the
 * sequence of notes shows where each one was resumed. A routine runs up to its first wait as soon
 * as it is started.
 */
#include "engine/scene/Time.h"
#include "support/engine/Probe.h"

namespace Engine {
namespace {

using RoutineTest = Testing::ProbeTest;
using Testing::Probe;

// The parameters are taken by value because the coroutine keeps its own copies; a reference could
// dangle once it is suspended.
Routine NoteAround(Handle<Probe> probe, Wait wait, std::string what)
{
    probe->Note(what + "0");
    co_await wait;
    probe->Note(what + "1");
}

Routine Nest(Handle<Probe> probe, RoutineHandle other)
{
    co_await NoteAround(probe, NextFrame(), "inner");
    co_await other;
    probe->Note("outer");
}

Routine StopAllWithin(Handle<Probe> probe)
{
    co_await NextFrame();
    // This stops the very routine that is running, so the wait below must not lead to a note.
    probe->StopAllRoutines();
    co_await NoteAround(probe, NextFrame(), "never");
}

Routine Throw()
{
    co_await NextFrame();
    throw std::runtime_error("thrown inside");
}

Routine Await(Routine inner)
{
    // The failure of the inner routine passes through this await and ends the outer one too.
    co_await inner;
    ADD_FAILURE() << "went on after a failure";
}

TEST_F(RoutineTest, WaitsEndAtTheirPlaceInTheFrame)
{
    const auto probe = MakeProbe("P");
    Settle();
    probe->notesUpdates = true;
    probe->StartRoutine(NoteAround(probe, EndOfFrame(), "end"));
    probe->StartRoutine(NoteAround(probe, Seconds(0), "zero"));
    probe->StartRoutine(NoteAround(probe, NextFrame(), "frame"));
    probe->StartRoutine(NoteAround(probe, FixedStep(), "fixed"));
    EXPECT_EQ(Probe::TakeNotes(), "P.end0 P.zero0 P.frame0 P.fixed0");

    Step();
    // The routines were started in another order, so their place comes from the kind of wait. Even
    // a wait of zero seconds lasts until the next frame.
    EXPECT_EQ(Probe::TakeNotes(), "P.fixed1 P.update P.zero1 P.frame1 P.late P.end1");
}

TEST_F(RoutineTest, OnlyRealTimePassesAtTimeScaleZero)
{
    const auto probe = MakeProbe("P");
    probe->StartRoutine(NoteAround(probe, Seconds(1), "game"));
    probe->StartRoutine(NoteAround(probe, RealSeconds(1), "real"));
    Settle();
    Time::SetScale(0);
    StepSeconds(2);
    EXPECT_EQ(Probe::TakeNotes(), "P.real1");

    Time::SetScale(2);
    // Half a second at double speed is the full second of game time that was missing.
    StepSeconds(0.5);
    EXPECT_EQ(Probe::TakeNotes(), "P.game1");
}

TEST_F(RoutineTest, AwaitsNestedAndStartedRoutines)
{
    const auto probe = MakeProbe("P");
    Settle();
    // The argument is evaluated first, so the other routine is already waiting when Nest begins.
    probe->StartRoutine(Nest(probe, probe->StartRoutine(NoteAround(probe, Seconds(1), "other"))));
    StepSeconds(1.1);
    EXPECT_EQ(Probe::TakeNotes(), "P.other0 P.inner0 P.inner1 P.other1 P.outer");
}

TEST_F(RoutineTest, EndsWithDeactivationOrAStopButNotWithDisabling)
{
    const auto disabled = MakeProbe("Disabled");
    const auto deactivated = MakeProbe("Deactivated");
    const auto stopping = MakeProbe("Stopping");
    for (const auto& probe : {disabled, deactivated, stopping}) {
        probe->StartRoutine(NoteAround(probe, Seconds(1), "wait"));
        probe->CallAfter(1, [probe] { probe->Note("call"); });
    }
    stopping->StartRoutine(StopAllWithin(stopping));
    disabled->SetEnabled(false);
    // Going inactive for a moment is enough to end the routine for good. Calls made with CallAfter
    // survive this, and StopAllRoutines as well.
    deactivated->Owner().SetActive(false);
    deactivated->Owner().SetActive(true);
    Settle();

    StepSeconds(2);
    EXPECT_EQ(Probe::TakeNotes(), "Disabled.wait1 Disabled.call Deactivated.call Stopping.call");
}

TEST_F(RoutineTest, RunsInTheFrameInWhichItsObjectIsDueToGo)
{
    const auto probe = MakeProbe("P");
    Destroy(probe->Owner(), 0.7f);
    probe->StartRoutine(NoteAround(probe, Seconds(0.7f), "wait"));
    Settle();
    StepSeconds(1);
    // Both are due after 0.7 seconds, and the routine comes first because destruction waits for
    // the end of the frame.
    EXPECT_EQ(Probe::TakeNotes(), "P.wait1 P.disable P.destroy");
}

TEST_F(RoutineTest, AnExceptionEndsOnlyItsOwnRoutine)
{
    const auto probe = MakeProbe("P");
    Settle();
    const RoutineHandle failing = probe->StartRoutine(Await(Throw()));
    probe->StartRoutine(NoteAround(probe, NextFrame(), "next"));

    Testing::ExpectError("A routine of Probe on P: thrown inside");
    Step();
    EXPECT_FALSE(failing.IsRunning());
    EXPECT_EQ(Probe::TakeNotes(), "P.next0 P.next1");
}

} // namespace
} // namespace Engine

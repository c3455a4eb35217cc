/*
 * Checks a state machine that owns one state per class and moves between them by class. The test
 * states write each entry and exit with its payload into a shared trace, and a listener adds the
 * change notices, so the tests can compare the exact order. Changes can be asked of the machine or
 * of a state itself.
 */
#include "app/states/StateMachine.h"

#include <gmock/gmock.h>

namespace Kestro::States {
namespace {

using testing::ElementsAre;
using Trace = std::vector<std::string>;

struct Traced : State {
    explicit Traced(Trace& lines) : trace(lines) {}

    bool IsBlocking() const override { return blocking; }
    void SetIsBlocking(bool value) override { blocking = value; }
    void Enter(const std::any& payload) override { Note("enter", payload); }
    void Exit(const std::any& payload) override { Note("exit", payload); }

    void Note(std::string_view what, const std::any& payload)
    {
        // An absent payload is noted as 0. One that holds something other than an int would make
        // any_cast throw.
        trace.push_back(
            fmt::format("{} {} {}", what, ToString(), payload.has_value() ? std::any_cast<int>(payload) : 0));
    }

    Trace& trace;
    bool blocking = false;
};

struct Idle : Traced {
    using Traced::Traced;
};

struct Passing : Traced {
    using Traced::Traced;

    void Enter(const std::any& payload) override
    {
        // The entry is noted before the nested change starts; otherwise the trace would show the
        // exit first.
        Traced::Enter(payload);
        ChangeState<Idle>(2);
    }
};

struct StateMachineTest : testing::Test, Engine::Tracked {
    StateMachineTest()
    {
        machine.AddState(std::make_unique<Idle>(trace));
        machine.AddState(std::make_unique<Passing>(trace));
        machine.OnStateChange.Add(this, [this](std::type_index next, const std::any&) {
            trace.push_back(next == typeid(Idle) ? "changed to Idle" : "changed to Passing");
        });
    }

    // The states keep a reference to the trace, so it is declared before the machine: it is built
    // earlier and destroyed later.
    Trace trace;
    StateMachine machine;
};

TEST_F(StateMachineTest, AChangeFromInsideAnEntryRunsAtOnce)
{
    EXPECT_TRUE(machine.ChangeState<Passing>(1));
    // The nested change runs to its end, notice included, before the outer one sends its own. The
    // last notice therefore names Passing although Idle is current. The exit gets the payload of
    // the change that caused it, here 2.
    EXPECT_THAT(trace, ElementsAre("enter Passing 1", "exit Passing 2", "enter Idle 2", "changed to Idle",
                                   "changed to Passing"));
    // One match among the listed classes is enough. The extra parentheses keep the macro from
    // splitting at the comma. A base class such as Traced does not match.
    EXPECT_TRUE((machine.IsCurrent<Passing, Idle>()));
    EXPECT_FALSE(machine.IsCurrent<Traced>());
}

TEST_F(StateMachineTest, TheCurrentStateCanBeEnteredAgain)
{
    machine.ChangeState<Idle>();
    EXPECT_EQ(machine.Previous(), nullptr);
    machine.ChangeState<Idle>();
    // Entering the same state again is a full change: it exits, enters, and becomes its own
    // predecessor.
    EXPECT_EQ(machine.Previous(), machine.Current());
    EXPECT_THAT(trace, testing::Contains("exit Idle 0"));
}

TEST_F(StateMachineTest, RefusesUnknownClassesAndChangesWhileBlocked)
{
    machine.ChangeState<Idle>();
    trace.clear();
    EXPECT_FALSE(machine.ChangeState<Traced>());

    auto& idle = static_cast<Idle&>(*machine.Current());
    idle.SetIsBlocking(true);
    EXPECT_FALSE(machine.ChangeState<Passing>());
    // A block also holds for a change asked by the blocked state itself. Neither attempt leaves an
    // exit, entry or notice in the trace.
    idle.ChangeState<Passing>();
    EXPECT_THAT(trace, testing::IsEmpty());
}

TEST_F(StateMachineTest, RejectsNoStateAndASecondOfAClass)
{
    EXPECT_THROW(machine.AddState(nullptr), std::invalid_argument);
    // The expected text stops at the namespace, since the way an unnamed namespace is printed
    // depends on the compiler.
    EXPECT_THAT([&] { machine.AddState(std::make_unique<Idle>(trace)); },
                testing::ThrowsMessage<std::invalid_argument>(testing::HasSubstr("type 'Kestro::States::")));
}

} // namespace
} // namespace Kestro::States

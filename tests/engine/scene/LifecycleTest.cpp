/*
 * Checks the order in which objects and components are created, enabled, run, disabled and
 * destroyed, and how positions follow when objects change parents. Probes note each callback as
 * name and event, and TakeNotes hands over the notes since the last call, so a test compares whole
 * sequences. Settle gets the first runs over with and drops the notes made so far; what follows it
 * is what the test is about.
 */
#include "engine/assets/Resources.h"
#include "engine/scene/World.h"
#include "support/engine/Probe.h"

namespace Engine {
namespace {

using LifecycleTest = Testing::ProbeTest;
using Testing::Probe;

TEST_F(LifecycleTest, CreationRunsInsideInstantiateAndTheFirstRunLater)
{
    const auto root = Build(R"({ "children": {
        "A": { "Probe": {}, "children": { "B": { "Probe": {} } } },
        "Off": { "Probe": { "enabled": false } },
        "Hidden": { "active": false, "Probe": {} } } })");
    // All creations come before the first enabling, parents before children. A disabled component
    // is created but not enabled, while one on an inactive object gets neither until its object is
    // activated.
    EXPECT_EQ(Probe::TakeNotes(), "A.create B.create Off.create A.enable B.enable");

    Step();
    EXPECT_EQ(Probe::TakeNotes(), "A.first B.first");

    root->FindChild("Hidden")->SetActive(true);
    root->FindChild("Off")->Find<Probe>()->SetEnabled(true);
    Step();
    EXPECT_EQ(Probe::TakeNotes(), "Hidden.create Hidden.enable Off.enable Hidden.first Off.first");
}

TEST_F(LifecycleTest, WhatIsMadeDuringAFrameHasItsFirstRunBeforeItsUpdates)
{
    const auto maker = MakeProbe("Maker");
    Settle();
    maker->notesUpdates = true;
    maker->react = [&](const std::string&) {
        // The exchange makes this happen once and also silences Maker's later notes. Without it,
        // every update would make another probe.
        if (std::exchange(maker->notesUpdates, false)) {
            MakeProbe("New")->notesUpdates = true;
        }
    };
    Step();
    // New arrives during the round of updates and joins in from the late one, after its first run.
    EXPECT_EQ(Probe::TakeNotes(), "Maker.update New.create New.enable New.first New.late");
}

TEST_F(LifecycleTest, DestructionWaitsForTheFrameAndLeavesChildrenUsableInTheCallback)
{
    const auto parent = MakeProbe("Parent");
    const auto child = MakeProbe("Child", parent->Owner());
    const auto saved = MakeProbe("Saved", parent->Owner());
    Settle();
    // Both children are still alive while the parent's callback runs. Saved is moved out in time
    // and so is enabled again; Child goes after its parent.
    parent->react = [&](const std::string& what) {
        if (what == "destroy") {
            child->Note("usable");
            saved->Owner().SetParent({});
        }
    };

    Destroy(parent->Owner());
    // Asking twice must not run the callbacks twice.
    Destroy(parent->Owner());
    EXPECT_TRUE(parent);
    Step();

    EXPECT_EQ(Probe::TakeNotes(),
              "Parent.disable Child.disable Saved.disable Parent.destroy Child.usable Saved.enable Child.destroy");
    EXPECT_FALSE(parent || child);
    EXPECT_TRUE(saved);
}

TEST_F(LifecycleTest, AChildCannotOutliveItsOwnDestroyCallback)
{
    const auto parent = CreateObject("Parent");
    const auto child = MakeProbe("Child", parent);
    child->react = [&](const std::string& what) {
        if (what == "destroy") {
            // Moving away in its own callback comes too late, unlike a move made in the parent's.
            child->Owner().SetParent({});
        }
    };
    DestroyNow(parent);
    EXPECT_FALSE(child);
}

TEST_F(LifecycleTest, ADeadHandleEndsOnlyTheCallbackThatUsedIt)
{
    const auto careless = MakeProbe("Careless");
    const auto next = MakeProbe("Next");
    careless->other = MakeProbe("Gone");
    DestroyNow(careless->other->Owner());
    Settle();
    careless->notesUpdates = next->notesUpdates = true;
    // Set after Settle, because from now on each note of Careless throws. The note itself is
    // written first, so both of its callbacks show up in the list.
    careless->react = [&](const std::string&) { careless->other->Note("never"); };

    Testing::ExpectError("on Careless: used a handle to a destroyed Testing::Probe");
    Step();
    EXPECT_EQ(Probe::TakeNotes(), "Careless.update Next.update Careless.late Next.late");
}

TEST_F(LifecycleTest, ASceneReplacesAllButWhatIsKeptAtTheEndOfTheFrame)
{
    Resources::AddText("Next.scene.json", R"({ "children": { "New": { "Probe": {} } } })");
    const auto kept = MakeProbe("Kept");
    kept->Owner().KeepAcrossScenes();
    MakeProbe("Old")->react = [](const std::string&) {};
    Settle();
    World::Instance().SceneLoaded.Add(kept.Get(), [&](const std::string& name) { kept->Note(name); });

    World::Instance().LoadScene("Next");
    // Loading is only a request until the frame ends.
    EXPECT_EQ(Probe::TakeNotes(), "");
    Step();
    // The old scene is gone before the new one is created, and the event comes when the new
    // objects exist.
    EXPECT_EQ(Probe::TakeNotes(), "Old.disable Old.destroy New.create New.enable Kept.Next");

    World::Instance().Shutdown();
    // Shutdown goes in rounds over all objects, kept ones included: all quit, then all are
    // disabled, then all destroyed.
    EXPECT_EQ(Probe::TakeNotes(), "Kept.quit New.quit Kept.disable New.disable Kept.destroy New.destroy");
}

TEST_F(LifecycleTest, ReparentingKeepsThePlaceThatIsAskedFor)
{
    const auto parent = Build(R"({ "position": [10, 0], "rotation": 90, "scale": [2, 2, 0] })");
    const auto staying = Build(R"({ "position": [4, 2] })");
    const auto following = Build(R"({ "position": [4, 2] })");
    staying->SetParent(parent, Keep::World);
    following->SetParent(parent, Keep::Local);

    EXPECT_TRUE(Approximately(staying->Position(), {4, 2, 0}));
    EXPECT_TRUE(Approximately(staying->LocalScale(), {0.5f, 0.5f, 1}));
    // The local place (4, 2) is doubled to (8, 4), turned by 90 degrees to (-4, 8) and moved by 10
    // to (6, 8).
    EXPECT_TRUE(Approximately(following->Position(), {6, 8, 0}));
    // A parent below its own child would close a loop.
    EXPECT_THROW(parent->SetParent(staying), std::logic_error);
}

TEST_F(LifecycleTest, AnchoredChildrenFollowTheirParentsRectangle)
{
    const auto panel = Build(R"({ "size": [400, 200], "children": {
        "Bar": { "anchor": "stretch-top", "size": [0, 50], "pivot": [0.5, 1], "margin": [10, 0, 30, 0] } } })");
    const auto bar = panel->FindChild("Bar");
    // The panel spans -200 to 200 and the margins take 10 on the left and 30 on the right, so the
    // bar runs from -190 to 170. It hangs from the top at 100, which puts its lower edge at 50.
    EXPECT_EQ(bar->WorldCorners()[0], Vec3(-190, 50, 0));

    panel->SetSize({800, 600});
    EXPECT_EQ(bar->Size(), Vec2(760, 50));
    EXPECT_EQ(bar->WorldCorners()[2], Vec3(370, 300, 0));
}

} // namespace
} // namespace Engine

/*
 * Checks the rules that listeners and handles rely on when objects come and go, the limit on
 * nesting in JSON, and the conversion of angles. The event tests change or destroy the event from
 * inside its own dispatch.
 */
#include <gmock/gmock.h>

#include "engine/core/Event.h"
#include "engine/core/Json.h"
#include "engine/core/Math.h"

namespace Engine {
namespace {

struct Listener : Tracked {
    void Hear(int value) { heard.push_back(value); }

    std::vector<int> heard;
};

TEST(Event, DispatchesToThoseWhoListenedAtItsStartAndStillLive)
{
    Event<int> event;
    Listener first;
    Listener removed;
    Listener added;
    auto destroyed = std::make_unique<Listener>();
    // Runs first and changes the list during the dispatch. The removed listener still hears 1, the
    // added one hears only 2, and the destroyed one is passed over.
    event.Add(&first, [&](int) {
        event.Remove(&removed, &Listener::Hear);
        event.RemoveAll(&first);
        event.Add(&added, &Listener::Hear);
        destroyed.reset();
    });
    event.Add(&removed, &Listener::Hear);
    event.Add(destroyed.get(), [](int) { FAIL() << "its owner is gone"; });

    event(1);
    event(2);

    EXPECT_THAT(removed.heard, testing::ElementsAre(1));
    EXPECT_THAT(added.heard, testing::ElementsAre(2));
}

TEST(Event, RemovesOneDuplicateAtATimeAndSurvivesItsOwnDestruction)
{
    auto event = std::make_unique<Event<int>>();
    Listener listener;
    // Destroys the event while it is calling. Of the three copies added below one is removed, and
    // the remaining two must still hear 7.
    event->Add(&listener, [&](int) { event.reset(); });
    for (int copy = 0; copy < 3; ++copy) {
        event->Add(&listener, &Listener::Hear);
    }
    event->Remove(&listener, &Listener::Hear);

    (*event)(7);

    EXPECT_THAT(listener.heard, testing::ElementsAre(7, 7));
}

TEST(Handle, StaysFalseWhenAnotherObjectTakesItsTargetsPlace)
{
    std::optional<Listener> listener(std::in_place);
    const Handle<Listener> old = *listener;
    // The new object lies at the same address, so a handle can't go by the address alone.
    listener.emplace();

    EXPECT_FALSE(old);
    EXPECT_TRUE(old.WasGiven());
    EXPECT_NE(old, Handle<Listener>(*listener));
    EXPECT_THROW(old->Hear(1), std::logic_error);
}

TEST(Json, RefusesNestingThatWouldOverflowTheStack)
{
    EXPECT_FALSE(TryParseJson(std::string(100'000, '[') + std::string(100'000, ']')));
    // The brackets follow an escaped quote inside a string, so they are text and don't count as
    // nesting.
    EXPECT_TRUE(TryParseJson("[\"\\\"" + std::string(1000, '[') + "\"]"));
}

TEST(Math, EulerAnglesSurviveARoundTrip)
{
    for (const Vec3 degrees : {Vec3(0, 0, 270), Vec3(20, 300, 45), Vec3(340, 180, 10)}) {
        EXPECT_LT(glm::distance(ToEuler(FromEuler(degrees)), degrees), 0.01f);
    }
}

} // namespace
} // namespace Engine

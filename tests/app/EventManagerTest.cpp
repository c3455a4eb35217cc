/*
 * Checks how an event manager delivers events to listeners registered by event class. A listener
 * records the campaign indexes it hears, so each test can send a few events and compare the
 * record. The second test changes the registrations from inside a running send.
 */
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"

#include <gmock/gmock.h>

namespace Tessarine {
namespace {

using Events::MapLoaded;
using Events::MapLoadStart;
using testing::ElementsAre;

struct Listener : Engine::Tracked {
    void OnStart(const MapLoadStart& event) { heard.push_back(event.campaignIndex); }

    std::vector<int> heard;
};

TEST(EventManagerTest, DeliversByExactClassOncePerRegistration)
{
    EventManager events;
    Listener listener;
    events.RegisterListenerForEvent<MapLoadStart>(&listener, &Listener::OnStart);
    events.RegisterListenerForEvent<MapLoadStart>(&listener, &Listener::OnStart);
    // The listener is registered for MapLoadStart alone, so taking it off MapLoaded must leave
    // both of its registrations in place.
    events.UnregisterListenerForEvent<MapLoaded>(&listener, &Listener::OnStart);

    events.SendEvent<MapLoaded>();
    events.SendEvent(MapLoadStart{1});
    events.UnregisterListenerForEvent<MapLoadStart>(&listener, &Listener::OnStart);
    events.SendEvent(MapLoadStart{2});

    // Two registrations hear event 1 twice; one unregistering removes just one of them, so event 2
    // is heard once.
    EXPECT_THAT(listener.heard, ElementsAre(1, 1, 2));
}

TEST(EventManagerTest, ASendCallsTheListenersOfItsFirstMoment)
{
    EventManager events;
    Listener removed;
    Listener added;
    auto destroyed = std::make_unique<Listener>();
    // This callback runs first, in the middle of send 1. The unregistered OnStart still gets event
    // 1, the added one waits for event 2, and the destroyed listener must not be called at all.
    events.RegisterListenerForEvent<MapLoadStart>(&removed, [&](const MapLoadStart& event) {
        if (event.campaignIndex == 1) {
            events.UnregisterListenerForEvent<MapLoadStart>(&removed, &Listener::OnStart);
            events.RegisterListenerForEvent<MapLoadStart>(&added, &Listener::OnStart);
            destroyed.reset();
        }
    });
    events.RegisterListenerForEvent<MapLoadStart>(&removed, &Listener::OnStart);
    events.RegisterListenerForEvent<MapLoadStart>(destroyed.get(), [](const MapLoadStart&) { ADD_FAILURE(); });

    events.SendEvent(MapLoadStart{1});
    events.SendEvent(MapLoadStart{2});

    EXPECT_THAT(removed.heard, ElementsAre(1));
    EXPECT_THAT(added.heard, ElementsAre(2));
}

} // namespace
} // namespace Tessarine

#pragma once

#include <optional>
#include <string_view>

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/localization/LocalText.h"
#include "engine/core/Handle.h"
#include "features/crafting/CraftingEvents.h"
#include "features/crafting/ICraftLabs.h"
#include "features/crafting/RecipeDescription.h"
#include "profile/IPassiveCrafter.h"
#include "profile/IPlayerInventory.h"
#include "profile/LocalRecords.h"

namespace Engine {
class Label;
}

// What the crafting screens have in common.
namespace Tessarine::Crafting {

Meta::IPassiveCrafter& Crafter();
ICraftLabs& Labs();
bool IsUnlocked();

/// The first lab, the only one that the screens work on. Null for a player who has none.
ICraftLab* FocusedLab();

// These are false without a lab.
bool IsBusy(const ICraftLab* lab);
bool IsComplete(const ICraftLab* lab);
bool IsRunning(const ICraftLab* lab);

/// How much of the craft's time has passed, from 0 to 1. A craft that takes no time is full.
float ShareDone(const ICraftLab& lab);
/// Never below zero.
Engine::TimeSpan TimeLeft(const ICraftLab& lab);

/// Skips a label that is missing.
void ShowNumber(Engine::Handle<Engine::Label> label, int number);

/// Subscriptions that end together: at Stop, or with this object. A handler may leave out its arguments.
class Listening {
public:
    /// To an event of the application's bus.
    template <class Event, class Handler>
    void To(Handler handler)
    {
        App::EventManager().RegisterListenerForEvent<Event>(&*owner, Adapt<const Event&>(std::move(handler)));
    }

    template <class... Args, class Handler>
    void To(Engine::Event<Args...>& event, Handler handler)
    {
        event.Add(&*owner, Adapt<Args...>(std::move(handler)));
    }

    void Stop() { owner.emplace(); }

private:
    struct Owner : Engine::Tracked {};

    template <class... Args, class Handler>
    static auto Adapt(Handler handler)
    {
        if constexpr (std::is_invocable_v<Handler>) {
            return [handler](Args...) { handler(); };
        } else {
            return handler;
        }
    }

    std::optional<Owner> owner = Owner();
};

} // namespace Tessarine::Crafting

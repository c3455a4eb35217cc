#pragma once

#include "engine/core/Event.h"

#include <memory>
#include <typeindex>
#include <unordered_map>

namespace Tessarine {

/// The application's event bus. Listeners register for an exact event class and are called at once, in the order in
/// which they registered; a listener's exception ends the dispatch and reaches the sender.
///
///     App::EventManager().RegisterListenerForEvent<Events::MapLoaded>(this, &Pools::OnMapLoaded);
///     void Pools::OnMapLoaded(const Events::MapLoaded& event);
class IEventManager {
public:
    template <typename T, typename Owner, typename Method>
    void RegisterListenerForEvent(Owner* owner, Method method)
    {
        std::shared_ptr<void>& slot = listeners[typeid(T)];
        if (!slot) {
            slot = std::make_shared<Listeners<T>>();
        }
        Find<T>()->Add(owner, method);
    }

    /// Removes one registration. A dispatch that is under way still calls it.
    template <typename T, typename Owner, typename Method>
    void UnregisterListenerForEvent(Owner* owner, Method method)
    {
        if (Listeners<T>* list = Find<T>()) {
            list->Remove(owner, method);
        }
    }

    template <typename T>
    void SendEvent(const T& event = T{})
    {
        if (Listeners<T>* list = Find<T>()) {
            (*list)(event);
        }
    }

private:
    template <typename T>
    using Listeners = Engine::Event<const T&>;

    template <typename T>
    Listeners<T>* Find() const
    {
        const auto found = listeners.find(typeid(T));
        return found == listeners.end() ? nullptr : static_cast<Listeners<T>*>(found->second.get());
    }

    std::unordered_map<std::type_index, std::shared_ptr<void>> listeners;
};

/// The bus that the application root owns.
class EventManager final : public IEventManager {};

} // namespace Tessarine

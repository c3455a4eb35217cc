#include "engine/core/Event.h"

#include <algorithm>

namespace Engine {

bool Subscriptions::HasListeners() const
{
    return list && std::ranges::any_of(*list, [](const Subscription& each) { return each.owner.IsAlive(); });
}

void Subscriptions::RemoveAll(const Tracked* owner)
{
    std::erase_if(Editable(), [&](const Subscription& each) { return each.owner == owner->Life(); });
}

void Subscriptions::Insert(const Tracked& owner, MethodId method, std::shared_ptr<void> callback)
{
    List& subscriptions = Editable();
    std::erase_if(subscriptions, [](const Subscription& each) { return !each.owner.IsAlive(); });
    subscriptions.push_back({owner.Life(), method, std::move(callback)});
}

void Subscriptions::Erase(const Tracked& owner, MethodId method)
{
    List& subscriptions = Editable();
    const auto found = std::ranges::find_if(
        subscriptions, [&](const Subscription& each) { return each.owner == owner.Life() && each.method == method; });
    if (found != subscriptions.end()) {
        subscriptions.erase(found);
    }
}

bool Subscriptions::Includes(const Tracked& owner, MethodId method) const
{
    return list && std::ranges::any_of(*list, [&](const Subscription& each) {
               return each.owner == owner.Life() && each.method == method;
           });
}

Subscriptions::List& Subscriptions::Editable()
{
    if (!list) {
        list = std::make_shared<List>();
    } else if (list.use_count() > 1) {
        list = std::make_shared<List>(*list);
    }
    return *list;
}

} // namespace Engine

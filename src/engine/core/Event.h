#pragma once

#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <vector>

#include "engine/core/Handle.h"

namespace Engine {

/// What all events share: the list of subscriptions, each an owner and one of its methods.
class Subscriptions {
public:
    bool HasListeners() const;

    /// Removes every subscription of this owner, lambdas included.
    void RemoveAll(const Tracked* owner);
    void Clear() { list.reset(); }

protected:
    /// The bytes of a pointer to a method; all zero for a lambda.
    using MethodId = std::array<std::uintptr_t, 2>;

    struct Subscription {
        Lifetime owner;
        MethodId method;
        std::shared_ptr<void> callback;
    };
    using List = std::vector<Subscription>;

    template <class Method>
    static MethodId IdOf(Method method)
    {
        static_assert(sizeof method == sizeof(MethodId));
        MethodId id;
        std::memcpy(id.data(), &method, sizeof id);
        return id;
    }

    void Insert(const Tracked& owner, MethodId method, std::shared_ptr<void> callback);
    void Erase(const Tracked& owner, MethodId method);
    bool Includes(const Tracked& owner, MethodId method) const;

    /// A dispatch keeps this list: changes made meanwhile go to a copy.
    std::shared_ptr<const List> Snapshot() const { return list; }

private:
    List& Editable();

    std::shared_ptr<List> list;
};

/// Listeners that take Args and return Result. See Event and Query.
template <class Result, class... Args>
class Listeners : public Subscriptions {
public:
    /// `handler` is a method of the owner, or a lambda that lives as long as the owner. Duplicates are allowed.
    template <class Owner, class Handler>
    void Add(Owner* owner, Handler handler)
    {
        static_assert(std::is_base_of_v<Tracked, Owner>, "a listener derives from Engine::Tracked");
        if constexpr (std::is_member_function_pointer_v<Handler>) {
            auto call = [owner, handler](Args... arguments) { return (owner->*handler)(arguments...); };
            Insert(*owner, IdOf(handler), std::make_shared<Callback>(call));
        } else {
            Insert(*owner, {}, std::make_shared<Callback>(std::move(handler)));
        }
    }

    /// Removes one subscription of that pair, if there is one.
    template <class Method>
    void Remove(const Tracked* owner, Method method)
    {
        Erase(*owner, IdOf(method));
    }

    template <class Method>
    bool Has(const Tracked* owner, Method method) const
    {
        return Includes(*owner, IdOf(method));
    }

protected:
    using Callback = std::function<Result(Args...)>;

    template <class Visitor>
    void ForEach(Visitor visit) const
    {
        if (const auto snapshot = Snapshot()) {
            for (const Subscription& subscription : *snapshot) {
                if (subscription.owner.IsAlive()) {
                    visit(*static_cast<Callback*>(subscription.callback.get()));
                }
            }
        }
    }
};

/// A notification. Raising it calls, in order, those who listened at that moment and whose owners still live.
/// A listener may add, remove, raise again or destroy the event. An exception ends the dispatch.
template <class... Args>
class Event : public Listeners<void, Args...> {
public:
    void operator()(Args... arguments) const
    {
        this->ForEach([&](const auto& callback) { callback(arguments...); });
    }
};

/// A question to whoever listens. All are asked, and the last answer counts.
template <class Result, class... Args>
class Query : public Listeners<Result, Args...> {
public:
    std::optional<Result> operator()(Args... arguments) const
    {
        std::optional<Result> answer;
        this->ForEach([&](const auto& callback) { answer.emplace(callback(arguments...)); });
        return answer;
    }
};

} // namespace Engine

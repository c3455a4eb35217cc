#pragma once

#include "engine/core/Log.h"
#include "engine/core/Object.h"

#include <any>
#include <functional>
#include <string>
#include <vector>

namespace Tessarine::Bundles {

/// What a load brought. A handler takes it as a handle of any type, which is false when the load failed or brought
/// something else.
class LoadedAsset {
public:
    LoadedAsset(Engine::Handle<Engine::Object> object = {}) : object(object) {}

    template <class T>
    operator Engine::Handle<T>() const
    {
        return object.template As<T>();
    }

private:
    Engine::Handle<Engine::Object> object;
};

/// A handler that takes a concept id and a value: `{this, &Island::OnLoaded}`, `{this, lambda}` or a plain function.
/// It is skipped once its owner is gone. Two made from the same owner and method, or the same function, are equal,
/// which is how a request is withdrawn; a lambda equals nothing.
template <class Value>
class ConceptCallback {
public:
    ConceptCallback() = default;
    ConceptCallback(std::nullptr_t) {}

    template <class Owner, class Handler>
    ConceptCallback(Owner* target, Handler handler) : owner(target->Life())
    {
        if constexpr (std::is_member_function_pointer_v<Handler>) {
            call = [target, handler](const std::string& id, const Value& value) { (target->*handler)(id, value); };
            Identify(handler);
        } else {
            call = std::move(handler);
        }
    }

    template <class Id, class Parameter>
    ConceptCallback(void (*function)(Id, Parameter)) : call(function)
    {
        Identify(function);
    }

    /// An exception is logged, so that one handler cannot keep the others waiting for ever.
    void operator()(const std::string& conceptID, const Value& value) const
    {
        if (call && (owner.IsAlive() || owner == Engine::Lifetime())) {
            Engine::Log::Guard(conceptID, [&] { call(conceptID, value); });
        }
    }

    bool operator==(const ConceptCallback& other) const
    {
        return owner == other.owner && sameIdentity && sameIdentity(identity, other.identity);
    }

private:
    template <class Pointer>
    void Identify(Pointer pointer)
    {
        identity = pointer;
        sameIdentity = [](const std::any& mine, const std::any& theirs) {
            return mine.type() == theirs.type() && std::any_cast<Pointer>(mine) == std::any_cast<Pointer>(theirs);
        };
    }

    Engine::Lifetime owner;
    std::function<void(const std::string&, const Value&)> call;
    std::any identity;
    bool (*sameIdentity)(const std::any&, const std::any&) = nullptr;
};

/// As in `void OnLoaded(const std::string& conceptID, Engine::Handle<Engine::SceneObject> prefab)`.
using CompleteDelegate = ConceptCallback<LoadedAsset>;
using BatchCompleteDelegate = ConceptCallback<std::vector<Engine::Handle<Engine::Object>>>;
/// Progress runs from 0 to 1.
using AssetDowloadProgressDelegate = ConceptCallback<float>;

} // namespace Tessarine::Bundles

#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <typeinfo>

namespace Engine {

/// Names one life of one object. It outlives the object and can tell that it has. Main thread only.
class Lifetime {
public:
    Lifetime() = default;

    bool IsAlive() const { return slot != nullptr && *slot == serial; }

    /// Counts up in order of creation; 0 for no object.
    std::uint64_t Serial() const { return serial; }

    bool operator==(const Lifetime& other) const { return serial == other.serial; }

private:
    friend class Tracked;

    std::uint64_t* slot = nullptr;
    std::uint64_t serial = 0;
};

/// The base of whatever can be the target of a Handle or the owner of a subscription. A copy is another object.
class Tracked {
public:
    Lifetime Life() const { return life; }

protected:
    Tracked();
    Tracked(const Tracked&) : Tracked() {}
    Tracked& operator=(const Tracked&) { return *this; }
    ~Tracked() { EndLife(); }

    /// Makes every handle to this object false, ahead of its destructor.
    void EndLife();

private:
    Lifetime life;
};

namespace Detail {
[[noreturn]] void ThrowDeadHandle(bool wasGiven, const char* function);
}

/// A weak reference: false once its target is destroyed. Using a false handle throws.
/// T may be an interface; only the object that the handle is made from has to be Tracked.
template <class T>
class Handle {
public:
    Handle() = default;
    Handle(std::nullptr_t) {}

    template <class U>
    requires std::convertible_to<U*, T*> Handle(U* object) : target(object), life(object ? object->Life() : Lifetime())
    {
    }

    template <class U>
    requires std::convertible_to<U*, T*> Handle(U& object) : Handle(&object) {}

    template <class U>
    requires std::convertible_to<U*, T*> Handle(const Handle<U>& other) : target(other.Get()), life(other.Life()) {}

    Handle(T* object, Lifetime life) : target(object), life(life) {}

    explicit operator bool() const { return life.IsAlive(); }

    /// Tells "destroyed" from "never given".
    bool WasGiven() const { return life.Serial() != 0; }

    /// Null when the handle is false.
    T* Get() const { return life.IsAlive() ? target : nullptr; }

    T* operator->() const
    {
        if (!life.IsAlive()) {
            Detail::ThrowDeadHandle(WasGiven(), __PRETTY_FUNCTION__);
        }
        return target;
    }

    T& operator*() const { return *operator->(); }

    /// False when the target is not a U.
    template <class U>
    Handle<U> As() const
    {
        U* cast = dynamic_cast<U*>(Get());
        return cast ? Handle<U>(cast, life) : Handle<U>();
    }

    Lifetime Life() const { return life; }

    /// Handles are equal when they were made from the same object, alive or not.
    bool operator==(const Handle& other) const { return life == other.life; }
    bool operator==(std::nullptr_t) const { return !life.IsAlive(); }

private:
    T* target = nullptr;
    Lifetime life;
};

} // namespace Engine

template <class T>
struct std::hash<Engine::Handle<T>> {
    size_t operator()(const Engine::Handle<T>& handle) const { return handle.Life().Serial(); }
};

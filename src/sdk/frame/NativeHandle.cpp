/*
 * Keeps one SDK object alive for the copies of a handle and for the calls that are using it. The
 * copies point at a common slot, whose mutex guards the object pointer and the disposed flag. Use
 * hands out a further owner, so Dispose only gives up the slot's share: with one call in progress
 * the count goes from 2 to 1, and the release runs when that call lets go.
 */
#include "sdk/frame/NativeHandle.h"

#include "engine/core/Log.h"

#include <mutex>

namespace Tessarine::Sdk {

/// What the copies of a handle share. The count of `object` is its use count.
struct NativeHandle::Slot {
    Release release = nullptr;
    std::mutex mutex;
    std::shared_ptr<void> object;
    // Tells a handle that was disposed of, for which Use throws, from one given a null object, for
    // which Use returns null.
    bool isDisposed = false;

    /// The old object comes back, so that it is released outside the lock.
    std::shared_ptr<void> Exchange(std::shared_ptr<void> next, bool disposed)
    {
        const std::lock_guard lock(mutex);
        isDisposed = disposed;
        return std::exchange(object, std::move(next));
    }
};

NativeHandle::NativeHandle(void* object, Release release) : slot(std::make_shared<Slot>())
{
    slot->release = release;
    SetHandle(object);
}

void NativeHandle::SetHandle(void* object) const
{
    // The release function is copied into the deleter, because a pointer from Use may outlive the
    // slot.
    const auto guardedRelease = [release = slot->release](void* released) {
        Engine::Log::Guard("Releasing an object of the SDK", [&] { release(released); });
    };
    // A null object gets no deleter, which would otherwise be run on null. Clearing the flag makes
    // a disposed handle usable again.
    slot->Exchange(object ? std::shared_ptr<void>(object, guardedRelease) : nullptr, false);
}

bool NativeHandle::IsInvalid() const
{
    if (!slot) {
        return true;
    }
    const std::lock_guard lock(slot->mutex);
    return !slot->object;
}

void NativeHandle::Dispose() const
{
    // A handle without a slot stops here, and one that holds no object is not marked as disposed.
    if (!IsInvalid()) {
        slot->Exchange(nullptr, true);
    }
}

std::shared_ptr<void> NativeHandle::Use(const char* parameter) const
{
    if (!slot) {
        throw std::invalid_argument(fmt::format("Argument cannot be null: {}", parameter));
    }
    const std::lock_guard lock(slot->mutex);
    if (slot->isDisposed) {
        throw std::logic_error(fmt::format("Argument has been disposed of: {}", parameter));
    }
    return slot->object;
}

} // namespace Tessarine::Sdk

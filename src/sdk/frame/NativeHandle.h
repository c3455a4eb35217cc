#pragma once

#include <memory>

namespace Tessarine::Sdk {

/// Owns one object of the SDK. Copies share it, and it is released exactly once: by Dispose, or with the last copy.
class NativeHandle {
public:
    /// True while there is no object behind it: none was given, or it has been released.
    bool IsInvalid() const;

    /// Releases the object for all copies, as soon as no entry is using it.
    void Dispose() const;

    /// Keeps the object alive for the length of a call. Throws std::invalid_argument, naming `parameter`, for a handle
    /// that was never made from a pointer, and std::logic_error for one that was disposed of.
    std::shared_ptr<void> Use(const char* parameter) const;

protected:
    using Release = void (*)(void* object);

    NativeHandle() = default;
    NativeHandle(void* object, Release release);

    /// Gives all copies another object.
    void SetHandle(void* object) const;

private:
    struct Slot;

    std::shared_ptr<Slot> slot;
};

} // namespace Tessarine::Sdk

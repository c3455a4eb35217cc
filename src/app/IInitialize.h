#pragma once

#include <functional>

namespace Tessarine {

/// A step of start-up.
class IInitialize {
public:
    virtual ~IInitialize() = default;

    /// Sets the thing up and calls `onInitialized` exactly once, at once or on a later frame.
    virtual void Initialize(std::function<void()> onInitialized) = 0;
};

} // namespace Tessarine

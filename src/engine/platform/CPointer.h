#pragma once

#include <memory>

namespace Engine {

/// Calls a C library's release function.
template <auto Release>
struct ReleaseWith {
    template <typename T>
    void operator()(T* resource) const
    {
        Release(resource);
    }
};

/// Owns what a C library made, and hands it back to `Release`.
template <typename T, auto Release>
using CPointer = std::unique_ptr<T, ReleaseWith<Release>>;

} // namespace Engine

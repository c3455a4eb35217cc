#pragma once

#include "engine/assets/AssetLibrary.h"

/// The assets that ship with the program. They live for the whole run.
namespace Engine::Resources {

/// Indexes the assets folder on first use.
AssetLibrary& Library();

/// Null when there is no such asset.
template <class T>
T* Load(std::string_view name)
{
    return Library().Load<T>(name);
}

[[noreturn]] void ThrowMissing(std::string_view name, const std::type_info& type);

/// For an asset that the program cannot do without: throws when it is missing.
template <class T>
T& Get(std::string_view name)
{
    T* asset = Load<T>(name);
    if (!asset) {
        ThrowMissing(name, typeid(T));
    }
    return *asset;
}

/// Adds the assets of a file that exists only in memory, such as "test.templates.json".
void AddText(std::string path, std::string text);

} // namespace Engine::Resources

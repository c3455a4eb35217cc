#pragma once

#include "engine/assets/AssetLibrary.h"
#include "engine/bundles/ZipArchive.h"

namespace Engine {

/// The assets of one zip archive. They can refer to those of the bundle's dependencies and to the resources.
class Bundle {
public:
    /// Throws when the bytes are not an archive. Living objects may point at a bundle's assets at any later time, so
    /// it stays for the rest of the run, and opening the same bytes again gives the same bundle.
    static Bundle& Open(std::string bytes, const std::vector<Bundle*>& dependencies = {});

    /// For a template this is its root, if that is of the type. The name may have folders and an extension.
    /// False when there is no such asset.
    Handle<Object> Load(std::string_view name, TypeTest accepts);

    /// Destroys the templates and scenes that were loaded from it.
    void Unload() { library.UnloadTemplates(); }

    AssetLibrary& Library() { return library; }

private:
    Bundle(std::string bytes, const std::vector<Bundle*>& dependencies);

    Handle<Object> LoadExactly(std::string_view name, TypeTest accepts);

    ZipArchive archive;
    AssetLibrary library;
};

} // namespace Engine

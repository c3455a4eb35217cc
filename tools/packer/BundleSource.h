#pragma once

#include "engine/bundles/ZipArchive.h"
#include "engine/util/OrderedMap.h"

#include <string>

namespace Packer {

/// A folder `<name>.bundle` among the assets. The name of each asset in it is a concept id, unless the optional
/// manifest `bundle.json` lists the concepts itself:
///
///     { "dependencies": ["shared"], "concepts": { "FirstIsland": "Island01", "Both": ["Island01", "Island02"] } }
class BundleSource {
public:
    static constexpr std::string_view EXTENSION = ".bundle";

    /// Throws when the folder or its manifest is faulty.
    explicit BundleSource(const std::string& folder);

    /// The folder's name, which is also the archive's.
    std::string name;
    /// Depends on nothing but the contents.
    int version = 0;
    std::vector<std::string> dependencies;
    Engine::OrderedMap<std::string, std::vector<std::string>> concepts;
    bool listsItsConcepts = false;
    Engine::ZipArchive::Entries files;

private:
    void ReadManifest(const std::string& text);
    std::vector<std::string> AssetNames() const;
    void ResolveConcepts();
    int HashContents() const;
};

} // namespace Packer

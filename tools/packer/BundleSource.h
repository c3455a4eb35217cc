#pragma once

#include "LevelPicture.h"
#include "engine/bundles/ZipArchive.h"
#include "engine/util/OrderedMap.h"

#include <string>

namespace Packer {

/// A folder `<name>.bundle` among the assets. The name of each asset in it is a concept id, unless the optional
/// manifest `bundle.json` lists the concepts itself:
///
///     { "dependencies": ["shared"], "concepts": { "FirstIsland": "Island01", "Both": ["Island01", "Island02"] } }
///
/// A bundle with tables of its own, `strings/<locale>.json`, is a live event's. Each table becomes the concept
/// "event_<locale>", which also holds all of the game's texts, since it replaces them.
class BundleSource {
public:
    static constexpr std::string_view EXTENSION = ".bundle";

    /// Throws when the folder, its manifest or one of its levels is faulty. `content` is what levels can name.
    BundleSource(const std::string& folder, const std::string& assets, const LevelPictures::ContentNames& content);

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
    void AddEventTable(const std::string& path, const std::string& table, const std::string& assets);
    void ResolveConcepts();
    int HashContents() const;
};

} // namespace Packer

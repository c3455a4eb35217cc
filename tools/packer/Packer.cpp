/*
 * Packs the bundle folders below the assets into archives and writes the concept file that lists
 * them. Pack first checks the text tables, then reads every bundle into one map keyed by folder
 * name; from that map come the dependency checks, the lists of the concept file and the archives.
 * These checks come before the first write, so a fault they find leaves the output as it was.
 * DependencyRule walks the same folders on its own to tell make when all this has to run again.
 */
#include "Packer.h"

#include "BundleSource.h"
#include "engine/assets/AssetLibrary.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/time/Clock.h"
#include "engine/util/Text.h"

#include <filesystem>

namespace Packer {

using namespace Engine;

namespace {

constexpr const char* CONCEPT_FILE_NAME = "ConceptFile.txt";
/// The files that define pieces, fixtures and spawn sequences, in bundles as elsewhere.
constexpr std::string_view DEFINITIONS_EXTENSION = ".assets.json";

using Bundles = OrderedMap<std::string, BundleSource>;

void Write(const std::string& path, std::string_view contents)
{
    if (!Files::Write(path, contents)) {
        throw std::runtime_error("cannot write " + path);
    }
}

std::vector<std::string> FoldersBelow(const std::string& root)
{
    std::vector<std::string> folders{root};
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root)) {
        if (entry.is_directory()) {
            folders.push_back(entry.path());
        }
    }
    // A directory iterator gives no order that can be relied on; sorting keeps the order of the
    // bundles and of the make rule the same from run to run.
    std::ranges::sort(folders);
    return folders;
}

LevelPictures::ContentNames ReadContentNames(const std::string& assets)
{
    AssetLibrary library;
    for (const std::string& path : Files::ListRecursive(assets)) {
        if (path.ends_with(DEFINITIONS_EXTENSION)) {
            library.AddFile({path, [path] { return Files::Read(path).value_or(""); }});
        }
    }
    const std::vector<std::string> names = library.Names();
    return {names.begin(), names.end()};
}

Json ReadTexts(const std::string& path)
{
    try {
        Json texts = Json::object();
        texts.update(ParseJson(Files::Read(path).value_or("")));
        return texts;
    } catch (const std::exception& failure) {
        throw std::runtime_error(path + ": " + failure.what());
    }
}

/// The game merges the texts of all features, and the bundles of live events take them in. A fault must be told here,
/// or else such a bundle would be blamed.
void CheckTexts(const std::string& assets)
{
    std::map<std::pair<std::string, std::string>, std::string> owners;
    for (const std::string& path : Files::ListRecursive(assets)) {
        // Editors leave files of their own beside the tables.
        if (!Text::Contains(path, "/strings/") || !path.ends_with(".json")) {
            continue;
        }
        // Tables in bundles are parsed too, so that a fault in one is told with its path, but they
        // may repeat the game's ids, since their texts replace those.
        const Json texts = ReadTexts(path);
        if (Text::Contains(path, fmt::format("{}/", BundleSource::EXTENSION))) {
            continue;
        }
        for (const auto& text : texts.items()) {
            // The file name is part of the key: one id may be in both en-US.json and de-DE.json,
            // but not in two files named en-US.json. try_emplace keeps the first path, which the
            // message then names.
            const auto [owner, isNew] = owners.try_emplace({Files::FileName(path), text.key()}, path);
            if (!isNew) {
                throw std::runtime_error(fmt::format("{}: {} has the id \"{}\" too", path, owner->second, text.key()));
            }
        }
    }
}

Bundles ReadBundles(const std::string& assets)
{
    const LevelPictures::ContentNames content = ReadContentNames(assets);
    Bundles bundles;
    for (const std::string& folder : FoldersBelow(assets)) {
        try {
            // The key is the bare folder name, so bundles of the same name in different places
            // collide.
            if (folder.ends_with(BundleSource::EXTENSION) &&
                !bundles.try_emplace(Files::FileName(folder), folder, assets, content).second) {
                throw std::runtime_error("another bundle has this name");
            }
        } catch (const std::exception& failure) {
            throw std::runtime_error(folder + ": " + failure.what());
        }
    }
    return bundles;
}

/// `users` is the chain of bundles that led here.
void CheckDependencies(const Bundles& bundles, const std::string& name, std::vector<std::string> users = {})
{
    // Looked up before the name joins the chain, and this is also what ends the recursion. If
    // one.bundle needs two.bundle and that needs the first again, the message reads "one.bundle
    // needs two.bundle needs one.bundle: a cycle".
    const bool isCycle = std::ranges::count(users, name) > 0;
    users.push_back(name);
    if (isCycle || !bundles.contains(name)) {
        throw std::runtime_error(Text::Join(users, " needs ") + (isCycle ? ": a cycle" : ", which does not exist"));
    }
    for (const std::string& dependency : bundles.at(name).dependencies) {
        CheckDependencies(bundles, dependency, users);
    }
}

Json ListBundles(const Bundles& bundles)
{
    Json list = Json::array();
    for (const auto& [name, bundle] : bundles) {
        CheckDependencies(bundles, name);
        list.push_back({{"Name", name}, {"Version", bundle.version}, {"Dependencies", bundle.dependencies}});
    }
    return list;
}

/// Bundles may use the same name for parts of their own. Such a name is no concept, unless one manifest claims it.
Json ListConcepts(const Bundles& bundles)
{
    OrderedMap<std::string, std::vector<const BundleSource*>> holders;
    for (const auto& [name, bundle] : bundles) {
        for (const std::string& id : bundle.concepts.Keys()) {
            holders[id].push_back(&bundle);
        }
    }

    Json list = Json::array();
    for (auto& [id, candidates] : holders) {
        if (std::ranges::any_of(candidates, &BundleSource::listsItsConcepts)) {
            // When a manifest lists an id, bundles that hold it without listing their concepts
            // drop out. At least one candidate is left, so front() below is valid.
            std::erase_if(candidates, [](const BundleSource* bundle) { return !bundle->listsItsConcepts; });
        }
        const BundleSource& first = *candidates.front();
        if (candidates.size() == 1) {
            list.push_back({{"ID", id}, {"Bundle", first.name}, {"Assets", first.concepts.at(id)}});
        } else {
            Log::Warning("{} is in both {} and {}, so it is not a concept", id, first.name, candidates[1]->name);
        }
    }
    return list;
}

/// By this the game can tell an archive from that of another publication.
std::string CommentFor(const BundleSource& bundle)
{
    return std::to_string(bundle.version);
}

bool IsUpToDate(const std::string& archivePath, const BundleSource& bundle)
{
    try {
        const ZipArchive archive(Files::Read(archivePath).value_or(""));
        const auto isSame = [&](const auto& file) { return archive.Read(file.first) == file.second; };
        // Equal counts and an equal entry for each file mean that the archive has nothing besides.
        // The contents are compared even when the comment matches, since different contents may
        // share the short hash.
        return archive.Comment() == CommentFor(bundle) && archive.Paths().size() == bundle.files.size() &&
               std::ranges::all_of(bundle.files, isSame);
    } catch (const std::exception&) {
        return false;
    }
}

void WriteArchives(const Bundles& bundles, const std::string& output)
{
    for (const auto& [name, bundle] : bundles) {
        if (const std::string path = Files::Combine(output, name); !IsUpToDate(path, bundle)) {
            Write(path, ZipArchive::Pack(bundle.files, CommentFor(bundle)));
        }
    }
    for (const std::string& path : Files::List(output)) {
        if (path.ends_with(BundleSource::EXTENSION) && !bundles.contains(Files::FileName(path))) {
            Files::Delete(path);
        }
    }
}

} // namespace

void Pack(const std::string& assets, const std::string& output)
{
    CheckTexts(assets);
    // Faults may be logged and not thrown; the difference of the counts tells those of this run
    // from earlier ones.
    const int errorsBefore = Log::ErrorCount();
    const Bundles bundles = ReadBundles(assets);
    if (Log::ErrorCount() > errorsBefore) {
        throw std::runtime_error("some assets are malformed");
    }

    Json concepts;
    concepts["Header"] = {{"Date", Clock::UtcNow().ToString("yyyy-MM-dd'T'HH:mm:ss")}, {"Packaged", true}};
    concepts["Bundles"] = ListBundles(bundles);
    concepts["Concept IDs"] = ListConcepts(bundles);
    WriteArchives(bundles, output);
    // Written last because it is the target of the make rule: if writing an archive fails before
    // it, the target stays old and make runs the packer again.
    Write(Files::Combine(output, CONCEPT_FILE_NAME), ToText(concepts));
}

std::string DependencyRule(const std::string& assets, const std::string& output)
{
    const auto escaped = [](const std::string& path) { return Text::Replace(path, " ", "\\ "); };
    std::string rule = escaped(Files::Combine(output, CONCEPT_FILE_NAME)) + ":";
    for (const std::string& folder : FoldersBelow(assets)) {
        // Folders are listed too, because a file that is added or deleted changes the time of its
        // folder, and may change that of no other file in the rule.
        rule += " " + escaped(folder);
    }
    for (const std::string& file : Files::ListRecursive(assets)) {
        if (Text::Contains(file, fmt::format("{}/", BundleSource::EXTENSION)) || Text::Contains(file, "/strings/") ||
            file.ends_with(DEFINITIONS_EXTENSION)) {
            rule += " " + escaped(file);
        }
    }
    return rule + "\n";
}

} // namespace Packer

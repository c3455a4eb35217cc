/*
 * Loads one bundle folder into memory: the entries that go into its archive, and its version,
 * dependencies and concepts. The constructor sorts the files as it reads them: the manifest is
 * taken apart and not packed, pictures go in as expanded level files, text tables go in merged
 * with the game's, and the rest goes in unchanged. Only when the list of entries is complete can
 * the version be hashed from it and the concepts be matched with its assets.
 */
#include "BundleSource.h"

#include "engine/assets/AssetLibrary.h"
#include "engine/core/Json.h"
#include "engine/crypto/Crypto.h"
#include "engine/io/Files.h"
#include "engine/util/Text.h"

namespace Packer {

using namespace Engine;

namespace {

constexpr std::string_view MANIFEST_NAME = "bundle.json";
constexpr std::string_view STRINGS_FOLDER = "strings/";
constexpr std::string_view DEFAULT_TABLE = "strings/en-US.json";

/// The game's own tables of that name, from every folder that is no bundle.
void MergeGameTables(Json& texts, const std::string& assets, std::string_view tableName)
{
    for (const std::string& path : Files::ListRecursive(assets)) {
        if (path.ends_with(tableName) && !Text::Contains(path, fmt::format("{}/", BundleSource::EXTENSION))) {
            texts.update(ParseJson(Files::Read(path).value_or("")));
        }
    }
}

std::vector<std::string> OneOrMany(const Json& names)
{
    return names.is_array() ? names.get<std::vector<std::string>>() : std::vector{names.get<std::string>()};
}

/// The path and the text of the level file that a picture stands for.
std::pair<std::string, std::string> ExpandLevel(const std::string& path, const std::string& picture,
                                                const LevelPictures::ContentNames& content)
{
    const std::string stem = path.substr(0, path.size() - LevelPictures::PICTURE_EXTENSION.size());
    try {
        return {stem + std::string(LevelPictures::LEVEL_FILE_EXTENSION), LevelPictures::Expand(picture, content)};
    } catch (const std::exception& failure) {
        throw std::runtime_error(fmt::format("{}: {}", path, failure.what()));
    }
}

} // namespace

BundleSource::BundleSource(const std::string& folder, const std::string& assets,
                           const LevelPictures::ContentNames& content)
    : name(Files::FileName(folder))
{
    for (const std::string& path : Files::ListRecursive(folder)) {
        // This needs a folder without a slash at its end: the one character more is the slash
        // between the two.
        std::string relative = path.substr(folder.size() + 1);
        std::optional<std::string> contents = Files::Read(path);
        if (!contents) {
            throw std::runtime_error(relative + " cannot be read");
        }
        if (relative == MANIFEST_NAME) {
            ReadManifest(*contents);
        } else if (relative.starts_with(STRINGS_FOLDER)) {
            AddEventTable(relative, *contents, assets);
        } else if (relative.ends_with(LevelPictures::PICTURE_EXTENSION)) {
            files.push_back(ExpandLevel(relative, *contents, content));
        } else {
            files.emplace_back(std::move(relative), std::move(*contents));
        }
    }
    version = HashContents();
    ResolveConcepts();
}

void BundleSource::ReadManifest(const std::string& text)
{
    const Json manifest = ParseJson(text);
    for (const auto& [key, value] : manifest.items()) {
        if (key == "dependencies") {
            for (const std::string& dependency : OneOrMany(value)) {
                // "shared" and "shared.bundle" both end up as "shared.bundle", the name by which
                // the packer knows a bundle.
                dependencies.push_back(dependency + std::string(dependency.ends_with(EXTENSION) ? "" : EXTENSION));
            }
        } else if (key == "concepts") {
            // Even an empty list counts, and the bundle then has only the concepts of its event
            // tables.
            listsItsConcepts = true;
            for (const auto& [id, assets] : value.items()) {
                concepts[id] = OneOrMany(assets);
            }
        } else {
            throw std::runtime_error(fmt::format("{} has the unknown field \"{}\"", MANIFEST_NAME, key));
        }
    }
}

void BundleSource::AddEventTable(const std::string& path, const std::string& table, const std::string& assets)
{
    Json texts = Json::object();
    // Later tables win over earlier ones: first the game's default texts, then its texts for this
    // locale, then the bundle's own. An id that the locale lacks thus keeps its default text.
    MergeGameTables(texts, assets, DEFAULT_TABLE);
    MergeGameTables(texts, assets, path);
    texts.update(ParseJson(table));

    const std::string id = "event_" + Text::Replace(Files::FileName(path), ".json", "");
    files.emplace_back(id + ".txt", ToText(texts));
    concepts[id] = {id};
}

std::vector<std::string> BundleSource::AssetNames() const
{
    AssetLibrary library;
    for (const auto& file : files) {
        // The loaders refer to the entries without copying them, which works because the library
        // is gone before the entries can change.
        library.AddFile({name + "/" + file.first, [&file] { return file.second; }});
    }
    return library.Names();
}

void BundleSource::ResolveConcepts()
{
    const std::vector<std::string> names = AssetNames();
    if (!listsItsConcepts) {
        for (const std::string& asset : names) {
            concepts[asset] = {asset};
        }
        return;
    }
    const auto exists = [&names](const std::string& asset) { return std::ranges::count(names, asset) > 0; };
    for (const auto& [id, assets] : concepts) {
        // all_of is true for an empty list, so that case needs a test of its own.
        if (assets.empty() || !std::ranges::all_of(assets, exists)) {
            throw std::runtime_error(fmt::format("the concept {} does not name assets of this bundle", id));
        }
    }
}

// A renamed file changes the version as much as an edited one, since the path is hashed with the
// digest of the contents. The manifest is not among the files and so has no part in it. The
// largest value is 0xfffffff, or 268435455.
int BundleSource::HashContents() const
{
    std::string digests;
    for (const auto& [path, contents] : files) {
        digests += path + Crypto::Hash(Crypto::Digest::Sha1, contents);
    }
    // Seven hex digits always fit a positive int.
    return std::stoi(Crypto::ToHex(Crypto::Hash(Crypto::Digest::Sha1, digests)).substr(0, 7), nullptr, 16);
}

} // namespace Packer

/*
 * Keeps a catalogue of named assets and fills each one when it is first asked for. AddFile stores
 * a file and passes it to an importer, whose calls to Declare add entries without loading them.
 * Every lookup ends in the Load that takes an entry, which creates the asset, tests its type and
 * only then reads it. Other code holds plain pointers to assets, so an entry that must start
 * afresh hands its old asset to `adopted` instead of destroying it.
 */
#include "engine/assets/AssetLibrary.h"

#include "engine/EngineTypes.h"
#include "engine/assets/Definitions.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/scene/Template.h"
#include "engine/util/Text.h"

namespace Engine {
namespace {

std::vector<const Definitions*> DefinitionsOf(const std::vector<AssetLibrary*>& libraries)
{
    std::vector<const Definitions*> definitions;
    for (AssetLibrary* library : libraries) {
        definitions.push_back(&library->GetDefinitions());
    }
    return definitions;
}

std::string ReadOrThrow(const std::string& path)
{
    std::optional<std::string> contents = Files::Read(path);
    if (!contents) {
        throw std::runtime_error("the file cannot be read");
    }
    return std::move(*contents);
}

} // namespace

std::string AssetFile::Stem() const
{
    const std::string name = Files::FileName(path);
    return name.substr(0, name.find('.'));
}

AssetLibrary::AssetLibrary(std::vector<AssetLibrary*> fallbacks)
    : fallbacks(fallbacks), definitions(std::make_unique<Definitions>(DefinitionsOf(fallbacks)))
{
    AddEngineImporters(*this);
}

// Defined here because the unique_ptr needs the full Definitions type to delete it, and the header
// only declares that class.
AssetLibrary::~AssetLibrary() = default;

void AssetLibrary::AddImporter(std::string suffix, Importer importer)
{
    // The list stays sorted from long to short, so the first match in AddFile is the longest:
    // \".level.json\" comes before \".json\". Among suffixes of equal length the newest goes
    // first, and so overrides an older importer for the same suffix.
    const auto isShorter = [&](const auto& other) { return other.first.size() <= suffix.size(); };
    const auto place = std::ranges::find_if(importers, isShorter);
    importers.emplace(place, std::move(suffix), std::move(importer));
}

void AssetLibrary::AddFile(AssetFile file)
{
    // Stored before the importer runs, because Declare takes the path of the last file as the
    // origin of its entries. A file that no importer wants stays listed for FilesEndingIn.
    const AssetFile& added = files.emplace_back(std::move(file));
    const auto importer =
        std::ranges::find_if(importers, [&](const auto& each) { return added.path.ends_with(each.first); });
    if (importer == importers.end()) {
        return;
    }
    try {
        importer->second(added, *this);
    } catch (const std::exception& failure) {
        Log::Error("{}: {}", added.path, failure.what());
        isDamaged = true;
    }
}

void AssetLibrary::AddFolder(const std::string& folder)
{
    for (const std::string& path : Files::ListRecursive(folder)) {
        std::string relative = Text::TrimStart(path.substr(folder.size()), "/");
        if (!Text::Contains(relative, ".bundle/")) {
            // The lambda copies the full path and reads the disk only when called; importers see
            // just the relative path.
            AddFile({std::move(relative), [path] { return ReadOrThrow(path); }});
        }
    }
}

void AssetLibrary::Declare(AssetDeclaration declaration)
{
    // The deque does not move its elements when it grows at the end, which the pointers in
    // entriesByName rely on.
    Entry& entry = entries.emplace_back(std::move(declaration), files.empty() ? "" : files.back().path);
    entriesByName[entry.declaration.name].push_back(&entry);
}

Asset* AssetLibrary::Load(std::string_view name, TypeTest accepts)
{
    // \"Prefabs/Name\" is looked up as \"Name\". Without a slash, rfind gives npos, and npos + 1
    // wraps to 0, which keeps the whole name.
    const auto named = entriesByName.find(std::string(name.substr(name.rfind('/') + 1)));
    if (named == entriesByName.end()) {
        return nullptr;
    }
    // Namesakes are tried in the order of their declaration; one of another type, or one that
    // failed, gives null and the search goes on.
    for (Entry* entry : named->second) {
        if (Asset* asset = Load(*entry, accepts)) {
            return asset;
        }
    }
    return nullptr;
}

Asset* AssetLibrary::Load(Entry& entry, TypeTest accepts)
{
    if (entry.state == Entry::State::Failed) {
        return nullptr;
    }
    try {
        if (!entry.asset) {
            entry.asset = entry.declaration.create();
            entry.asset->SetName(entry.declaration.name);
        }
        // The type is known only from a created asset. On a mismatch the empty asset is kept and
        // the entry stays Declared, so a later request of the right type still loads it.
        if (!accepts(*entry.asset)) {
            return nullptr;
        }
        // Marked first, so that assets which refer to each other find each other.
        if (std::exchange(entry.state, Entry::State::Loaded) == Entry::State::Declared) {
            if (entry.declaration.load) {
                entry.declaration.load(*entry.asset);
            }
            entry.asset->OnLoaded();
        }
        return entry.asset.get();
    } catch (const std::exception& failure) {
        Log::Error("{}: {}: {}", entry.path, entry.declaration.name, failure.what());
        // The error is logged once, and later lookups give null without another attempt. The asset
        // itself is kept, since others may have taken its address in a circle of references.
        entry.state = Entry::State::Failed;
        return nullptr;
    }
}

std::vector<Asset*> AssetLibrary::LoadAll(TypeTest accepts)
{
    std::vector<Asset*> assets;
    for (Entry& entry : entries) {
        if (Asset* asset = Load(entry, accepts)) {
            assets.push_back(asset);
        }
    }
    return assets;
}

Asset* AssetLibrary::Resolve(std::string_view name, TypeTest accepts)
{
    Asset* asset = Load(name, accepts);
    // Goes depth first: a fallback's own fallbacks are searched before the next one in the list.
    for (auto fallback = fallbacks.begin(); !asset && fallback != fallbacks.end(); ++fallback) {
        asset = (*fallback)->Resolve(name, accepts);
    }
    return asset;
}

std::vector<std::string> AssetLibrary::Names() const
{
    std::vector<std::string> names;
    for (const Entry& entry : entries) {
        names.push_back(entry.declaration.name);
    }
    return names;
}

std::vector<const AssetFile*> AssetLibrary::FilesEndingIn(std::string_view suffix) const
{
    std::vector<const AssetFile*> found;
    for (const AssetFile& file : files) {
        if (file.path.ends_with(suffix)) {
            found.push_back(&file);
        }
    }
    return found;
}

void AssetLibrary::CheckAll()
{
    LoadAll(IsA<Asset>);
    for (const Entry& entry : entries) {
        const auto isSameType = [asset = entry.asset.get()](const Entry* other) {
            const Asset* namesake = other->asset.get();
            // Compares the exact types, so a base and a derived type may share a name. Entries
            // whose asset could not even be created match nothing.
            return asset && namesake && typeid(*namesake) == typeid(*asset);
        };
        const std::vector<Entry*>& namesakes = entriesByName[entry.declaration.name];
        const auto first = std::ranges::find_if(namesakes, isSameType);
        // The first definition is not reported against itself, so three of one name and type give
        // two errors, both pointing to the first.
        if (first != namesakes.end() && *first != &entry) {
            Log::Error("{}: {} is already defined in {}", entry.path, entry.declaration.name, (*first)->path);
        }
    }
}

void AssetLibrary::UnloadTemplates()
{
    for (Entry& entry : entries) {
        if (auto* loaded = dynamic_cast<Template*>(entry.asset.get())) {
            // The Template object stays in its entry and only loses its root; the next Load fills
            // the same object, so pointers to it remain good.
            loaded->SetRoot(nullptr);
            entry.state = Entry::State::Declared;
        } else if (entry.asset && entry.asset->LeadsToTemplates()) {
            // Leaves the entry without an asset, so the next Load creates a new one, while the old
            // one lives on for those who still point at it.
            adopted.push_back(std::move(entry.asset));
            entry.state = Entry::State::Declared;
        }
    }
}

} // namespace Engine

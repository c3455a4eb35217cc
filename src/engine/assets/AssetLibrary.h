#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/assets/Asset.h"

namespace Engine {

class Definitions;

/// A file of a library: on disk, or in a bundle.
struct AssetFile {
    /// Relative to the library's root, with forward slashes.
    std::string path;

    /// Throws when the file cannot be read.
    std::function<std::string()> read;

    /// The file's name up to its first dot.
    std::string Stem() const;
};

/// What an importer knows of an asset before anyone asks for it.
struct AssetDeclaration {
    std::string name;

    /// Makes the empty asset. It must be cheap: a lookup also uses it to learn the type.
    std::function<std::unique_ptr<Asset>()> create;

    /// Optional. Fills the asset, and may load others. If it throws, an error is logged and the asset is missing.
    std::function<void(Asset&)> load;
};

/// Finds assets by name, whatever file or folder holds them, and loads each on first use.
/// Assets of different types may share a name.
class AssetLibrary {
public:
    /// Declares the assets of one file. If it throws, an error that names the file is logged.
    using Importer = std::function<void(const AssetFile&, AssetLibrary&)>;

    /// Names that this library's assets mention but that it lacks are looked up in `fallbacks`, in order.
    explicit AssetLibrary(std::vector<AssetLibrary*> fallbacks = {});
    ~AssetLibrary();

    /// Files go to the importer with the longest suffix that fits.
    void AddImporter(std::string suffix, Importer importer);
    void AddFile(AssetFile file);

    /// Adds all files below a folder, except those in folders named `*.bundle`.
    void AddFolder(const std::string& folder);

    /// Whether a file could not be read, so that all of its assets are missing.
    bool IsDamaged() const { return isDamaged; }

    /// For importers, during AddFile.
    void Declare(AssetDeclaration declaration);

    /// Null when this library itself has no such asset. Folders before the name ("Prefabs/Name") are ignored.
    template <class T>
    T* Load(std::string_view name)
    {
        return dynamic_cast<T*>(Load(name, IsA<T>));
    }

    /// Every asset of a type, in the order of files and of their contents.
    template <class T>
    std::vector<T*> LoadAll()
    {
        std::vector<T*> assets;
        for (Asset* asset : LoadAll(IsA<T>)) {
            assets.push_back(dynamic_cast<T*>(asset));
        }
        return assets;
    }

    Asset* Load(std::string_view name, TypeTest accepts);
    std::vector<Asset*> LoadAll(TypeTest accepts);

    /// As Load, but also looks in the fallbacks.
    Asset* Resolve(std::string_view name, TypeTest accepts);

    /// Takes over an asset that was made at run time. It cannot be found by name.
    template <class T>
    T& Adopt(std::unique_ptr<T> asset)
    {
        return static_cast<T&>(*adopted.emplace_back(std::move(asset)));
    }

    std::vector<std::string> Names() const;
    std::vector<const AssetFile*> FilesEndingIn(std::string_view suffix) const;

    /// Loads everything, so that each fault in the data is logged, two assets of one name and type among them.
    void CheckAll();

    /// Destroys the objects of its templates and scenes, so that handles to them turn false. They load again on demand,
    /// and so do the assets that lead to templates. Assets are never destroyed: living objects may point at them.
    void UnloadTemplates();

    /// The JSON of assets and templates as it was written, for those that start from another.
    Definitions& GetDefinitions() { return *definitions; }

private:
    struct Entry {
        AssetDeclaration declaration;
        std::string path;
        std::unique_ptr<Asset> asset;
        enum class State { Declared, Loaded, Failed } state = State::Declared;
    };

    Asset* Load(Entry& entry, TypeTest accepts);

    std::vector<AssetLibrary*> fallbacks;
    std::vector<std::pair<std::string, Importer>> importers;
    std::deque<AssetFile> files;
    bool isDamaged = false;
    std::deque<Entry> entries;
    std::unordered_map<std::string, std::vector<Entry*>> entriesByName;
    std::vector<std::unique_ptr<Asset>> adopted;
    std::unique_ptr<Definitions> definitions;
};

} // namespace Engine

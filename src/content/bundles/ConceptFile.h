#pragma once

#include "engine/core/JsonFwd.h"
#include "engine/time/DateTime.h"
#include "engine/util/OrderedMap.h"
#include "engine/util/OrderedSet.h"

#include <string>

namespace Tessarine::Bundles {

using NameSet = Engine::OrderedSet<std::string>;

/// One asset of a concept, and the bundle that holds it.
struct Asset {
    std::string assetName;
    std::string bundleName;

    std::string ToString() const { return "'" + assetName + "' in '" + bundleName + "'"; }
};

/// The index from concept ids to bundles, and from bundles to their versions and dependencies.
class ConceptFile {
public:
    struct BundleMap {
        std::string bundleName;
        int version = 0;
        NameSet dependencies;
    };

    struct ConceptIDMap {
        std::string conceptID;
        std::string bundleName;
        NameSet assets;
    };

    static constexpr const char* FileName = "ConceptFile.txt";
    static constexpr const char* StreamingAssetsPath = "Tessarine/AssetBundles/";

    /// Throws a std::exception that says what is wrong, unless the file is sound as a whole: names are unique and stay
    /// inside their folder, every concept has an asset, and dependencies are listed and form no cycle.
    explicit ConceptFile(std::string_view text);

    /// The folder of the packaged file and bundles, with a closing slash.
    static std::string StreamingAssetsFullPath();

    /// The version of the file's copy in the cache.
    int DateHash() const;
    bool IsOlderThan(const ConceptFile& other) const { return creationDate < other.creationDate; }

    bool ContainsBundle(const std::string& bundleName) const { return bundles.contains(bundleName); }
    bool ContainsConceptID(const std::string& conceptID) const { return conceptIDs.contains(conceptID); }
    std::vector<std::string> ConceptIDs() const { return conceptIDs.Keys(); }

    // These three throw for a name that is not listed.
    const NameSet& GetBundleDependencies(const std::string& bundleName) const;
    int GetBundleVersion(const std::string& bundleName) const;
    std::vector<Asset> GetAssets(const std::string& conceptID) const;

    /// Compact JSON that reads back as the same file.
    std::string ToString() const;

private:
    void ReadHeader(const Engine::Json& header);
    void ReadBundle(const Engine::Json& entry);
    void ReadConcept(const Engine::Json& entry);
    void CheckDependencies() const;

    Engine::DateTime creationDate;
    bool isPackaged = false;
    Engine::OrderedMap<std::string, ConceptIDMap> conceptIDs;
    Engine::OrderedMap<std::string, BundleMap> bundles;
};

} // namespace Tessarine::Bundles

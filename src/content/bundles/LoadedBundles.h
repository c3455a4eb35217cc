#pragma once

#include <map>
#include <set>
#include <string>

namespace Engine {
class Bundle;
}

namespace Tessarine::Bundles {

/// The bundles in memory, and who needs each: concepts that were loaded from it, and bundles that depend on it.
class LoadedBundles {
public:
    bool ContainsBundle(const std::string& bundleName) const { return loadedBundles.contains(bundleName); }
    Engine::Bundle& Item(const std::string& bundleName) const { return *loadedBundles.at(bundleName); }
    void AddBundle(const std::string& bundleName, Engine::Bundle& bundle);
    /// Does nothing for a bundle that is not loaded.
    void UnloadBundle(const std::string& bundleName);

    void AddDependencyReference(const std::string& bundleName, const std::string& referencingBundle);
    void RemoveDependencyReference(const std::string& bundleName, const std::string& referencingBundle);
    void AddUsageReference(const std::string& bundleName, const std::string& conceptID);
    void RemoveUsageReference(const std::string& bundleName, const std::string& conceptID);
    bool HasReferences(const std::string& bundleName) const;

private:
    std::map<std::string, Engine::Bundle*> loadedBundles;
    std::map<std::string, std::set<std::string>> dependencyReferences;
    std::map<std::string, std::map<std::string, int>> usageReferences;
};

} // namespace Tessarine::Bundles

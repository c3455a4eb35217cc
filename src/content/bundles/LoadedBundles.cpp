/*
 * Keeps three maps by bundle name: the loaded bundles, the bundles that depend on each, and a use
 * count for each concept. Loading and references are recorded separately, so unloading neither
 * checks nor clears references; a caller that wants to spare a needed bundle asks `HasReferences`
 * first.
 */
#include "content/bundles/LoadedBundles.h"

#include "engine/bundles/Bundle.h"

namespace Tessarine::Bundles {

void LoadedBundles::AddBundle(const std::string& bundleName, Engine::Bundle& bundle)
{
    // `emplace` leaves an existing entry alone, so the first bundle stays registered when this
    // throws.
    if (!loadedBundles.emplace(bundleName, &bundle).second) {
        throw std::logic_error("The bundle " + bundleName + " is already loaded");
    }
}

void LoadedBundles::UnloadBundle(const std::string& bundleName)
{
    // The entry leaves the map before `Unload` runs, so `ContainsBundle` is already false by then.
    if (const auto entry = loadedBundles.extract(bundleName)) {
        entry.mapped()->Unload();
    }
}

void LoadedBundles::AddDependencyReference(const std::string& bundleName, const std::string& referencingBundle)
{
    // A set, not a count: adding the same pair twice still takes only one removal.
    dependencyReferences[bundleName].insert(referencingBundle);
}

void LoadedBundles::RemoveDependencyReference(const std::string& bundleName, const std::string& referencingBundle)
{
    std::set<std::string>& referencing = dependencyReferences[bundleName];
    referencing.erase(referencingBundle);
    // `HasReferences` only asks whether the key exists, so an empty set must not stay behind. This
    // also clears the entry that `[]` makes for an unknown bundle.
    if (referencing.empty()) {
        dependencyReferences.erase(bundleName);
    }
}

void LoadedBundles::AddUsageReference(const std::string& bundleName, const std::string& conceptID)
{
    ++usageReferences[bundleName][conceptID];
}

void LoadedBundles::RemoveUsageReference(const std::string& bundleName, const std::string& conceptID)
{
    std::map<std::string, int>& uses = usageReferences[bundleName];
    // Two uses by one concept need two removals: 2, 1, then 0 and erased. A removal without a use
    // goes from 0 to -1 and is erased too.
    if (--uses[conceptID] <= 0) {
        uses.erase(conceptID);
    }
}

bool LoadedBundles::HasReferences(const std::string& bundleName) const
{
    const auto uses = usageReferences.find(bundleName);
    // The emptiness test is needed because removing the last use leaves an empty inner map under
    // the bundle's name.
    return dependencyReferences.contains(bundleName) || (uses != usageReferences.end() && !uses->second.empty());
}

} // namespace Tessarine::Bundles

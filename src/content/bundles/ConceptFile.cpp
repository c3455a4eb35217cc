/*
 * Turns the JSON text of a concept file into two ordered maps, one of bundles and one of concepts,
 * and back into text. The constructor reads the header, then the bundles, then the concepts, and
 * checks the dependencies last, when all bundles are known. Any broken rule throws from there, so
 * no half-read object comes into being. After that the maps are not changed, and the getters look
 * names up in them.
 */
#include "content/bundles/ConceptFile.h"

#include "engine/core/Json.h"
#include "engine/io/Files.h"
#include "engine/util/Numbers.h"
#include "engine/util/Text.h"

namespace Tessarine::Bundles {

using Engine::Json;

namespace {

// Shared by the reading and the writing code, so a key changed here changes in both directions;
// files already written keep the old one.
constexpr const char* HeaderKey = "Header";
constexpr const char* DateKey = "Date";
constexpr const char* PackagedKey = "Packaged";
constexpr const char* BundlesKey = "Bundles";
constexpr const char* BundleNameKey = "Name";
constexpr const char* BundleVersionKey = "Version";
constexpr const char* BundleDependencyKey = "Dependencies";
constexpr const char* ConceptIDsKey = "Concept IDs";
constexpr const char* ConceptKey = "ID";
constexpr const char* BundleKey = "Bundle";
constexpr const char* AssetKey = "Assets";

void Require(bool holds, std::string_view problem, std::string_view subject)
{
    if (!holds) {
        throw std::runtime_error(fmt::format("{}: \"{}\"", problem, subject));
    }
}

/// Null when absent.
const Json& Member(const Json& object, const char* key)
{
    // Static, because the function returns a reference that must outlive the call. A default Json
    // is null, so the callers' type tests treat a missing member like one of the wrong type.
    static const Json absent;
    return object.contains(key) ? object[key] : absent;
}

/// Empty unless the member is an array.
const Json& Elements(const Json& object, const char* key)
{
    static const Json none = Json::array();
    return Member(object, key).is_array() ? object[key] : none;
}

std::string ReadText(const Json& object, const char* key)
{
    Require(Member(object, key).is_string(), "a text is missing", key);
    return object[key];
}

NameSet ReadNames(const Json& object, const char* key)
{
    NameSet names;
    for (const Json& name : Elements(object, key)) {
        // Repeated names collapse into one. An element that is not text throws, and so rejects the
        // file.
        names.insert(name.get<std::string>());
    }
    return names;
}

int ReadVersion(const Json& value)
{
    // ToString writes versions as text, while a plain number is accepted too. The text "12" gives
    // 12; unreadable text or a missing version gives 0. Saturate stands in for a bare cast, which
    // is undefined for a double outside the range of int.
    if (value.is_string()) {
        return Engine::Numbers::Saturate(Engine::Numbers::ParseDouble(value.get<std::string>()).value_or(0));
    }
    return value.is_number() ? Engine::Numbers::Saturate(value.get<double>()) : 0;
}

bool ReadFlag(const Json& value)
{
    if (value.is_string()) {
        const std::string text = value;
        // Text that ParseBool does not recognise counts as true unless it is empty.
        return Engine::Text::ParseBool(text).value_or(!text.empty());
    }
    // A missing flag arrives as null, which is empty and so reads as false.
    return value.is_boolean() ? value.get<bool>() : !value.empty();
}

} // namespace

ConceptFile::ConceptFile(std::string_view text)
{
    const Json file = Engine::ParseJson(text);
    ReadHeader(Member(file, HeaderKey));
    for (const Json& entry : Elements(file, BundlesKey)) {
        ReadBundle(entry);
    }
    for (const Json& entry : Elements(file, ConceptIDsKey)) {
        ReadConcept(entry);
    }
    // Must follow the loop over the bundles, since a bundle may depend on one listed after it.
    CheckDependencies();
}

std::string ConceptFile::StreamingAssetsFullPath()
{
    return Engine::Files::Combine(Engine::Files::StreamingAssetsDirectory(), StreamingAssetsPath);
}

int ConceptFile::DateHash() const
{
    // Folds the upper half of the ticks into the lower, so that both affect the result. An upper
    // half of 5 and a lower half of 3 give 5 ^ 3 = 6.
    return static_cast<int>(creationDate.Ticks() ^ (creationDate.Ticks() >> 32));
}

const NameSet& ConceptFile::GetBundleDependencies(const std::string& bundleName) const
{
    return bundles.at(bundleName).dependencies;
}

int ConceptFile::GetBundleVersion(const std::string& bundleName) const
{
    return bundles.at(bundleName).version;
}

std::vector<Asset> ConceptFile::GetAssets(const std::string& conceptID) const
{
    const ConceptIDMap& entry = conceptIDs.at(conceptID);
    std::vector<Asset> assets;
    for (const std::string& name : entry.assets) {
        // A concept names a single bundle, so all its assets carry the same bundle name.
        assets.push_back({name, entry.bundleName});
    }
    return assets;
}

std::string ConceptFile::ToString() const
{
    Json file;
    file[HeaderKey][DateKey] = creationDate.ToString("MM/dd/yyyy HH:mm:ss");
    // The flag, like the version below, is written as text; ReadFlag and ReadVersion accept that
    // form.
    file[HeaderKey][PackagedKey] = Engine::Text::FromBool(isPackaged);
    // Both lists are created up front, so they appear as empty arrays when there is nothing to
    // write.
    file[BundlesKey] = Json::array();
    file[ConceptIDsKey] = Json::array();
    for (const auto& [name, bundle] : bundles) {
        file[BundlesKey].push_back({{BundleNameKey, name},
                                    {BundleVersionKey, std::to_string(bundle.version)},
                                    {BundleDependencyKey, bundle.dependencies.Items()}});
    }
    for (const auto& [id, entry] : conceptIDs) {
        file[ConceptIDsKey].push_back(
            {{ConceptKey, id}, {BundleKey, entry.bundleName}, {AssetKey, entry.assets.Items()}});
    }
    return Engine::ToText(file);
}

void ConceptFile::ReadHeader(const Json& header)
{
    const std::string text = ReadText(header, DateKey);
    const std::optional<Engine::DateTime> date = Engine::DateTime::Parse(text);
    Require(date.has_value(), "the date is unreadable", text);
    creationDate = *date;
    isPackaged = ReadFlag(Member(header, PackagedKey));
}

void ConceptFile::ReadBundle(const Json& entry)
{
    const std::string name = ReadText(entry, BundleNameKey);
    // Checked before the entry is stored, so no name that fails the test can reach the map.
    Require(Engine::Files::IsSafeRelativePath(name), "a bundle's name leaves its folder", name);
    const BundleMap bundle{name, ReadVersion(Member(entry, BundleVersionKey)), ReadNames(entry, BundleDependencyKey)};
    // The insertion doubles as the test for duplicates: it reports false when the name is already
    // there.
    Require(bundles.emplace(name, bundle).second, "a bundle is listed twice", name);
}

void ConceptFile::ReadConcept(const Json& entry)
{
    const std::string id = ReadText(entry, ConceptKey);
    const ConceptIDMap map{id, ReadText(entry, BundleKey), ReadNames(entry, AssetKey)};
    Require(!map.assets.empty(), "a concept has no assets", id);
    Require(conceptIDs.emplace(id, map).second, "a concept is listed twice", id);
}

/// Settles each bundle whose dependencies are all settled, until no more can be.
void ConceptFile::CheckDependencies() const
{
    NameSet settled;
    const auto isSettled = [&settled](const std::string& name) { return settled.contains(name); };
    // A bundle without dependencies settles at once, as all_of holds for an empty set. If A needs
    // B and is listed first, pass one settles B, pass two settles A, and pass three adds nothing
    // and ends the loop. Inserting a settled name again reports false, so the loop cannot run
    // forever.
    for (bool progressed = true; progressed;) {
        progressed = false;
        for (const auto& [name, bundle] : bundles) {
            if (std::ranges::all_of(bundle.dependencies, isSettled)) {
                progressed |= settled.insert(name).second;
            }
        }
    }
    for (const auto& [name, bundle] : bundles) {
        // The bundle named is the first unsettled one in the map. It may be sound itself and
        // merely depend on a bundle that is unlisted or in a cycle.
        Require(isSettled(name), "a bundle's dependencies are unlisted or form a cycle", name);
    }
}

} // namespace Tessarine::Bundles

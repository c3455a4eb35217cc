/*
 * Stores the JSON of assets and templates by name and works out what a definition means once its
 * \"from\" chain is followed. AddDocument splits a file into entries and expands tables into one
 * entry per row. The Resolve methods then fetch the base through BaseOf, resolve it first and lay
 * the definition's own members over it, so the nearest one wins. Assets merge as plain JSON, while
 * templates go through PatchObject and PatchChild, which treat children by path. Names missing
 * here are sought in the fallbacks.
 */
#include "engine/assets/Definitions.h"

#include <fmt/format.h>

#include "engine/assets/Table.h"
#include "engine/reflect/ReadContext.h"

namespace Engine {
namespace {

// Stops endless recursion when A starts from B and B from A, which nothing else detects.
constexpr int MAX_INHERITANCE_DEPTH = 64;

/// Objects merge member by member and null removes; but an object that names its type or origin replaces.
void Merge(Json& target, const std::string& name, const Json& patch)
{
    // Merging {\"y\": 5} into {\"x\": 1, \"y\": 2} gives x 1 and y 5, whereas a number, an array
    // or an object with a \"type\" takes the whole place. A null counts as fresh too: it erases a
    // member that exists, and is stored as null where there is none.
    const bool isFresh = !patch.is_object() || patch.contains("type") || patch.contains("from");
    if (patch.is_null() && target.contains(name)) {
        target.erase(name);
    } else if (isFresh || !target.contains(name) || !target[name].is_object()) {
        target[name] = patch;
    } else {
        for (const auto& member : patch.items()) {
            Merge(target[name], member.key(), member.value());
        }
    }
}

void RequireObject(const Json& json, std::string_view what)
{
    if (!json.is_object()) {
        throw DataError(fmt::format("{} must be an object", what));
    }
}

} // namespace

std::vector<const Definitions::Entry*> Definitions::AddDocument(Kind kind, Json document)
{
    RequireObject(document, "the file's top value");
    std::vector<const Entry*> added;
    for (auto& member : document.items()) {
        if (!IsTable(member.value())) {
            added.push_back(&Add(kind, member.key(), std::move(member.value())));
            continue;
        }
        for (TableRow& row : ExpandTable(member.key(), member.value())) {
            // Copies the name before the next line moves it away. Rows of templates get the \"@\"
            // with which fields refer to templates.
            tables[member.key()].push_back(kind == Kind::Template ? "@" + row.name : row.name);
            added.push_back(&Add(kind, std::move(row.name), std::move(row.definition)));
        }
    }
    return added;
}

const Definitions::Entry& Definitions::Add(Kind kind, std::string name, Json json)
{
    const Entry& entry = entries.emplace_back(std::move(name), std::move(json));
    // The map points into the stored entry, so entries must keep their addresses. When a name
    // comes twice, emplace keeps the first for lookups, though the later entry is stored and
    // returned as well.
    byName[static_cast<int>(kind)].emplace(entry.name, &entry.json);
    return entry;
}

const Json* Definitions::Find(Kind kind, const std::string& name) const
{
    const auto& names = byName[static_cast<int>(kind)];
    if (const auto found = names.find(name); found != names.end()) {
        return found->second;
    }
    // Reached only when this library lacks the name, so its own definitions hide those of the
    // fallbacks.
    for (const Definitions* fallback : fallbacks) {
        if (const Json* json = fallback->Find(kind, name)) {
            return json;
        }
    }
    return nullptr;
}

const Json& Definitions::Get(Kind kind, const std::string& name) const
{
    const Json* json = Find(kind, name);
    if (!json) {
        throw DataError(fmt::format("there is no {} \"{}\"", kind == Kind::Data ? "asset" : "template", name));
    }
    return *json;
}

const std::vector<std::string>* Definitions::FindTable(const std::string& table) const
{
    // A table found here hides a fallback's table of the same name entirely; their rows are not
    // joined.
    if (const auto found = tables.find(table); found != tables.end()) {
        return &found->second;
    }
    for (const Definitions* fallback : fallbacks) {
        if (const auto* rows = fallback->FindTable(table)) {
            return rows;
        }
    }
    return nullptr;
}

const std::vector<std::string>& Definitions::RowsOf(const std::string& table) const
{
    const auto* rows = FindTable(table);
    if (!rows) {
        throw DataError(fmt::format("there is no table \"{}\"", table));
    }
    return *rows;
}

const Json& Definitions::BaseOf(Kind kind, const Json& definition, int depth) const
{
    // Callers must have checked that \"from\" is present, as reading a missing key of a const Json
    // is not allowed.
    const Json& from = definition["from"];
    if (!from.is_string() || depth > MAX_INHERITANCE_DEPTH) {
        throw DataError(fmt::format("\"from\": {} is not a name, or leads in a circle", ToText(from)));
    }
    return Get(kind, from.get<std::string>());
}

Json Definitions::ResolveAsset(const Json& definition, int depth) const
{
    RequireObject(definition, "an asset");
    if (!definition.contains("from")) {
        return definition;
    }
    // With a base of {\"hp\": 10, \"speed\": 2}, a definition that sets hp to 20 resolves to hp 20
    // and speed 2. Its \"from\" is merged like the other members and so remains in the result.
    Json resolved = ResolveAsset(BaseOf(Kind::Data, definition, depth), depth + 1);
    for (const auto& member : definition.items()) {
        Merge(resolved, member.key(), member.value());
    }
    return resolved;
}

std::string Definitions::TypeOfAsset(const Json& definition, int depth) const
{
    if (definition.contains("type") && definition["type"].is_string()) {
        return definition["type"].get<std::string>();
    }
    // Follows the chain without merging anything; the nearest type wins, and an empty result tells
    // the caller that no definition names one.
    return definition.contains("from") ? TypeOfAsset(BaseOf(Kind::Data, definition, depth), depth + 1) : "";
}

Json Definitions::ResolveObject(const Json& definition, int depth) const
{
    Json object = Json::object();
    PatchObject(object, definition, depth);
    return object;
}

void Definitions::PatchObject(Json& object, const Json& patch, int depth) const
{
    RequireObject(patch, "a template or child");
    if (patch.contains("from")) {
        // Replaces all that the object held so far, so a patch with \"from\" makes an inherited
        // child start anew from that template. Only such a step adds to the depth; going down into
        // children does not.
        object = ResolveObject(BaseOf(Kind::Template, patch, depth), depth + 1);
    }
    for (const auto& member : patch.items()) {
        if (member.key() == "children") {
            RequireObject(member.value(), "\"children\"");
            for (const auto& child : member.value().items()) {
                // Children bypass Merge, because their keys may be paths and their patches may
                // have a \"from\" to resolve.
                PatchChild(object, child.key(), child.value(), depth);
            }
        } else if (member.key() != "from") {
            Merge(object, member.key(), member.value());
        }
    }
}

void Definitions::PatchChild(Json& object, std::string_view path, const Json& patch, int depth) const
{
    // Yields the existing children if there are any, as emplace does not overwrite.
    Json& children = *object.emplace("children", Json::object()).first;
    const size_t slash = path.find('/');
    const std::string name(path.substr(0, slash));
    if (slash != std::string_view::npos) {
        // For \"Body/Arm\", Body must already exist, and the rest, \"Arm\", is applied inside it.
        // Only the last name of a path may be new.
        if (!children.contains(name)) {
            throw DataError(fmt::format("there is no child \"{}\" on the way to \"{}\"", name, path));
        }
        PatchChild(children[name], path.substr(slash + 1), patch, depth);
    } else if (patch.is_null()) {
        children.erase(name);
    } else {
        // Patches a child that is already there and otherwise starts from an empty object, so one
        // path serves both to change and to add.
        PatchObject(*children.emplace(name, Json::object()).first, patch, depth);
    }
}

} // namespace Engine

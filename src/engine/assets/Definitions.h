#pragma once

#include <deque>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/core/Json.h"

namespace Engine {

/// The JSON of a library's data assets and templates as it was written, with tables expanded into their rows.
class Definitions {
public:
    enum class Kind { Data, Template };

    struct Entry {
        std::string name;
        Json json;
    };

    explicit Definitions(std::vector<const Definitions*> fallbacks) : fallbacks(std::move(fallbacks)) {}

    /// Adds the members of a file's top object and returns them. They never move.
    std::vector<const Entry*> AddDocument(Kind kind, Json document);

    /// These throw a DataError for an unknown name.
    const Json& Get(Kind kind, const std::string& name) const;
    const std::vector<std::string>& RowsOf(const std::string& table) const;

    /// A data asset's fields together with all that it inherits.
    Json ResolveAsset(const Json& definition, int depth = 0) const;

    /// The "type" that a data asset names or inherits; empty for none.
    std::string TypeOfAsset(const Json& definition, int depth = 0) const;

    /// An object's tree with every "from" and every deep child path worked in.
    Json ResolveObject(const Json& definition, int depth = 0) const;

private:
    const Entry& Add(Kind kind, std::string name, Json json);
    const Json* Find(Kind kind, const std::string& name) const;
    const std::vector<std::string>* FindTable(const std::string& table) const;
    const Json& BaseOf(Kind kind, const Json& definition, int depth) const;
    void PatchObject(Json& object, const Json& patch, int depth) const;
    void PatchChild(Json& object, std::string_view path, const Json& patch, int depth) const;

    std::vector<const Definitions*> fallbacks;
    std::deque<Entry> entries;
    std::unordered_map<std::string, const Json*> byName[2];
    std::unordered_map<std::string, std::vector<std::string>> tables;
};

} // namespace Engine

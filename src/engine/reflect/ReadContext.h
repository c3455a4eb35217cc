#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/JsonFwd.h"
#include "engine/core/Object.h"

namespace Engine {

class RecordType;

/// Data that does not fit its field. The message begins with the path to that field.
class DataError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// Resolves the names that data mentions. This base resolves none, which suits plain records; all failures throw.
class ReadContext {
public:
    virtual ~ReadContext() = default;

    virtual Object& FindAsset(std::string_view name, TypeTest accepts);

    /// Makes an asset that is written in place; it is a `fallback` unless the definition names its "type".
    virtual Object& MakeAsset(const Json& definition, const RecordType* fallback);

    /// A scene object or one of its components: "." or "Name" or "Parent/Name" nearby, or "@Template".
    virtual Object& FindObject(std::string_view reference, TypeTest accepts);

    /// The names of the assets of a table, for "*Table" in a list.
    virtual std::vector<std::string> TableRows(std::string_view table);

    /// A member that could not be read. Throws; an override may report it instead, and reading goes on.
    virtual void Reject(const std::string& path, const std::string& problem);
};

/// Pairs the objects of a tree with those of its copy, so that inner references can follow.
class CloneMap {
public:
    void Add(const Object& original, Object& copy) { pairs.emplace_back(original.Life(), &copy); }

    /// Null for an object outside the tree.
    Object* CopyOf(Lifetime original) const;

private:
    std::vector<std::pair<Lifetime, Object*>> pairs;
};

} // namespace Engine

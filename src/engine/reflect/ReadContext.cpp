/*
 * Supplies the default answers to lookups, which all throw `DataError`, and the search for an
 * object's copy.
 */
#include "engine/reflect/ReadContext.h"

#include <fmt/format.h>

namespace Engine {

Object& ReadContext::FindAsset(std::string_view name, TypeTest)
{
    throw DataError(fmt::format("cannot refer to the asset \"{}\" here", name));
}

Object& ReadContext::MakeAsset(const Json&, const RecordType*)
{
    throw DataError("cannot define an asset here");
}

Object& ReadContext::FindObject(std::string_view reference, TypeTest)
{
    throw DataError(fmt::format("cannot refer to the object \"{}\" here", reference));
}

std::vector<std::string> ReadContext::TableRows(std::string_view table)
{
    throw DataError(fmt::format("cannot refer to the table \"{}\" here", table));
}

// RecordType::ReadField catches this and rejects again under its own field's name, so nested
// failures read "outer: inner: problem".
void ReadContext::Reject(const std::string& path, const std::string& problem)
{
    throw DataError(fmt::format("{}: {}", path, problem));
}

Object* CloneMap::CopyOf(Lifetime original) const
{
    // A linear search in the order of adding; the first match wins.
    const auto found = std::ranges::find_if(pairs, [&](const auto& pair) { return pair.first == original; });
    return found != pairs.end() ? found->second : nullptr;
}

} // namespace Engine

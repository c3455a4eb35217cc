#pragma once

#include <string>

#include "engine/assets/AssetLibrary.h"

namespace Engine {

class SceneObject;

/// Reads the fields of one asset or template, resolving names in its library.
class AssetReader : public ReadContext {
public:
    AssetReader(AssetLibrary& library, std::string path) : library(library), path(std::move(path)) {}

    /// Logs an error for each field that cannot be read, and reads the others. `where` names the record in it.
    void ReadFields(ValueRef record, const Json& fields, const std::string& where);
    void ReadFields(Asset& asset, const Json& fields);

    /// An empty asset of the type that the definition names or inherits, or else of `fallback`.
    std::unique_ptr<Asset> CreateAsset(const Json& definition, const RecordType* fallback = nullptr) const;

    Object& FindAsset(std::string_view name, TypeTest accepts) override;
    Object& MakeAsset(const Json& definition, const RecordType* fallback) override;
    Object& FindObject(std::string_view reference, TypeTest accepts) override;
    std::vector<std::string> TableRows(std::string_view table) override;

protected:
    void Report(const std::string& where, std::string_view problem) const;

    /// The object itself or its first component, whichever is of the wanted type; null for neither.
    static Object* Pick(SceneObject& object, TypeTest accepts);

    /// How many references to scene objects it has met so far, those of the assets that it found among them.
    int objectsFound = 0;

private:
    AssetLibrary& library;
    std::string path;
};

} // namespace Engine

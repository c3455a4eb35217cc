/*
 * Turns JSON definitions into assets and answers the names that their fields mention. ReadFields
 * hands each member to the record type, which gets this reader as its context and can call back
 * into FindAsset, MakeAsset or FindObject. These resolve names through the library and throw
 * DataError when nothing fits, which ReadFields logs for the field at hand. Along the way
 * objectsFound counts references to scene objects, and this decides whether the asset is marked as
 * leading to templates.
 */
#include "engine/assets/AssetReader.h"

#include "engine/assets/Definitions.h"
#include "engine/core/Log.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/scene/Template.h"

namespace Engine {

void AssetReader::ReadFields(ValueRef record, const Json& fields, const std::string& where)
{
    for (const auto& member : fields.items()) {
        // The try sits inside the loop, so a bad member costs only itself.
        try {
            record.type->As<RecordType>()->ReadField(record.data, member.key(), member.value(), *this);
        } catch (const std::exception& failure) {
            Report(where, failure.what());
        }
    }
}

void AssetReader::ReadFields(Asset& asset, const Json& fields)
{
    ReadFields(RefTo(&asset), fields, asset.Name());
    // The count is never reset, so a reader used for a second asset would carry over what it met
    // in the first.
    asset.SetLeadsToTemplates(objectsFound > 0);
}

std::unique_ptr<Asset> AssetReader::CreateAsset(const Json& definition, const RecordType* fallback) const
{
    const std::string typeName = library.GetDefinitions().TypeOfAsset(definition);
    if (typeName.empty() && !fallback) {
        throw DataError("needs a \"type\"");
    }
    std::unique_ptr<Object> object =
        (typeName.empty() ? *fallback : TypeRegistry::Instance().Get(typeName)).CreateObject();
    if (!object || !IsA<Asset>(*object)) {
        throw DataError(fmt::format("\"{}\" is not a type of asset", typeName));
    }
    // Ownership is released only after the check above, which also makes the static_cast valid.
    return std::unique_ptr<Asset>(static_cast<Asset*>(object.release()));
}

Object& AssetReader::FindAsset(std::string_view name, TypeTest accepts)
{
    Asset* asset = library.Resolve(name.starts_with('@') ? name.substr(1) : name, accepts);
    if (!asset) {
        throw DataError(fmt::format("there is no asset \"{}\" of this field's type", name));
    }
    // Adds 1 or 0, so the mark passes from an asset to those that refer to it.
    objectsFound += asset->LeadsToTemplates();
    return *asset;
}

Object& AssetReader::MakeAsset(const Json& definition, const RecordType* fallback)
{
    // The library owns the asset before its fields are read, so it stays alive even if reading
    // throws.
    Asset& asset = library.Adopt(CreateAsset(definition, fallback));
    // Looks up the actual type of the new asset; the fallback serves only when that type is not
    // registered. Reading with this same reader makes object references inside the nested asset
    // count for the outer one too.
    const RecordType* registered = TypeRegistry::Instance().Find(typeid(asset));
    asset.SetName(definition.value("name", definition.value("from", "")));
    (registered ? registered : fallback)
        ->Read(dynamic_cast<void*>(&asset), library.GetDefinitions().ResolveAsset(definition), *this);
    asset.OnLoaded();
    return asset;
}

Object& AssetReader::FindObject(std::string_view reference, TypeTest accepts)
{
    // Counted before the checks, so a reference that cannot be resolved also marks the asset.
    ++objectsFound;
    if (!reference.starts_with('@')) {
        throw DataError(fmt::format("\"{0}\" is not an object here; a template is written \"@{0}\"", reference));
    }
    const auto* found = static_cast<Template*>(library.Resolve(reference.substr(1), IsA<Template>));
    if (!found) {
        throw DataError(fmt::format("there is no template \"{}\"", reference.substr(1)));
    }
    // The field is given the template's own root or a component of it, not a copy.
    Object* object = Pick(*found->Root(), accepts);
    if (!object) {
        throw DataError(fmt::format("the root of \"{}\" has no component of this field's type", reference));
    }
    return *object;
}

std::vector<std::string> AssetReader::TableRows(std::string_view table)
{
    return library.GetDefinitions().RowsOf(std::string(table));
}

void AssetReader::Report(const std::string& where, std::string_view problem) const
{
    Log::Error("{}: {}: {}", path, where, problem);
}

Object* AssetReader::Pick(SceneObject& object, TypeTest accepts)
{
    return accepts(object) ? static_cast<Object*>(&object) : object.FindComponent(accepts);
}

} // namespace Engine

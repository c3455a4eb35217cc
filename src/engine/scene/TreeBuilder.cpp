/*
 * Builds a tree of objects from a template's JSON, or copies an existing tree. Both work in two
 * passes, because a component's fields may refer to objects anywhere in the tree. Build first lets
 * Fill make and place all objects and components, noting the unread fields, and then has
 * ReadComponent read them. Clone first lets CloneInto make the tree and record which copy belongs
 * to which original, and then copies the fields. Both make components and children through
 * NewComponent and NewChild, which set the links to owner and parent.
 */
#include "engine/scene/TreeBuilder.h"

#include <fmt/format.h>

#include <cctype>

#include "engine/assets/Definitions.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/scene/PlacementReader.h"

namespace Engine {
namespace {

/// "Star#2" is a second "Star".
std::string WithoutCounter(const std::string& key)
{
    return key.substr(0, key.find('#'));
}

bool NamesComponent(const std::string& key)
{
    // The cast is needed because isupper is undefined for negative char values.
    return !key.empty() && std::isupper(static_cast<unsigned char>(key.front()));
}

} // namespace

TreeBuilder::TreeBuilder(AssetLibrary& library, std::string path)
    : AssetReader(library, std::move(path)), definitions(library.GetDefinitions())
{
}

void TreeBuilder::Build(Template& newTarget, const Json& definition)
{
    // Must live until the last component is read, since unread points into it.
    const Json resolved = definitions.ResolveObject(definition);
    // Set before any field is read, because MakeAsset keeps its parts in the target.
    target = &newTarget;
    target->SetRoot(std::make_unique<SceneObject>(target->Name()));
    Fill(*target->Root(), resolved);
    for (const auto& [component, fields] : unread) {
        ReadComponent(*component, *fields);
    }
}

void TreeBuilder::Fill(SceneObject& object, const Json& definition)
{
    Json placement = Json::object();
    for (const auto& member : definition.items()) {
        if (NamesComponent(member.key())) {
            AddComponent(object, member.key(), member.value());
        } else if (member.key() != "children" && member.key() != "order") {
            // What is neither a component nor one of the two keys that AddChildren reads counts as
            // placement.
            placement[member.key()] = member.value();
        }
    }
    try {
        ReadPlacement(object, std::move(placement));
    } catch (const std::exception& failure) {
        // A bad placement is reported under the object's path, and its children are still added.
        Report(object.Path(), failure.what());
    }
    if (definition.contains("children")) {
        AddChildren(object, definition["children"]);
    }
}

void TreeBuilder::AddComponent(SceneObject& object, const std::string& key, const Json& fields)
{
    try {
        // A null adds no component and is no error. Any other value that is not an object is
        // reported.
        if (fields.is_object()) {
            unread.push_back({&NewComponent(object, TypeRegistry::Instance().Get(WithoutCounter(key))), &fields});
        } else if (!fields.is_null()) {
            throw DataError(fmt::format("expected the fields of a {}", key));
        }
    } catch (const std::exception& failure) {
        Report(object.Path(), failure.what());
    }
}

void TreeBuilder::AddChildren(SceneObject& object, const Json& children)
{
    std::vector<std::pair<std::string, const Json*>> ordered;
    for (const auto& child : children.items()) {
        // Keys in a JSON object are unique, so the counter lets siblings share a name: "Star" and
        // "Star#2" both become "Star".
        ordered.emplace_back(WithoutCounter(child.key()), &child.value());
    }
    // Children without an order count as 0, and equal orders keep their sequence. Orders 0, -1 and
    // none put the second child first and leave the other two as they were.
    std::ranges::stable_sort(ordered, {}, [](const auto& child) { return child.second->value("order", 0); });
    for (const auto& [name, definition] : ordered) {
        Fill(NewChild(object, name), *definition);
    }
}

void TreeBuilder::ReadComponent(Component& component, Json fields)
{
    // FindObject starts its search from here.
    current = &component.Owner();
    // Only a boolean is taken as the component's own switch and removed. Anything else under this
    // key is left for ReadFields.
    if (fields.contains("enabled") && fields["enabled"].is_boolean()) {
        component.isEnabled = fields["enabled"].get<bool>();
        fields.erase("enabled");
    }
    ReadFields(component.AsValue(), fields, fmt::format("{}, {}", current->Path(), component.Type().Name()));
}

Object& TreeBuilder::MakeAsset(const Json& definition, const RecordType* fallback)
{
    // Adds a null entry if there is none. The reference stays valid while the asset is made, even
    // if nested assets add entries, because a std::map does not move its elements.
    Object*& part = target->parts[{fallback, ToText(definition)}];
    if (part) {
        return *part;
    }
    // FindObject counts each reference that it looks up in the tree. If the count is the same
    // afterwards, the asset needs no object of this tree and can be shared. Otherwise the entry
    // stays null, and the same text makes a new asset next time.
    const int objectsFoundBefore = objectsFound;
    Object& asset = AssetReader::MakeAsset(definition, fallback);
    // One that refers to objects belongs to this root alone.
    if (objectsFound == objectsFoundBefore) {
        part = &asset;
    }
    return asset;
}

Object& TreeBuilder::FindObject(std::string_view reference, TypeTest accepts)
{
    // References with "@" lead out of the tree and are not counted.
    if (reference.starts_with('@')) {
        return AssetReader::FindObject(reference, accepts);
    }
    ++objectsFound;
    bool isNameKnown = false;
    // Searches outwards, so the nearest match wins. For "Star" in a component of "Panel" under
    // "UI", it looks below "Panel", at "Panel", below "UI" and then at "UI".
    for (SceneObject* scope = current; scope; scope = scope->parent) {
        // "." and ".." mean the component's own object and its parent, so they match at no scope
        // further out.
        const bool isScope = reference == scope->Name() || (reference == "." && scope == current) ||
                             (reference == ".." && scope == current->parent);
        for (SceneObject* named : {scope->FindDescendant(reference).Get(), isScope ? scope : nullptr}) {
            if (Object* found = named ? Pick(*named, accepts) : nullptr) {
                return *found;
            }
            // An object with the right name but no fitting component does not end the search. It
            // only changes the message if nothing else fits.
            isNameKnown = isNameKnown || named;
        }
    }
    throw DataError(isNameKnown ? fmt::format("\"{}\" has no component of this field's type", reference)
                                : fmt::format("there is no object \"{}\"", reference));
}

std::unique_ptr<SceneObject> TreeBuilder::Clone(const SceneObject& original)
{
    auto copy = std::make_unique<SceneObject>(original.name);
    CloneMap clones;
    ComponentCopies copies;
    CloneInto(*copy, original, clones, copies);
    for (const auto& [source, target] : copies) {
        target->isEnabled = source->isEnabled;
        // Waits until clones is complete, since a field may refer to an object or component that
        // comes later in the tree.
        source->Type().Copy(target->AsValue().data, source->AsValue().data, clones);
    }
    return copy;
}

void TreeBuilder::CloneInto(SceneObject& copy, const SceneObject& original, CloneMap& clones, ComponentCopies& copies)
{
    copy.tag = original.tag;
    copy.layer = original.layer;
    copy.isActiveSelf = original.isActiveSelf;
    // The parent link is already set by NewChild, so the size is worked out against the copied
    // parent.
    copy.CopyPlacementFrom(original);
    clones.Add(original, copy);
    for (const auto& component : original.components) {
        // Only made here. Its fields and enabled flag follow in Clone.
        Component& componentCopy = NewComponent(copy, component->Type());
        clones.Add(*component, componentCopy);
        copies.emplace_back(component.get(), &componentCopy);
    }
    for (const auto& child : original.children) {
        CloneInto(NewChild(copy, child->name), *child, clones, copies);
    }
}

Component& TreeBuilder::NewComponent(SceneObject& object, const RecordType& type)
{
    std::unique_ptr<Object> made = type.CreateObject();
    // Checked before the object is touched, so a wrong type leaves no half-made component behind.
    if (!made || !IsA<Component>(*made)) {
        throw DataError(fmt::format("{} is not a component", type.Name()));
    }
    Component& component = *object.components.emplace_back(static_cast<Component*>(made.release()));
    component.owner = &object;
    component.type = &type;
    return component;
}

SceneObject& TreeBuilder::NewChild(SceneObject& parent, std::string name)
{
    SceneObject& child = *parent.children.emplace_back(std::make_unique<SceneObject>(std::move(name)));
    child.parent = &parent;
    // Only a start: CloneInto replaces it with the original's own layer.
    child.layer = parent.layer;
    return child;
}

} // namespace Engine

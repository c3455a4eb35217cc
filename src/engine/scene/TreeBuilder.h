#pragma once

#include "engine/assets/AssetReader.h"
#include "engine/core/Json.h"
#include "engine/scene/Template.h"

namespace Engine {

/// Makes trees of objects that are not yet in the world: from a template's JSON, or as copies.
class TreeBuilder : public AssetReader {
public:
    TreeBuilder(AssetLibrary& library, std::string path);

    /// Gives the template all its objects before it reads any field, so that templates can refer to each other.
    void Build(Template& newTarget, const Json& definition);

    static std::unique_ptr<SceneObject> Clone(const SceneObject& original);

    Object& MakeAsset(const Json& definition, const RecordType* fallback) override;
    Object& FindObject(std::string_view reference, TypeTest accepts) override;

private:
    struct UnreadComponent {
        Component* component;
        const Json* fields;
    };
    using ComponentCopies = std::vector<std::pair<Component*, Component*>>;

    void Fill(SceneObject& object, const Json& definition);
    void AddComponent(SceneObject& object, const std::string& key, const Json& fields);
    void AddChildren(SceneObject& object, const Json& children);
    void ReadComponent(Component& component, Json fields);
    static void CloneInto(SceneObject& copy, const SceneObject& original, CloneMap& clones, ComponentCopies& copies);
    static Component& NewComponent(SceneObject& object, const RecordType& type);
    static SceneObject& NewChild(SceneObject& parent, std::string name);

    const Definitions& definitions;
    Template* target = nullptr;
    std::vector<UnreadComponent> unread;
    SceneObject* current = nullptr;
};

} // namespace Engine

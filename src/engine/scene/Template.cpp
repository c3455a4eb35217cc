/*
 * Finds a template by name among the resources and gives a handle to its root.
 */
#include "engine/scene/Template.h"

#include "engine/assets/Resources.h"

namespace Engine {

Handle<SceneObject> LoadTemplate(std::string_view name)
{
    // Compares the exact type, so a Scene does not pass, although it derives from Template.
    const auto isTemplate = [](Object& asset) { return typeid(asset) == typeid(Template); };
    const auto* found = static_cast<Template*>(Resources::Library().Load(name, isTemplate));
    return found ? found->Root() : Handle<SceneObject>();
}

} // namespace Engine

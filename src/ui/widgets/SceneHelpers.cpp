/*
 * Carries out the small jobs of the scene components: late activation, placing a copy of a
 * template, and setting up a log channel. Each starts from its component's own creation or first
 * run, so no caller is needed.
 */
#include "ui/widgets/SceneHelpers.h"

#include "app/debug/Logger.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {

void DelayActivate::Describe(Engine::Fields<DelayActivate>& fields)
{
    fields.Add("gameObjects", &DelayActivate::gameObjects);
}

Engine::Routine DelayActivate::ActivateNextFrame()
{
    co_await Engine::NextFrame();
    for (const Engine::Handle<Engine::SceneObject>& object : gameObjects) {
        UIUtils::SafeSetActive(object, true);
    }
}

void InstantiateOnAwake::Describe(Engine::Fields<InstantiateOnAwake>& fields)
{
    fields.Add("templateToInstantiate", &InstantiateOnAwake::templateToInstantiate);
    fields.Add("transformPlaceholder", &InstantiateOnAwake::transformPlaceholder);
}

void InstantiateOnAwake::OnCreate()
{
    const Engine::SceneObject& place = transformPlaceholder ? *transformPlaceholder : Owner();
    instance = Engine::Instantiate(templateToInstantiate, place.Position(), place.Rotation());
    // The copy is placed in world space first, and Keep::World holds it there under its new
    // parent.
    instance->SetParent(Owner(), Engine::Keep::World);
    // Switches the copy on even if the template is kept inactive.
    instance->SetActive(true);
}

void SelfDestruct::Describe(Engine::Fields<SelfDestruct>& fields)
{
    fields.Add("Delay", &SelfDestruct::Delay);
}

void SceneObjectMonitor::OnFirstRun()
{
    Logger::SetFormat("SceneObjectMonitor", Logger::FormatStyle::Brown);
}

} // namespace Tessarine

/*
 * Shows the goals of a level in one of two ways, one frame after its own first frame. A single
 * goal with a mapping for its descriptor switches on the object made for it. Otherwise icons are
 * created in the layout that fits their number.
 */
#include "level/objective/ObjectiveAnimation.h"

#include "content/descriptors/Descriptor.h"
#include "content/levels/GoalDescription.h"
#include "content/levels/LevelDescription.h"
#include "engine/reflect/Fields.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"

namespace Tessarine {

void ObjectiveAnimationMapping::Describe(Engine::Fields<ObjectiveAnimationMapping>& fields)
{
    fields.Add("descriptor", &ObjectiveAnimationMapping::descriptor);
    fields.Add("uniqueVisualization", &ObjectiveAnimationMapping::uniqueVisualization);
}

void ObjectiveAnimation::Describe(Engine::Fields<ObjectiveAnimation>& fields)
{
    fields.Add("iconPrefab", &ObjectiveAnimation::iconPrefab);
    fields.Add("soloObjectiveUniqueSprites", &ObjectiveAnimation::soloObjectiveUniqueSprites);
    fields.Add("layoutConfigs", &ObjectiveAnimation::layoutConfigs);
}

Engine::Routine ObjectiveAnimation::BuildNextFrame()
{
    // The wait lets the carrying dialog set levelDescription in its own first frame. It must be
    // set by the time BuildObjectives reads it.
    co_await Engine::NextFrame();
    BuildObjectives();
}

void ObjectiveAnimation::BuildObjectives()
{
    if (const ObjectHandle unique = FindUniqueVisualization()) {
        unique->SetActive(true);
        return;
    }
    const std::vector<GoalItem>& goals = levelDescription->Goals;
    // With 5 goals and 3 layouts, count is 3: layoutConfigs[2] gives the places, and the last two
    // goals get no icon. With no goals or no layouts the loop does not run, so count - 1 is not
    // used as an index.
    const size_t count = std::min(goals.size(), layoutConfigs.size());
    for (size_t index = 0; index < count; ++index) {
        const ObjectHandle icon = Instantiate(iconPrefab, layoutConfigs[count - 1]->Child(static_cast<int>(index)));
        icon->Find<Engine::Image>()->SetSprite(Engine::Handle<Engine::Sprite>(goals[index].Goal->GoalSprite));
    }
}

ObjectiveAnimation::ObjectHandle ObjectiveAnimation::FindUniqueVisualization() const
{
    if (levelDescription->Goals.size() != 1) {
        return {};
    }
    ObjectHandle found;
    for (const ObjectiveAnimationMapping& mapping : soloObjectiveUniqueSprites) {
        // Without the null test, a mapping with no descriptor would match a goal that has none
        // either.
        if (mapping.descriptor && mapping.descriptor == levelDescription->Goals.front().Goal->VariableDescriptor) {
            found = mapping.uniqueVisualization;
        }
    }
    return found;
}

} // namespace Tessarine

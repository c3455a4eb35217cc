/*
 * Plays the sweep for either direction and removes its own object when it has passed. Dismiss only
 * sets a trigger on the animator; the object goes when OnBlownOver is called.
 */
#include "map/islands/IslandTransition.h"

#include "engine/animation/Animator.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::Map {

void IslandTransition::Describe(Engine::Fields<IslandTransition>& fields)
{
    fields.Add("animator", &IslandTransition::animator);
    // Reached through this name and not from Dismiss, so the string must stay as it is.
    fields.Method("OnBlownOver", &IslandTransition::OnBlownOver);
}

void IslandTransition::NextIsland()
{
    animator->Play(NextAnimationName);
}

void IslandTransition::PreviousIsland()
{
    animator->Play(PreviousAnimationName);
}

void IslandTransition::Dismiss()
{
    animator->SetTrigger("Dismiss");
}

void IslandTransition::OnBlownOver()
{
    Destroy(Owner());
}

} // namespace Tessarine::Map

/*
 * At the first run it puts one cloud prefab on each cell, hides the cell's own renderer and gives
 * the puffs random animation speeds, so that they do not billow in step.
 */
#include "board/elements/clouds/CloudMaker.h"

#include "board/view/ViewCell.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/Fields.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/util/Random.h"

namespace Tessarine::View {

using namespace Engine;

namespace {
constexpr float SLOWEST_BILLOW = 0.25f;
constexpr float FASTEST_BILLOW = 0.5f;
} // namespace

void CloudMaker::Describe(Fields<CloudMaker>& fields)
{
    fields.Add("CloudPrefab", &CloudMaker::cloudPrefab);
    fields.Add("Target", &CloudMaker::target);
}

void CloudMaker::OnFirstRun()
{
    // Without a target this object must have a parent, and each cell found must have a renderer.
    for (const CellHandle& cell : (target ? target : Owner().Parent())->FindAllInChildren<ViewCell>()) {
        const ObjectHandle puff = Instantiate(cloudPrefab, cell->Position(), NO_ROTATION, cell->Owner());
        cell->Owner().Find<Renderer>()->SetEnabled(false);
        if (const auto animator = puff->Find<Animator>()) {
            animator->SetSpeed(Random::Range(SLOWEST_BILLOW, FASTEST_BILLOW));
        }
    }
}

} // namespace Tessarine::View

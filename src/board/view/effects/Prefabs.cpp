/*
 * Translates both ways between scene templates and the opaque pointers that the model passes
 * around. Effects may be wrapped templates or definitions that name a template to load, so the way
 * back tests the concrete type.
 */
#include "board/view/effects/Prefabs.h"

#include "board/model/EffectDefinition.h"
#include "board/model/spawning/FixtureDefinition.h"
#include "board/model/spawning/PieceDefinition.h"
#include "board/view/BundledPieceDefinition.h"
#include "engine/scene/Template.h"

namespace Tessarine::View {

namespace {

/// A template in the form in which the model can hold it.
class TemplatePrefab final : public IEffectPrefab {
public:
    explicit TemplatePrefab(ObjectHandle root) : Root(root) {}

    ObjectHandle Root;
};

} // namespace

const IEffectPrefab* AsEffectPrefab(ObjectHandle effectTemplate)
{
    // The map's elements stay put when it grows, so pointers handed out earlier remain valid. The
    // same handle yields the same pointer each time.
    static std::unordered_map<ObjectHandle, TemplatePrefab> prefabs;
    return effectTemplate ? &prefabs.try_emplace(effectTemplate, effectTemplate).first->second : nullptr;
}

ObjectHandle Prefab(const IEffectPrefab* effect)
{
    if (const auto* definition = dynamic_cast<const Model::EffectDefinition*>(effect)) {
        return Engine::LoadTemplate(definition->ViewTemplate);
    }
    // A null effect fails both casts and ends as an empty handle.
    const auto* prefab = dynamic_cast<const TemplatePrefab*>(effect);
    return prefab ? prefab->Root : ObjectHandle();
}

ObjectHandle Prefab(const Model::ISpawnablePiece& piece)
{
    // A bundled definition already holds its template, so nothing is loaded by name.
    const auto* bundled = dynamic_cast<const BundledPieceDefinition*>(&piece.Prefab());
    return bundled ? bundled->View : Engine::LoadTemplate(piece.Prefab().ViewTemplate);
}

ObjectHandle Prefab(const Model::ISpawnableFixture& fixture)
{
    return Engine::LoadTemplate(fixture.GetPrefab().ViewTemplate);
}

} // namespace Tessarine::View

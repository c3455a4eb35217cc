#pragma once

#include "board/model/scheduling/Reservation.h"
#include "board/view/ViewFwd.h"
#include "engine/scene/Component.h"

namespace Engine {
class AnimationGraph;
class Sprite;
} // namespace Engine

namespace Tessarine::View {

/// A blocker, pocket, rocket or other fixture on screen.
///
/// Its template holds only the look. The rules come from the `FixtureDefinition` that it is made from, and are in place
/// before its first run.
class ViewFixture : public Engine::Component, public IViewActionTarget {
public:
    static void Describe(Engine::Fields<ViewFixture>& fields);

    /// Makes an unbound view of a kind of fixture. Throws when the kind has no template.
    static FixtureHandle Create(const Model::ISpawnableFixture& kind, ObjectHandle parent = {});
    /// Makes the view of a fixture that appears during play.
    static FixtureHandle CreateAction(const Model::ISpawnableFixture& kind, Model::ModelFixture* modelFixture);
    // Both ignore a fixture that is gone.
    static void DamageAction(FixtureHandle fixture);
    static void DestroyAction(FixtureHandle fixture);

    /// Gives a fixture of the level its model, in the cell above it.
    void CreateModel();
    virtual void OnModelCreated(Model::ModelFixture& /*model*/) {}
    virtual void UpdateDescriptors(const DescriptorSet& /*descriptors*/) {}
    /// Shows one hit.
    virtual void Damage();

    const Model::ISpawnableFixture& Kind() const { return *kind; }
    bool HasDescriptor(const Descriptor* descriptor) const;
    CellHandle OwnerCell() const { return ownerCell; }
    /// For `ViewCell`; everyone else attaches and detaches.
    void SetParent(CellHandle cell);
    void PlayPocketEffect(bool imInAPocketNow);
    /// Takes the fixture's children out as one object; false when it has none.
    ObjectHandle DetachArt();

    /// Null until the fixture has been bound.
    Model::ModelFixture* ModelFixture() const { return model; }
    IViewAction* CurrentAction() const;
    IViewActionSource& ActionSource() override;

    Model::DescriptorArray BehaviorDescriptors;
    int HitPoints = 1;
    const Descriptor* DamageAffinity = nullptr;

    /// What the first sprite renderer and the first animator show after each hit.
    std::vector<Engine::Sprite*> DamageSprites;
    std::vector<Engine::AnimationGraph*> DamageAnimators;
    /// After the last of them, start again from the first.
    bool CycleTextures = true;
    /// Only without damage sprites.
    bool ShrinkOnDamage = false;
    bool ShardsOnDestruction = false;
    ObjectHandle ParticleOnDamage;
    ObjectHandle ParticleOnDestroy;
    float DelayToDelete = 0;

protected:
    void OnFirstRun() override;
    void OnDestroy() override;

private:
    friend class BoardHandles;

    void AppendIdToName();

    const Model::ISpawnableFixture* kind = nullptr;
    Model::ModelFixture* model = nullptr;
    CellHandle ownerCell;
    std::size_t nextSpriteIndex = 0;
    std::size_t nextAnimatorIndex = 0;
};

} // namespace Tessarine::View

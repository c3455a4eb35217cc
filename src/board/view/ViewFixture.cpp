/*
 * Turns a fixture definition into an object on the board, shows each hit on it and takes it away
 * again. Fixtures of the level get their model through CreateModel, while CreateAction binds one
 * that appears during play to the model it is given. Damage walks through two lists of looks, each
 * with its own index. DestroyAction cuts the ties to cell and model before it destroys the object,
 * so OnDestroy then finds nothing to do. A fixture destroyed while it is still bound and in its
 * cell has its model removed by OnDestroy.
 */
#include "board/view/ViewFixture.h"

#include "app/Constants.h"
#include "board/animation/effects/FreeFallEffect.h"
#include "board/animation/effects/ShardsEffect.h"
#include "board/elements/fixtures/PocketFixture.h"
#include "board/model/ModelFixture.h"
#include "board/model/spawning/FixtureDefinition.h"
#include "board/view/GameUtils.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "board/view/effects/Prefabs.h"
#include "engine/animation/AnimationGraph.h"
#include "engine/animation/Animator.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View {

namespace {

constexpr float FIXTURE_PARTICLE_SECONDS = 10;
constexpr float SHRINK_PER_HIT = 0.75f;

/// The look after one more hit; null when there is none left.
template <class Look>
Look* NextStage(const std::vector<Look*>& stages, std::size_t& index, bool cycles)
{
    // With two looks, cycling hits show 0, 1, 0, 1; without cycling they show 0, 1 and then null,
    // and the index stays at 2. An empty list gives null either way.
    if (cycles && index == stages.size()) {
        index = 0;
    }
    return index < stages.size() ? stages[index++] : nullptr;
}

} // namespace

// HitPoints, BehaviorDescriptors and DamageAffinity are not listed, because Create overwrites them
// from the kind.
void ViewFixture::Describe(Engine::Fields<ViewFixture>& fields)
{
    fields.Add("DamageSprites", &ViewFixture::DamageSprites);
    fields.Add("DamageAnimators", &ViewFixture::DamageAnimators);
    fields.Add("CycleTextures", &ViewFixture::CycleTextures);
    fields.Add("ShrinkOnDamage", &ViewFixture::ShrinkOnDamage);
    fields.Add("ShardsOnDestruction", &ViewFixture::ShardsOnDestruction);
    fields.Add("ParticleOnDamage", &ViewFixture::ParticleOnDamage);
    fields.Add("ParticleOnDestroy", &ViewFixture::ParticleOnDestroy);
    fields.Add("DelayToDelete", &ViewFixture::DelayToDelete);
}

FixtureHandle ViewFixture::Create(const Model::ISpawnableFixture& kind, ObjectHandle parent)
{
    const ObjectHandle prefab = Prefab(kind);
    // Checked before anything is instantiated, so a throw leaves no object behind.
    if (!prefab || !prefab->Find<ViewFixture>()) {
        throw std::runtime_error(fmt::format("The fixture {} has no template", kind.GetPrefab().Name()));
    }
    const FixtureHandle fixture = Instantiate(prefab, parent)->Find<ViewFixture>();
    // Only the address is kept, so the definition must outlive the fixture.
    fixture->kind = &kind;
    fixture->BehaviorDescriptors = kind.GetDescriptors();
    fixture->HitPoints = kind.GetHitPoints();
    fixture->DamageAffinity = kind.GetDamageAffinity();
    return fixture;
}

FixtureHandle ViewFixture::CreateAction(const Model::ISpawnableFixture& kind, Model::ModelFixture* modelFixture)
{
    const FixtureHandle fixture = Create(kind);
    fixture->AppendIdToName();
    ViewBoard::Instance()->BindViewToHandle(*fixture, modelFixture);
    return fixture;
}

void ViewFixture::CreateModel()
{
    ViewBoard& board = *ViewBoard::Instance();
    if (board.IsModeled(FixtureHandle(this))) {
        return;
    }
    // A parent decides alone: if it has no ViewCell, ownerCell is not tried and the fixture is
    // destroyed.
    const CellHandle cell = Owner().Parent() ? Owner().Parent()->Find<ViewCell>() : ownerCell;
    if (!cell) {
        Destroy(Owner());
    } else if (board.IsModeled(cell)) {
        // While the cell itself has no model, none of this runs and the fixture stays as it is,
        // ready for a later call.
        AppendIdToName();
        cell->AttachFixture(this);
        board.CreateModelFixture(*this, *cell);
    }
}

void ViewFixture::AppendIdToName()
{
    // Pads the id to two digits: "Crate" with id 7 becomes "Crate_07", with id 123 "Crate_123".
    Owner().SetName(fmt::format("{}_{:02}", Owner().Name(), Constants::Instance().Id()));
}

void ViewFixture::OnFirstRun()
{
    nextSpriteIndex = 0;
    nextAnimatorIndex = 0;
}

void ViewFixture::DamageAction(FixtureHandle fixture)
{
    if (fixture) {
        fixture->Damage();
    }
}

// Reaching zero hit points triggers nothing here; removal is a separate call to DestroyAction.
void ViewFixture::Damage()
{
    --HitPoints;

    const auto renderer = Owner().FindInChildren<Engine::SpriteRenderer>();
    // NextStage runs before the renderer is tested, so a hit uses up a stage even when there is
    // nothing to show it on.
    if (Engine::Sprite* sprite = NextStage(DamageSprites, nextSpriteIndex, CycleTextures); sprite && renderer) {
        renderer->SetSprite(sprite);
    } else if (DamageSprites.empty() && ShrinkOnDamage) {
        // The factor applies to the current scale and so compounds: 1 becomes 0.75, then 0.5625,
        // then about 0.42.
        Owner().SetLocalScale(Owner().LocalScale() * SHRINK_PER_HIT);
    }

    const auto animator = Owner().FindInChildren<Engine::Animator>();
    if (Engine::AnimationGraph* graph = NextStage(DamageAnimators, nextAnimatorIndex, CycleTextures);
        graph && animator) {
        animator->SetGraph(graph);
    }
    GameUtils::SpawnParticles(ParticleOnDamage, Owner().Position(), FIXTURE_PARTICLE_SECONDS);
}

void ViewFixture::DestroyAction(FixtureHandle fixture)
{
    // The component is disabled at the end, so a second call during DelayToDelete stops here.
    if (!fixture || !fixture->IsEnabled()) {
        return;
    }
    // The cell may hold another fixture by now, and that one must stay attached.
    if (const CellHandle cell = fixture->ownerCell; cell && cell->Fixture == fixture) {
        cell->DetachFixture();
    }
    fixture->ownerCell = {};
    ViewBoard::Instance()->UnbindViewFromHandle(*fixture);

    // The art leaves the owner before the owner is destroyed, so the shards can outlast it.
    if (const ObjectHandle art = fixture->ShardsOnDestruction ? fixture->DetachArt() : ObjectHandle()) {
        art->Add<ShardsEffect>();
        art->Add<FreeFallEffect>();
    }
    GameUtils::SpawnParticles(fixture->ParticleOnDestroy, fixture->Owner().Position(), FIXTURE_PARTICLE_SECONDS);
    Destroy(fixture->Owner(), fixture->DelayToDelete);
    fixture->SetEnabled(false);
}

void ViewFixture::OnDestroy()
{
    const Engine::Handle<ViewBoard> board = ViewBoard::Instance();
    if (board && ownerCell && board->IsModeled(FixtureHandle(this))) {
        board->DestroyModelFixture(*this, *ownerCell);
    }
}

// A single child is handed over as it is; two or more go through Gather.
ObjectHandle ViewFixture::DetachArt()
{
    const std::vector<ObjectHandle> parts = Owner().Children();
    if (parts.size() > 1) {
        return GameUtils::Gather(parts, Owner());
    }
    if (parts.empty()) {
        return {};
    }
    parts.front()->SetParent({});
    return parts.front();
}

bool ViewFixture::HasDescriptor(const Descriptor* descriptor) const
{
    return std::ranges::count(BehaviorDescriptors, descriptor) > 0;
}

void ViewFixture::SetParent(CellHandle cell)
{
    ownerCell = cell;
    Owner().SetParent(cell ? ObjectHandle(cell->Owner()) : ObjectHandle());
}

void ViewFixture::PlayPocketEffect(bool imInAPocketNow)
{
    if (const auto pocket = Owner().Find<PocketFixture>()) {
        pocket->HandleOnPocketStateChange(imInAPocketNow);
    }
}

IViewAction* ViewFixture::CurrentAction() const
{
    return model ? model->CurrentAction() : nullptr;
}

// Unlike CurrentAction, which answers null for an unbound fixture, this returns a reference and so
// has to throw.
IViewActionSource& ViewFixture::ActionSource()
{
    return model ? *model : throw std::logic_error("The fixture has no model");
}

} // namespace Tessarine::View

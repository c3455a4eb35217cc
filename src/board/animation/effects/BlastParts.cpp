/*
 * Supplies the building blocks of explosions: sprites that light up cells, a tint for particles,
 * and art that is thrown outward. Highlights borrow sprites from the pool and list them in shown
 * until they are returned, either by their own routine or by ReleaseAll. Blast works out a
 * velocity, hangs a disabled FreeFallEffect on the art with Hold, and sets all of it going in
 * Release.
 */
#include "board/animation/effects/BlastParts.h"

#include "app/Constants.h"
#include "app/ObjectPoolManager.h"
#include "board/animation/Motion.h"
#include "board/animation/effects/FreeFallEffect.h"
#include "board/view/BoardProperties.h"
#include "board/view/ViewPiece.h"
#include "content/descriptors/Descriptor.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/reflect/Fields.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/util/Random.h"
#include "ui/widgets/motion/UITween.h"

#include <algorithm>

namespace Tessarine::View {

using Engine::Vec3;

namespace {

/// After a highlight's fade, before it goes back to the pool.
constexpr float HIGHLIGHT_LINGER = 0.1f;
// Compared with a squared length, so the limit itself is a distance of about 0.32.
constexpr float TOO_CLOSE_SQUARED = 0.1f;

// Accepts a null sprite and one without a tween, and then does nothing.
void Fade(ObjectHandle sprite, float alpha, float seconds)
{
    if (const auto tween = sprite ? sprite->Find<UI::UITween>() : nullptr) {
        tween->tweenType = UI::UITween::TweenType::Alpha;
        tween->time = seconds;
        tween->stop = alpha;
        tween->Restart();
    }
}

} // namespace

// The settings go by the quoted names, which differ from the fields: easeInTime is described as
// HighlightEaseInTime.
void CellHighlights::Describe(Engine::Fields<CellHighlights>& fields)
{
    fields.Add("Highlight", &CellHighlights::highlight);
    fields.Add("HighlightTime", &CellHighlights::highlightTime);
    fields.Add("HighlightEaseInTime", &CellHighlights::easeInTime);
    fields.Add("HighlightEaseOutTime", &CellHighlights::easeOutTime);
    fields.Add("HighlightFinalAlpha", &CellHighlights::finalAlpha);
}

void CellHighlights::HighlightCell(Engine::Component& host, Vec3 position, std::optional<Engine::Color> tint)
{
    if (!highlight) {
        return;
    }
    const ObjectHandle sprite =
        ObjectPoolManager::Instance()->GetObjectFromPool(highlight, position, Engine::NO_ROTATION);
    // A pooled sprite still has the colour of its last use.
    const Engine::Color originalColor = highlight->Find<Engine::SpriteRenderer>()->GetColor();
    // The colour comes from the tint or the template, but its alpha is replaced by 0, so the
    // sprite starts unseen and the fade brings it in.
    sprite->Find<Engine::SpriteRenderer>()->SetColor(tint.value_or(originalColor).WithAlpha(0));
    shown.push_back(sprite);
    host.StartRoutine(FadeInAndOut(sprite));
}

Engine::Routine CellHighlights::FadeInAndOut(ObjectHandle sprite)
{
    Fade(sprite, finalAlpha, easeInTime);
    co_await Engine::Seconds(highlightTime);
    Fade(sprite, 0, easeOutTime);
    co_await Engine::Seconds(easeOutTime + HIGHLIGHT_LINGER);
    Release(sprite);
}

void CellHighlights::Release(ObjectHandle sprite)
{
    // The entry goes first, whether or not the sprite or the pool still exists; ReleaseAll loops
    // until the list is empty and relies on that.
    std::erase(shown, sprite);
    const auto pool = ObjectPoolManager::Instance();
    if (sprite && pool) {
        // The tween must not stay on a sprite that goes back to the pool, where it could disturb
        // the next use.
        sprite->Find<UI::UITween>()->RemoveTween();
        pool->ReleaseObjectToPool(highlight, sprite);
    }
}

void CellHighlights::ReleaseAll()
{
    while (!shown.empty()) {
        Release(shown.back());
    }
}

void Colorizer::Describe(Engine::Fields<Colorizer>& fields)
{
    fields.Add("EffectsToColorize", &Colorizer::effectsToColorize);
    fields.Add("ColorDescriptors", &Colorizer::colorDescriptors);
    fields.Add("PieceColor", &Colorizer::pieceColor);
}

void Colorizer::ColorizeEffects(PieceHandle initiator) const
{
    if (colorDescriptors.empty()) {
        return;
    }
    // A gem whose colour is in the list tints the particles with it; otherwise pieceColor is used.
    const auto match = std::ranges::find(colorDescriptors, initiator ? initiator->Color() : nullptr);
    const Descriptor* descriptor = match == colorDescriptors.end() ? pieceColor : *match;
    for (const auto& particles : effectsToColorize) {
        particles->SetColor(BoardProperties::Instance()->ColorFromDescriptor(descriptor));
    }
}

void Blast::Describe(Engine::Fields<Blast>& fields)
{
    fields.Add("force", &Blast::force);
    fields.Add("randomPercent", &Blast::randomPercent);
}

std::pair<Vec3, float> Blast::Outward(Vec3 center, Vec3 point)
{
    const Vec3 offset = point - center;
    // A very short offset has no dependable direction, and one of zero length cannot be
    // normalized.
    if (glm::dot(offset, offset) < TOO_CLOSE_SQUARED) {
        return {{0, 1, 0}, 1};
    }
    return {Engine::Normalized(offset), glm::length(offset)};
}

Vec3 Blast::VelocityAt(Vec3 point, Vec3 center, float directedShare) const
{
    const auto [direction, distance] = Outward(center, point);
    // Within a distance of 1 the force is not raised further. With force 10, a point 2 away gets a
    // speed of 5, and a directedShare of 0.5 makes that 2.5.
    return Scattered(direction * force / std::max(1.0f, distance) * directedShare);
}

Vec3 Blast::Scattered(Vec3 velocity) const
{
    // The scatter depends on the full force, not on distance or directedShare: with the defaults
    // it adds up to 10 * 0.1 = 1 even to slow art.
    velocity += RandomInsideUnitSphere() * randomPercent * force;
    // Negative z points to the viewer, so 0.4 turns into -0.4 and no art flies into the board.
    return {velocity.x, velocity.y, -std::abs(velocity.z)};
}

Engine::Handle<FreeFallEffect> Blast::Hold(Engine::SceneObject& art, Vec3 velocity)
{
    const auto faller = art.Add<FreeFallEffect>();
    faller->InitialVelocity = velocity;
    faller->InitialAngularVelocity = {0, 0, Engine::Random::Range(-force, force)};
    // Disabled, the art stays in place until Release. The returned handle lets the caller adjust
    // the fall before then.
    faller->SetEnabled(false);
    freeFallers.push_back(faller);
    return faller;
}

void Blast::Release() const
{
    for (const auto& faller : freeFallers) {
        // Art may have been destroyed in the meantime, so each handle is tested first.
        if (faller) {
            faller->SetEnabled(true);
            faller->Owner().SetLayerRecursively(Constants::Instance().DefaultLayer);
        }
    }
}

// Reaches only the art still in the list: after Forget the list is empty, and art released before
// that lives on.
void Blast::DestroyArt() const
{
    for (const auto& faller : freeFallers) {
        if (faller) {
            Engine::Destroy(faller->Owner());
        }
    }
}

} // namespace Tessarine::View

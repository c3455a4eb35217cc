/*
 * Adds the board's effect and feedback types to the engine's type registry in a single pass. Each
 * type is written out as a template argument, so nothing is found by itself: a new type takes part
 * only when its header is included here and a line is added to the list. The registry belongs to
 * the caller, and nothing is kept between calls.
 */
#include "board/animation/BoardAnimationTypes.h"

#include "board/animation/effects/BoostViewEffects.h"
#include "board/animation/effects/ExplosionEffects.h"
#include "board/animation/effects/FireCannonProjectileEffect.h"
#include "board/animation/effects/Flourishes.h"
#include "board/animation/effects/LightningEffects.h"
#include "board/animation/effects/RocketEffect.h"
#include "board/animation/feedback/Flights.h"
#include "board/animation/feedback/HintEffect.h"
#include "board/animation/feedback/ParticleCompanions.h"
#include "board/animation/feedback/ScoreNumbers.h"
#include "board/animation/feedback/ShakeShakeShake.h"
#include "engine/reflect/TypeRegistry.h"

namespace Tessarine {

void RegisterBoardAnimationTypes(Engine::TypeRegistry& types)
{
    using namespace View;
    // The list is alphabetical if case is ignored, so FlyingDamage comes before
    // FlyToTargetedObject. Keeping it so makes a missing or doubled entry easy to spot.
    types.Add<AudioEventOnParticleEffect>();
    types.Add<BoardScreenEffect>();
    types.Add<BoostViewEffect>();
    types.Add<BullExplosionEffect>();
    types.Add<CameraShake>();
    types.Add<CellHighlightEffect>();
    types.Add<ExplosionEffect>();
    types.Add<FireCannonProjectileEffect>();
    types.Add<FloatingDamage>();
    types.Add<FlyingDamage>();
    types.Add<FlyToTargetedObject>();
    types.Add<FrostExplosionEffect>();
    types.Add<HammerViewEffect>();
    types.Add<HintEffect>();
    types.Add<HypercubeSwapEffect>();
    types.Add<LeanInward>();
    types.Add<LightningEffect>();
    // The ray has its own entry beside LightningEffect, as each class is registered under its own
    // type.
    types.Add<LightningEffectRay>();
    types.Add<MoustacheEffect>();
    types.Add<OverlayViewEffect>();
    types.Add<ParticlePause>();
    types.Add<PulseLightEffect>();
    types.Add<RocketEffect>();
    types.Add<ScramblerViewEffect>();
    types.Add<ShakeShakeShake>();
    types.Add<SwapDetonationEffect>();
    types.Add<SwapExplosionEffect>();
    types.Add<SwoopToGameObject>();
    types.Add<TimeMachineViewEffect>();
    types.Add<VerticalKick>();
    types.Add<Whoosh>();
}

} // namespace Tessarine

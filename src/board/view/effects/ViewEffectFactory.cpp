/*
 * Answers the model's requests for effects and cubes with the assets set in BoardProperties.
 * Effect templates pass through AsEffectPrefab, which gives the model a pointer it can keep, while
 * cube pieces are returned directly. The super boosts are answered with the id of an asset
 * instead, and do not touch BoardProperties.
 */
#include "board/view/effects/ViewEffectFactory.h"

#include "board/model/spawning/PieceDefinition.h"
#include "board/view/BoardProperties.h"
#include "board/view/effects/Prefabs.h"
#include "level/boosts/SuperBoostAssetGroup.h"

namespace Tessarine::View {

namespace {

// Looked up anew on each call, so the BoardProperties instance must exist before a getter that
// reads it is called.
const BoardProperties& Properties()
{
    return *BoardProperties::Instance();
}

} // namespace

// The pattern for effects with two versions: Pick gets the normal template first and the _Low one
// second, and the chosen handle is wrapped. If the chosen field is empty the result is null. The
// same template gives the same pointer on every call, so results can be compared.
const IEffectPrefab* ViewEffectFactory::GetHyperCubeEffectPrefab() const
{
    return AsEffectPrefab(Pick(Properties().HyperCubeDetonationEffect, Properties().HyperCubeDetonationEffect_Low));
}

const IEffectPrefab* ViewEffectFactory::GetDarkCubeEffectPrefab() const
{
    return AsEffectPrefab(Pick(Properties().DarkCubeDetonationEffect, Properties().DarkCubeDetonationEffect_Low));
}

const IEffectPrefab* ViewEffectFactory::GetStarGemEffectPrefab() const
{
    return AsEffectPrefab(Pick(Properties().StarGemDetonationEffect, Properties().StarGemDetonationEffect_Low));
}

const IEffectPrefab* ViewEffectFactory::GetFlameGemEffectPrefab() const
{
    return AsEffectPrefab(Pick(Properties().FlameGemDetonationEffect, Properties().FlameGemDetonationEffect_Low));
}

const IEffectPrefab* ViewEffectFactory::GetRainGemEffectPrefab() const
{
    return AsEffectPrefab(Pick(Properties().RainGemDetonationEffect, Properties().RainGemDetonationEffect_Low));
}

// The fields behind both phoenix effects say PhoenixGem, though the getters say only Phoenix.
const IEffectPrefab* ViewEffectFactory::GetPhoenixDetonationEffectPrefab() const
{
    return AsEffectPrefab(Pick(Properties().PhoenixGemDetonationEffect, Properties().PhoenixGemDetonationEffect_Low));
}

// One template serves every level of detail here, so there is no Pick.
const IEffectPrefab* ViewEffectFactory::GetLastHurrahDetonationPrefab() const
{
    return AsEffectPrefab(Properties().LastHurrahDetonationEffect);
}

// Creation effects have fields of their own, so changing one leaves the detonation effect of the
// same piece alone.
const IEffectPrefab* ViewEffectFactory::GetHyperCubeCreationEffectPrefab() const
{
    return AsEffectPrefab(Pick(Properties().HyperCubeCreationEffect, Properties().HyperCubeCreationEffect_Low));
}

const IEffectPrefab* ViewEffectFactory::GetDarkCubeCreationEffectPrefab() const
{
    return AsEffectPrefab(Pick(Properties().DarkCubeCreationEffect, Properties().DarkCubeCreationEffect_Low));
}

const IEffectPrefab* ViewEffectFactory::GetStarGemCreationEffectPrefab() const
{
    return AsEffectPrefab(Pick(Properties().StarGemCreationEffect, Properties().StarGemCreationEffect_Low));
}

const IEffectPrefab* ViewEffectFactory::GetFlameGemCreationEffectPrefab() const
{
    return AsEffectPrefab(Pick(Properties().FlameGemCreationEffect, Properties().FlameGemCreationEffect_Low));
}

const IEffectPrefab* ViewEffectFactory::GetRainGemCreationEffectPrefab() const
{
    return AsEffectPrefab(Pick(Properties().RainGemCreationEffect, Properties().RainGemCreationEffect_Low));
}

const IEffectPrefab* ViewEffectFactory::GetMysteryGemCreationEffectPrefab() const
{
    return AsEffectPrefab(Pick(Properties().MysteryGemCreationEffect, Properties().MysteryGemCreationEffect_Low));
}

const IEffectPrefab* ViewEffectFactory::GetPhoenixCreationEffectPrefab() const
{
    return AsEffectPrefab(Pick(Properties().PhoenixGemCreationEffect, Properties().PhoenixGemCreationEffect_Low));
}

// From here to the butterfly magnet each getter reads a single field. Giving one of them a low
// version takes a second field and a Pick.
const IEffectPrefab* ViewEffectFactory::GetHammerBoostEffectPrefab() const
{
    return AsEffectPrefab(Properties().HammerBoostEffect);
}

const IEffectPrefab* ViewEffectFactory::GetButterflyEscapeEffectPrefab() const
{
    return AsEffectPrefab(Properties().ButterflyEscapeEffect);
}

const IEffectPrefab* ViewEffectFactory::GetScramblerViewEffectPrefab() const
{
    return AsEffectPrefab(Properties().ScramblerViewEffect);
}

const IEffectPrefab* ViewEffectFactory::GetMicroScramblerViewEffectPrefab() const
{
    return AsEffectPrefab(Properties().MicroScramblerViewEffect);
}

const IEffectPrefab* ViewEffectFactory::GetTimeMachineViewEffectPrefab() const
{
    return AsEffectPrefab(Properties().TimeMachineViewEffect);
}

// This is the conversion effect alone, a template from BoardProperties. The starwhal itself is
// requested by id further down.
const IEffectPrefab* ViewEffectFactory::GetStarwhalConversionViewEffectPrefab() const
{
    return AsEffectPrefab(Properties().StarwhalConversionViewEffect);
}

// The screen is wrapped like the effects, since the model can hold a template only in that form.
const IEffectPrefab* ViewEffectFactory::GetBoardScreenPrefab() const
{
    return AsEffectPrefab(Properties().BoardScreen);
}

const IEffectPrefab* ViewEffectFactory::GetCellHighlightEffectPrefab() const
{
    return AsEffectPrefab(Properties().CellHighlightEffect);
}

const IEffectPrefab* ViewEffectFactory::GetSlingshotProjectileViewEffectPrefab() const
{
    return AsEffectPrefab(Properties().SlingshotProjectileEffect);
}

// Despite its name this returns an effect and not a spawnable piece, unlike the cube getters at
// the end.
const IEffectPrefab* ViewEffectFactory::GetButterflyMagnetPiecePrefab() const
{
    return AsEffectPrefab(Properties().ButterflyMagnetPieceEffect);
}

// Has two versions again, as does the explosion below.
const IEffectPrefab* ViewEffectFactory::GetDetonatorViewEffectPrefab() const
{
    return AsEffectPrefab(Pick(Properties().DetonatorViewEffect, Properties().DetonatorViewEffect_Low));
}

const IEffectPrefab* ViewEffectFactory::GetExplosionViewEffectPrefab() const
{
    return AsEffectPrefab(Pick(Properties().ExplosionViewEffect, Properties().ExplosionViewEffect_Low));
}

// The boost getters return a copy of an id, not a prefab, so the caller still has to obtain the
// asset that it names.
std::string ViewEffectFactory::GetBlazingSteedViewEffectPrefabConceptId() const
{
    return Bundles::SuperBoostAssetGroup::BlazingSteedAsset;
}

std::string ViewEffectFactory::GetStarwhalViewEffectPrefabConceptId() const
{
    return Bundles::SuperBoostAssetGroup::StarWhalAsset;
}

std::string ViewEffectFactory::GetWildBullViewEffectPrefabConceptId() const
{
    return Bundles::SuperBoostAssetGroup::WildBullAsset;
}

// Not to be confused with the phoenix gem's detonation and creation effects, which are templates
// from BoardProperties.
std::string ViewEffectFactory::GetPhoenixViewEffectPrefabConceptId() const
{
    return Bundles::SuperBoostAssetGroup::PhoenixAsset;
}

// The only one of the five boost ids that depends on the level of detail. The flag is read at the
// call, so an id handed out earlier does not follow a later change.
std::string ViewEffectFactory::GetRainDeerViewEffectPrefabConceptId() const
{
    return isHighDetail ? Bundles::SuperBoostAssetGroup::RaindeerAsset
                        : Bundles::SuperBoostAssetGroup::RaindeerLowAsset;
}

// A cube is a kind of piece and already has a type that the model knows, so it needs no wrapping.
// The effects of its creation and detonation are requested separately.
const Model::ISpawnablePiece* ViewEffectFactory::GetHyperCubePrefab() const
{
    return Pick(Properties().HyperCubePrefab, Properties().HyperCubePrefab_Low);
}

const Model::ISpawnablePiece* ViewEffectFactory::GetDarkCubePrefab() const
{
    return Pick(Properties().DarkCubePrefab, Properties().DarkCubePrefab_Low);
}

} // namespace Tessarine::View

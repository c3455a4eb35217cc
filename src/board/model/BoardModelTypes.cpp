/*
 * Hands the registry the asset classes behind pieces, fixtures, effects, scoring, spawning and
 * damage patterns. The three calls differ only in their template arguments and pass no data.
 */
#include "board/model/BoardModelTypes.h"

#include "board/model/EffectDefinition.h"
#include "board/model/damage/AutoMatchList.h"
#include "board/model/damage/DamagePatterns.h"
#include "board/model/matching/MatchScoreList.h"
#include "board/model/spawning/FixtureDefinition.h"
#include "board/model/spawning/PieceDefinition.h"
#include "board/model/spawning/SpawnInjectorSequence.h"
#include "engine/reflect/TypeRegistry.h"

namespace Tessarine {

void RegisterBoardModelTypes(Engine::TypeRegistry& registry)
{
    using namespace Model;
    registry.Add<PieceDefinition, FixtureDefinition, EffectDefinition, MatchScoreList, AutoMatchList>();
    registry.Add<SpawnPalette, SpawnPaletteSequence, SpawnInjectorSequence, ReplacementMap, TimeBombParameters>();
    // These shapes are registered by concrete class. A new pattern has to be added to this list as
    // well as declared, because nothing here finds it by itself.
    registry.Add<Box3X3Pattern, Box3X3BPattern, Box5X5Pattern, HorizontalPattern, Horizontal3Pattern, VerticalPattern,
                 Vertical3Pattern, Diamond3X3Pattern, Diamond3X3APattern, Diamond3X3BPattern, DiagonalStarPattern,
                 ClearBoardPattern, ClearColorBPattern, HyperCubePowerGemPattern>();
}

} // namespace Tessarine

/*
 * Names the members of BoardProperties and its small helper structs for the engine, with one
 * Fields table per type. Each entry ties a string to a pointer to member, so the code says which
 * members there are and reads no value from any object. BoardProperties::Describe hands one table
 * through four helpers, while the helper structs fill tables of their own. String and member are
 * spelled alike in each entry, and only care keeps them so: the compiler checks the pointer but
 * not the text.
 */
#include "board/elements/conveyors/ShuffleVisualization.h"
#include "board/model/spawning/PieceDefinition.h"
#include "board/view/BoardProperties.h"
#include "content/descriptors/Descriptor.h"
#include "engine/render/Material.h"

// The field tables of the board's properties.

namespace Tessarine::View {

// Three effects come first, then five timings. The table belongs to TeleportParameters alone, so a
// plain name such as Duration can stand here and in the ShrinkDescription table without the two
// meeting.
void TeleportParameters::Describe(Engine::Fields<TeleportParameters>& fields)
{
    // This entry and the next differ by one word, in the string and in the pointer. Between
    // members of one type a crossed pair still compiles, and each name would then lead to the
    // other member.
    fields.Add("SourceTeleportEffect", &TeleportParameters::SourceTeleportEffect);
    fields.Add("DestinationTeleportEffect", &TeleportParameters::DestinationTeleportEffect);
    fields.Add("TeleportLinkHintEffect", &TeleportParameters::TeleportLinkHintEffect);
    fields.Add("Duration", &TeleportParameters::Duration);
    fields.Add("ScaleDuration", &TeleportParameters::ScaleDuration);
    // HintDuration and HintDelay belong to the teleport block. The board's HintDelayTime is
    // another member in another table, so a change to one leaves the other as it was.
    fields.Add("HintDuration", &TeleportParameters::HintDuration);
    fields.Add("HintDelay", &TeleportParameters::HintDelay);
    fields.Add("ResetDuration", &TeleportParameters::ResetDuration);
}

// The parameter can say ShrinkDescription without BoardProperties in front because names after the
// qualified function name are looked up in the class's scope too.
void BoardProperties::ShrinkDescription::Describe(Engine::Fields<ShrinkDescription>& fields)
{
    fields.Add("Duration", &ShrinkDescription::Duration);
    fields.Add("Curve", &ShrinkDescription::Curve);
}

// The three pair structs share one shape: a descriptor and the thing that goes with it, here a
// colour. All use the string TheDescriptor, which is no clash because each fills a table of its
// own type.
void BoardProperties::DescriptorColorPair::Describe(Engine::Fields<DescriptorColorPair>& fields)
{
    fields.Add("TheDescriptor", &DescriptorColorPair::TheDescriptor);
    fields.Add("TheColor", &DescriptorColorPair::TheColor);
}

// The struct's name stands in the signature and in each member pointer. When these lines are
// copied for a new kind of pair, both places have to change.
void BoardProperties::DescriptorGemPair::Describe(Engine::Fields<DescriptorGemPair>& fields)
{
    fields.Add("TheDescriptor", &DescriptorGemPair::TheDescriptor);
    fields.Add("ThePrefab", &DescriptorGemPair::ThePrefab);
}

// The strings are the same two as for DescriptorGemPair. Only the table's type tells the entries
// apart, never the text alone.
void BoardProperties::DescriptorButterflyPair::Describe(Engine::Fields<DescriptorButterflyPair>& fields)
{
    fields.Add("TheDescriptor", &DescriptorButterflyPair::TheDescriptor);
    fields.Add("ThePrefab", &DescriptorButterflyPair::ThePrefab);
}

void BoardProperties::Describe(Engine::Fields<BoardProperties>& fields)
{
    // All four helpers get the same reference and so add to one table: 30 + 27 + 25 + 33 = 115
    // entries, from SwapSpeed to DescriptorButterflyGems. A member belongs in one helper only, as
    // a second Add would offer the same name to the table twice.
    DescribeNumbers(fields);
    DescribeGemEffects(fields);
    DescribeOtherEffects(fields);
    DescribeArt(fields);
}

// Holds more than plain numbers: the teleport block, HintPicker and DefaultNoScrambleList are
// added here as well. Moving an entry to another helper changes when it is added, not which table
// it lands in.
void BoardProperties::DescribeNumbers(Engine::Fields<BoardProperties>& fields)
{
    fields.Add("SwapSpeed", &BoardProperties::SwapSpeed);
    fields.Add("SwapScale", &BoardProperties::SwapScale);
    fields.Add("DropGravity", &BoardProperties::DropGravity);
    fields.Add("DropRubberband", &BoardProperties::DropRubberband);
    fields.Add("DropMaxRandomDelay", &BoardProperties::DropMaxRandomDelay);
    fields.Add("SpawnDelay", &BoardProperties::SpawnDelay);
    fields.Add("ScrambleTime", &BoardProperties::ScrambleTime);
    fields.Add("CombineDuration", &BoardProperties::CombineDuration);
    fields.Add("CurrentMoveDuration", &BoardProperties::CurrentMoveDuration);
    fields.Add("GlacierMoveDuration", &BoardProperties::GlacierMoveDuration);
    fields.Add("AlchemySpreadSpeed", &BoardProperties::AlchemySpreadSpeed);
    fields.Add("LastHurrahZoomBorder", &BoardProperties::LastHurrahZoomBorder);
    // Five slingshot entries stand together here, but SlingshotProjectileEffect is added in
    // DescribeOtherEffects. Look in both places when the slingshot changes.
    fields.Add("SlingshotInitialSpeed", &BoardProperties::SlingshotInitialSpeed);
    fields.Add("SlingshotImpactFalloff", &BoardProperties::SlingshotImpactFalloff);
    fields.Add("SlingshotCameraKick", &BoardProperties::SlingshotCameraKick);
    fields.Add("SlingshotCameraShake", &BoardProperties::SlingshotCameraShake);
    fields.Add("SlingshotCameraShakeDuration", &BoardProperties::SlingshotCameraShakeDuration);
    fields.Add("ButterfliesInvisibleInTeleporter", &BoardProperties::ButterfliesInvisibleInTeleporter);
    // The block goes in as a single entry, and its eight members are named in
    // TeleportParameters::Describe. A new teleport setting is therefore added there and not here.
    // The string begins in lower case because the member does, unlike the other names in this
    // table.
    fields.Add("teleportParameters", &BoardProperties::teleportParameters);
    fields.Add("ShrinkCascadeConfigs", &BoardProperties::ShrinkCascadeConfigs);
    fields.Add("HintDelayTime", &BoardProperties::HintDelayTime);
    fields.Add("HintPicker", &BoardProperties::HintPicker);
    fields.Add("ScoreBumpForMovesRemaining", &BoardProperties::ScoreBumpForMovesRemaining);
    fields.Add("ScoreBumpForSecondsRemaining", &BoardProperties::ScoreBumpForSecondsRemaining);
    fields.Add("DefaultNoScrambleList", &BoardProperties::DefaultNoScrambleList);
    fields.Add("MoveThreshold", &BoardProperties::MoveThreshold);
    // The double tap and the hold have two entries each, a Timeout and a DistanceOut, while
    // MoveThreshold stands alone.
    fields.Add("DoubleTapTimeout", &BoardProperties::DoubleTapTimeout);
    fields.Add("DoubleTapDistanceOut", &BoardProperties::DoubleTapDistanceOut);
    fields.Add("HoldTimeout", &BoardProperties::HoldTimeout);
    fields.Add("HoldDistanceOut", &BoardProperties::HoldDistanceOut);
}

// Detonations come first, then creations. Six kinds have a detonation entry with a _Low partner,
// which with the last hurrah makes 6 x 2 + 1 = 13. Seven kinds have such a pair for creation,
// which makes 14, so 27 in all. A new kind with both pairs needs four lines.
void BoardProperties::DescribeGemEffects(Engine::Fields<BoardProperties>& fields)
{
    fields.Add("HyperCubeDetonationEffect", &BoardProperties::HyperCubeDetonationEffect);
    fields.Add("HyperCubeDetonationEffect_Low", &BoardProperties::HyperCubeDetonationEffect_Low);
    fields.Add("DarkCubeDetonationEffect", &BoardProperties::DarkCubeDetonationEffect);
    fields.Add("DarkCubeDetonationEffect_Low", &BoardProperties::DarkCubeDetonationEffect_Low);
    fields.Add("FlameGemDetonationEffect", &BoardProperties::FlameGemDetonationEffect);
    fields.Add("FlameGemDetonationEffect_Low", &BoardProperties::FlameGemDetonationEffect_Low);
    fields.Add("RainGemDetonationEffect", &BoardProperties::RainGemDetonationEffect);
    fields.Add("RainGemDetonationEffect_Low", &BoardProperties::RainGemDetonationEffect_Low);
    fields.Add("StarGemDetonationEffect", &BoardProperties::StarGemDetonationEffect);
    fields.Add("StarGemDetonationEffect_Low", &BoardProperties::StarGemDetonationEffect_Low);
    fields.Add("PhoenixGemDetonationEffect", &BoardProperties::PhoenixGemDetonationEffect);
    fields.Add("PhoenixGemDetonationEffect_Low", &BoardProperties::PhoenixGemDetonationEffect_Low);
    // The one entry of this helper without a _Low partner. Code that builds names by adding the
    // suffix cannot count on finding one for each effect.
    fields.Add("LastHurrahDetonationEffect", &BoardProperties::LastHurrahDetonationEffect);
    fields.Add("HyperCubeCreationEffect", &BoardProperties::HyperCubeCreationEffect);
    fields.Add("HyperCubeCreationEffect_Low", &BoardProperties::HyperCubeCreationEffect_Low);
    fields.Add("DarkCubeCreationEffect", &BoardProperties::DarkCubeCreationEffect);
    fields.Add("DarkCubeCreationEffect_Low", &BoardProperties::DarkCubeCreationEffect_Low);
    fields.Add("FlameGemCreationEffect", &BoardProperties::FlameGemCreationEffect);
    fields.Add("FlameGemCreationEffect_Low", &BoardProperties::FlameGemCreationEffect_Low);
    fields.Add("RainGemCreationEffect", &BoardProperties::RainGemCreationEffect);
    fields.Add("RainGemCreationEffect_Low", &BoardProperties::RainGemCreationEffect_Low);
    fields.Add("StarGemCreationEffect", &BoardProperties::StarGemCreationEffect);
    fields.Add("StarGemCreationEffect_Low", &BoardProperties::StarGemCreationEffect_Low);
    fields.Add("PhoenixGemCreationEffect", &BoardProperties::PhoenixGemCreationEffect);
    fields.Add("PhoenixGemCreationEffect_Low", &BoardProperties::PhoenixGemCreationEffect_Low);
    // The mystery gem has creation entries only. No detonation name exists for it in this table,
    // so the one cannot be derived from the other.
    fields.Add("MysteryGemCreationEffect", &BoardProperties::MysteryGemCreationEffect);
    fields.Add("MysteryGemCreationEffect_Low", &BoardProperties::MysteryGemCreationEffect_Low);
}

void BoardProperties::DescribeOtherEffects(Engine::Fields<BoardProperties>& fields)
{
    fields.Add("RocketEffectPrefab", &BoardProperties::RocketEffectPrefab);
    fields.Add("HammerBoostEffect", &BoardProperties::HammerBoostEffect);
    fields.Add("ButterflyEscapeEffect", &BoardProperties::ButterflyEscapeEffect);
    fields.Add("ScramblerViewEffect", &BoardProperties::ScramblerViewEffect);
    fields.Add("MicroScramblerViewEffect", &BoardProperties::MicroScramblerViewEffect);
    fields.Add("TimeMachineViewEffect", &BoardProperties::TimeMachineViewEffect);
    fields.Add("StarwhalConversionViewEffect", &BoardProperties::StarwhalConversionViewEffect);
    // The detonator and the explosion are the only two in this helper with a _Low partner.
    fields.Add("DetonatorViewEffect", &BoardProperties::DetonatorViewEffect);
    fields.Add("DetonatorViewEffect_Low", &BoardProperties::DetonatorViewEffect_Low);
    fields.Add("ExplosionViewEffect", &BoardProperties::ExplosionViewEffect);
    fields.Add("ExplosionViewEffect_Low", &BoardProperties::ExplosionViewEffect_Low);
    fields.Add("CellHighlightEffect", &BoardProperties::CellHighlightEffect);
    fields.Add("SlingshotProjectileEffect", &BoardProperties::SlingshotProjectileEffect);
    fields.Add("ButterflyMagnetEffect", &BoardProperties::ButterflyMagnetEffect);
    fields.Add("ButterflyMagnetPieceEffect", &BoardProperties::ButterflyMagnetPieceEffect);
    fields.Add("HintPrefab", &BoardProperties::HintPrefab);
    fields.Add("LastHurrahSequencePrefab", &BoardProperties::LastHurrahSequencePrefab);
    fields.Add("AccordionCellPrefab", &BoardProperties::AccordionCellPrefab);
    fields.Add("MultiSelectPrefab", &BoardProperties::MultiSelectPrefab);
    fields.Add("BorderCanvasPrefab", &BoardProperties::BorderCanvasPrefab);
    // GemSelector, BoardScreen, CurrentVisualization and CheatButtonSpawns are neither called
    // effects nor prefabs, yet they are added here. Search for the member rather than trusting the
    // helper's name.
    fields.Add("GemSelector", &BoardProperties::GemSelector);
    // Not the same member as ButterflyEscapeEffect above. The two names differ only by the word
    // Indicator, so take care when searching or copying.
    fields.Add("ButterflyEscapeIndicatorEffect", &BoardProperties::ButterflyEscapeIndicatorEffect);
    fields.Add("BoardScreen", &BoardProperties::BoardScreen);
    fields.Add("CurrentVisualization", &BoardProperties::CurrentVisualization);
    fields.Add("CheatButtonSpawns", &BoardProperties::CheatButtonSpawns);
}

// The names here carry neither Creation nor Detonation: FlameEffect is a different member from
// FlameGemCreationEffect and FlameGemDetonationEffect, which DescribeGemEffects adds.
void BoardProperties::DescribeArt(Engine::Fields<BoardProperties>& fields)
{
    fields.Add("GoalEffect", &BoardProperties::GoalEffect);
    fields.Add("FlameEffect", &BoardProperties::FlameEffect);
    fields.Add("FlameEffect_Low", &BoardProperties::FlameEffect_Low);
    fields.Add("RainEffect", &BoardProperties::RainEffect);
    fields.Add("RainEffect_Low", &BoardProperties::RainEffect_Low);
    fields.Add("StarEffect", &BoardProperties::StarEffect);
    fields.Add("StarEffect_Low", &BoardProperties::StarEffect_Low);
    fields.Add("HyperCubeEffect", &BoardProperties::HyperCubeEffect);
    fields.Add("HyperCubeEffect_Low", &BoardProperties::HyperCubeEffect_Low);
    fields.Add("DarkCubeEffect", &BoardProperties::DarkCubeEffect);
    fields.Add("DarkCubeEffect_Low", &BoardProperties::DarkCubeEffect_Low);
    // The phoenix keeps the word Gem in its name, while the flame, rain and star entries above
    // drop it. A name put together by one pattern for all four would miss.
    fields.Add("PhoenixGemEffect", &BoardProperties::PhoenixGemEffect);
    fields.Add("PhoenixGemEffect_Low", &BoardProperties::PhoenixGemEffect_Low);
    fields.Add("MoustacheEffect", &BoardProperties::MoustacheEffect);
    fields.Add("MoustacheEffect_Low", &BoardProperties::MoustacheEffect_Low);
    fields.Add("AlchemyStatePrefab", &BoardProperties::AlchemyStatePrefab);
    // The two cubes have a pair of prefabs besides their pair of effects, so each takes four lines
    // in this helper.
    fields.Add("HyperCubePrefab", &BoardProperties::HyperCubePrefab);
    fields.Add("HyperCubePrefab_Low", &BoardProperties::HyperCubePrefab_Low);
    fields.Add("DarkCubePrefab", &BoardProperties::DarkCubePrefab);
    fields.Add("DarkCubePrefab_Low", &BoardProperties::DarkCubePrefab_Low);
    fields.Add("SpriteBlackAndWhiteMaterial", &BoardProperties::SpriteBlackAndWhiteMaterial);
    fields.Add("SpriteFullColorMaterial", &BoardProperties::SpriteFullColorMaterial);
    // Outlines and backgrounds do not match one to one. Normal, shuffle and group cells have both,
    // the warning has only an outline, and the accordion has only backgrounds.
    fields.Add("NormalCellOutline", &BoardProperties::NormalCellOutline);
    fields.Add("ShuffleCellOutline", &BoardProperties::ShuffleCellOutline);
    fields.Add("GroupCellOutline", &BoardProperties::GroupCellOutline);
    fields.Add("WarningCellOutline", &BoardProperties::WarningCellOutline);
    fields.Add("NormalCellBackgrounds", &BoardProperties::NormalCellBackgrounds);
    fields.Add("ShuffleCellBackgrounds", &BoardProperties::ShuffleCellBackgrounds);
    fields.Add("GroupCellBackgrounds", &BoardProperties::GroupCellBackgrounds);
    fields.Add("AccordionBackgrounds", &BoardProperties::AccordionBackgrounds);
    fields.Add("DescriptorColors", &BoardProperties::DescriptorColors);
    fields.Add("DescriptorBaseGems", &BoardProperties::DescriptorBaseGems);
    fields.Add("DescriptorButterflyGems", &BoardProperties::DescriptorButterflyGems);
}

} // namespace Tessarine::View

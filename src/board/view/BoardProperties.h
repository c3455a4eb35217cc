#pragma once

#include "board/model/moves/MoveChooser.h"
#include "board/view/ViewFwd.h"
#include "engine/animation/Curve.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Engine {
class Material;
} // namespace Engine

namespace Tessarine::View {

class ShuffleVisualization;

/// The timings, in seconds, and the effects of portal hops.
struct TeleportParameters {
    static void Describe(Engine::Fields<TeleportParameters>& fields);

    ObjectHandle SourceTeleportEffect;
    ObjectHandle DestinationTeleportEffect;
    /// Flies from an entrance to its exit. Its particles must die out unaided.
    ObjectHandle TeleportLinkHintEffect;
    float Duration = 0.1f;
    /// Of the departure, and again of the arrival.
    float ScaleDuration = 0.1f;
    float HintDuration = 3;
    float HintDelay = 0.75f;
    float ResetDuration = 4;
};

/// The board scene's tunable numbers, templates and materials. A `_Low` twin that is not given is the full one.
class BoardProperties : public Engine::Component {
public:
    /// How matched gems shrink away.
    struct ShrinkDescription {
        static void Describe(Engine::Fields<ShrinkDescription>& fields);

        float Duration = 0;
        Engine::Curve Curve;
    };

    struct DescriptorColorPair {
        static void Describe(Engine::Fields<DescriptorColorPair>& fields);

        const Descriptor* TheDescriptor = nullptr;
        Engine::Color TheColor;
    };

    /// A colour's plain gem art, without a `ViewPiece`.
    struct DescriptorGemPair {
        static void Describe(Engine::Fields<DescriptorGemPair>& fields);

        const Descriptor* TheDescriptor = nullptr;
        ObjectHandle ThePrefab;
    };

    struct DescriptorButterflyPair {
        static void Describe(Engine::Fields<DescriptorButterflyPair>& fields);

        const Descriptor* TheDescriptor = nullptr;
        const Model::PieceDefinition* ThePrefab = nullptr;
    };

    static void Describe(Engine::Fields<BoardProperties>& fields);

    /// False outside the board scene.
    static Engine::Handle<BoardProperties> Instance();
    static Engine::Handle<BoardProperties> InstanceOrNull() { return Instance(); }
    /// Whether the device is of the high performance class.
    static bool IsHighDetail();
    /// The twin that suits the device.
    static ObjectHandle ForDevice(ObjectHandle full, ObjectHandle low);

    // Of two entries for one descriptor the later counts. Without one: white, false and null.
    Engine::Color ColorFromDescriptor(const Descriptor* descriptor) const;
    ObjectHandle BaseGemPrefabFromDescriptor(const Descriptor* descriptor) const;
    const Model::PieceDefinition* ButterflyPrefabFromDescriptor(const Descriptor* descriptor) const;

    // Motion, in cells and seconds.
    float SwapSpeed = 3.5f;
    Engine::Curve SwapScale = Engine::Curve::Constant(1);
    float DropGravity = 25;
    /// Extra acceleration for each cell between a falling piece and the end of its route.
    float DropRubberband = 3;
    float DropMaxRandomDelay = 0.1f;
    float SpawnDelay = 0.62f;
    float ScrambleTime = 0.5f;
    float CombineDuration = 0.3f;
    float CurrentMoveDuration = 0.4f;
    float GlacierMoveDuration = 0.4f;
    float AlchemySpreadSpeed = 0.25f;
    float LastHurrahZoomBorder = 1;
    float SlingshotInitialSpeed = 12.5f;
    float SlingshotImpactFalloff = 0.87f;
    float SlingshotCameraKick = 0.1f;
    float SlingshotCameraShake = 0.2f;
    float SlingshotCameraShakeDuration = 0.5f;
    bool ButterfliesInvisibleInTeleporter = false;
    TeleportParameters teleportParameters;
    /// By cascade number; the last serves for all beyond.
    std::vector<ShrinkDescription> ShrinkCascadeConfigs;

    // Rules.
    float HintDelayTime = 6;
    Model::MoveChooser::Mode HintPicker = Model::MoveChooser::Mode::WeightedRandomPick;
    int ScoreBumpForMovesRemaining = 250;
    int ScoreBumpForSecondsRemaining = 50;
    Model::DescriptorArray DefaultNoScrambleList;

    // Touch. The threshold is in thousandths of the screen's height, the distances in pixels.
    float MoveThreshold = 15;
    float DoubleTapTimeout = 0.3f;
    float DoubleTapDistanceOut = 30;
    float HoldTimeout = 0.75f;
    float HoldDistanceOut = 50;

    // The art of special gems.
    ObjectHandle GoalEffect;
    ObjectHandle FlameEffect;
    ObjectHandle FlameEffect_Low;
    ObjectHandle RainEffect;
    ObjectHandle RainEffect_Low;
    ObjectHandle StarEffect;
    ObjectHandle StarEffect_Low;
    ObjectHandle HyperCubeEffect;
    ObjectHandle HyperCubeEffect_Low;
    ObjectHandle DarkCubeEffect;
    ObjectHandle DarkCubeEffect_Low;
    ObjectHandle PhoenixGemEffect;
    ObjectHandle PhoenixGemEffect_Low;
    ObjectHandle MoustacheEffect;
    ObjectHandle MoustacheEffect_Low;

    // Detonations.
    ObjectHandle HyperCubeDetonationEffect;
    ObjectHandle HyperCubeDetonationEffect_Low;
    ObjectHandle DarkCubeDetonationEffect;
    ObjectHandle DarkCubeDetonationEffect_Low;
    ObjectHandle FlameGemDetonationEffect;
    ObjectHandle FlameGemDetonationEffect_Low;
    ObjectHandle RainGemDetonationEffect;
    ObjectHandle RainGemDetonationEffect_Low;
    ObjectHandle StarGemDetonationEffect;
    ObjectHandle StarGemDetonationEffect_Low;
    ObjectHandle PhoenixGemDetonationEffect;
    ObjectHandle PhoenixGemDetonationEffect_Low;
    ObjectHandle LastHurrahDetonationEffect;

    // Special gems being made.
    ObjectHandle HyperCubeCreationEffect;
    ObjectHandle HyperCubeCreationEffect_Low;
    ObjectHandle DarkCubeCreationEffect;
    ObjectHandle DarkCubeCreationEffect_Low;
    ObjectHandle FlameGemCreationEffect;
    ObjectHandle FlameGemCreationEffect_Low;
    ObjectHandle RainGemCreationEffect;
    ObjectHandle RainGemCreationEffect_Low;
    ObjectHandle StarGemCreationEffect;
    ObjectHandle StarGemCreationEffect_Low;
    ObjectHandle PhoenixGemCreationEffect;
    ObjectHandle PhoenixGemCreationEffect_Low;
    ObjectHandle MysteryGemCreationEffect;
    ObjectHandle MysteryGemCreationEffect_Low;

    // Boosts and board elements at work.
    ObjectHandle RocketEffectPrefab;
    ObjectHandle HammerBoostEffect;
    ObjectHandle ButterflyEscapeEffect;
    ObjectHandle ScramblerViewEffect;
    ObjectHandle MicroScramblerViewEffect;
    ObjectHandle TimeMachineViewEffect;
    ObjectHandle StarwhalConversionViewEffect;
    ObjectHandle DetonatorViewEffect;
    ObjectHandle DetonatorViewEffect_Low;
    ObjectHandle ExplosionViewEffect;
    ObjectHandle ExplosionViewEffect_Low;
    ObjectHandle CellHighlightEffect;
    ObjectHandle SlingshotProjectileEffect;
    ObjectHandle ButterflyMagnetEffect;
    ObjectHandle ButterflyMagnetPieceEffect;

    // Objects of the board.
    ObjectHandle HintPrefab;
    ObjectHandle LastHurrahSequencePrefab;
    ObjectHandle AccordionCellPrefab;
    ObjectHandle MultiSelectPrefab;
    ObjectHandle BorderCanvasPrefab;
    ObjectHandle GemSelector;
    ObjectHandle ButterflyEscapeIndicatorEffect;
    ObjectHandle BoardScreen;
    /// The look of a conveyor that has none of its own.
    ShuffleVisualization* CurrentVisualization = nullptr;
    std::vector<ObjectHandle> CheatButtonSpawns;
    /// One for each shade of the chequer.
    std::vector<ObjectHandle> AlchemyStatePrefab;
    const Model::PieceDefinition* HyperCubePrefab = nullptr;
    const Model::PieceDefinition* HyperCubePrefab_Low = nullptr;
    const Model::PieceDefinition* DarkCubePrefab = nullptr;
    const Model::PieceDefinition* DarkCubePrefab_Low = nullptr;

    // Materials. The backgrounds come in pairs, one for each shade of the chequer.
    Engine::Material* SpriteBlackAndWhiteMaterial = nullptr;
    Engine::Material* SpriteFullColorMaterial = nullptr;
    Engine::Material* NormalCellOutline = nullptr;
    Engine::Material* ShuffleCellOutline = nullptr;
    Engine::Material* GroupCellOutline = nullptr;
    Engine::Material* WarningCellOutline = nullptr;
    std::vector<Engine::Material*> NormalCellBackgrounds;
    std::vector<Engine::Material*> ShuffleCellBackgrounds;
    std::vector<Engine::Material*> GroupCellBackgrounds;
    std::vector<Engine::Material*> AccordionBackgrounds;

    std::vector<DescriptorColorPair> DescriptorColors;
    std::vector<DescriptorGemPair> DescriptorBaseGems;
    std::vector<DescriptorButterflyPair> DescriptorButterflyGems;

protected:
    void OnCreate() override;

private:
    static void DescribeNumbers(Engine::Fields<BoardProperties>& fields);
    static void DescribeGemEffects(Engine::Fields<BoardProperties>& fields);
    static void DescribeOtherEffects(Engine::Fields<BoardProperties>& fields);
    static void DescribeArt(Engine::Fields<BoardProperties>& fields);

    void WarmArt();
};

} // namespace Tessarine::View

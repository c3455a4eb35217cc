#pragma once

#include "board/model/ModelFwd.h"

#include <string>

namespace Tessarine {

/// An effect or object template of the view. The model only stores it and hands it back.
class IEffectPrefab {
public:
    virtual ~IEffectPrefab() = default;
};

/// The effects that the model names in the work it records. What it answers outlives the level.
class IEffectFactory {
public:
    virtual ~IEffectFactory() = default;

    // Special gems going off. The model treats a gem without an effect as an ordinary deletion.
    virtual const IEffectPrefab* GetHyperCubeEffectPrefab() const = 0;
    virtual const IEffectPrefab* GetDarkCubeEffectPrefab() const = 0;
    virtual const IEffectPrefab* GetStarGemEffectPrefab() const = 0;
    virtual const IEffectPrefab* GetFlameGemEffectPrefab() const = 0;
    virtual const IEffectPrefab* GetRainGemEffectPrefab() const = 0;
    virtual const IEffectPrefab* GetPhoenixDetonationEffectPrefab() const = 0;
    virtual const IEffectPrefab* GetLastHurrahDetonationPrefab() const = 0;

    // Special gems being made.
    virtual const IEffectPrefab* GetHyperCubeCreationEffectPrefab() const = 0;
    virtual const IEffectPrefab* GetDarkCubeCreationEffectPrefab() const = 0;
    virtual const IEffectPrefab* GetStarGemCreationEffectPrefab() const = 0;
    virtual const IEffectPrefab* GetFlameGemCreationEffectPrefab() const = 0;
    virtual const IEffectPrefab* GetRainGemCreationEffectPrefab() const = 0;
    virtual const IEffectPrefab* GetPhoenixCreationEffectPrefab() const = 0;
    virtual const IEffectPrefab* GetMysteryGemCreationEffectPrefab() const = 0;

    // Boosts and board elements.
    virtual const IEffectPrefab* GetHammerBoostEffectPrefab() const = 0;
    virtual const IEffectPrefab* GetButterflyEscapeEffectPrefab() const = 0;
    virtual const IEffectPrefab* GetScramblerViewEffectPrefab() const = 0;
    virtual const IEffectPrefab* GetMicroScramblerViewEffectPrefab() const = 0;
    virtual const IEffectPrefab* GetTimeMachineViewEffectPrefab() const = 0;
    virtual const IEffectPrefab* GetSlingshotProjectileViewEffectPrefab() const = 0;
    virtual const IEffectPrefab* GetStarwhalConversionViewEffectPrefab() const = 0;
    virtual const IEffectPrefab* GetButterflyMagnetPiecePrefab() const = 0;
    virtual const IEffectPrefab* GetBoardScreenPrefab() const = 0;
    virtual const IEffectPrefab* GetDetonatorViewEffectPrefab() const = 0;
    virtual const IEffectPrefab* GetExplosionViewEffectPrefab() const = 0;
    virtual const IEffectPrefab* GetCellHighlightEffectPrefab() const = 0;

    // The animals of the super boosts, which come in bundles.
    virtual std::string GetBlazingSteedViewEffectPrefabConceptId() const = 0;
    virtual std::string GetStarwhalViewEffectPrefabConceptId() const = 0;
    virtual std::string GetRainDeerViewEffectPrefabConceptId() const = 0;
    virtual std::string GetWildBullViewEffectPrefabConceptId() const = 0;
    virtual std::string GetPhoenixViewEffectPrefabConceptId() const = 0;

    virtual const Model::ISpawnablePiece* GetHyperCubePrefab() const = 0;
    virtual const Model::ISpawnablePiece* GetDarkCubePrefab() const = 0;
};

} // namespace Tessarine

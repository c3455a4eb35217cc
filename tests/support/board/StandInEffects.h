/*
 * Answers every request for an effect with the address of one member, so that board code gets a
 * pointer it can pass on without any assets being loaded. The two cubes are different: they are
 * real spawnable pieces, null until the owner of this object assigns them, and TestBoard does so
 * before the game begins. As the effect lives inside the object, the object must stay in place for
 * as long as anything holds a pointer to it.
 */
#pragma once

#include "board/model/recording/IEffectFactory.h"

namespace Testing {

using namespace Tessarine;

/// One blank effect for everything.
class StandInEffects final : public IEffectFactory {
public:
    // Every effect getter below returns this address, so a test cannot tell two effects apart by
    // their pointers. TestBoard also uses it as the animal that its host delivers.
    IEffectPrefab Effect;
    // Set from outside and not owned. The getters pass on whatever is here, null included, so both
    // have to be assigned before a rule asks for a cube.
    const Model::ISpawnablePiece* HyperCube = nullptr;
    const Model::ISpawnablePiece* DarkCube = nullptr;

    const Model::ISpawnablePiece* GetHyperCubePrefab() const override { return HyperCube; }
    const Model::ISpawnablePiece* GetDarkCubePrefab() const override { return DarkCube; }

    const IEffectPrefab* GetHyperCubeEffectPrefab() const override { return &Effect; }
    const IEffectPrefab* GetDarkCubeEffectPrefab() const override { return &Effect; }
    const IEffectPrefab* GetStarGemEffectPrefab() const override { return &Effect; }
    const IEffectPrefab* GetFlameGemEffectPrefab() const override { return &Effect; }
    const IEffectPrefab* GetRainGemEffectPrefab() const override { return &Effect; }
    const IEffectPrefab* GetPhoenixDetonationEffectPrefab() const override { return &Effect; }
    const IEffectPrefab* GetLastHurrahDetonationPrefab() const override { return &Effect; }
    const IEffectPrefab* GetHyperCubeCreationEffectPrefab() const override { return &Effect; }
    const IEffectPrefab* GetDarkCubeCreationEffectPrefab() const override { return &Effect; }
    const IEffectPrefab* GetStarGemCreationEffectPrefab() const override { return &Effect; }
    const IEffectPrefab* GetFlameGemCreationEffectPrefab() const override { return &Effect; }
    const IEffectPrefab* GetRainGemCreationEffectPrefab() const override { return &Effect; }
    const IEffectPrefab* GetPhoenixCreationEffectPrefab() const override { return &Effect; }
    const IEffectPrefab* GetMysteryGemCreationEffectPrefab() const override { return &Effect; }
    const IEffectPrefab* GetHammerBoostEffectPrefab() const override { return &Effect; }
    const IEffectPrefab* GetButterflyEscapeEffectPrefab() const override { return &Effect; }
    const IEffectPrefab* GetScramblerViewEffectPrefab() const override { return &Effect; }
    const IEffectPrefab* GetMicroScramblerViewEffectPrefab() const override { return &Effect; }
    const IEffectPrefab* GetTimeMachineViewEffectPrefab() const override { return &Effect; }
    const IEffectPrefab* GetSlingshotProjectileViewEffectPrefab() const override { return &Effect; }
    const IEffectPrefab* GetStarwhalConversionViewEffectPrefab() const override { return &Effect; }
    const IEffectPrefab* GetButterflyMagnetPiecePrefab() const override { return &Effect; }
    const IEffectPrefab* GetBoardScreenPrefab() const override { return &Effect; }
    const IEffectPrefab* GetDetonatorViewEffectPrefab() const override { return &Effect; }
    const IEffectPrefab* GetExplosionViewEffectPrefab() const override { return &Effect; }
    const IEffectPrefab* GetCellHighlightEffectPrefab() const override { return &Effect; }
    // The super boosts ask for their animals by name and not by pointer. The five names differ,
    // but StandInHost ignores the name it is asked to load, so all of them lead to the same
    // effect.
    std::string GetBlazingSteedViewEffectPrefabConceptId() const override { return "blazingsteed_prefab"; }
    std::string GetStarwhalViewEffectPrefabConceptId() const override { return "starwhal_prefab"; }
    std::string GetRainDeerViewEffectPrefabConceptId() const override { return "raindeer_prefab"; }
    std::string GetWildBullViewEffectPrefabConceptId() const override { return "wildbull_prefab"; }
    std::string GetPhoenixViewEffectPrefabConceptId() const override { return "phoenix_prefab"; }
};

} // namespace Testing

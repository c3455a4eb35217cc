/*
 * Answers the model's requests for the board's effects with prefabs, concept ids and spawnable
 * pieces. A single flag, set when the factory is made, is its whole state; it lets `Pick` choose
 * between a full prefab and a low-detail twin. The getters are const, so a request does not change
 * what later ones get.
 */
#pragma once

#include "board/model/recording/IEffectFactory.h"
#include "board/view/ViewFwd.h"

namespace Tessarine::View {

/// Hands the model the effects of the board's properties, in the detail that was chosen for the level.
class ViewEffectFactory final : public IEffectFactory {
public:
    explicit ViewEffectFactory(bool isHighDetail) : isHighDetail(isHighDetail) {}

    const IEffectPrefab* GetHyperCubeEffectPrefab() const override;
    const IEffectPrefab* GetDarkCubeEffectPrefab() const override;
    const IEffectPrefab* GetStarGemEffectPrefab() const override;
    const IEffectPrefab* GetFlameGemEffectPrefab() const override;
    const IEffectPrefab* GetRainGemEffectPrefab() const override;
    const IEffectPrefab* GetPhoenixDetonationEffectPrefab() const override;
    const IEffectPrefab* GetLastHurrahDetonationPrefab() const override;
    const IEffectPrefab* GetHyperCubeCreationEffectPrefab() const override;
    const IEffectPrefab* GetDarkCubeCreationEffectPrefab() const override;
    const IEffectPrefab* GetStarGemCreationEffectPrefab() const override;
    const IEffectPrefab* GetFlameGemCreationEffectPrefab() const override;
    const IEffectPrefab* GetRainGemCreationEffectPrefab() const override;
    const IEffectPrefab* GetMysteryGemCreationEffectPrefab() const override;
    const IEffectPrefab* GetPhoenixCreationEffectPrefab() const override;
    const IEffectPrefab* GetHammerBoostEffectPrefab() const override;
    const IEffectPrefab* GetButterflyEscapeEffectPrefab() const override;
    const IEffectPrefab* GetScramblerViewEffectPrefab() const override;
    const IEffectPrefab* GetMicroScramblerViewEffectPrefab() const override;
    const IEffectPrefab* GetTimeMachineViewEffectPrefab() const override;
    const IEffectPrefab* GetStarwhalConversionViewEffectPrefab() const override;
    const IEffectPrefab* GetBoardScreenPrefab() const override;
    const IEffectPrefab* GetCellHighlightEffectPrefab() const override;
    const IEffectPrefab* GetSlingshotProjectileViewEffectPrefab() const override;
    const IEffectPrefab* GetButterflyMagnetPiecePrefab() const override;
    const IEffectPrefab* GetDetonatorViewEffectPrefab() const override;
    const IEffectPrefab* GetExplosionViewEffectPrefab() const override;

    // Unlike the getters above, these return a string by value, which the caller owns, and not a
    // pointer to a prefab.
    std::string GetBlazingSteedViewEffectPrefabConceptId() const override;
    std::string GetStarwhalViewEffectPrefabConceptId() const override;
    std::string GetWildBullViewEffectPrefabConceptId() const override;
    std::string GetPhoenixViewEffectPrefabConceptId() const override;
    std::string GetRainDeerViewEffectPrefabConceptId() const override;

    const Model::ISpawnablePiece* GetHyperCubePrefab() const override;
    const Model::ISpawnablePiece* GetDarkCubePrefab() const override;

private:
    // Both arguments must have the same static type, since `Twin` is deduced from each; a bare
    // `nullptr` for `low` beside a typed pointer does not compile.
    template <class Twin>
    Twin Pick(Twin full, Twin low) const
    {
        // Low detail alone is not enough: a missing twin falls back to the full one. With the flag
        // false, (full, low) gives low and (full, null) gives full; with it true, both give full.
        return low && !isHighDetail ? low : full;
    }

    bool isHighDetail;
};

} // namespace Tessarine::View

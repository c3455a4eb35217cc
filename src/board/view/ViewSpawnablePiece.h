#pragma once

#include "board/model/spawning/ISpawnablePiece.h"

namespace Tessarine::View {

/// A kind of piece with its own copies of the descriptors, which can be changed without changing the kind.
class ViewSpawnablePiece final : public Model::ISpawnablePiece {
public:
    explicit ViewSpawnablePiece(const Model::ISpawnablePiece& kind);

    const Model::DescriptorArray& MatchDescriptors() const override { return TheMatchDescriptors; }
    const Model::DescriptorArray& BehaviorDescriptors() const override { return TheDescriptors; }
    const Model::ISpawnableFixture* ReplacementFixture() const override { return Piece->ReplacementFixture(); }
    std::unique_ptr<Model::IModelSequencer> CreateSequencer() const override;
    const Model::IDamagePattern* DetonationDamagePattern() const override { return Piece->DetonationDamagePattern(); }
    const IEffectPrefab* DetonationEffectPrefab() const override { return Piece->DetonationEffectPrefab(); }
    const Model::PieceDefinition& Prefab() const override { return Piece->Prefab(); }

    void MakeFlameGem();
    void MakeStarGem();
    /// A cube has no colour to match by.
    void MakeHyperCube();
    void MakeDarkCube();

private:
    void MakeSpecial(const Descriptor* kind);

    const Model::ISpawnablePiece* Piece;
    Model::DescriptorArray TheDescriptors;
    Model::DescriptorArray TheMatchDescriptors;
};

} // namespace Tessarine::View

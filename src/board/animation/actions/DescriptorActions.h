#pragma once

#include "board/animation/actions/GenericAction.h"
#include "board/animation/effects/EffectSpawning.h"
#include "content/descriptors/DescriptorList.h"

// The actions that change what a piece or a fixture is.
namespace Tessarine::View {

/// Gives a piece the art of its new kind, under a creation effect if it is given one.
class UpdatePieceDescriptorsAction final : public GenericAction<> {
public:
    /// With `releaseCellEarly` other actions may use the piece's cell while the effect plays.
    UpdatePieceDescriptorsAction(ViewBoard& board, IBoardEvent* fence, Model::ModelPiece* piece,
                                 DescriptorList newMatchDescriptors, DescriptorSet newDescriptors,
                                 const IEffectPrefab* effectPrefab, bool releaseCellEarly);

private:
    void OnStart() override;
    void OnUpdate(float deltaTime) override;

    Model::ModelPiece* piece;
    /// Where the piece was when the action was recorded; may be null.
    Model::ModelCell* location;
    DescriptorList newMatchDescriptors;
    DescriptorSet newDescriptors;
    const IEffectPrefab* effectPrefab;
    bool releaseCellEarly;
    EffectHandle effect;
};

/// Tells a fixture its new descriptors, under an effect if it is given one.
class UpdateFixtureDescriptorsAction final : public GenericAction<> {
public:
    UpdateFixtureDescriptorsAction(ViewBoard& board, IBoardEvent* fence, Model::ModelFixture* fixture,
                                   DescriptorSet newDescriptors, const IEffectPrefab* effectPrefab);

private:
    void OnStart() override;
    void OnUpdate(float deltaTime) override;

    Model::ModelFixture* fixture;
    DescriptorSet newDescriptors;
    const IEffectPrefab* effectPrefab;
    EffectHandle effect;
};

} // namespace Tessarine::View

#pragma once

#include <optional>

#include "board/view/ViewFwd.h"
#include "board/view/ViewSpawnablePiece.h"
#include "store/promotions/PromotionBehavior.h"

namespace Engine {
class Sprite;
}

namespace Tessarine {

/// Puts an event's gem in the place of the plain gems of one colour, and flies each that is destroyed to a counter.
class ReplaceGemBehavior final : public PromotionBehavior, public IPromotionBehaviorInLevel {
public:
    static void Describe(Engine::Fields<ReplaceGemBehavior>& fields);

    void Activate(const std::string& eventName) override;
    void Deactivate() override;

private:
    const Model::ISpawnablePiece* OnBeginCreatePiece(const Model::ISpawnablePiece* spawnable);
    const Descriptor* GetOverrideDescriptor(const Model::ModelPiece& piece) const;
    const Model::ISpawnablePiece* OnGetPromotionGem(const Descriptor* descriptor) const;
    bool IsReplaceable(const DescriptorSet& descriptors) const;

    void OnGameplayConnect(View::ViewBoard& connected);
    void Disconnect();
    void OnPieceDestroyed(Model::ModelCell* cell, const DescriptorSet& descriptors, Model::ModelPiece* piece,
                          IBoardEvent* why);
    void FindBlingTarget();

    const Descriptor* targetDescriptor = nullptr;
    const Descriptor* newDescriptor = nullptr;
    const Model::PieceDefinition* newPiece = nullptr;
    /// The gems fly to the first child of the object with this tag.
    std::string blingTargetTag;
    Engine::Sprite* blingPiece = nullptr;
    View::ObjectHandle blingEffect;

    /// The views of a board point at it, also after a deactivation.
    std::optional<View::ViewSpawnablePiece> replacement;
    Engine::Handle<View::ViewBoard> board;
    View::ObjectHandle blingTarget;
};

} // namespace Tessarine

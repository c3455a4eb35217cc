#pragma once

#include "board/view/ViewFwd.h"
#include "store/promotions/PromotionBehavior.h"

namespace Tessarine::Events {
struct LevelHUDActivated;
}

namespace Tessarine {

class CounterDisplay;

/// Adds a counter to the level's HUD, which counts destroyed pieces in step with the board's animations.
class DisplayLevelHudStats final : public PromotionBehavior, public IPromotionBehaviorInLevel {
public:
    static void Describe(Engine::Fields<DisplayLevelHudStats>& fields);

    void Activate(const std::string& eventName) override;
    void Deactivate() override;

private:
    void OnLevelHUDActivated(const Events::LevelHUDActivated&);
    void OnGameplayConnect(View::ViewBoard& connected);
    void Disconnect();
    void OnPieceDestroyed(Model::ModelCell* cell, const DescriptorSet& descriptors, Model::ModelPiece* piece,
                          IBoardEvent* why);

    /// Carries a CounterDisplay.
    View::ObjectHandle levelHudCounterPrefab;
    std::string parentObjectTag;
    const Descriptor* countDescriptor = nullptr;

    Engine::Handle<View::ViewBoard> board;
    View::ObjectHandle levelHudCounterObject;
    Engine::Handle<CounterDisplay> levelHudCounter;
};

} // namespace Tessarine

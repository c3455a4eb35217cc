#pragma once

#include "board/view/ViewPiece.h"

namespace Engine {
class TextRenderer;
} // namespace Engine

namespace Tessarine::View {

/// A time bomb. It counts the moves down, and trembles when few are left.
class BombPiece : public ViewPiece {
public:
    static void Describe(Engine::Fields<BombPiece>& fields);

    std::unique_ptr<Model::IModelSequencer> CreateSequencer() const override;
    void SetSequencer(Model::IModelSequencer* newSequencer) override;
    void OnDestroyedByGame() override;

    void SetDetonationCount(int count);
    void HideLabel();

    int DetonationCount = 15;
    int WarningCount = 3;

private:
    void OnFirstRun() override;

    void ShowCount();

    ObjectHandle countdownParticles;
    ObjectHandle contentPrefab;
    float shakeIntensity = 0;

    Engine::Handle<Engine::TextRenderer> countdownLabel;
    /// The model piece's, so it lasts as long as the level.
    Model::IModelSequencer* sequencer = nullptr;
};

} // namespace Tessarine::View

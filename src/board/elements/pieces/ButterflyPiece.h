#pragma once

#include "board/view/ViewPiece.h"

namespace Tessarine::UI {
class UITween;
} // namespace Tessarine::UI

namespace Tessarine::View {

/// A butterfly. It beats its wings faster as it moves, and trembles as it nears the top of the board.
class ButterflyPiece : public ViewPiece {
public:
    static void Describe(Engine::Fields<ButterflyPiece>& fields);

    void BeginMovement() override { FlapFaster(); }
    void EndMovement() override { FlapSlower(); }
    void SetParent(CellHandle cell) override;

    void FlapFaster();
    void FlapSlower();

private:
    void OnFirstRun() override;

    bool IsFlapping() const;
    void SetWingPeriod(float seconds);
    void ShowDanger();
    Engine::Routine SlowDown();

    Engine::Handle<UI::UITween> leftWingPivot;
    Engine::Handle<UI::UITween> rightWingPivot;
    float wingFlapPeriodSlow = 0.4f;
    float wingFlapPeriodFast = 0.1f;
    float shakeIntensity = 0.5f;

    int distanceFromSpawn = 0;
    Engine::RoutineHandle slowingDown;
};

} // namespace Tessarine::View

#pragma once

#include "board/view/BoardViewEvents.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Tessarine::View {

/// Suggests a move after a while: nudges two pieces toward each other and highlights the match that they would make.
class HintEffect : public Engine::Component {
public:
    static void Describe(Engine::Fields<HintEffect>& fields);

    /// Ends the present hint and begins to wait for this one.
    void Reset(CellHandle cellA, CellHandle cellB, ViewPieces newPotentialMatch);
    void Hide();

protected:
    void OnCreate() override;
    void OnUpdate() override { MoveTo(displacement); }

private:
    Engine::Routine BeginAfterDelay(CellHandle cellA, CellHandle cellB);
    void BeginHint(PieceHandle first, PieceHandle second);
    void PointAt(const ViewPiece& from, const ViewPiece& to);
    void MoveTo(float newDisplacement);
    void ReleasePieces();
    void ShowHint(bool isShown);
    void PieceBeganMoving(const Events::BeginPieceMovement& event);

    /// The two that are being nudged.
    PieceHandle pieceA;
    PieceHandle pieceB;
    ViewPieces potentialMatch;
    Engine::Vec3 fromAToB{};
    /// Driven by the template's animation.
    float displacement = 0.25f;
    float lastDisplacement = 0;
};

} // namespace Tessarine::View

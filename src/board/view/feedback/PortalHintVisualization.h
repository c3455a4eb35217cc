#pragma once

#include "board/view/ViewFwd.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Tessarine::View {

/// The arc from a portal's entrance to its exit, and when its hint sets off.
struct PortalHintParams {
    PortalHintParams() = default;
    /// `flip` bends it to the other side.
    PortalHintParams(Engine::Vec3 start, Engine::Vec3 destination, bool flip, float delay);

    Engine::Vec3 CalculateBezierPoint(float t) const;

    Engine::Vec3 HintStart{};
    Engine::Vec3 HintDestination{};
    Engine::Vec3 Anchor1{};
    Engine::Vec3 Anchor2{};
    float Delay = 0;
};

/// Flies its object along that arc, again and again until the board gets busy.
class PortalHintVisualization : public Engine::Component {
public:
    /// Makes one for each entrance of an exit. They set off `delay` seconds apart and bend to alternate sides.
    static void ShowLinks(const ViewCell& exit, bool flipSpline, float delay);

    void Setup(float seconds, const PortalHintParams& arc);
    void TerminateHint();
    /// For a board that falls silent because the game is lost.
    void TerminateHintLoss(const LossDescription& /*reason*/) { TerminateHint(); }

    /// The pause between two rounds ends with this frame.
    bool IsReadyToRestart() const;
    bool IsInterpolating() const { return timeElapsed >= 0 && timeElapsed < totalTime; }
    bool IsInterpolationComplete() const { return timeElapsed > totalTime; }

protected:
    void OnUpdate() override;

private:
    PortalHintParams hint;
    float totalTime = 0;
    /// Negative during the pause between two rounds.
    float timeElapsed = 0;
};

} // namespace Tessarine::View

#pragma once

#include "board/model/scheduling/ViewAction.h"

#include <vector>

namespace Tessarine {

/// Shows nothing: starts when its fence has finished and ends in the first update in which all its gates have.
class FenceAction final : public ViewAction<IFenceAction> {
public:
    FenceAction(ActionScheduler& scheduler, const IBoardEvent* fence) : ViewAction(scheduler, fence) {}

    /// Ignores null, which never waits, and the fence itself.
    void AddGate(const IBoardEvent* gate) override
    {
        if (gate && gate != this) {
            gates.push_back(gate);
        }
    }

    bool ViewIsReady() const override { return true; }

private:
    void ActivateView() override {}
    void OnStart() override {}
    void OnFinish() override {}

    void OnUpdate(float) override
    {
        if (std::ranges::all_of(gates, &IBoardEvent::IsFinished)) {
            FinishAction();
        }
    }

    std::pmr::vector<const IBoardEvent*> gates{Memory()};
};

} // namespace Tessarine

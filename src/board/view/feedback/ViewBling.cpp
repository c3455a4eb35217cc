/*
 * Holds feedback back until its fence lets it run. `OnUpdate` moves the waiting actions into a
 * second list and works through that, while `RunOrKeep` drops, runs or requeues each; `Instance`
 * returns the component that was created last.
 */
#include "board/view/feedback/ViewBling.h"

#include "engine/core/Log.h"

namespace Tessarine::View {

namespace {

Engine::Handle<ViewBling>& CurrentQueue()
{
    static Engine::Handle<ViewBling> queue;
    return queue;
}

} // namespace

void ViewBling::Describe(Engine::Fields<ViewBling>& fields)
{
    fields.Add("floatingDamagePrefab", &ViewBling::floatingDamagePrefab);
    fields.Add("flyingDamagePrefab", &ViewBling::flyingDamagePrefab);
    fields.Add("haloGemCollectPrefab", &ViewBling::haloGemCollectPrefab);
}

Engine::Handle<ViewBling> ViewBling::Instance()
{
    return CurrentQueue();
}

void ViewBling::OnCreate()
{
    CurrentQueue() = this;
}

void ViewBling::AddPendingAction(std::unique_ptr<ViewBlingAction> action)
{
    pendingBlingQueue.push_back(std::move(action));
}

void ViewBling::Clear()
{
    pendingBlingQueue.clear();
}

void ViewBling::OnUpdate()
{
    // Actions may add others while they run; pushing those into the list being walked could
    // invalidate the loop.
    currentBlingQueue.swap(pendingBlingQueue);
    for (std::unique_ptr<ViewBlingAction>& action : currentBlingQueue) {
        // One failure must not lose the rest of the pass, which may hold the end of the game.
        Engine::Log::Guard("Board feedback", [&] { RunOrKeep(std::move(action)); });
    }
    currentBlingQueue.clear();
}

void ViewBling::RunOrKeep(std::unique_ptr<ViewBlingAction> action)
{
    // Tested before readiness, so a cancelled action goes even if its fence never finishes.
    if (action->IsCancelled()) {
        return;
    }
    if (action->IsReady()) {
        action->Execute();
    } else {
        pendingBlingQueue.push_back(std::move(action));
    }
}

} // namespace Tessarine::View

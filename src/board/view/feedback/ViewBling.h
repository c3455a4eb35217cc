#pragma once

#include "board/view/ViewFwd.h"
#include "board/view/feedback/ViewBlingAction.h"
#include "engine/scene/Component.h"

#include <memory>

namespace Tessarine::View {

/// The board's feedback queue: numbers, sounds, hints and the game state as the player gets to see it.
///
/// Once a frame it runs the actions that are ready, in the order of their making. One that waits holds up no other.
class ViewBling : public Engine::Component {
public:
    static void Describe(Engine::Fields<ViewBling>& fields);
    /// False outside the board scene.
    static Engine::Handle<ViewBling> Instance();

    /// An action that is added during a pass is first tested in the next.
    void AddPendingAction(std::unique_ptr<ViewBlingAction> action);
    /// Drops everything that waits, before the fences go with their board.
    void Clear();

    /// They carry a `FloatingDamage` and a `FlyingDamage`.
    ObjectHandle floatingDamagePrefab;
    ObjectHandle flyingDamagePrefab;
    /// An `Image` for the HUD's canvas.
    ObjectHandle haloGemCollectPrefab;

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void RunOrKeep(std::unique_ptr<ViewBlingAction> action);

    std::vector<std::unique_ptr<ViewBlingAction>> pendingBlingQueue;
    std::vector<std::unique_ptr<ViewBlingAction>> currentBlingQueue;
};

} // namespace Tessarine::View

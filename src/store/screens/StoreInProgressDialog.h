#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine {

/// Covers the store while a purchase runs. A busy store drops a request without an answer, so after a while the player
/// may stop waiting; a purchase that does go through is granted all the same.
class StoreInProgressDialog : public Engine::Component {
public:
    static void Describe(Engine::Fields<StoreInProgressDialog>& fields);

    /// From here on the player's patience counts, from 0.
    void StartWaiting();
    /// An answer is being read above this dialog, which may be needed for another try.
    void StopWaiting();

    void OnCloseClick();

    Engine::Event<> OnAbandoned;

private:
    void OnFirstRun() override { StartWaiting(); }
    Engine::Routine OfferWayOut();

    /// Inactive until the patience has run out.
    Engine::Handle<Engine::SceneObject> closeButton;
    float patienceSeconds = 10;
};

} // namespace Tessarine

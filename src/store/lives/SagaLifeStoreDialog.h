#pragma once

#include "engine/scene/SceneObject.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {

class UIButtonDelegate;

/// Gives lives away: a refill when there are none, or one more. No flow of the game opens it.
class SagaLifeStoreDialog : public Engine::Component {
public:
    static void Describe(Engine::Fields<SagaLifeStoreDialog>& fields);

private:
    void OnFirstRun() override;
    void Refill();
    void GiveOneLife();
    void Dismiss() { LeaveInMotion(Owner()); }

    Engine::Handle<UIButtonDelegate> BuyButton;
    Engine::Handle<UIButtonDelegate> CancelButton;
    Engine::Handle<UIButtonDelegate> FacebookButton;
};

} // namespace Tessarine

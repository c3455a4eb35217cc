#pragma once

#include "engine/core/Event.h"
#include "ui/dialogs/Dialog.h"

namespace Engine {
class Animator;
class Label;
} // namespace Engine

namespace Tessarine {

/// Presents a newly unlocked boost as a gift that the player opens.
class SingleBoostUnlockDialog : public Dialog {
public:
    static void Describe(Engine::Fields<SingleBoostUnlockDialog>& fields);

    void HandleOpenButtonClick();
    void HandleCloseButtonClick();
    void OnCloseClick() override { HandleCloseButtonClick(); }

    /// Raised once, also when the dialog is swept away with all others.
    Engine::Event<SingleBoostUnlockDialog&> closed;

private:
    void OnFirstRun() override;
    void OnDestroy() override { AnnounceClosed(); }

    void AnnounceClosed();

    Engine::Handle<Engine::Label> dialogTitle;
    Engine::Handle<Engine::Animator> giftAnimator;
    bool open = false;
};

} // namespace Tessarine

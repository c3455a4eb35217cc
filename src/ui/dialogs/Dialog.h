#pragma once

#include "engine/scene/SceneObject.h"

namespace Tessarine {

/// The base of dialogs that leave with an animation.
class Dialog : public Engine::Component {
public:
    static void Describe(Engine::Fields<Dialog>& fields);

    /// For the close button and the back key.
    virtual void OnCloseClick() { Close(); }

    /// Plays the state "Outro", which ends in OnOutroComplete; without a running animator, goes there at once.
    /// Asking again while the dialog is leaving does not restart the animation.
    virtual void Close();

    virtual void OnOutroComplete() { Destroy(Owner()); }

    bool IsClosing() const { return isClosing; }

private:
    bool isClosing = false;
};

/// Marks what is shown as a dialog but belongs to another, as a leaderboard does. It counts as open and covers nothing.
class DialogPart : public Engine::Component {};

/// Fades the CanvasGroup of a dialog's panel away while another dialog lies on top, so that two frames never show. The
/// dialog's particles go with it, since they can lie above all dialogs.
class FadeWhileCovered : public Engine::Component {
private:
    void OnUpdate() override;
    bool IsCovered() const;
};

/// Opens a template as a dialog, unless a dialog that was opened this way from it is still there.
class OpenDialog : public Engine::Component {
public:
    static void Describe(Engine::Fields<OpenDialog>& fields);

    void ShowDialog();

private:
    Engine::Handle<Engine::SceneObject> dialogPrefab;
};

} // namespace Tessarine

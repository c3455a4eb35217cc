/*
 * Closes dialogs through their outro animation and opens them from a prefab without doubling them.
 * Close marks the dialog as closing, then either plays the outro or goes straight to
 * OnOutroComplete. OpenDialog works from the other end: it asks the DialogManager for a dialog and
 * remembers the result by prefab name.
 */
#include "app/ui/dialogs/Dialog.h"

#include "app/ui/dialogs/DialogManager.h"
#include "engine/animation/Animator.h"

namespace Tessarine {

void Dialog::Describe(Engine::Fields<Dialog>& fields)
{
    fields.Method("OnCloseClick", &Dialog::OnCloseClick);
    fields.Method("Close", &Dialog::Close);
    fields.Method("OnOutroComplete", &Dialog::OnOutroComplete);
}

void Dialog::Close()
{
    // The flag is set before anything else, and its old value tells a first call from a repeated
    // one. A repeated call leaves a running outro alone instead of starting it over.
    const bool wasClosing = std::exchange(isClosing, true);
    const Engine::Handle<Engine::Animator> animator = Owner().Find<Engine::Animator>();
    // With no animator that can run, no outro would ever play, so the completion step is called
    // directly.
    if (!animator || !animator->IsActiveAndEnabled()) {
        OnOutroComplete();
    } else if (!wasClosing || !animator->IsInState("Outro")) {
        animator->Play("Outro");
    }
}

void OpenDialog::Describe(Engine::Fields<OpenDialog>& fields)
{
    fields.Add("dialogPrefab", &OpenDialog::dialogPrefab);
    fields.Method("ShowDialog", &OpenDialog::ShowDialog);
}

void OpenDialog::ShowDialog()
{
    // Shared by all OpenDialog components, so two buttons with prefabs of the same name open one
    // dialog between them. A handle whose dialog is gone tests false, and the next click shows a
    // new one.
    static std::map<std::string, Engine::Handle<Engine::SceneObject>> dialogs;
    Engine::Handle<Engine::SceneObject>& dialog = dialogs[dialogPrefab->Name()];
    if (!dialog) {
        dialog = DialogManager::Instance()->ShowDialog(dialogPrefab);
    }
}

} // namespace Tessarine

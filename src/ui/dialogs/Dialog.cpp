/*
 * Lets dialogs leave with an animation, fades a panel while another dialog covers it, and opens
 * dialogs from templates. The parts meet in the closing flag: Close sets it, and FadeWhileCovered
 * reads it on the top dialog, so the panel beneath starts to return while the upper one is still
 * leaving.
 */
#include "ui/dialogs/Dialog.h"

#include "engine/animation/Animator.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {

void Dialog::Describe(Engine::Fields<Dialog>& fields)
{
    fields.Method("OnCloseClick", &Dialog::OnCloseClick);
    fields.Method("Close", &Dialog::Close);
    fields.Method("OnOutroComplete", &Dialog::OnOutroComplete);
}

void Dialog::Close()
{
    const bool wasClosing = std::exchange(isClosing, true);
    const Engine::Handle<Engine::Animator> animator = Owner().Find<Engine::Animator>();
    if (!animator || !animator->IsActiveAndEnabled()) {
        OnOutroComplete();
    } else if (!wasClosing || !animator->IsInState("Outro")) {
        // Played at the first request, and at a later one only if the animator is not in that
        // state.
        animator->Play("Outro");
    }
}

void FadeWhileCovered::OnUpdate()
{
    constexpr float FADE_SECONDS = 0.12f;
    const auto group = Owner().Find<Engine::CanvasGroup>();
    const float target = IsCovered() ? 0 : 1;
    if (group->Alpha() == target) {
        return;
    }
    // The step is a share of the full range: a frame of 0.03 seconds moves alpha by 0.25, so a
    // whole fade takes four such frames.
    group->SetAlpha(Engine::MoveTowards(group->Alpha(), target, Engine::Time::UnscaledDelta() / FADE_SECONDS));
    // Also those that are yet to burst.
    for (const auto& particles :
         Owner().Parent()->FindAllInChildren<Engine::ParticleSystem>(Engine::Inactive::Include)) {
        particles->SetColor(particles->GetColor().WithAlpha(group->Alpha()));
    }
}

bool FadeWhileCovered::IsCovered() const
{
    const auto manager = DialogManager::Instance();
    if (!manager) {
        return false;
    }
    const auto own = Owner().Parent();
    const auto top = manager->TopDialog();
    if (!top || top == own) {
        return false;
    }
    const auto anchor = top->Parent();
    // The top dialog covers this one if both share an anchor, if it hangs within this one, or if
    // it is an error.
    if (anchor != own->Parent() && anchor != own && anchor != manager->ErrorAnchor()) {
        return false;
    }
    const auto closable = top->Find<Dialog>();
    return top->IsActiveSelf() && !(closable && closable->IsClosing());
}

void OpenDialog::Describe(Engine::Fields<OpenDialog>& fields)
{
    fields.Add("dialogPrefab", &OpenDialog::dialogPrefab);
    fields.Method("ShowDialog", &OpenDialog::ShowDialog);
}

void OpenDialog::ShowDialog()
{
    static std::map<std::string, Engine::Handle<Engine::SceneObject>> dialogs;
    // The map is shared by all OpenDialog components and keyed by the template's name. Once the
    // dialog is destroyed its handle tests as empty, and the next call opens a new one.
    Engine::Handle<Engine::SceneObject>& dialog = dialogs[dialogPrefab->Name()];
    if (!dialog) {
        dialog = DialogManager::Instance()->ShowDialog(dialogPrefab);
    }
}

} // namespace Tessarine

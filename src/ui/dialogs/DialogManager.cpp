/*
 * Creates dialogs under their anchors and keeps the list of those that are open, the last being
 * the top. ShowDialog builds the object, gives it a notifier and enters it in the list; when the
 * object is destroyed, the notifier calls DialogClosed, which takes it out again. The first entry
 * and the last removal are announced as events. Non-modal dialogs are only created, and never
 * enter the list by that path.
 */
#include "ui/dialogs/DialogManager.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "app/localization/LocalText.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "ui/dialogs/Dialog.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {
namespace {

using ObjectHandle = DialogManager::ObjectHandle;

constinit Engine::Handle<DialogManager> instance;

} // namespace

void DialogManager::Describe(Engine::Fields<DialogManager>& fields)
{
    fields.Add("modalAnchor", &DialogManager::modalAnchor);
    fields.Add("nonModalAnchor", &DialogManager::nonModalAnchor);
    fields.Add("errorAnchor", &DialogManager::errorAnchor);
    fields.Add("GenericDialogPrefab", &DialogManager::GenericDialogPrefab);
    fields.Add("GenericErrorDialogPrefab", &DialogManager::GenericErrorDialogPrefab);
    fields.Add("GenericYesNoDialogPrefab", &DialogManager::GenericYesNoDialogPrefab);
}

Engine::Handle<DialogManager> DialogManager::Instance()
{
    return instance;
}

void DialogManager::OnCreate()
{
    // The first manager keeps the place. Once it is destroyed the handle tests as empty, and the
    // next one created can take over.
    if (!instance) {
        instance = this;
    }
}

ObjectHandle DialogManager::ShowDialog(ObjectHandle prefab, ObjectHandle anchor)
{
    const ObjectHandle dialog = ShowNonModalDialog(prefab, anchor ? anchor : modalAnchor);
    // Must be on the dialog for its end to be noticed. ShowExistingDialog does not add one.
    dialog->Add<DialogDestructionNotifier>();
    ShowExistingDialog(dialog);
    return dialog;
}

ObjectHandle DialogManager::ShowNonModalDialog(ObjectHandle prefab, ObjectHandle anchor)
{
    const ObjectHandle parent = anchor ? anchor : nonModalAnchor;
    const ObjectHandle dialog = Instantiate(prefab, parent);
    dialog->SetLayerRecursively(parent->Layer());
    return dialog;
}

void DialogManager::ShowExistingDialog(ObjectHandle dialog)
{
    if (activeDialogs.empty()) {
        // Sent before the dialog is in the list, so a listener that asks for the top dialog does
        // not find it yet.
        App::EventManager().SendEvent<Events::FirstDialogOpened>();
    }
    // Showing an open dialog again changes nothing, not even its place in the order.
    if (std::ranges::count(activeDialogs, dialog) > 0) {
        return;
    }
    const auto stays = [](const ObjectHandle& open) { return open && IsAboveOthers(*open); };
    // Errors stay last: with A and an error E open, C gives A, C, E. A new error goes behind E.
    activeDialogs.insert(stays(dialog) ? activeDialogs.end() : std::ranges::find_if(activeDialogs, stays), dialog);
    // Not so if an error lies above, or if the dialog is only a part of another. The player's
    // presses are then still meant for what was on top before.
    if (TopDialog() == dialog) {
        Engine::Input::Instance().IgnoreHastyPresses();
    }
}

void DialogManager::DialogClosed(ObjectHandle dialog)
{
    // Empty handles go too, or a dialog that vanished unnoticed would keep the list from ever
    // becoming empty.
    std::erase_if(activeDialogs, [&](const ObjectHandle& open) { return open == dialog || !open; });
    if (activeDialogs.empty()) {
        App::EventManager().SendEvent<Events::LastDialogClosed>();
    }
}

bool DialogManager::IsAboveOthers(const Engine::SceneObject& dialog)
{
    // Only a direct child of the error anchor counts. Without the test for a parent, an object
    // that has none would match an anchor that is not set.
    return instance && dialog.Parent() && dialog.Parent() == instance->errorAnchor;
}

ObjectHandle DialogManager::TopDialog() const
{
    // Parts are passed over: with A open and a leaderboard part above it, the top is A. If nothing
    // else is open, the result is an empty handle.
    const auto standsAlone = [](const ObjectHandle& dialog) { return dialog && !dialog->Find<DialogPart>(); };
    const auto top = std::find_if(activeDialogs.rbegin(), activeDialogs.rend(), standsAlone);
    return top == activeDialogs.rend() ? ObjectHandle() : *top;
}

void DialogManager::CloseAllDialogs()
{
    for (const ObjectHandle& dialog : activeDialogs) {
        LeaveInMotion(dialog);
    }
}

void DialogManager::CloseDialogsWith(Engine::TypeTest hasComponent)
{
    for (const ObjectHandle& dialog : activeDialogs) {
        if (dialog && dialog->FindComponent(hasComponent)) {
            LeaveInMotion(dialog);
        }
    }
}

void DialogManager::ToggleActiveDialogVisibility(bool isVisible)
{
    // Goes through a copy, since switching an object on or off can run code that opens or closes
    // dialogs and so changes the list.
    for (const ObjectHandle& dialog : std::vector(activeDialogs)) {
        if (dialog) {
            dialog->SetActive(isVisible);
        }
    }
}

ObjectHandle DialogManager::ShowGenericDialog(GenericDialog::Content content)
{
    return GenericDialog::Create(GenericDialogPrefab, std::move(content));
}

ObjectHandle DialogManager::ShowGenericErrorDialog(GenericDialog::Content content)
{
    return GenericDialog::Create(GenericErrorDialogPrefab, std::move(content));
}

ObjectHandle DialogManager::ShowGenericYesNoDialog(GenericYesNoDialog::Content content, ObjectHandle anchor)
{
    return GenericYesNoDialog::Create(GenericYesNoDialogPrefab, std::move(content), anchor);
}

ObjectHandle DialogManager::ShowLocalizedErrorDialog(std::string_view titleId, std::string_view textId,
                                                     std::string_view buttonId)
{
    // The arguments are text ids, looked up once here, so the dialog receives finished text.
    return ShowGenericErrorDialog(
        {.title = Localized(titleId), .description = Localized(textId), .exitButtonText = Localized(buttonId)});
}

// Whichever way a dialog goes, its destruction passes through here, so dialogs need not report
// their own closing.
void DialogDestructionNotifier::OnDestroy()
{
    // Those who wait for the last dialog to close would go on to open the next.
    if (instance && Engine::World::Instance().IsPlaying()) {
        instance->DialogClosed(Owner());
    }
}

} // namespace Tessarine

/*
 * Opens message dialogs from prefabs, fills them in and carries their answers back to the caller.
 * Both Create methods first open the prefab through DialogManager, then write the content into the
 * component found on the new object. The one-button dialog starts leaving when clicked and then
 * runs its callback. The question dialog passes each answer to its handler as a DialogResult and
 * leaves by itself only through the close button.
 */
#include "ui/dialogs/GenericDialog.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "engine/ui/Label.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {
namespace {

using ObjectHandle = Engine::Handle<Engine::SceneObject>;

void WriteUnlessEmpty(Engine::Label& label, const std::string& text)
{
    if (!text.empty()) {
        App::Localizer().UpdateTextWithString(label, text);
    }
}

void RenameUnlessEmpty(Engine::SceneObject& object, const std::string& name)
{
    if (!name.empty()) {
        object.SetName(name);
    }
}

// The text is written to hidden controls too. The label is used unchecked, so each control needs
// one among its children.
void ShowWithText(Engine::SceneObject& control, bool isShown, const std::string& text)
{
    control.SetActive(isShown);
    control.FindInChildren<Engine::Label>()->SetText(text);
}

} // namespace

void GenericDialog::Describe(Engine::Fields<GenericDialog>& fields)
{
    fields.Add("TitleLabel", &GenericDialog::TitleLabel);
    fields.Add("DescriptionLabel", &GenericDialog::DescriptionLabel);
    fields.Add("ExitButtonLabel", &GenericDialog::ExitButtonLabel);
    fields.Add("IsDebugErrorDialog", &GenericDialog::IsDebugErrorDialog);
    fields.Method("HandleOkOnClickCallback", &GenericDialog::HandleOkOnClickCallback);
}

ObjectHandle GenericDialog::Create(ObjectHandle prefab, Content content)
{
    // The flag is read from the prefab because the anchor must be known before the dialog is
    // opened. With an empty anchor, ShowDialog uses its default one.
    const Engine::Handle<GenericDialog> original = prefab->Find<GenericDialog>();
    const bool isOnTop = original && original->IsDebugErrorDialog;
    DialogManager& dialogs = *DialogManager::Instance();
    const ObjectHandle object = dialogs.ShowDialog(prefab, isOnTop ? dialogs.ErrorAnchor() : ObjectHandle());
    // A prefab without this component is still opened and returned, but the content is dropped,
    // callback included.
    if (const Engine::Handle<GenericDialog> dialog = object->Find<GenericDialog>()) {
        WriteUnlessEmpty(*dialog->TitleLabel, content.title);
        WriteUnlessEmpty(*dialog->DescriptionLabel, content.description);
        WriteUnlessEmpty(*dialog->ExitButtonLabel, content.exitButtonText);
        RenameUnlessEmpty(*object, content.objectName);
        dialog->callback = std::move(content.callback);
    }
    return object;
}

void GenericDialog::HandleOkOnClickCallback()
{
    LeaveInMotion(Owner());
    // The member is emptied before the call, so a second click while the dialog leaves runs
    // nothing. The local also keeps the function alive if it replaces the member through
    // AddCallback.
    if (const std::function<void()> confirm = std::exchange(callback, nullptr)) {
        confirm();
    }
}

void GenericYesNoDialog::Describe(Engine::Fields<GenericYesNoDialog>& fields)
{
    fields.Add("TitleLabel", &GenericYesNoDialog::TitleLabel);
    fields.Add("DescriptionLabel", &GenericYesNoDialog::DescriptionLabel);
    fields.Add("CloseButton", &GenericYesNoDialog::CloseButton);
    fields.Add("YesButton", &GenericYesNoDialog::YesButton);
    fields.Add("NoButton", &GenericYesNoDialog::NoButton);
    fields.Add("YesButtonCentered", &GenericYesNoDialog::YesButtonCentered);
    fields.Add("NoButtonCentered", &GenericYesNoDialog::NoButtonCentered);
    fields.Add("Checkbox", &GenericYesNoDialog::Checkbox);
    fields.Method("HandleCloseClickCallback", &GenericYesNoDialog::HandleCloseClickCallback);
    fields.Method("HandleYesClickCallback", &GenericYesNoDialog::HandleYesClickCallback);
    // The names for Continue and Warning lead to the Yes method, so the handler gets
    // YesButtonClicked for them and cannot tell them apart.
    fields.Method("HandleContinueClickCallback", &GenericYesNoDialog::HandleYesClickCallback);
    fields.Method("HandleWarningClickCallback", &GenericYesNoDialog::HandleYesClickCallback);
    fields.Method("HandleNoClickCallback", &GenericYesNoDialog::HandleNoClickCallback);
    fields.Method("HandleCheckboxCallback", &GenericYesNoDialog::HandleCheckboxCallback);
    fields.Method("HandleBackKey", &GenericYesNoDialog::HandleBackKey);
}

ObjectHandle GenericYesNoDialog::Create(ObjectHandle prefab, Content content, ObjectHandle anchor)
{
    const ObjectHandle object = DialogManager::Instance()->ShowDialog(prefab, anchor);
    if (const Engine::Handle<GenericYesNoDialog> dialog = object->Find<GenericYesNoDialog>()) {
        dialog->Show(std::move(content));
    }
    return object;
}

void GenericYesNoDialog::Show(Content content)
{
    using enum DialogMode;
    const DialogMode mode = content.mode;
    // Unlike in GenericDialog, empty texts are written too and clear what the prefab had. Only an
    // empty object name is skipped.
    TitleLabel->SetText(content.title);
    DescriptionLabel->SetText(content.description);
    RenameUnlessEmpty(Owner(), content.objectName);

    // The title's parent is its ribbon.
    TitleLabel->Owner().Parent()->SetActive(mode != YesNoWithoutTitle);
    const bool isQuestion = mode == YesNo || mode == YesNoWithoutTitle;
    // The content's buttonText goes to three buttons, of which each mode shows exactly one.
    // WarningWithPreference, for example, makes isQuestion false, which leaves NoButtonCentered
    // and the Checkbox on and the other answer buttons off.
    ShowWithText(*YesButton, isQuestion, content.buttonText);
    ShowWithText(*NoButton, isQuestion, content.secondButtonText);
    ShowWithText(*YesButtonCentered, mode == Confirmation, content.buttonText);
    ShowWithText(*NoButtonCentered, mode == Warning || mode == WarningWithPreference, content.buttonText);
    ShowWithText(*Checkbox, mode == WarningWithPreference, content.checkboxText);
    CloseButton->SetActive(content.showCloseButton);
    handler = std::move(content.handler);
}

void GenericYesNoDialog::Report(DialogResult result) const
{
    // Calling an empty std::function throws, so a dialog without a handler ignores its answers.
    if (handler) {
        handler(result);
    }
}

void GenericYesNoDialog::HandleCloseClickCallback()
{
    // The handler hears of the click before the dialog starts to leave, the reverse of the order
    // in GenericDialog.
    Report(DialogResult::CloseButtonClicked);
    LeaveInMotion(Owner());
}

void GenericYesNoDialog::HandleBackKey()
{
    // The buttons' own active flags, set by Show, decide here. A Confirmation without a close
    // button has both off, so the key does nothing.
    if (CloseButton->IsActiveSelf()) {
        HandleCloseClickCallback();
    } else if (NoButton->IsActiveSelf()) {
        HandleNoClickCallback();
    }
}

} // namespace Tessarine

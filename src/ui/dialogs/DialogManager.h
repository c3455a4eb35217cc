#pragma once

#include <vector>

#include "ui/dialogs/GenericDialog.h"

namespace Tessarine {

/// Opens dialogs, each on top of those already shown, and sends FirstDialogOpened and LastDialogClosed.
/// A dialog is open until its object is destroyed.
class DialogManager : public Engine::Component {
public:
    static void Describe(Engine::Fields<DialogManager>& fields);

    /// False until the Hud, which carries it, is made.
    static Engine::Handle<DialogManager> Instance();

    /// Under the Hud's ModalDialogAnchor, unless another anchor is given.
    ObjectHandle ShowDialog(ObjectHandle prefab, ObjectHandle anchor = {});

    template <class T>
    Engine::Handle<T> ShowDialog(ObjectHandle prefab, ObjectHandle anchor = {})
    {
        const ObjectHandle dialog = ShowDialog(prefab, anchor);
        return dialog ? dialog->Find<T>() : Engine::Handle<T>();
    }

    /// Under the Hud's ScalingAnchor, unless another anchor is given. It does not count as open.
    ObjectHandle ShowNonModalDialog(ObjectHandle prefab, ObjectHandle anchor = {});

    /// The anchor above all others.
    ObjectHandle ErrorAnchor() const { return errorAnchor; }

    /// Whether it lies under that anchor, and so stays on top of a dialog that opens later.
    static bool IsAboveOthers(const Engine::SceneObject& dialog);

    /// Counts an object of the caller's as open, until the caller reports it closed.
    void ShowExistingDialog(ObjectHandle dialog);
    void DialogClosed(ObjectHandle dialog);

    bool AreDialogsOpen() const { return !activeDialogs.empty(); }
    const std::vector<ObjectHandle>& ActiveDialogs() const { return activeDialogs; }

    /// The open dialog that lies on top, which is never a DialogPart. False when there is none.
    ObjectHandle TopDialog() const;
    void CloseAllDialogs();
    void ToggleActiveDialogVisibility(bool isVisible);

    template <class T>
    void CloseDialogWith()
    {
        CloseDialogsWith(Engine::IsA<T>);
    }

    ObjectHandle ShowGenericDialog(GenericDialog::Content content);
    ObjectHandle ShowGenericErrorDialog(GenericDialog::Content content);
    ObjectHandle ShowGenericYesNoDialog(GenericYesNoDialog::Content content, ObjectHandle anchor = {});

    /// The error dialog with the texts of these string ids.
    ObjectHandle ShowLocalizedErrorDialog(std::string_view titleId, std::string_view textId, std::string_view buttonId);

protected:
    void OnCreate() override;

private:
    void CloseDialogsWith(Engine::TypeTest hasComponent);

    ObjectHandle modalAnchor;
    ObjectHandle nonModalAnchor;
    ObjectHandle errorAnchor;
    ObjectHandle GenericDialogPrefab;
    ObjectHandle GenericErrorDialogPrefab;
    ObjectHandle GenericYesNoDialogPrefab;
    /// The last is on top.
    std::vector<ObjectHandle> activeDialogs;
};

/// Reports its dialog closed when it is destroyed.
class DialogDestructionNotifier : public Engine::Component {
protected:
    void OnDestroy() override;
};

} // namespace Tessarine

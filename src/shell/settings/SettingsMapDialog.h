#pragma once

#include "ui/dialogs/Dialog.h"

namespace Engine {
class Label;
}

namespace Tessarine {

class OfferDescription;

/// The settings of the title and the map: the account, restoring purchases, notifications and legal matters.
class SettingsMapDialog : public Dialog {
public:
    static void Describe(Engine::Fields<SettingsMapDialog>& fields);

    /// Ignored while a restore is under way.
    void OnCloseClick() override;

private:
    void OnFirstRun() override;
    void OnDestroy() override;
    void OnNotificationsClick() { Open(notificationsDialogPrefab); }
    void OnLegalClick() { Open(legalDialogPrefab); }
    void OnRestoreClick();
    void HandleRestoreComplete(bool success, const std::vector<OfferDescription*>& offers);
    void OnFacebookClick();
    void RefreshAccountButton();
    void Open(Engine::Handle<Engine::SceneObject> prefab) const;

    Engine::Handle<Engine::SceneObject> notificationsDialogPrefab;
    Engine::Handle<Engine::SceneObject> legalDialogPrefab;

    /// The caption of the Facebook button, which is its parent.
    Engine::Handle<Engine::Label> buttonText;
    bool awaitingRestoreResult = false;
};

} // namespace Tessarine

/*
 * Lays out three dialogs, whose labels, prefabs and buttons are held as handles that Describe
 * registers by name. LegalDialog opens the other two from its prefab handles. UsageSharingDialog
 * reports back through a stored callback, while AboutDialog needs nothing from its opener.
 */
#pragma once

#include <functional>

#include "ui/dialogs/Dialog.h"

namespace Engine {
class Label;
}

namespace Tessarine {

/// Leads to the legal pages, the help centre, the usage-sharing switch and the about dialog.
class LegalDialog : public Dialog {
public:
    static void Describe(Engine::Fields<LegalDialog>& fields);

private:
    void OnFirstRun() override;
    void RefreshText();
    void OnPaCPClick();
    void OnUAClick();
    void OnImpressumClick();
    void OnOtherClick();
    void OnUsageSharingClicked();
    void OnAboutClicked();

    // Caption of the usage-sharing button; RefreshText rewrites it after the question has been
    // answered.
    Engine::Handle<Engine::Label> usageSharingText;
    Engine::Handle<Engine::SceneObject> aboutDialogPrefab;
    Engine::Handle<Engine::SceneObject> usageSharingDialogPrefab;
    Engine::Handle<Engine::SceneObject> ImpressumButton;
};

/// Asks whether to switch the SDK's usage tracking over.
class UsageSharingDialog : public Dialog {
public:
    // The text ids come in pairs: the Disable ones are for a player whose tracking is on, the
    // Enable ones for one whose tracking is off.
    static constexpr const char* DisableTitle = "UsageDialogDisableTitle";
    static constexpr const char* EnableTitle = "UsageDialogEnableTitle";
    static constexpr const char* DisableBody = "UsageDialogDisableBody";
    static constexpr const char* EnableBody = "UsageDialogEnableBody";
    static constexpr const char* DisablePrompt = "UsageDialogDisablePrompt";
    static constexpr const char* EnablePrompt = "UsageDialogEnablePrompt";

    static void Describe(Engine::Fields<UsageSharingDialog>& fields);

    /// `callback` runs after either answer.
    static Engine::Handle<Engine::SceneObject> Create(Engine::Handle<Engine::SceneObject> prefab,
                                                      std::function<void()> callback);

private:
    void OnFirstRun() override;
    void OnYesButtonClicked();
    // Also the last step of OnYesButtonClicked, so changes here affect both answers.
    void OnNoButtonClicked();

    Engine::Handle<Engine::Label> title;
    Engine::Handle<Engine::Label> legalText;
    Engine::Handle<Engine::Label> confirmationText;
    // May be empty, and is tested before it is called.
    std::function<void()> HandleUsageSharingSettingChange;
};

/// Shows the version, the device and the player's id.
class AboutDialog : public Dialog {
public:
    static void Describe(Engine::Fields<AboutDialog>& fields);

private:
    void OnFirstRun() override;
    void Refresh();

    Engine::Handle<Engine::Label> buildNumberText;
    // Refresh can rewrite this one later; the other two labels are filled once, in OnFirstRun.
    Engine::Handle<Engine::Label> userIdText;
    Engine::Handle<Engine::Label> deviceModleText;
};

} // namespace Tessarine

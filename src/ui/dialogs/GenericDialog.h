#pragma once

#include <functional>
#include <string>

#include "engine/scene/SceneObject.h"

namespace Engine {
class Label;
}

namespace Tessarine {

/// A message with one button.
class GenericDialog : public Engine::Component {
public:
    /// The texts are localised already. An empty one leaves what the template has.
    struct Content {
        std::string title;
        std::string description;
        std::string exitButtonText;
        std::string objectName;
        std::function<void()> callback;
    };

    static void Describe(Engine::Fields<GenericDialog>& fields);
    static Engine::Handle<Engine::SceneObject> Create(Engine::Handle<Engine::SceneObject> prefab, Content content);

    /// Replaces the callback.
    void AddCallback(std::function<void()> newCallback) { callback = std::move(newCallback); }
    void HandleOkOnClickCallback();

private:
    Engine::Handle<Engine::Label> TitleLabel;
    Engine::Handle<Engine::Label> DescriptionLabel;
    Engine::Handle<Engine::Label> ExitButtonLabel;

    /// Such a dialog goes over all others.
    bool IsDebugErrorDialog = false;
    std::function<void()> callback;
};

/// A question or a warning. Only its close button removes it: after any other answer that is up to the handler.
class GenericYesNoDialog : public Engine::Component {
public:
    enum class DialogMode { YesNoWithoutTitle, YesNo, Confirmation, Warning, WarningWithPreference };
    enum class DialogResult { CloseButtonClicked, YesButtonClicked, NoButtonClicked, CheckboxSetOn, CheckboxSetOff };

    /// The texts are localised already.
    struct Content {
        DialogMode mode = DialogMode::YesNo;
        std::string title;
        std::string description;
        std::string buttonText;
        std::string secondButtonText;
        std::string checkboxText;
        bool showCloseButton = false;
        std::function<void(DialogResult)> handler;
        std::string objectName;
    };

    static void Describe(Engine::Fields<GenericYesNoDialog>& fields);
    static Engine::Handle<Engine::SceneObject> Create(Engine::Handle<Engine::SceneObject> prefab, Content content,
                                                      Engine::Handle<Engine::SceneObject> anchor = {});

private:
    void Show(Content content);
    void Report(DialogResult result) const;
    void HandleCloseClickCallback();
    void HandleYesClickCallback() { Report(DialogResult::YesButtonClicked); }
    void HandleNoClickCallback() { Report(DialogResult::NoButtonClicked); }
    void HandleCheckboxCallback(bool isOn)
    {
        Report(isOn ? DialogResult::CheckboxSetOn : DialogResult::CheckboxSetOff);
    }
    /// Closes the dialog, or says No where it cannot be closed.
    void HandleBackKey();

    Engine::Handle<Engine::Label> TitleLabel;
    Engine::Handle<Engine::Label> DescriptionLabel;
    Engine::Handle<Engine::SceneObject> CloseButton;
    Engine::Handle<Engine::SceneObject> YesButton;
    Engine::Handle<Engine::SceneObject> NoButton;
    Engine::Handle<Engine::SceneObject> YesButtonCentered;
    Engine::Handle<Engine::SceneObject> NoButtonCentered;
    Engine::Handle<Engine::SceneObject> Checkbox;
    std::function<void(DialogResult)> handler;
};

} // namespace Tessarine

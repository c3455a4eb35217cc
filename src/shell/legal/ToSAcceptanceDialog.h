#pragma once

#include <functional>
#include <string>

#include "ui/dialogs/Dialog.h"

namespace Engine {
class Label;
class Slider;
} // namespace Engine

namespace Tessarine {

/// Has a new player state an age and accept the terms, and then goes on to the next scene.
class ToSAcceptanceDialog : public Dialog {
public:
    static void Describe(Engine::Fields<ToSAcceptanceDialog>& fields);

    /// `callback` runs just before the dialog leaves for the next scene.
    static ObjectHandle Create(ObjectHandle prefab, std::function<void()> callback);

    void OnOutroComplete() override;

    /// Waits for a connection, and then offers to try the age check again.
    Engine::Routine CheckIfConnectedToInternet();

private:
    void OnFirstRun() override;
    void OnPaCPClicked();
    void OnUAClicked();
    void OnSliderValueChanged();
    void OnContinueClicked();
    void OnRetryCorvelRefreshAgeCompliance();
    void OnAgeChecked(bool succeeded);
    Engine::Routine DoContinueSequence();
    void ShowContinue(bool isPossible);

    std::string NextScene;
    ObjectHandle ButtonActive;
    ObjectHandle ButtonInactive;
    ObjectHandle LoadingString;
    ObjectHandle connectionErrorPopUp;
    ObjectHandle buttonTryAgain;
    ObjectHandle buttonTryAgainInactive;
    Engine::Handle<Engine::Label> txtUserAge;
    Engine::Handle<Engine::Label> txtDescription;
    Engine::Handle<Engine::Label> txtContinueEnabled;
    Engine::Handle<Engine::Label> txtContinueDisabled;
    Engine::Handle<Engine::Slider> userAgeSlider;
    std::function<void()> callback;
    int userAge = 0;
    bool isAwaitingCheck = false;
};

} // namespace Tessarine

/*
 * Takes a new player's age and acceptance of the terms, then moves on to the next scene. Continue
 * passes the age to AgeCompliance, whose success or failure event comes back to OnAgeChecked. The
 * isAwaitingCheck flag ties the two together: it is set before a check is asked for and cleared by
 * the first result. OnAgeChecked then starts DoContinueSequence, which runs the callback and
 * closes the dialog, and OnOutroComplete loads the scene.
 */
#include "shell/legal/ToSAcceptanceDialog.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/localization/ILocalizer.h"
#include "app/platform/IPlugIns.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Slider.h"
#include "shell/legal/AgeCompliance.h"
#include "shell/legal/LegalLinkLocator.h"
#include "shell/startup/SceneTrampoline.h"
#include "ui/NetworkConnectionTester.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {

using Legal::LegalLinkLocator;

void ToSAcceptanceDialog::Describe(Engine::Fields<ToSAcceptanceDialog>& fields)
{
    fields.Base<Dialog>();
    fields.Add("NextScene", &ToSAcceptanceDialog::NextScene);
    fields.Add("ButtonActive", &ToSAcceptanceDialog::ButtonActive);
    fields.Add("ButtonInactive", &ToSAcceptanceDialog::ButtonInactive);
    fields.Add("LoadingString", &ToSAcceptanceDialog::LoadingString);
    fields.Add("connectionErrorPopUp", &ToSAcceptanceDialog::connectionErrorPopUp);
    fields.Add("buttonTryAgain", &ToSAcceptanceDialog::buttonTryAgain);
    fields.Add("buttonTryAgainInactive", &ToSAcceptanceDialog::buttonTryAgainInactive);
    fields.Add("txtUserAge", &ToSAcceptanceDialog::txtUserAge);
    fields.Add("txtDescription", &ToSAcceptanceDialog::txtDescription);
    fields.Add("txtContinueEnabled", &ToSAcceptanceDialog::txtContinueEnabled);
    fields.Add("txtContinueDisabled", &ToSAcceptanceDialog::txtContinueDisabled);
    fields.Add("userAgeSlider", &ToSAcceptanceDialog::userAgeSlider);
    fields.Method("OnPaCPClicked", &ToSAcceptanceDialog::OnPaCPClicked);
    fields.Method("OnUAClicked", &ToSAcceptanceDialog::OnUAClicked);
    fields.Method("OnSliderValueChanged", &ToSAcceptanceDialog::OnSliderValueChanged);
    fields.Method("OnContinueClicked", &ToSAcceptanceDialog::OnContinueClicked);
    fields.Method("OnRetryCorvelRefreshAgeCompliance", &ToSAcceptanceDialog::OnRetryCorvelRefreshAgeCompliance);
}

ToSAcceptanceDialog::ObjectHandle ToSAcceptanceDialog::Create(ObjectHandle prefab, std::function<void()> callback)
{
    const ObjectHandle object = DialogManager::Instance()->ShowDialog(prefab);
    if (const auto dialog = object->Find<ToSAcceptanceDialog>()) {
        // The callback arrives after ShowDialog has returned, which is early enough because
        // DoContinueSequence is what uses it.
        dialog->callback = std::move(callback);
    }
    return object;
}

void ToSAcceptanceDialog::OnFirstRun()
{
    const ILocalizer& localizer = App::Localizer();
    const bool isInEurope = localizer.IsEUCountryCode();
    localizer.UpdateTextWithLocalizedString(*txtDescription, isInEurope ? "TermsOfServiceDescription_EU"
                                                                        : "TermsOfServiceDescription_ROW");
    // The active and inactive buttons have a label each; both get the same caption so that the
    // wording stays put when ShowContinue swaps them.
    for (const auto& caption : {txtContinueEnabled, txtContinueDisabled}) {
        localizer.UpdateTextWithLocalizedString(*caption, isInEurope ? "ButtonContinue" : "ButtonConfirm");
    }
    IEventManager& events = App::EventManager();
    // Success means that the check got an answer, not that the player was found old enough.
    events.RegisterListenerForEvent<Events::CorvelRefreshAgeSuccess>(this, [this](auto&) { OnAgeChecked(true); });
    events.RegisterListenerForEvent<Events::CorvelRefreshAgeFailure>(this, [this](auto&) { OnAgeChecked(false); });
}

void ToSAcceptanceDialog::OnPaCPClicked()
{
    LegalLinkLocator::Open(LegalLinkLocator::GetPaCPLink());
}

void ToSAcceptanceDialog::OnUAClicked()
{
    LegalLinkLocator::Open(LegalLinkLocator::GetUALink());
}

void ToSAcceptanceDialog::OnSliderValueChanged()
{
    // Rounds up, so 17.2 counts as 18, and any position above 0 gives at least 1.
    userAge = static_cast<int>(std::ceil(userAgeSlider->Value()));
    txtUserAge->SetText(std::to_string(userAge));
    // At age 0 the player cannot go on. While the loading text is showing, moving the slider must
    // not bring the button back, or a second check could be started.
    ShowContinue(userAge >= 1 && !LoadingString->IsActiveSelf());
}

void ToSAcceptanceDialog::OnContinueClicked()
{
    // Must be set before the check is asked for, because OnAgeChecked drops a result that arrives
    // while the flag is false.
    isAwaitingCheck = true;
    ShowContinue(false);
    LoadingString->SetActive(true);
    // With an answer stored, SetUserAge would do nothing and send no event, leaving the dialog
    // waiting, so the sequence is started directly. A stored negative answer counts here too.
    if (AgeCompliance::GetInstance().HasAnswer()) {
        OnAgeChecked(true);
    } else {
        AgeCompliance::GetInstance().SetUserAge(userAge);
    }
}

void ToSAcceptanceDialog::OnRetryCorvelRefreshAgeCompliance()
{
    // Marks the result of this check as wanted, as in OnContinueClicked.
    isAwaitingCheck = true;
    AgeCompliance::GetInstance().Initialize();
    UIUtils::SafeSetActive(connectionErrorPopUp, false);
}

Engine::Routine ToSAcceptanceDialog::CheckIfConnectedToInternet()
{
    constexpr float SECONDS_BETWEEN_CHECKS = 2;
    // Looks again every 2 seconds, with no limit on the number of tries. The popup that offers the
    // retry appears once a connection has been found.
    while (!NetworkConnectionTester::IsConnectedToInternet(true, false)) {
        co_await Engine::Seconds(SECONDS_BETWEEN_CHECKS);
    }
    UIUtils::SafeSetActive(buttonTryAgainInactive, false);
    UIUtils::SafeSetActive(connectionErrorPopUp, true);
}

void ToSAcceptanceDialog::OnAgeChecked(bool succeeded)
{
    // Start-up checks a stored birth date again; that answer is no acceptance of the terms.
    if (!std::exchange(isAwaitingCheck, false)) {
        return;
    }
    // After a failed check the player goes on all the same, and is asked again at the next start.
    if (succeeded) {
        App::PlugIns().SaveValueToRegistry(SceneTrampoline::TERMS_ACCEPTED_KEY, "True", true);
    }
    StartRoutine(DoContinueSequence());
}

Engine::Routine ToSAcceptanceDialog::DoContinueSequence()
{
    // The callback runs one fixed step after the result, and the dialog closes one further step
    // later, so the two do not share a step with each other or with the event.
    co_await Engine::FixedStep();
    if (callback) {
        callback();
    }
    co_await Engine::FixedStep();
    Close();
}

void ToSAcceptanceDialog::OnOutroComplete()
{
    // The scene change waits for the closing animation instead of following Close directly.
    Engine::World::Instance().LoadScene(NextScene);
}

void ToSAcceptanceDialog::ShowContinue(bool isPossible)
{
    // The two buttons are opposites, so exactly one of them is switched on.
    ButtonActive->SetActive(isPossible);
    ButtonInactive->SetActive(!isPossible);
}

} // namespace Tessarine

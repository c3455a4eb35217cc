/*
 * The dismissal path that the notices share, and the texts of the one that introduces a
 * constellation. An opener hands its callback to Initialize, and the button or the close control
 * then runs it at most once and closes the dialog.
 */
#include "features/constellations/screens/dialogs/ConstellationNotices.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "engine/ui/Label.h"

namespace Tessarine {

void ConstellationNotice::Describe(Engine::Fields<ConstellationNotice>& fields)
{
    fields.Base<Dialog>();
    fields.Method("OnDismissClicked", &ConstellationNotice::OnDismissClicked);
}

void ConstellationNotice::OnDismissClicked()
{
    // The exchange empties the member before the call, so a second press, even one made from
    // inside the callback, finds null and only reaches Close. The callback runs before this dialog
    // is told to close.
    if (const std::function<void()> onDismissed = std::exchange(dismissAction, nullptr)) {
        onDismissed();
    }
    Close();
}

void Ui::IntroduceConstellationDialog::Describe(Engine::Fields<IntroduceConstellationDialog>& fields)
{
    fields.Base<ConstellationNotice>();
    fields.Add("titleText", &IntroduceConstellationDialog::titleText);
    fields.Add("bodyText", &IntroduceConstellationDialog::bodyText);
    fields.Add("buttonText", &IntroduceConstellationDialog::buttonText);
}

void Ui::IntroduceConstellationDialog::Initialize(std::string_view title, std::string_view body,
                                                  std::function<void()> onDismissed)
{
    const ILocalizer& localizer = App::Localizer();
    localizer.UpdateTextWithString(*titleText, title);
    localizer.UpdateTextWithString(*bodyText, body);
    localizer.UpdateTextWithLocalizedString(*buttonText, "ButtonOK");
    ConstellationNotice::Initialize(std::move(onDismissed));
}

} // namespace Tessarine

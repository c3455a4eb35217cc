/*
 * Keeps one checked flag behind buttons that all toggle it. A change stores the flag, redraws the
 * mark and only then raises OnChanged, so listeners read the new value; setting the same value
 * again does nothing.
 */
#include "ui/widgets/Checkmark.h"

#include "ui/widgets/UIUtils.h"

namespace Tessarine {

void Checkmark::Describe(Engine::Fields<Checkmark>& fields)
{
    fields.Add("markButton", &Checkmark::markButton);
    fields.Add("boxButton", &Checkmark::boxButton);
    fields.Add("parentButton", &Checkmark::parentButton);
}

void Checkmark::SetIsChecked(bool checked)
{
    if (checked != isChecked) {
        isChecked = checked;
        Refresh();
        OnChanged();
    }
}

void Checkmark::Refresh()
{
    UIUtils::SafeSetActive(markButton, isChecked);
}

void Checkmark::OnFirstRun()
{
    for (const auto& button : {markButton, boxButton, parentButton}) {
        UIUtils::SafeAddListener(button, this, &Checkmark::HandleButtonClick);
    }
    // Set directly, so OnChanged is not raised. A value set before the first run is replaced here.
    isChecked = false;
    Refresh();
}

void Checkmark::OnDestroy()
{
    for (const auto& button : {markButton, boxButton, parentButton}) {
        UIUtils::SafeRemoveListener(button, this, &Checkmark::HandleButtonClick);
    }
}

} // namespace Tessarine

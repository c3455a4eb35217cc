/*
 * Fills a tooltip by cloning an entry template under the layout group for each text. The calls
 * with and without a title differ in the template they pass to `SetupTemplate`, which hands the
 * texts to the clone's `TooltipText`.
 */
#include "tutorial/tooltips/TooltipDialog.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"

namespace Tessarine {

void TooltipText::Describe(Engine::Fields<TooltipText>& fields)
{
    fields.Add("title", &TooltipText::title);
    fields.Add("tooltip", &TooltipText::tooltip);
}

void TooltipText::SetText(std::string_view text, std::string_view titleText)
{
    App::Localizer().UpdateTextWithString(*tooltip, text);
    // An entry without a title label drops the title, such as the empty one that `AddString`
    // passes. The text label has no such check and must be set.
    if (title) {
        App::Localizer().UpdateTextWithString(*title, titleText);
    }
}

void TooltipDialog::Describe(Engine::Fields<TooltipDialog>& fields)
{
    fields.Add("textLayoutGroup", &TooltipDialog::textLayoutGroup);
    fields.Add("textTemplate", &TooltipDialog::textTemplate);
    fields.Add("textWithTitleTemplate", &TooltipDialog::textWithTitleTemplate);
}

void TooltipDialog::AddStringWithTitle(std::string_view text, std::string_view title)
{
    SetupTemplate(textWithTitleTemplate, text, title);
}

void TooltipDialog::SetupTemplate(ObjectHandle entryTemplate, std::string_view text, std::string_view title)
{
    const ObjectHandle entry = Instantiate(entryTemplate, textLayoutGroup);
    // The clone and its children take over the dialog's layer, whatever layer the template was
    // made on.
    entry->SetLayerRecursively(Owner().Layer());
    entry->Find<TooltipText>()->SetText(text, title);
}

} // namespace Tessarine

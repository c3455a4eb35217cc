/*
 * Takes the string id from scene data and, in the first run, hands the label on the same object to
 * the localizer. Nothing here writes the label again, so a later change of `stringID` does not
 * reach it.
 */
#include "app/localization/AutomatedLocalizationStringProcessor.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"

namespace Tessarine {

void AutomatedLocalizationStringProcessor::Describe(Engine::Fields<AutomatedLocalizationStringProcessor>& fields)
{
    fields.Add("stringID", &AutomatedLocalizationStringProcessor::stringID);
}

void AutomatedLocalizationStringProcessor::OnFirstRun()
{
    if (const auto label = Owner().Find<Engine::Label>()) {
        App::Localizer().UpdateTextWithLocalizedString(*label, stringID);
    } else {
        Engine::Log::Error("AutomatedLocalizationStringProcessor requires either a UI.Text or TextMesh");
    }
}

} // namespace Tessarine

/*
 * Free functions over the app's localizer, so that callers need neither fetch it nor test a label
 * handle first.
 */
#include "app/localization/LocalText.h"

#include "app/App.h"
#include "engine/ui/Label.h"

namespace Tessarine {

std::string Localized(std::string_view id, const Replacements& replacements)
{
    return App::Localizer().GetLocalizedString(id, replacements);
}

void ShowText(Engine::Handle<Engine::Label> label, std::string_view text)
{
    if (label) {
        App::Localizer().UpdateTextWithString(*label, text);
    }
}

} // namespace Tessarine

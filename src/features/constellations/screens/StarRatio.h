#pragma once

#include "app/App.h"
#include "app/localization/ILocalizer.h"

namespace Tessarine {

/// Writes "3/12", as the player's language has it.
inline void ShowStarRatio(Engine::Label& label, int have, int required)
{
    App::Localizer().UpdateTextWithLocalizedString(
        label, ILocalizer::RATIO_DISPLAY,
        {{ILocalizer::HAVE, std::to_string(have)}, {ILocalizer::REQUIRED, std::to_string(required)}});
}

} // namespace Tessarine

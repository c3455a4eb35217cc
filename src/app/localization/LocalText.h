#pragma once

#include "app/localization/ILocalizer.h"
#include "engine/core/Handle.h"

// Texts in the player's language.
namespace Tessarine {

std::string Localized(std::string_view id, const Replacements& replacements = {});

/// Gives the text the font that the language wants. Skips a label that is missing.
void ShowText(Engine::Handle<Engine::Label> label, std::string_view text);

} // namespace Tessarine

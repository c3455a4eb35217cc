#pragma once

#include <string>
#include <string_view>

namespace StandIns {

/// A text that is installed with the app on the phone's side, outside the game's tables. Empty for an unknown id,
/// and in English for an unknown language.
std::string SystemString(std::string_view id, std::string_view language);

} // namespace StandIns

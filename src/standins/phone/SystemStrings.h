#pragma once

#include <string>
#include <string_view>

namespace StandIns {

/// A text that is installed with the app on the phone's side, outside the game's tables. Empty for an unknown id.
std::string SystemString(std::string_view id);

} // namespace StandIns

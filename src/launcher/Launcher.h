#pragma once

#include <string>
#include <vector>

namespace Tessarine {

/// Plays the game as the command line's arguments say, and returns the program's exit status:
/// 0, or 2 when it could not start, or 1 when it failed later.
int Launch(std::vector<std::string> arguments);

} // namespace Tessarine

#pragma once

#include <string_view>

namespace Testing {

/// Saves the screen as NAME.png in the folder that the environment variable TESSARINE_SCREENSHOTS names, if it is set.
void Screenshot(std::string_view name);

} // namespace Testing

#pragma once

#include <functional>
#include <string>

namespace Tessarine::Map {

/// Tells the player that something the map cannot do without has not come, and offers to try again or to go back to
/// the title. `retry` is dropped if the map has gone by then.
void ReportMapLoadFailure(const std::string& conceptID, std::function<void()> retry);

} // namespace Tessarine::Map

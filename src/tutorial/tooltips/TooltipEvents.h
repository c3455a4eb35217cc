#pragma once

#include <string>
#include <vector>

namespace Tessarine {
class Descriptor;
} // namespace Tessarine

namespace Tessarine::Events {

/// Asks for a tooltip that explains these descriptors, and shows these texts.
struct ShowTooltips {
    enum class Position { GameBoard, Crafting, Boosts };

    std::vector<const Descriptor*> descriptors;
    std::vector<std::string> additionalStrings;
    std::string additionalStringsTitle;
    Position position = Position::GameBoard;
};

/// The finger has left the screen.
struct HideTooltips {};

/// A tooltip has opened.
struct TooltipShown {};

} // namespace Tessarine::Events

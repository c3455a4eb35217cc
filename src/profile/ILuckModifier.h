#pragma once

#include "board/model/spawning/ILuckValue.h"

namespace Tessarine::Meta {

/// Moves the player's luck after each game of a level.
class ILuckModifier {
public:
    virtual ~ILuckModifier() = default;

    /// From now on the luck stays as it is.
    virtual void Disable() = 0;
    virtual ILuckValue& GetLuckValue() const = 0;
};

} // namespace Tessarine::Meta

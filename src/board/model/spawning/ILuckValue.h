#pragma once

namespace Tessarine {

/// How much the player is helped in one level: luck lengthens the first, easiest step of its spawn sequence.
class ILuckValue {
public:
    virtual ~ILuckValue() = default;

    virtual float PlayerLuck() const = 0;
    virtual void SetPlayerLuck(float luck) = 0;
};

} // namespace Tessarine

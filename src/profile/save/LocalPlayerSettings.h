#pragma once

#include <string>

namespace Tessarine {

/// The few settings that stay on this device, outside the save files. Each is written at once.
class LocalPlayerSettings {
public:
    /// Set from a crafting hurry until the crafting notifications have seen it.
    static void SetRedeemedFromHurry(bool redeemed);
    static bool GetRedeemedFromHurry();

    static void SetLastUsedMoveCount(int count);

    /// Lets the server's tunables single out a tester. Empty when there is none.
    static void SetTestUserTag(const std::string& tag);
    static std::string GetTestUserTag();
};

} // namespace Tessarine

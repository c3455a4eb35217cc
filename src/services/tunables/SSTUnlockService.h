#pragma once

namespace Tessarine {

/// Hands every player the items that a tunable lists, on each launch for as long as the server keeps it switched on.
class SSTUnlockService {
public:
    /// Grants now, or as soon as the tunables have data.
    static void Initialize();

private:
    static void Grant();
};

} // namespace Tessarine

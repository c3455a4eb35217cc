#pragma once

#include "features/rewards/screens/hub/LiveHubCheckers.h"

namespace Tessarine {

/// Gifts or requests are waiting for a player who is connected and may use them.
class MessagesLiveHubBadgeChecker : public LiveHubBadgeChecker {
public:
    bool CheckBadge() const override;

private:
    void OnFirstRun() override;
};

/// The messages are locked until gifting is unlocked.
class MessagesLiveHubNavButtonLockChecker : public LiveHubNavButtonLockChecker {
public:
    bool IsLocked() const override;
};

} // namespace Tessarine

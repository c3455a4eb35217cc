#pragma once

#include "social/ISocial.h"

namespace Tessarine {

/// Makes each network's manager on first use, and keeps it for the run.
class SocialFactory {
public:
    /// Null for a network that the game does not know.
    static ISocial* GetSocialNetworkManager(SocialNetwork network);
    static ISocial& Facebook() { return *GetSocialNetworkManager(SocialNetwork::Facebook); }

    /// False when that network has no manager.
    static bool DestroySocialNetworkManager(SocialNetwork network);

    /// An unlock in the player's inventory, which a login grants.
    static bool SocialFeaturesEnabled();
    static void SetSocialFeaturesEnabled(bool enabled);

    /// Whether there is a connection. If not, the player has been told, unless the tutorial is running.
    static bool CanAttemptSocialNetworkLogin(bool doQualityOfServiceTest = false);
};

} // namespace Tessarine

#pragma once

#include "engine/core/Json.h"

#include <map>
#include <string>

namespace Tessarine::Events {

/// The game was opened from a friend's request on the social network.
struct FacebookAppLink {
    std::string url;
    std::string targetUrl;
    std::string reference;
    std::map<std::string, std::string> extras;
};

/// The game was opened from a partner's promotion.
struct PromoDeepLink {
    std::string promo;
    /// The link's other parameters.
    Engine::Json args;
};

} // namespace Tessarine::Events

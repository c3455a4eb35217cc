#pragma once

#include <string>
#include <string_view>

/// What the clients of the configuration and game-service hosts have in common.
namespace Tessarine::ConfigurationHost {

/// The configuration host of a game and an environment, without a closing slash.
std::string Address(std::string_view gameName, std::string_view environment);

/// A query of the seconds since 1970, which keeps proxies from serving an old copy.
std::string CacheBuster();

std::string FailureText(int status, std::string_view body);

} // namespace Tessarine::ConfigurationHost

/*
 * Builds the addresses and error texts that the configuration clients share, filling the host's
 * placeholders from the settings.
 */
#include "services/config/ConfigurationHost.h"

#include "engine/io/Settings.h"
#include "engine/time/Clock.h"
#include "engine/util/Numbers.h"
#include "engine/util/Text.h"

#include <fmt/format.h>

namespace Tessarine::ConfigurationHost {

std::string Address(std::string_view gameName, std::string_view environment)
{
    // For example, a setting of "{GAMENAME}-{ENV}" with game "a" and environment "b" gives "a-b".
    const std::string host = Engine::Text::Replace(Engine::Settings::Get("configurationHost"), "{ENV}", environment);
    return Engine::Text::Replace(host, "{GAMENAME}", gameName);
}

std::string CacheBuster()
{
    const Engine::TimeSpan sinceEpoch = Engine::Clock::UtcNow() - Engine::DateTime::UnixEpoch();
    // The result brings its own question mark, so it must follow an address without a query.
    return "?" + Engine::Numbers::ToString(sinceEpoch.TotalSeconds());
}

std::string FailureText(int status, std::string_view body)
{
    return fmt::format("YARM returned error code {}: {}", status, body);
}

} // namespace Tessarine::ConfigurationHost

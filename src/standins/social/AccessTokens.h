#pragma once

#include <string>
#include <string_view>

/// The social network's access tokens. Each is signed for one account, so any back end can check it on its own.
namespace StandIns::AccessTokens {

/// A different token each time.
std::string Issue(std::string_view accountId);
bool IsValidFor(std::string_view token, std::string_view accountId);

} // namespace StandIns::AccessTokens

#pragma once

#include <optional>
#include <string>

#include "engine/core/JsonFwd.h"

// Readers for what the network and other players' games send, which may hold anything.
namespace Tessarine {

/// Null when there is no such member, or `dict` is no object.
Engine::Json GetObjectFromDict(const Engine::Json& dict, const char* key);

/// The text form of a member of any type.
std::optional<std::string> GetStringFromDict(const Engine::Json& dict, const char* key);
int GetIntFromDict(const Engine::Json& dict, const char* key, int defaultValue);
std::optional<std::string> GetCurrencyFromDict(const Engine::Json& dict);

} // namespace Tessarine

#pragma once

#include "engine/core/JsonFwd.h"

#include <optional>
#include <string>
#include <string_view>

// Reading what a server sends: a member of the wrong type counts as absent, and so does any of what is no object.
namespace Tessarine {

/// Null when absent.
const Engine::Json& MemberOf(const Engine::Json& table, std::string_view key);
std::optional<std::string> TextOf(const Engine::Json& table, std::string_view key);
/// Empty when absent.
const Engine::Json& ListOf(const Engine::Json& table, std::string_view key);

/// The object that a text holds; null when it holds anything else.
Engine::Json DecodeTable(std::string_view text);

/// A text as it is, and any other value as JSON.
std::string TextFormOf(const Engine::Json& value);
/// The nearest whole number, halves to the even one; 0 for what is no number.
int WholeNumberOf(const Engine::Json& value);

} // namespace Tessarine

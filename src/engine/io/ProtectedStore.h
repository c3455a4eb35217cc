#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Secrets by name, encrypted in files of the player's folder that only their owner can read.
namespace Engine::ProtectedStore {

/// Nothing when there is none, or it cannot be deciphered.
std::optional<std::string> Get(const std::string& name);
void Set(const std::string& name, std::string_view secret);
void Remove(const std::string& name);

} // namespace Engine::ProtectedStore

#pragma once

#include <string>
#include <string_view>

// Every test has an empty data folder of its own, and fails if it logs an error that it did not announce.
namespace Testing {

/// The test's own folder, removed afterwards. The player's data folder is "data" inside it.
const std::string& ScratchDirectory();

/// The test must log at least one error that contains this text.
void ExpectError(std::string text);

/// The test may log errors that contain this text.
void AllowError(std::string text);

/// Whether a line of any level that contains this text was logged during the test.
bool WasLogged(std::string_view text);

} // namespace Testing

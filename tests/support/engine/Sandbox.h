#pragma once

#include <string>
#include <string_view>

#include <gmock/gmock.h>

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

/// Matches what a program has written to standard error if the game has logged no error. The system's libraries write
/// there too, and their lines begin otherwise.
testing::Matcher<const std::string&> HasNoErrors();

/// From now on the player's file cannot be saved, as on a full disk.
void BlockSaving(std::string_view fileName);
/// The file is as it was before, and can be saved again.
void AllowSaving(std::string_view fileName);

} // namespace Testing

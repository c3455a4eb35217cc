#pragma once

#include <string>

namespace StandIns {

/// The table of a language such as "de" in the folder's "strings/", or the English one for a language without any.
std::string StringsFileFor(const std::string& directory, const std::string& language);

} // namespace StandIns

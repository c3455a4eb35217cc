/*
 * Finds a language's table by the start of its file name, taking the first that fits.
 */
#include "standins/server/Strings.h"

#include "engine/io/Files.h"

namespace StandIns {

namespace Files = Engine::Files;

std::string StringsFileFor(const std::string& directory, const std::string& language)
{
    for (const std::string& path : Files::List(Files::Combine(directory, "strings"))) {
        // The hyphen ends the code: "de" fits "de-DE.json" but not "den-X.json".
        if (Files::FileName(path).starts_with(language + "-")) {
            return path;
        }
    }
    return Files::Combine(directory, "strings/en-US.json");
}

} // namespace StandIns

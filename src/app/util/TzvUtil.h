#pragma once

#include "engine/core/Math.h"
#include "engine/time/DateTime.h"

#include <string>
#include <string_view>

namespace Engine {
class Label;
} // namespace Engine

namespace Tessarine {

/// Small helpers that many parts of the game share.
class TzvUtil {
public:
    static Engine::Vec3 BoardToScreenSpace(Engine::Vec3 point);
    static Engine::Vec3 ScreenToHUDSpace(Engine::Vec3 point);
    static Engine::Vec3 BoardToHUDSpace(Engine::Vec3 point);

    /// Whether the label's text stays inside its rectangle.
    static bool DoesTextFit(Engine::Label& label);

    /// -1, 0 or 1 by the first two numbers of each version. Versions that cannot be read count as equal.
    static int CompareVersionStrings(std::string_view versionA, std::string_view versionB);

    /// The text without its closing line ends.
    static std::string chomp(std::string_view text);

    static Engine::DateTime TryParseStringAsDateTime(std::string_view stringDate, Engine::DateTime defaultValue);
    /// Midnight at the start of the same day.
    static Engine::DateTime GetDayMonthYear(Engine::DateTime date, Engine::DateTimeKind kind);

    /// A new persistable dictionary that holds the entries of another, or of a plain map.
    template <class Dictionary, class Source>
    static Dictionary ClonePersistableDictionary(const Source& source)
    {
        Dictionary copy;
        for (const auto& [key, value] : source) {
            copy.Set(key, value);
        }
        return copy;
    }
};

} // namespace Tessarine

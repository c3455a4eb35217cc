#pragma once

#include "app/localization/ILocalizer.h"

namespace Tessarine {

/// Writes a length of time in the units and layouts of the string table.
struct TimeText {
    std::string Write(Engine::TimeSpan span, const ILocalizer& localizer) const;

    int maxTimeFields = 2;
    bool displayZeroFields = false;
    /// Counts days and hours as minutes.
    bool forceMinutesOnly = false;
    bool useLongTimeNames = false;
};

/// "26:03:59". Never below zero.
std::string ClockText(Engine::TimeSpan remaining);

} // namespace Tessarine

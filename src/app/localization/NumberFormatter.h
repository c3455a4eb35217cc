#pragma once

#include <fmt/format.h>

#include <algorithm>
#include <string>

namespace Tessarine::Formatting {

/// Numbers in names that must sort.
class NumberFormatter {
public:
    /// The number with zeros in front, up to `numDigits` characters. A minus sign counts as one.
    static std::string MakeDigitString(int numDigits, int originalNumber)
    {
        return fmt::format("{:0>{}}", std::to_string(originalNumber), std::max(numDigits, 0));
    }
};

} // namespace Tessarine::Formatting

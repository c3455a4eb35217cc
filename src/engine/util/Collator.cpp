/*
 * Compares UTF-8 texts by ICU's collation for a locale, or by plain byte order when no collator
 * could be opened.
 */
#include "engine/util/Collator.h"

#include <unicode/ucol.h>

namespace Engine {

Collator::Collator(const std::string& locale)
{
    UErrorCode status = U_ZERO_ERROR;
    if (UCollator* opened = ucol_open(locale.c_str(), &status)) {
        // Copies of a Collator share this handle, and ucol_close runs when the last one goes.
        rules.reset(opened, ucol_close);
    }
}

bool Collator::IsBefore(std::string_view first, std::string_view second) const
{
    if (!rules) {
        return first < second;
    }
    UErrorCode status = U_ZERO_ERROR;
    return ucol_strcollUTF8(rules.get(), first.data(), static_cast<int32_t>(first.size()), second.data(),
                            static_cast<int32_t>(second.size()), &status) == UCOL_LESS;
}

} // namespace Engine

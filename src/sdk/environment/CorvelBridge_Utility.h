#pragma once

#include "sdk/frame/Library.h"

namespace Tessarine {

/// Two texts that the SDK can form.
class CorvelBridge_Utility : Sdk::Vocabulary {
public:
    static Text GetUTCDateStringFormat(double unixSeconds)
    {
        return Core::Call<"CorvelBridge_Utility_getUTCDateStringFormat", Text>(unixSeconds);
    }
    static Text SHA256HashString(const Text& str)
    {
        return Core::Call<"CorvelBridge_Utility_SHA256HashString", Text>(str);
    }
};

} // namespace Tessarine

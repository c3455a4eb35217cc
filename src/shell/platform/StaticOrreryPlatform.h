#pragma once

#include "app/platform/os/TessarineLumensOrreryPlatform.h"

namespace OrreryPlatform {

/// Holds the platform object of the run, which the setting "platform" chooses: "Android", "iOS" or "WebGL".
class StaticOrreryPlatform {
public:
    static TessarineLumensOrreryPlatform& Get();
};

} // namespace OrreryPlatform

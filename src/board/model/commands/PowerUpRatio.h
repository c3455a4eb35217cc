#pragma once

#include "board/model/ModelFwd.h"

namespace Tessarine::Model {

/// One of the special gems that the mystery gem may give, with its chance.
struct PowerUpRatio {
    enum class BoostEnum { FlameGem, StarGem, HyperCube, DarkCube };

    const Descriptor* GetDescriptor() const;

    BoostEnum boost = BoostEnum::FlameGem;
    float weight = 0.0f;
};

} // namespace Tessarine::Model

#pragma once

#include "board/model/ModelFwd.h"

namespace Engine {
template <class T>
class Fields;
} // namespace Engine

namespace Tessarine::Model {

/// One of the special gems that the mystery gem may give, with its chance.
struct PowerUpRatio {
    enum class BoostEnum { FlameGem, StarGem, HyperCube, DarkCube };

    static void Describe(Engine::Fields<PowerUpRatio>& fields);

    const Descriptor* GetDescriptor() const;

    BoostEnum boost = BoostEnum::FlameGem;
    float weight = 0.0f;
};

} // namespace Tessarine::Model

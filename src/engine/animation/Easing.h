#pragma once

namespace Engine {

// clang-format off
enum class Ease {
    Linear,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InSine, OutSine, InOutSine,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InBack, OutBack, InOutBack,
    InElastic, OutElastic, InOutElastic,
    InBounce, OutBounce, InOutBounce,
    Punch, ///< swings out to the target and dies away, ending where it began
    Step,  ///< jumps at the end
};
// clang-format on

/// How far a motion has come when this fraction of its time has passed.
float Evaluate(Ease ease, float fraction);

} // namespace Engine

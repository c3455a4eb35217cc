#pragma once

#include "engine/animation/Easing.h"
#include "engine/reflect/Fields.h"

namespace Tessarine {

/// How a label is blown up and then shrinks back.
struct PulseConfiguration {
    static void Describe(Engine::Fields<PulseConfiguration>& fields)
    {
        fields.Add("pulseScale", &PulseConfiguration::pulseScale);
        fields.Add("pulseTime", &PulseConfiguration::pulseTime);
        fields.Add("pulseTween", &PulseConfiguration::pulseTween);
    }

    float pulseScale = 1.15f;
    float pulseTime = 0.35f;
    Engine::Ease pulseTween = Engine::Ease::OutCubic;
};

} // namespace Tessarine

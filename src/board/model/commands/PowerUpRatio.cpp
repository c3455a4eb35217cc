/*
 * Publishes a special gem and its weight through reflection, and turns the gem's enum value into
 * the descriptor that stands for it.
 */
#include "board/model/commands/PowerUpRatio.h"

#include "content/descriptors/Descriptors.h"
#include "engine/reflect/Fields.h"

namespace Tessarine::Model {

void PowerUpRatio::Describe(Engine::Fields<PowerUpRatio>& fields)
{
    fields.Add("boost", &PowerUpRatio::boost);
    fields.Add("weight", &PowerUpRatio::weight);
}

const Descriptor* PowerUpRatio::GetDescriptor() const
{
    switch (boost) {
    case BoostEnum::StarGem:
        return Descriptors::dStarGem();
    case BoostEnum::HyperCube:
        return Descriptors::dHyperCube();
    case BoostEnum::DarkCube:
        return Descriptors::dDarkCube();
    case BoostEnum::FlameGem:
        break;
    }
    // FlameGem lands here, as would a value outside the four names.
    return Descriptors::dFlameGem();
}

} // namespace Tessarine::Model

/*
 * Binds the gradient fields, including the private ones, to their asset names; each gradient nests
 * its own list of colours.
 */
#include "content/meta/GradientColorList.h"

namespace Tessarine {

void GradientColorList::Gradient::Describe(Engine::Fields<Gradient>& fields)
{
    fields.Add("colors", &Gradient::colors);
}

void GradientColorList::Describe(Engine::Fields<GradientColorList>& fields)
{
    fields.Add("numGradientColors", &GradientColorList::numGradientColors);
    fields.Add("gradients", &GradientColorList::gradients);
}

} // namespace Tessarine

/*
 * Checks, as the map is built, that ids run 1, 2, 3 and so on, because sets use them as bit
 * positions and list positions.
 */
#include "content/descriptors/Descriptors.h"

#include "content/descriptors/DescriptorSet.h"

#include <fmt/format.h>
#include <stdexcept>

namespace Tessarine {

Descriptors::Descriptors()
{
    // Without the list asset there is nothing to check, and the map is still constructed.
    if (!Asset()) {
        return;
    }
    int id = 0;
    for (const Descriptor* descriptor : Asset()->Items()) {
        // `id` is raised before both tests. Ids 1, 2, 4 fail at the third item, which should have
        // 3; a 129th item fails even with the id 129.
        if (descriptor->IntValue() != ++id || id > DescriptorSet::CAPACITY) {
            throw std::runtime_error(fmt::format("The descriptor '{}' must have the id {}, and no id may exceed {}",
                                                 descriptor->Key(), id, DescriptorSet::CAPACITY));
        }
    }
}

} // namespace Tessarine

/*
 * Loads a descriptor's fields, fills in missing names, and turns accessor names in text into
 * descriptors through the slots of `Descriptors`.
 */
#include "content/descriptors/Descriptor.h"

#include "content/descriptors/Descriptors.h"
#include "content/maps/CommaList.h"

#include <fmt/format.h>
#include <stdexcept>

namespace Tessarine {

void Descriptor::Describe(Engine::Fields<Descriptor>& fields)
{
    fields.Add("FriendlyName", &Descriptor::FriendlyName);
    fields.Add("key", &Descriptor::key);
    fields.Add("intVal", &Descriptor::intVal);
}

void Descriptor::OnLoaded()
{
    // The key must be settled first, since the friendly name falls back to it: asset "Blue" with
    // key "B" gets the friendly name "B".
    key = key.empty() ? Name() : key;
    FriendlyName = FriendlyName.empty() ? key : FriendlyName;
}

Descriptor* Descriptor::FromString(std::string_view descriptorName)
{
    if (const auto* slot = Descriptors::FindSlot(descriptorName)) {
        return (*slot)();
    }
    // Tells an id accessor from an unknown name: "Blue" is no slot but "dBlue" is, so "Blue" is
    // reported as "wrong type".
    const bool namesAnId = Descriptors::FindSlot(fmt::format("{}{}", Descriptors::ACCESSOR_PREFIX, descriptorName));
    throw std::invalid_argument(
        fmt::format("Descriptor '{}': {}", descriptorName, namesAnId ? "wrong type" : "not found"));
}

std::vector<Descriptor*> Descriptor::ArrayFromString(std::string_view descriptorListString)
{
    return ParseCommaList(descriptorListString, FromString);
}

} // namespace Tessarine

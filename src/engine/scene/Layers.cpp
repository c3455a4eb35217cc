/*
 * Translates layer names from data into indices and bit masks. The position of a name in the list
 * is its layer number.
 */
#include "engine/scene/Layers.h"

#include <fmt/format.h>

#include "engine/assets/Resources.h"
#include "engine/core/Json.h"

namespace Engine {

void Layers::Describe(Fields<Layers>& fields)
{
    fields.Add("names", &Layers::names);
}

const std::vector<std::string>& Layers::Names()
{
    static const std::vector<std::string> builtIn{"Default", "UI"};
    // Looked up once, on first use, and kept for the rest of the run.
    static const Layers* layers = Resources::Load<Layers>("Layers");
    return layers ? layers->names : builtIn;
}

int Layers::IndexOf(std::string_view name)
{
    const auto found = std::ranges::find(Names(), name);
    return found != Names().end() ? static_cast<int>(found - Names().begin()) : -1;
}

LayerMask LayerMask::FromJson(const Json& json, ReadContext&)
{
    if (json == "Everything") {
        // The default has all bits set, whereas the mask below starts with none.
        return {};
    }
    LayerMask mask{0};
    for (const Json& name : json) {
        const int layer = name.is_string() ? Layers::IndexOf(name.get<std::string>()) : -1;
        if (layer < 0) {
            throw DataError(fmt::format("there is no layer {}", ToText(name)));
        }
        // With the built-in names, ["UI"] is layer 1 and gives bits 2. An empty list gives no
        // layers.
        mask.bits |= Of(layer).bits;
    }
    return mask;
}

} // namespace Engine

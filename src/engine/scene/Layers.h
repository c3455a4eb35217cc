#pragma once

#include <string>
#include <vector>

#include "engine/assets/Asset.h"

namespace Engine {

/// The names of the 32 layers, by index: the asset "Layers". Without it there are "Default" and "UI".
class Layers : public Asset {
public:
    static void Describe(Fields<Layers>& fields);

    /// -1 for an unknown name.
    static int IndexOf(std::string_view name);

private:
    static const std::vector<std::string>& Names();

    std::vector<std::string> names;
};

/// A set of layers. In data: a list of names, or "Everything".
struct LayerMask {
    static constexpr std::uint32_t EVERYTHING = ~0u;

    std::uint32_t bits = EVERYTHING;

    static LayerMask Of(int layer) { return {1u << (layer & 31)}; }
    static LayerMask FromJson(const Json& json, ReadContext& context);

    bool Contains(int layer) const { return (bits & Of(layer).bits) != 0; }
};

} // namespace Engine

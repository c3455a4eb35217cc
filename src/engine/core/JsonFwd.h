#pragma once

#include <nlohmann/json_fwd.hpp>

namespace Engine {

/// A JSON value whose objects keep their members in order. Headers include this file, sources Json.h.
using Json = nlohmann::ordered_json;

} // namespace Engine

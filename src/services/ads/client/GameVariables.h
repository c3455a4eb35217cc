#pragma once

#include "engine/util/OrderedMap.h"

#include <optional>
#include <string>

namespace Kestro::FennixClient {

/// What a request tells the ad server of the player. A name without a value is sent as null.
using GameVariables = Engine::OrderedMap<std::string, std::optional<std::string>>;

} // namespace Kestro::FennixClient

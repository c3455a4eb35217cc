#pragma once

#include "engine/reflect/ValueType.h"
#include "services/tunables/IValueProvider.h"

/// How a tunable becomes a value of a member's type.
namespace Tessarine::TunableSetters {

/// Puts the earlier value back into the member that it is shown.
using Restore = Engine::ValueVisitor;

/// Numbers, flags and texts take the tunable of their own type. Lists of numbers or flags, and descriptors, inventory
/// items, item counts and lists of those, are parsed from a text tunable.
///
/// The member keeps its value when the text does not parse, which throws, and when nothing converts to its type, which
/// logs an error and returns no `Restore`.
Restore ApplySetterForValue(Engine::ValueRef member, const IValueProvider& valueProvider, const std::string& key);

} // namespace Tessarine::TunableSetters

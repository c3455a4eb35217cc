#include "app/states/State.h"

#include "engine/reflect/ValueType.h"

namespace Kestro::States {

// Uses the object's dynamic class, so derived states need no override.
std::string State::ToString() const
{
    return Engine::NameOfType(typeid(*this));
}

} // namespace Kestro::States

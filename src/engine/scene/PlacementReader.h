#pragma once

#include "engine/core/JsonFwd.h"

namespace Engine {

class SceneObject;

/// Applies the members of a template's object that are not components or children. Throws a DataError.
void ReadPlacement(SceneObject& object, Json members);

} // namespace Engine

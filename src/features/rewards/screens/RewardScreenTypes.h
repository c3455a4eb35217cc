/*
 * Declares the one call that registers the reward screens' component types.
 */
#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

void RegisterRewardScreenTypes(Engine::TypeRegistry& types);

} // namespace Tessarine

/*
 * Declares the single call that registers the types for rewards.
 */
#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

void RegisterRewardTypes(Engine::TypeRegistry& types);

} // namespace Tessarine

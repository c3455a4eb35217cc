/*
 * Declares the one call that registers the social types.
 */
#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

void RegisterSocialTypes(Engine::TypeRegistry& types);

} // namespace Tessarine

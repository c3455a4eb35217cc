#pragma once

namespace Engine {
class TypeRegistry;
} // namespace Engine

namespace Tessarine {

void RegisterAudioTypes(Engine::TypeRegistry& types);

} // namespace Tessarine

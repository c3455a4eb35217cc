#pragma once

namespace Engine {
class TypeRegistry;
}

namespace Tessarine {

/// Lets data name the components and behaviours that report.
void RegisterTelemetryTypes(Engine::TypeRegistry& types);

} // namespace Tessarine

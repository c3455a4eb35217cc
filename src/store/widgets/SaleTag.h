#pragma once

#include "engine/scene/SceneObject.h"

namespace Tessarine {

/// Shows a badge if the server has declared a sale by the time that the tunables are first known.
class SaleTag : public Engine::Component {
public:
    static void Describe(Engine::Fields<SaleTag>& fields);

    static bool IsSaleDeclared();

private:
    void OnFirstRun() override;
    void HandleOnlineData(bool firstTime);

    Engine::Handle<Engine::SceneObject> saleTag;
};

} // namespace Tessarine

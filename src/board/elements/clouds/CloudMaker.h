#pragma once

#include "board/view/ViewFwd.h"
#include "engine/scene/Component.h"

namespace Tessarine::View {

/// Dresses the cells of a group as puffs of cloud.
class CloudMaker : public Engine::Component {
public:
    static void Describe(Engine::Fields<CloudMaker>& fields);

private:
    void OnFirstRun() override;

    ObjectHandle cloudPrefab;
    /// Holds the cells; the parent unless it is given.
    ObjectHandle target;
};

} // namespace Tessarine::View

#pragma once

#include "board/view/ViewFwd.h"
#include "engine/scene/Component.h"

namespace Tessarine::View {

/// A place where a cloud can be put down.
class GroupAnchor : public Engine::Component {
public:
    static void Describe(Engine::Fields<GroupAnchor>& fields);

    bool IsOccupied() const { return static_cast<bool>(AttachedCellGroup); }

    int AnchorUniqueID = 0;
    Engine::Handle<CellGroup> AttachedCellGroup;

private:
    void OnFirstRun() override;
};

} // namespace Tessarine::View

/*
 * Registers the anchor with the board at its first run, so the ViewBoard instance must exist by
 * then.
 */
#include "board/elements/clouds/GroupAnchor.h"

#include "board/view/ViewBoard.h"
#include "engine/reflect/Fields.h"

namespace Tessarine::View {

void GroupAnchor::Describe(Engine::Fields<GroupAnchor>& fields)
{
    fields.Add("AnchorUniqueID", &GroupAnchor::AnchorUniqueID);
}

void GroupAnchor::OnFirstRun()
{
    ViewBoard::Instance()->AttachDragCellAnchor(this);
}

} // namespace Tessarine::View

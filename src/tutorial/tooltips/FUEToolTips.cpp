/*
 * Turns requests for tooltips into one dialog with an entry for each text. A request first closes
 * the open dialog, then adds the texts found for its descriptors, then its additional strings. The
 * dialog is made by `DialogAt` when the first text needs it, and `tooltipDialog` names it until
 * `HideTooltip` empties the handle.
 */
#include "tutorial/tooltips/FUEToolTips.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/localization/LocalText.h"
#include "content/descriptors/Descriptor.h"
#include "engine/scene/SceneObject.h"
#include "tutorial/tooltips/TooltipDialog.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"

#include <algorithm>

namespace Tessarine {

using Position = Events::ShowTooltips::Position;

void FUEToolTips::TooltipData::Describe(Engine::Fields<TooltipData>& fields)
{
    fields.Add("descriptor", &TooltipData::descriptor);
    fields.Add("notWith", &TooltipData::notWith);
    fields.Add("tooltipTitleStringID", &TooltipData::tooltipTitleStringID);
    fields.Add("tooltipTextStringID", &TooltipData::tooltipTextStringID);
}

void FUEToolTips::Describe(Engine::Fields<FUEToolTips>& fields)
{
    fields.Add("tooltipDialogPrefab", &FUEToolTips::tooltipDialogPrefab);
    fields.Add("toolTips", &FUEToolTips::toolTips);
    fields.Add("GameBoardTooltipAnchor", &FUEToolTips::GameBoardTooltipAnchor);
    fields.Add("CraftingTooltipAnchor", &FUEToolTips::CraftingTooltipAnchor);
    fields.Add("BoostTooltipAnchor", &FUEToolTips::BoostTooltipAnchor);
}

void FUEToolTips::OnFirstRun()
{
    App::EventManager().RegisterListenerForEvent<Events::ShowTooltips>(this, &FUEToolTips::ShowTooltip);
    App::EventManager().RegisterListenerForEvent<Events::HideTooltips>(this, [this](auto&) { HideTooltip(); });
}

void FUEToolTips::ShowTooltip(const Events::ShowTooltips& data)
{
    // Has to come first: `DialogAt` reuses a dialog that is still open, so the new texts would
    // join the old ones at the old anchor.
    HideTooltip();
    const auto isAskedFor = [&](const Descriptor* other) { return std::ranges::count(data.descriptors, other) > 0; };
    for (const Descriptor* descriptor : data.descriptors) {
        const auto entry = std::ranges::find(toolTips, descriptor, &TooltipData::descriptor);
        // Say A and B are asked for and A's entry has B in `notWith`: A is passed over and B is
        // shown. Asked for alone, A is shown. A descriptor without an entry is skipped.
        if (entry != toolTips.end() && std::ranges::none_of(entry->notWith, isAskedFor)) {
            const std::string text = Localized(entry->tooltipTextStringID);
            DialogAt(data.position).AddStringWithTitle(text, Localized(entry->tooltipTitleStringID));
        }
    }
    // These strings are shown as they come, without a lookup by ID, and a title that is given is
    // repeated above each of them.
    for (const std::string& text : data.additionalStrings) {
        if (data.additionalStringsTitle.empty()) {
            DialogAt(data.position).AddString(text);
        } else {
            DialogAt(data.position).AddStringWithTitle(text, data.additionalStringsTitle);
        }
    }
}

void FUEToolTips::HideTooltip()
{
    // The handle is emptied before the dialog starts to leave. A second call then does nothing,
    // and a new tooltip can open while the old one is still in motion.
    if (const auto dialog = std::exchange(tooltipDialog, {})) {
        LeaveInMotion(dialog->Owner());
    }
}

TooltipDialog& FUEToolTips::DialogAt(Position position)
{
    // The first text of a request picks the anchor and sends the event; three texts give one
    // dialog and one `TooltipShown`. The event goes out before that first text is added.
    if (!tooltipDialog) {
        const auto dialog = DialogManager::Instance()->ShowNonModalDialog(tooltipDialogPrefab, AnchorFor(position));
        // It grows away from the edge of the screen that its anchor is near.
        dialog->SetPivot(dialog->Parent()->Pivot());
        tooltipDialog = dialog->Find<TooltipDialog>();
        App::EventManager().SendEvent<Events::TooltipShown>();
    }
    return *tooltipDialog;
}

FUEToolTips::ObjectHandle FUEToolTips::AnchorFor(Position position) const
{
    switch (position) {
    case Position::Crafting:
        return CraftingTooltipAnchor;
    case Position::Boosts:
        return BoostTooltipAnchor;
    // `GameBoard` has no case of its own and ends up here.
    default:
        return GameBoardTooltipAnchor;
    }
}

} // namespace Tessarine

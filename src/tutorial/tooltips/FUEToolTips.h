#pragma once

#include "engine/scene/Component.h"
#include "tutorial/tooltips/TooltipEvents.h"

namespace Tessarine {

class TooltipDialog;

/// Answers the requests for tooltips, with one dialog at a time. It knows the texts of the board's descriptors.
class FUEToolTips : public Engine::Component {
public:
    struct TooltipData {
        static void Describe(Engine::Fields<TooltipData>& fields);

        Descriptor* descriptor = nullptr;
        /// Descriptors that name the thing more exactly, and silence this entry.
        std::vector<Descriptor*> notWith;
        std::string tooltipTitleStringID;
        std::string tooltipTextStringID;
    };

    static void Describe(Engine::Fields<FUEToolTips>& fields);

    /// Replaces the open tooltip. With nothing to say it opens none.
    void ShowTooltip(const Events::ShowTooltips& data);
    void HideTooltip();

private:
    void OnFirstRun() override;
    TooltipDialog& DialogAt(Events::ShowTooltips::Position position);
    ObjectHandle AnchorFor(Events::ShowTooltips::Position position) const;

    ObjectHandle tooltipDialogPrefab;
    std::vector<TooltipData> toolTips;
    ObjectHandle GameBoardTooltipAnchor;
    ObjectHandle CraftingTooltipAnchor;
    ObjectHandle BoostTooltipAnchor;

    Engine::Handle<TooltipDialog> tooltipDialog;
};

} // namespace Tessarine

#pragma once

namespace Tessarine::Ui {

/// Where the crafting panel is on its round: empty, recipe selected, in progress, finished, collected.
enum class CraftingPanelState {
    None,
    EmptyIntro,
    EmptyIdle,
    EmptyOutro,
    ProgressIntro,
    ProgressIdle,
    ProgressOutro,
    FormulaSelectedIntro,
    FormulaSelectedIdle,
    CraftingStartedIntro,
    CraftingFinishedIntro,
    CraftingFinishedIdle,
    CraftingCollectedIntro,
    ProgressContinue,
    CraftingCollectedOutro,
    InstantBuyIntro,
    InstantBuyIdle,
};

} // namespace Tessarine::Ui

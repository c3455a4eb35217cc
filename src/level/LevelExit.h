#pragma once

// What the dialogs that can end a level have in common.

namespace Tessarine {

/// Whether losing or leaving a level sends the player back to the start of the active campaign.
bool DoesLossResetCampaign();

/// Counts the level in play as quit, and goes to the map.
void QuitLevel();

} // namespace Tessarine

#pragma once

#include "app/GameFwd.h"

// Events about the scenes coming and going, and about what covers them.

namespace Tessarine::Events {

/// The title scene has run for the first time.
struct MainMenuLoaded {};

/// An intro scene has run for the first time.
struct CinematicLoaded {};

/// A life was spent and the change to the board scene is about to start.
struct LevelLoadStarted {};

/// The board of a level has started.
struct LevelLoaded {};

/// The board of a level was torn down.
struct LevelUnloaded {};

/// The island map has begun to initialise.
struct MapLoadStart {
    int campaignIndex = 0;
};

/// The island map is initialised.
struct MapLoaded {};

/// The map has finished the sequences that follow a level.
struct MapLoadedComplete {};

/// The map's controls have loaded.
struct MapUIControllerLoaded {};

/// The map's HUD has registered with the UI shell.
struct MapHudActivated {};

/// The island map is being left.
struct MapUnLoaded {};

/// The map shows another list of campaigns.
struct ActiveCampaignChanged {
    CampaignList* activeCampaign = nullptr;
};

/// The map moves to another island.
struct CurrentCampaignChunkChanged {
    int campaignIndex = 0;
    float interpolationTime = 0.0f;
};

/// A dialog has opened where there was none.
struct FirstDialogOpened {};

/// The last open dialog has closed.
struct LastDialogClosed {};

/// Something has covered the whole screen.
struct ScreenVeilEnabled {};

/// What covered the whole screen has gone.
struct ScreenVeilDisabled {};

} // namespace Tessarine::Events

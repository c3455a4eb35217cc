#pragma once

#include "engine/scene/Component.h"

namespace Tessarine {

/// Shows the player's id on the label beside it.
class UILabelPlayerID : public Engine::Component {
private:
    void OnFirstRun() override;
    void Refresh();
};

/// Shows the build and its time stamp on the label beside it.
class UILabelBuildNumber : public Engine::Component {
private:
    void OnFirstRun() override;
};

} // namespace Tessarine

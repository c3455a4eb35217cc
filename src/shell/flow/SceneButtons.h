#pragma once

#include "engine/scene/Component.h"

namespace Tessarine {

/// Leads from the title into the game: a new player to the first level, everyone else to the map.
class UIButtonEnterGame : public Engine::Component {
public:
    static void Describe(Engine::Fields<UIButtonEnterGame>& fields);

    /// Does nothing until the Hud's title sequence has finished.
    void OnClick();

protected:
    void OnCreate() override;
};

/// A button that leads to the map.
class UIButtonGoToMap : public Engine::Component {
public:
    static void Describe(Engine::Fields<UIButtonGoToMap>& fields);

    void OnClick();
};

} // namespace Tessarine

/*
 * Searches the whole stage for what effects can leave behind, by component type or by object name,
 * and returns the paths, so that a failed check for an empty list shows what stayed.
 */
#pragma once

#include "board/animation/effects/FreeFallEffect.h"
#include "board/view/effects/ViewEffect.h"
#include "engine/scene/SceneObject.h"

#include <string>
#include <vector>

namespace Testing {

/// The paths of the effects, thrown art, highlights and extra cameras that are on stage.
inline std::vector<std::string> StageLitter()
{
    using namespace Tessarine::View;
    std::vector<std::string> paths;
    for (const auto& component : Engine::Stage().FindAllInChildren<Engine::Component>()) {
        const std::string& name = component->Owner().Name();
        // Names are tested once per component, so one object can be listed several times.
        if (component.As<ViewEffect>() || component.As<FreeFallEffect>() || name.starts_with("CellGlow") ||
            name == "DarkenCamera" || name == "OverlayCamera") {
            paths.push_back(component->Owner().Path());
        }
    }
    if (const auto holder = Engine::FindObject("_moustacheEffectParent")) {
        paths.push_back(holder->Path());
    }
    return paths;
}

} // namespace Testing

#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Binding.h"

namespace Engine {

/// For a screen that lies over the whole game, as another app's would. While one is enabled, touches reach only the UI,
/// and the back key only the latest cover: code that polls `Input` sees neither. Give it a graphic that fills the
/// screen, on a canvas above all others.
class InputCover : public Component {
public:
    static void Describe(Fields<InputCover>& fields);

    /// Raised after `onBack` is called.
    Event<> BackPressed;

private:
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

    Binding onBack;
};

} // namespace Engine

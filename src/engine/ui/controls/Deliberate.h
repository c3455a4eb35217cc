#pragma once

#include "engine/input/Input.h"
#include "engine/scene/Component.h"

namespace Engine {

/// Beside a button that spends something: it takes no press that may have been meant for another thing. See
/// PointerInput.
class Deliberate : public Component {
public:
    /// When it last came up, by `Input::SeenTime`.
    double ShownSince() const { return shownSince; }

protected:
    void OnEnable() override
    {
        shownSince = Input::Instance().SeenTime();
        Input::Instance().NoteArrival();
    }

private:
    double shownSince = 0;
};

} // namespace Engine

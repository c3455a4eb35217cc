#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

#include <string>

namespace Tessarine {

/// Shows a tooltip when its icon is held. It hears the finger through the pointer and drag relays beside it.
class TooltipHelper : public Engine::Component {
public:
    static void Describe(Engine::Fields<TooltipHelper>& fields);

    void SetTooltipText(std::string title, std::string text);

    Engine::Event<> tooltipShown;

private:
    void OnFirstRun() override;

    Engine::Routine ShowAfterHold();

    float tapAndHoldTime = 0.6f;
    std::string tooltipTitle;
    std::vector<std::string> tooltipTextList;
};

} // namespace Tessarine

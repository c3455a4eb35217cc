#pragma once

#include <memory>

#include "app/IInitialize.h"
#include "devtools/automation/IAutomationConnection.h"
#include "engine/scene/Component.h"

namespace Tessarine::Automation {

/// Starts test automation, if the setting "automation.port" asks for it: as a server on that port, or as a client of
/// "automation.host" when that is set too.
class AutomationConnectionManager : public Engine::Component, public IInitialize {
public:
    void Initialize(std::function<void()> onInitialized) override;

private:
    void Start(int port);

    std::unique_ptr<IAutomationConnection> server;
};

} // namespace Tessarine::Automation

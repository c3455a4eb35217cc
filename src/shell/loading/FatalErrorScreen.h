#pragma once

#include "engine/scene/Component.h"

namespace Engine {
class Label;
}

namespace Tessarine::Loading {

/// Says that the installation is damaged, and offers only to quit. It needs nothing that start-up makes.
class FatalErrorScreen : public Engine::Component {
public:
    static void Describe(Engine::Fields<FatalErrorScreen>& fields);

    static void Show();

    void OnCloseClick();

protected:
    void OnCreate() override;

private:
    Engine::Handle<Engine::Label> title;
    Engine::Handle<Engine::Label> message;
    Engine::Handle<Engine::Label> buttonText;
};

} // namespace Tessarine::Loading

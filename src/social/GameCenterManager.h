#pragma once

#include "engine/scene/Component.h"
#include "social/ISocial.h"

namespace Tessarine {

/// Game Center, which this game does not use: it answers as no network does, and lets the plug-in's messages pass.
class GameCenterManager : public Engine::Component, public ISocial {
public:
    static void Describe(Engine::Fields<GameCenterManager>& fields)
    {
        fields.Method("OnNativeCallback", &GameCenterManager::OnNativeCallback);
    }

    void OnNativeCallback(const std::string& /*data*/) {}
    void LoadPicture(const std::string& /*path*/, bool /*isOwn*/, const std::string& /*uid*/) {}
};

} // namespace Tessarine

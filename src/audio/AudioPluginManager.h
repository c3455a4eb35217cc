#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

#include <string>

namespace Kestro::Audio {

/// The hook for a native plug-in that reports on the device's audio output. No platform has one, so it reports nothing.
class AudioPluginManager : public Engine::Component {
public:
    static AudioPluginManager* GetInstance() { return instance.Get(); }

    void Init() {}
    void CleanUp() {}

    std::string GetAudioOutputType() const { return "no"; }
    /// The plug-in would call that method of that object with each new output type.
    void RegisterAudioOutputChangeNotifications(const std::string& /*objectName*/, const std::string& /*callback*/) {}
    void UnregisterAudioOutputChangeNotifications() {}

    /// Whether another application's music plays in the background.
    Engine::Event<bool> OnBGMSourcePlaybackChanged;
    Engine::Event<const std::string&> OnAudioOutputTypeChanged;

private:
    void OnCreate() override { instance = this; }

    static inline constinit Engine::Handle<AudioPluginManager> instance;
};

} // namespace Kestro::Audio

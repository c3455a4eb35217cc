#pragma once

#include "app/App.h"
#include "audio/SoundManager.h"
#include "engine/sound/EventPlayer.h"
#include "support/GameTest.h"

namespace Kestro::Audio {

/// The running game, and a note of the effects that reach the event player.
class AudioTest : public Testing::GameTest, public Engine::Tracked {
protected:
    void Start()
    {
        BootToTitle();
        Step();
        player.EventPlayed.Add(this, [this](const std::string& event, const std::string&) {
            if (event.starts_with("PLAY_") && !event.starts_with("PLAY_SPLASH_")) {
                played.push_back(event);
            }
        });
    }

    static SoundManager& Sound() { return *Tessarine::App::SoundManager(); }

    /// What has been posted since the last call.
    std::vector<std::string> Played()
    {
        Step();
        return std::exchange(played, {});
    }

    float ValueOf(const AudioRTPC& parameter, SoundManager::Emitter object = {}) const
    {
        return player.ParameterValue(parameter.ID(), object);
    }

    Engine::EventPlayer& player = Engine::EventPlayer::Instance();

private:
    std::vector<std::string> played;
};

} // namespace Kestro::Audio

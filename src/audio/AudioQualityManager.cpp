/*
 * Turns the device's performance class into a number and sends it to the sounds as a game
 * parameter.
 */
#include "audio/AudioQualityManager.h"

#include "app/App.h"
#include "app/platform/IPlatform.h"
#include "audio/SoundManager.h"

namespace Kestro::Audio {

void AudioQualityManager::Init()
{
    UpdateDeviceAudioQualitySettings(Tessarine::App::Platform().HardwareDevice().PerfCaps());
}

void AudioQualityManager::UpdateDeviceAudioQualitySettings(DeviceCaps qualitySettings)
{
    constexpr int QUALITY_PER_CLASS = 50;
    if (qualitySettings != DeviceCaps::None) {
        // A class with the value 2 gives 100. `None` skips this, so the last quality stays, or 100
        // at first.
        AudioQuality = static_cast<int>(qualitySettings) * QUALITY_PER_CLASS;
    }
    soundManager.SetGameParameter(AudioRTPCList::DEVICEQUALITYSETTING, static_cast<float>(AudioQuality));
}

} // namespace Kestro::Audio

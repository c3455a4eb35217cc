#pragma once

#include "app/platform/HardwareDevice.h"
#include "audio/BaseAudioManager.h"

namespace Kestro::Audio {

/// Tells the sounds the device's performance class, as a parameter from 0 to 100.
class AudioQualityManager : public BaseAudioManager {
public:
    using BaseAudioManager::BaseAudioManager;
    using DeviceCaps = Tessarine::Platform::HardwareDevice::DeviceCaps;

    void Init();
    /// `None` sends the last quality again.
    void UpdateDeviceAudioQualitySettings(DeviceCaps qualitySettings);

private:
    int AudioQuality = 100;
};

} // namespace Kestro::Audio

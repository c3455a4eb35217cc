#pragma once

#include "audio/BaseAudioManager.h"
#include "engine/sound/SoundId.h"

#include <map>
#include <string>
#include <vector>

namespace Engine {
class TextAsset;
} // namespace Engine

namespace Kestro::Audio {

/// Loads the sound banks in stages: the splash screen's at once, the rest after start-up, and a charm's while it shows.
class SoundBankManager : public BaseAudioManager {
public:
    using BankNames = std::vector<std::string>;
    using BankIds = std::vector<Engine::SoundId>;

    SoundBankManager(PlatformAudio::SoundEngine& soundEngine, SoundManager& soundManager);

    void LoadSplashScreenSoundBanks();
    /// On a device of the high class, with the sparkle banks.
    void LoadGlobalSoundBanks();
    void LoadSparkleSoundBanks();

    /// One id for each name; 0 for a bank that did not load.
    BankIds LoadSoundBanks(const BankNames& soundBanks);
    BankIds LoadDecodeBanks(const BankNames& soundBanks, bool saveDecodeBank);
    /// Stops at the first id 0.
    void UnloadSoundBanks(const BankIds& bankIDs);

    /// Leaves the banks for ClearLevelSpecificSoundBanks to unload.
    void CueUnloadSoundBanks(BankIds bankIDs);
    void ClearLevelSpecificSoundBanks();

    /// A charm's bank. Loading it twice, or unloading one that is not loaded, does nothing.
    void LoadSoundBankFromAssetBundle(const Engine::TextAsset& asset);
    void UnloadSoundBankFromAssetBundle(const Engine::TextAsset& asset);

    Engine::SoundId LoadSoundBankFromMemory(std::string_view bytes);
    void UnloadSoundBankFromMemory(Engine::SoundId bankID, std::string_view bytes);

private:
    struct AssetBankData {
        Engine::SoundId bankId = 0;
        std::string dataInMemory;
    };

    std::vector<BankIds> banksToUnloadOnLevelComplete;
    std::map<const Engine::TextAsset*, AssetBankData> assetBundleSoundBanks;
};

} // namespace Kestro::Audio

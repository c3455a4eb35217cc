/*
 * Loads and unloads sound banks through the sound engine, in groups with different lifetimes. The
 * splash screen's banks load on construction, and the global ones when LoadGlobalSoundBanks is
 * called; their ids are not kept. Level banks are loaded by callers, who queue the returned ids
 * for ClearLevelSpecificSoundBanks to unload. Banks from asset bundles are tracked by their asset,
 * together with the bytes they were loaded from.
 */
#include "audio/SoundBankManager.h"

#include "app/App.h"
#include "app/platform/HardwareDevice.h"
#include "app/platform/IPlatform.h"
#include "audio/SoundManager.h"
#include "audio/adapters/SoundEngine.h"
#include "engine/assets/Asset.h"

namespace Kestro::Audio {

namespace {

constexpr bool KEEP_DECODED = true;

} // namespace

SoundBankManager::SoundBankManager(PlatformAudio::SoundEngine& soundEngine, SoundManager& soundManager)
    : BaseAudioManager(soundEngine, soundManager)
{
    // Runs inside the constructor, so the sound engine must already be able to load banks.
    LoadSplashScreenSoundBanks();
}

void SoundBankManager::LoadSplashScreenSoundBanks()
{
    const BankNames splashScreenBanks = {"Tessarine_Data", "Tessarine_SplashScreen_SFX"};
    const BankNames splashScreenLoadDecodeBanks = {"Tessarine_Instruments_Initial_LD"};
    LoadSoundBanks(splashScreenBanks);
    LoadDecodeBanks(splashScreenLoadDecodeBanks, KEEP_DECODED);
}

void SoundBankManager::LoadGlobalSoundBanks()
{
    const BankNames globalSoundBanks = {"Tessarine_Music", "Tessarine_Media", "Tessarine_Rewards", "Tessarine_Social"};
    const BankNames essentialLoadDecodeBanks = {"Tessarine_Instruments_Essentials_LD", "Tessarine_SFX_LD"};
    LoadSoundBanks(globalSoundBanks);
    LoadDecodeBanks(essentialLoadDecodeBanks, KEEP_DECODED);

    using DeviceCaps = Tessarine::Platform::HardwareDevice::DeviceCaps;
    // Only the High class gets the sparkle instruments here; on other devices they stay out unless
    // LoadSparkleSoundBanks is called directly.
    if (Tessarine::App::Platform().HardwareDevice().PerfCaps() == DeviceCaps::High) {
        LoadSparkleSoundBanks();
    }
}

void SoundBankManager::LoadSparkleSoundBanks()
{
    const BankNames sparkleLoadDecodeBanks = {"Tessarine_Instruments_Sparkles_LD"};
    LoadDecodeBanks(sparkleLoadDecodeBanks, KEEP_DECODED);
}

// The ids come back in the order of the names, ready to hand to CueUnloadSoundBanks or
// UnloadSoundBanks.
SoundBankManager::BankIds SoundBankManager::LoadSoundBanks(const BankNames& soundBanks)
{
    BankIds ids;
    for (const std::string& name : soundBanks) {
        ids.push_back(soundEngine.LoadSoundBank(name));
    }
    return ids;
}

SoundBankManager::BankIds SoundBankManager::LoadDecodeBanks(const BankNames& soundBanks, bool saveDecodeBank)
{
    BankIds ids;
    for (const std::string& name : soundBanks) {
        ids.push_back(soundEngine.LoadDecodeSoundBank(name, saveDecodeBank));
    }
    return ids;
}

void SoundBankManager::UnloadSoundBanks(const BankIds& bankIDs)
{
    for (const Engine::SoundId id : bankIDs) {
        if (id == 0) {
            return;
        }
        soundEngine.UnloadSoundBank(id);
    }
}

void SoundBankManager::CueUnloadSoundBanks(BankIds bankIDs)
{
    // Each call adds a group of its own, and nothing is unloaded until the level's banks are
    // cleared.
    banksToUnloadOnLevelComplete.push_back(std::move(bankIDs));
}

void SoundBankManager::ClearLevelSpecificSoundBanks()
{
    for (const BankIds& ids : banksToUnloadOnLevelComplete) {
        UnloadSoundBanks(ids);
    }
    // Emptying the queue keeps a second call from unloading the same ids again.
    banksToUnloadOnLevelComplete.clear();
}

void SoundBankManager::LoadSoundBankFromAssetBundle(const Engine::TextAsset& asset)
{
    // The key is the asset's address, so the same object must be passed to unload. Loading it
    // again does nothing and is not counted: after two loads, one unload removes the bank.
    const auto [entry, isNew] = assetBundleSoundBanks.try_emplace(&asset);
    if (isNew) {
        AssetBankData& bank = entry->second;
        // Stored beside the id because unloading needs the same bytes as loading.
        bank.dataInMemory = asset.text;
        bank.bankId = LoadSoundBankFromMemory(bank.dataInMemory);
    }
}

void SoundBankManager::UnloadSoundBankFromAssetBundle(const Engine::TextAsset& asset)
{
    // `extract` takes the entry out of the map but keeps it alive until the end of this block, so
    // its id and bytes can still be used for the call. An asset that was not loaded gives an empty
    // result and is ignored.
    if (const auto entry = assetBundleSoundBanks.extract(&asset)) {
        UnloadSoundBankFromMemory(entry.mapped().bankId, entry.mapped().dataInMemory);
    }
}

Engine::SoundId SoundBankManager::LoadSoundBankFromMemory(std::string_view bytes)
{
    return soundEngine.LoadSoundBankFromMemory(bytes);
}

void SoundBankManager::UnloadSoundBankFromMemory(Engine::SoundId bankID, std::string_view bytes)
{
    // When the manager has no sound engine, the call is skipped; the caller above has already
    // dropped its entry by then.
    if (soundManager.SoundEngine()) {
        soundEngine.UnloadSoundBankFromMemory(bankID, bytes);
    }
}

} // namespace Kestro::Audio

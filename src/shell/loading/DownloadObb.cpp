/*
 * Goes on to the next scene, either at once from OnEnable or by way of the expansion file. On the
 * longer way FindExternalStorage sets expPath, and StartDownload fetches the file if it is missing
 * and starts loadLevel. That routine waits for the file, loads it as a bundle, copies the sound
 * files out and then changes the scene. The downloadStarted flag keeps two such routines from
 * loading at once, and Show switches the screen between waiting, missing storage and failure.
 */
#include "shell/loading/DownloadObb.h"

#include "engine/bundles/BundleDownload.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "shell/loading/ExpansionFileDownloader.h"
#include "shell/platform/PlugIns.h"

namespace Tessarine {

namespace Files = Engine::Files;

namespace {

constexpr float POLL_SECONDS = 0.5f;
constexpr std::string_view BANK_FOLDER = "/Audio/GeneratedSoundBanks/Android/";
// Banks are copied by name, so a new one has to be added here, whereas the .wem files are found by
// listing the folder.
constexpr std::array BANKS = {
    "Tessarine_Instruments_Initial_LD.bnk",
    "Tessarine_Instruments_Sparkles_LD.bnk",
    "Tessarine_Instruments_Essentials_LD.bnk",
    "Tessarine_Data.bnk",
    "Tessarine_Media.bnk",
    "Tessarine_Music.bnk",
    "Tessarine_SFX_LD.bnk",
    "Tessarine_SplashScreen_SFX.bnk",
    "Init.bnk",
};

/// The banks, and then the media that they stream, whose names follow the audio content.
std::vector<std::string> SoundFiles(const std::string& folder)
{
    std::vector<std::string> names(BANKS.begin(), BANKS.end());
    for (const std::string& path : Files::List(folder)) {
        if (path.ends_with(".wem")) {
            names.push_back(Files::FileName(path));
        }
    }
    return names;
}

std::string SystemText(const std::string& key)
{
    return PlugIns::Instance().GetLocalizedStringFromSystem(key);
}

} // namespace

void DownloadObb::Describe(Engine::Fields<DownloadObb>& fields)
{
    fields.Add("TitleLabel", &DownloadObb::TitleLabel);
    fields.Add("NoExternalStorageLabel", &DownloadObb::NoExternalStorageLabel);
    fields.Add("DownloadFailedLabel", &DownloadObb::DownloadFailedLabel);
    fields.Add("WaitLabel", &DownloadObb::WaitLabel);
    fields.Add("RetryButton", &DownloadObb::RetryButton);
    fields.Add("RetryButtonText", &DownloadObb::RetryButtonText);
    fields.Add("LoadingIndicator", &DownloadObb::LoadingIndicator);
    fields.Add("nextScene", &DownloadObb::nextScene);
    fields.Method("OnRetryClick", &DownloadObb::OnRetryClick);
}

bool DownloadObb::extractAssets()
{
    const std::string source = Files::Combine(Files::StreamingAssetsDirectory(), BANK_FOLDER);
    const std::string target = Files::DataPath(BANK_FOLDER);
    // A folder that cannot be created already makes the result false, but the files are still
    // tried.
    bool complete = Files::CreateDirectories(target);
    for (const std::string& name : SoundFiles(source)) {
        // BANK_FOLDER ends in a slash, so the names can be appended directly. One failed file is
        // logged and the loop goes on with the rest.
        const std::optional<std::string> bytes = Files::Read(source + name);
        if (!bytes || !Files::Write(target + name, *bytes)) {
            Engine::Log::Warning("The sound file {} could not be extracted", name);
            complete = false;
        }
    }
    return complete;
}

void DownloadObb::OnEnable()
{
    Engine::World::Instance().LoadScene(nextScene);
}

bool DownloadObb::FindExternalStorage()
{
    // An empty path stands for missing storage, and the other methods rely on expPath having been
    // set here.
    expPath = ExpansionFileDownloader::StoragePath().value_or("");
    if (expPath.empty()) {
        SetNoExternalStorage();
    }
    return !expPath.empty();
}

void DownloadObb::StartDownload()
{
    SetDownloading();
    // False on the first call and true on later ones. With the file present, a repeated call
    // returns while a load is under way or done, but starts anew after a failed load, because that
    // clears downloadStarted.
    const bool isRepeat = std::exchange(alreadyLogged, true);
    if (!ExpansionFileDownloader::MainFilePath(expPath)) {
        ExpansionFileDownloader::Fetch();
    } else if (isRepeat && downloadStarted) {
        return;
    }
    StartRoutine(loadLevel());
}

Engine::Routine DownloadObb::loadLevel()
{
    std::optional<std::string> path = ExpansionFileDownloader::MainFilePath(expPath);
    // Polls every half second for as long as the file is missing; there is no time limit.
    while (!path) {
        co_await Engine::Seconds(POLL_SECONDS);
        path = ExpansionFileDownloader::MainFilePath(expPath);
    }
    // Several calls of StartDownload can leave several routines polling for the same file. The
    // first to get here goes on and the others end.
    if (std::exchange(downloadStarted, true)) {
        co_return;
    }

    LoadingIndicator->SetActive(true);
    const Engine::BundleDownload download("file://" + *path, 0);
    co_await Engine::Until([&] { return download.IsDone(); });
    if (!download.Error().empty()) {
        // Must be cleared, or a retry would be turned away by StartDownload or by the test above.
        downloadStarted = false;
        SetDownloadFailed();
        co_return;
    }

    // Runs before the scene is loaded, so the copied banks are in place when it starts. A file
    // that could not be copied does not hold the scene back.
    extractAssets();
    Engine::World& world = Engine::World::Instance();
    world.LoadScene(nextScene);
    co_await Engine::Until([&] { return !world.IsLoadingScene(); });
    LoadingIndicator->SetActive(false);
}

void DownloadObb::SetDownloading()
{
    Show("obb_scene_game_start_title", WaitLabel, "obb_scene_game_start_text");
}

void DownloadObb::SetNoExternalStorage()
{
    Show("obb_scene_no_ext_storage_title", NoExternalStorageLabel, "obb_scene_no_ext_storage_text");
}

void DownloadObb::SetDownloadFailed()
{
    Show("obb_scene_downloading_failed_title", DownloadFailedLabel, "obb_scene_downloading_failed_body");
    RetryButtonText->SetText(SystemText("obb_scene_try_again_btn_text"));
}

void DownloadObb::Show(const std::string& titleKey, Engine::Handle<Engine::Label> message,
                       const std::string& messageKey)
{
    TitleLabel->SetText(SystemText(titleKey));
    message->SetText(SystemText(messageKey));
    for (const auto& label : {NoExternalStorageLabel, DownloadFailedLabel, WaitLabel}) {
        // Just the label passed as the message stays visible, so the three texts cannot overlap.
        label->Owner().SetActive(label == message);
    }
    // Which label was passed also decides the rest: the retry button belongs to a failure and the
    // loading indicator to waiting.
    RetryButton->Owner().SetActive(message == DownloadFailedLabel);
    LoadingIndicator->SetActive(message == WaitLabel);
}

} // namespace Tessarine

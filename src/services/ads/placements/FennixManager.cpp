/*
 * Sets up the ad client and takes an ad from request to close. ShowPlacement starts a load whose
 * result is either drawn at once or kept until ShowPendingPlacement asks for it, and both ways
 * lead through DrawPlacement. A failed load, a refused drawing and a closed ad all end in Dismiss,
 * which runs the waiting callback. There is one such callback, one pending placement and one
 * running request number, so a new request takes over from the last. GetAdJSON stands apart: it
 * fetches an ad as data and touches none of that state.
 */
#include "services/ads/placements/FennixManager.h"

#include "app/flow/IGameStateProvider.h"
#include "app/localization/ILocalizer.h"
#include "app/localization/Language.h"
#include "audio/SoundManager.h"
#include "audio/adapters/SoundEngine.h"
#include "content/items/InventoryItem.h"
#include "content/levels/LevelDescription.h"
#include "engine/io/Settings.h"
#include "engine/scene/World.h"
#include "engine/util/Numbers.h"
#include "level/autoplay/AutoPlay.h"
#include "profile/IMetagame.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "sdk/network/CorvelBridge_Network.h"
#include "services/ads/client/Fennix.h"
#include "services/ads/client/FennixBase.h"
#include "services/ads/difficulty/DDAFennixProvider.h"
#include "services/ads/placements/AdRegistry.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "telemetry/WendermoorObject.h"
#include "tutorial/FUEController.h"
#include "ui/BackButton.h"

namespace Tessarine {

using Kestro::Fennix;
using Kestro::FennixClient::FennixBase;

namespace {

constexpr const char* PROTOCOL = "https://";
constexpr const char* PRODUCT_ID = "tzv-vales";

constinit Engine::Handle<FennixManager> instance;

// Callers may pass an empty action, which must not be invoked.
void Call(const FennixManager::Action& action)
{
    if (action) {
        action();
    }
}

void SetSoundSuspended(bool suspended)
{
    const Kestro::Audio::SoundManager* sound = App::SoundManager();
    if (!sound || !sound->SoundEngine()) {
        return;
    }
    if (suspended) {
        sound->SoundEngine()->EngineSuspend();
    } else {
        sound->SoundEngine()->EngineResume();
    }
}

void OnFennixAdEvent(const FennixBase::FennixAdEvent& adEvent)
{
    using enum FennixBase::FennixAdEventType;
    // Both events are reported, told apart by the flag: true for a click, false for a close.
    if (adEvent.EventType == AdClicked || adEvent.EventType == AdClosed) {
        WendermoorObject::Instance().ReportFennixVariables(adEvent.EventType == AdClicked, adEvent.AdId.value_or(""));
    }
}

void OnJSONAdsLoaded(const FennixManager::FennixAdCallback& jsonLoadCallback,
                     const std::optional<FennixBase::JsonAds>& ads)
{
    Engine::Json payload;
    if (ads && !ads->empty()) {
        // Only the first ad is used, and its view is reported here because nothing else will show
        // it.
        payload = ads->front()->GetHashtablePayload();
        ads->front()->TrackView();
    }
    if (jsonLoadCallback) {
        // The pointer leads to a local, so the callback must copy what it wants to keep. It gets
        // null when there was no ad or the payload is no object.
        jsonLoadCallback(payload.is_object() ? &payload : nullptr);
    }
}

} // namespace

void FennixManager::Describe(Engine::Fields<FennixManager>& fields)
{
    fields.Add("IngredientList", &FennixManager::IngredientList);
    fields.Add("Currency", &FennixManager::Currency);
    fields.Add("adRequestTimeoutSeconds", &FennixManager::adRequestTimeoutSeconds);
    fields.Method("BackButtonClicked", &FennixManager::BackButtonClicked);
}

Engine::Handle<FennixManager> FennixManager::Instance()
{
    return instance;
}

bool FennixManager::IsConnected()
{
    return CorvelBridge_Network::GetComponent().GetNetworkStatus() == CorvelBridge_Network::STATUS_OK;
}

std::string FennixManager::GetLocale()
{
    return App::Localizer().CurrentLanguage().languageCode;
}

std::string FennixManager::GetServerEnvironment()
{
    return Engine::Settings::Get(AppEnvironment::IsReleaseBuild() ? "ads.liveServerURL" : "ads.stageServerURL");
}

void FennixManager::Initialize(Action onInitialized)
{
    // Until this line Instance() is empty, and callers have to allow for that.
    instance = this;
    Owner().KeepAcrossScenes();
    if (const auto backButton = Owner().Find<Meta::BackButton>()) {
        backButton->RegisterBackButton();
    }
    SetupURL();
    // The registry's default "-1" parses and gives -1; the 0 is for text that is no number.
    lastPlayedLevel = Engine::Numbers::ParseInt(AdRegistry::LAST_PLAYED_LEVEL.Read()).value_or(0);
    timeSinceAd = Engine::DateTime::Parse(AdRegistry::TIME_SINCE_AD.Read()).value_or(Engine::DateTime::MinValue());
    App::GameState().OnGameplayEnter.Add(this, &FennixManager::OnLevelStart);
    App::GameState().OnScoreFinalized.Add(this, &FennixManager::OnScoreFinalized);
    Call(onInitialized);
}

void FennixManager::OnDestroy()
{
    // One that was never initialised has read nothing, and must not write its defaults.
    if (instance.Life() == Life()) {
        AdRegistry::LAST_PLAYED_LEVEL.Write(std::to_string(lastPlayedLevel));
        AdRegistry::TIME_SINCE_AD.Write(timeSinceAd.ToString());
    }
}

void FennixManager::SetupURL()
{
    ServerSideTunablesManager& tunables = ServerSideTunablesManager::Instance();
    if (tunables.HasOnlineData()) {
        AttemptCreateSSTFennixURL();
    } else {
        // The client gets a usable address straight away, and is configured again if the tunables
        // arrive later.
        CreateFennixURL(GetServerEnvironment());
        tunables.OnAllClientsHaveOnlineData.Add(this, &FennixManager::OnSSTData);
    }
}

void FennixManager::OnSSTData(bool /*firstTime*/)
{
    // Only the first arrival matters, so the listener takes itself off.
    ServerSideTunablesManager::Instance().OnAllClientsHaveOnlineData.Remove(this, &FennixManager::OnSSTData);
    AttemptCreateSSTFennixURL();
}

void FennixManager::AttemptCreateSSTFennixURL()
{
    const std::string server = ServerSideTunablesManager::Instance().GetStringProperty(SSTOverrideServerKey, "");
    CreateFennixURL(server.empty() ? GetServerEnvironment() : server);
}

void FennixManager::CreateFennixURL(const std::string& server)
{
    const bool namesItsScheme = Engine::Text::Contains(server, "://");
    Fennix::Configure(namesItsScheme ? "" : PROTOCOL, server, PRODUCT_ID, Platform(), GetLocale());
    if (const auto& client = Fennix::Base()) {
        // This method can run twice in a session. Without the removal, a client that outlived the
        // second call would report each event twice.
        client->AdEvents.RemoveAll(this);
        client->AdEvents.Add(this, [](const FennixBase::FennixAdEvent& adEvent) { OnFennixAdEvent(adEvent); });
    }
}

void FennixManager::OnLevelStart(LevelDescription* level)
{
    if (!level) {
        return;
    }
    const bool isDailyChallenge = level->levelType == Meta::LevelType::DailyChallenge;
    // Written for both kinds of level, so that an ordinary one clears the mark of an earlier daily
    // challenge. A daily challenge leaves lastPlayedLevel and isReplay untouched.
    AdRegistry::LAST_PLAYED_LEVEL_IS_DAILY_CHALLENGE.Write(Engine::Text::FromBool(isDailyChallenge));
    if (isDailyChallenge) {
        return;
    }
    // Stored counting from 1: the level at index 0 becomes 1, and an index of -1 becomes 0.
    lastPlayedLevel = Metagame().IndexFromDescription(level, false) + 1;
    AdRegistry::LAST_PLAYED_LEVEL.Write(std::to_string(lastPlayedLevel));
    isReplay = Progress().GetHighScoreForLevel(level->SceneFilename) > 0;
}

void FennixManager::OnScoreFinalized(bool /*win*/, int /*score*/, int /*stars*/)
{
    DDAFennixProvider::Instance().LoadDDAData(PLACEMENT_END_OF_GAME_DDA);
    // Only loads the ad; it is drawn when ShowPendingPlacement asks for it by this name.
    ShowPlacement(PLACEMENT_LEVEL_END, "", {}, false);
}

bool FennixManager::AreRequestsSkipped() const
{
    // The last test also guards ShowPlacement and GetAdJSON, which use the client without checking
    // it again.
    return AutoPlay::IsAutoPlayEnabled() || cheatSkip || !IsConnected() || !Fennix::Base();
}

FennixManager::GameVariables FennixManager::VariablesFor(const std::string& context) const
{
    GameVariables variables = ConstructParamDictionary();
    if (!context.empty()) {
        variables["_context"] = context;
    }
    return variables;
}

void FennixManager::ShowPlacement(const std::string& placementName, const std::string& context, Action callback,
                                  bool showAfterLoaded, Condition condition)
{
    // The earlier request's callback is dropped here without being called.
    fennixDismissCallback = nullptr;
    hasPendingPlacement = false;
    const int request = ++latestRequest;
    if (AreRequestsSkipped()) {
        Call(callback);
        return;
    }
    // All of this is set before Load, so it is in place even if the result arrives inside that
    // call.
    fennixDismissCallback = std::move(callback);
    requestingScene = Engine::World::Instance().SceneName();
    isStillWanted = std::move(condition);
    if (!showAfterLoaded) {
        pendingPlacementName = placementName;
    }
    const auto handler = showAfterLoaded ? &FennixManager::OnPlacementLoaded : &FennixManager::MarkPlacementLoaded;
    // The handle tells whether the manager still exists when the answer comes. If request 3 was to
    // show at once and 4 has been made since, the result of 3 is ignored.
    const auto onResult = [manager = Engine::Handle<FennixManager>(this), handler, showAfterLoaded,
                           request](bool loadSuccessful) {
        // One that was to show at once has missed its moment if another has been asked for since.
        if (manager && (!showAfterLoaded || request == manager->latestRequest)) {
            std::invoke(handler, *manager, loadSuccessful);
        }
    };
    Fennix::Base()->Load(placementName, VariablesFor(context), onResult, adRequestTimeoutSeconds);
}

void FennixManager::MarkPlacementLoaded(bool loadSuccessful)
{
    // After a success the callback goes on waiting, and ShowPendingPlacement puts its own in its
    // place.
    hasPendingPlacement = loadSuccessful;
    if (!loadSuccessful) {
        Dismiss();
    }
}

void FennixManager::OnPlacementLoaded(bool loadSuccessful)
{
    if (loadSuccessful) {
        DrawPlacement();
    } else {
        Dismiss();
    }
}

bool FennixManager::ShowPendingPlacement(const std::string& placementName, Action callback)
{
    // The exchange comes first, so the flag is cleared even when the name does not match: a loaded
    // ad is offered once.
    const bool isPending =
        std::exchange(hasPendingPlacement, false) && !placementName.empty() && placementName == pendingPlacementName;
    fennixDismissCallback = std::move(callback);
    if (isPending) {
        DrawPlacement();
    } else {
        pendingPlacementName.clear();
        Dismiss();
    }
    // True says that the ad was waiting, not that it was drawn; DrawPlacement may have refused it
    // and already run the callback.
    return isPending;
}

bool FennixManager::MayDraw() const
{
    // The ad may have gone since it loaded: with its client, or to make room for another.
    const bool hasAd = Fennix::Base()->currentAd.Ad->IsLoaded();
    // A slow one must not break into what the player has turned to meanwhile.
    const bool isSameScene = Engine::World::Instance().SceneName() == requestingScene;
    // A request without a condition is held back only by a change of scene.
    const bool isInPlace = isSameScene && (!isStillWanted || isStillWanted());
    return hasAd && isInPlace && Engine::FindObject("EventSystem") && !FUEController::IsLessonAtHand();
}

void FennixManager::DrawPlacement()
{
    if (isDrawing) {
        // The ad that is up calls back when it closes.
        return;
    }
    if (!MayDraw()) {
        Dismiss();
        return;
    }
    // Each ad is an InputCover, which keeps the pointer and the back key from the game beneath.
    isDrawing = true;
    // Sound, back button and time are all settled before Show, so that an ad closing within that
    // call would still be undone properly by OnFennixClosed.
    SetSoundSuspended(true);
    EnableBackButton(true);
    timeSinceAd = Engine::Clock::UtcNow();
    // Saved at once and not only in OnDestroy, so the time survives if the app is ended abruptly.
    AdRegistry::TIME_SINCE_AD.Write(timeSinceAd.ToString());
    Fennix::Base()->Show([manager = Engine::Handle<FennixManager>(this)](bool /*clicked*/) {
        if (manager) {
            manager->OnFennixClosed();
        }
    });
}

void FennixManager::OnFennixClosed()
{
    // Cleared before Dismiss because the callback may ask for another ad, which DrawPlacement
    // would turn away while this is set.
    isDrawing = false;
    SetSoundSuspended(false);
    EnableBackButton(false);
    Dismiss();
}

void FennixManager::Dismiss()
{
    // The member is emptied before the call, so the callback runs once, and one that it sets
    // through a new request is not wiped afterwards.
    Call(std::exchange(fennixDismissCallback, nullptr));
}

void FennixManager::OnApplicationPause(bool paused)
{
    if (!paused && isDrawing) {
        StartRoutine(SuspendSoundAgain());
    }
}

/// The sound manager wakes the sound whenever the game comes back to the front.
Engine::Routine FennixManager::SuspendSoundAgain()
{
    // Waiting a frame lets the sound manager wake the sound first; suspending earlier would be
    // undone by it.
    co_await Engine::NextFrame();
    // The ad may have closed during that frame, and then this resumes the sound instead.
    SetSoundSuspended(isDrawing);
}

void FennixManager::GetAdJSON(const std::string& placementName, const std::string& context, FennixAdCallback callback)
{
    if (AreRequestsSkipped()) {
        // The callback is still called, inside this call and with null, so callers need not treat
        // a skipped request separately.
        OnJSONAdsLoaded(callback, std::nullopt);
        return;
    }
    // The handler is a free function that owns the callback, so the answer can arrive after this
    // manager has gone.
    Fennix::Base()->GetAds(placementName, VariablesFor(context), std::bind_front(OnJSONAdsLoaded, std::move(callback)),
                           adRequestTimeoutSeconds);
}

void FennixManager::EnableBackButton(bool enable)
{
    if (const auto backButton = Owner().Find<Meta::BackButton>()) {
        backButton->MoveToTop();
        backButton->SetEnabled(enable);
    }
}

} // namespace Tessarine

/*
 * Shows a charm by loading its template from a bundle and placing a copy under the widget.
 * SetCharm starts the request in LoadCharm; the answer comes through OnCharmLoaded and TakeAnswer
 * to Show. Meanwhile loadingCharmDesc names the awaited charm and charmDesc the current one. Use
 * counts, bank counts and request counters are shared by all widgets: LoadCharm raises a charm's
 * use, and CancelPendingRequest and ClearCharm lower it. Sounds and greetings asked for early wait
 * for Show.
 */
#include "features/charms/CharmWidget.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/platform/HardwareDevice.h"
#include "app/platform/IPlatform.h"
#include "audio/AudioBindings.h"
#include "audio/SoundBankManager.h"
#include "audio/SoundManager.h"
#include "content/bundles/AssetBundleManager.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Template.h"
#include "features/charms/CharmList.h"
#include "map/MapEvents.h"
#include "profile/save/GamePersistableManager.h"
#include "social/SocialData.h"

namespace Tessarine {

using Bundles::AssetBundleManager;
using Kestro::Audio::SoundManager;

namespace {

/// How many widgets show a charm or wait for it. Its sound bank stays loaded for as long as any does.
struct CharmUse {
    int widgets = 0;
    Engine::Handle<Engine::TextAsset> loadedBank;
};

// The first call for a charm makes an entry with no widgets and no bank. An unordered_map keeps
// references to its elements valid when it grows, so callers may hold the result.
CharmUse& UseOf(const CharmDescription& charm)
{
    static std::unordered_map<const CharmDescription*, CharmUse> charmDataUsageCounters;
    return charmDataUsageCounters[&charm];
}

/// How many charms have loaded a bank: a family shares one.
int& CharmsUsing(Engine::Handle<Engine::TextAsset> bank)
{
    static std::unordered_map<Engine::Handle<Engine::TextAsset>, int> soundBanksLoaded;
    return soundBanksLoaded[bank];
}

void LoadSoundBank(const CharmDescription& charm, const Engine::SceneObject& charmTemplate)
{
    const auto reference = charmTemplate.Find<Kestro::Audio::AudioAssetReference>();
    auto* banks = SoundManager::GetSoundBankManager();
    // The bank is loaded and counted once per charm, however many widgets show it; loadedBank
    // marks that this is done.
    if (CharmUse& use = UseOf(charm); !use.loadedBank && reference && reference->audioAsset && banks) {
        banks->LoadSoundBankFromAssetBundle(*reference->audioAsset);
        use.loadedBank = reference->audioAsset;
        ++CharmsUsing(use.loadedBank);
    }
}

// The last widget of a charm gives up its bank, but the bank is unloaded only when no other charm
// counts on it. With two charms on one bank, the first release takes its count from 2 to 1 and the
// second to 0, which unloads it.
void ReleaseUse(const CharmDescription& charm)
{
    CharmUse& use = UseOf(charm);
    if (--use.widgets > 0) {
        return;
    }
    const auto bank = std::exchange(use.loadedBank, nullptr);
    if (auto* banks = SoundManager::GetSoundBankManager(); banks && bank && --CharmsUsing(bank) == 0) {
        banks->UnloadSoundBankFromAssetBundle(*bank);
    }
}

/// False for an asset of another kind.
CharmWidget::ObjectHandle TemplateIn(Engine::Handle<Engine::Object> asset)
{
    const auto whole = asset.As<Engine::Template>();
    return whole ? whole->Root() : asset.As<Engine::SceneObject>();
}

/// That charm is on nearly every screen, so it stays loaded.
bool LeadsPlayersTag(const CharmDescription& charm)
{
    const std::vector<std::string>& tag = Persistence::GamePersistableManager::GetPersistable<SocialData>()->CharmTag;
    return !tag.empty() && tag.front() == charm.Key();
}

// Shared by all widgets. It rises in LoadCharm and falls once per request, on the answer or on
// cancelling; isRequestOutstanding prevents a second fall.
int charmsAssetRequestsInFlight = 0;
int charmsAssetRequestsFailed = 0;

} // namespace

void CharmWidget::Describe(Engine::Fields<CharmWidget>& fields)
{
    fields.Add("supressAnimationsForLowLOD", &CharmWidget::supressAnimationsForLowLOD);
    fields.Add("placeholderGraphic", &CharmWidget::placeholderGraphic);
    fields.Add("lockedColor", &CharmWidget::lockedColor);
    fields.Method("OnClick", &CharmWidget::OnClick);
}

Engine::Handle<CharmWidget> CharmWidget::CreateCharmWidget(ObjectHandle widgetTemplate, const CharmDescription* charm,
                                                           ObjectHandle parent)
{
    const auto widget = Instantiate(widgetTemplate, parent)->Find<CharmWidget>();
    widget->SetCharm(charm);
    return widget;
}

bool CharmWidget::AreCharmsDownloading()
{
    return charmsAssetRequestsInFlight > 0;
}

bool CharmWidget::HaveAnyCharmsDownloadFailed()
{
    return charmsAssetRequestsFailed > 0;
}

const std::string& CharmWidget::GetConceptId(const CharmDescription& charm)
{
    return charm.largeConceptID;
}

void CharmWidget::OnCreate()
{
    App::EventManager().RegisterListenerForEvent<Events::IslandMoved>(this, [this](const auto&) { CancelAndClear(); });
}

void CharmWidget::OnDestroy()
{
    CancelPendingRequest();
    // Without ClearCharm the use count and the loaded asset are kept, which holds the first charm
    // of the tag in memory between screens.
    if (!charmDesc || !LeadsPlayersTag(*charmDesc)) {
        ClearCharm();
    }
}

void CharmWidget::SetCharm(const std::string& charmName)
{
    if (GetAllCharmsDownloadFailure()) {
        return;
    }
    if (charmName == CharmDescription::SPACE_ID) {
        HidePlaceholder();
    }
    SetCharm(CharmList::GetCharmDescription(charmName));
}

void CharmWidget::SetCharm(const CharmDescription* charm)
{
    if (GetAllCharmsDownloadFailure()) {
        // A charm that is on show must be released under its own name.
        ClearCharm();
        charmDesc = charm;
        return;
    }
    // What was waiting belonged to the former charm. Sounds and greetings for the new one must
    // therefore be asked for after SetCharm.
    pendingSoundEvents.clear();
    isGreetingPending = false;
    if (charm) {
        LoadCharm(*charm);
    } else {
        CancelAndClear();
    }
}

void CharmWidget::LoadCharm(const CharmDescription& charm)
{
    // A widget waits for one charm at a time. The earlier wait has to end before loadingCharmDesc
    // is overwritten, or its use would never be released.
    CancelPendingRequest();
    loadingCharmDesc = &charm;
    ++UseOf(charm).widgets;
    // Counted first, because the answer can come before the call returns.
    isRequestOutstanding = true;
    ++charmsAssetRequestsInFlight;
    AssetBundleManager::Instance()->LoadAsset<Engine::Object>(GetConceptId(charm), {this, &CharmWidget::OnCharmLoaded});
}

void CharmWidget::CancelPendingRequest()
{
    const CharmDescription* charm = std::exchange(loadingCharmDesc, nullptr);
    if (!charm) {
        return;
    }
    // The use is released even when the answer has already come: after a failed load
    // loadingCharmDesc still holds it, while the request itself is no longer outstanding.
    ReleaseUse(*charm);
    if (std::exchange(isRequestOutstanding, false)) {
        --charmsAssetRequestsInFlight;
        if (const auto bundles = AssetBundleManager::Instance()) {
            bundles->UnregisterRequest(GetConceptId(*charm), {this, &CharmWidget::OnCharmLoaded});
        }
    }
}

void CharmWidget::CancelAndClear()
{
    CancelPendingRequest();
    ClearCharm();
}

void CharmWidget::ClearCharm()
{
    // Does nothing without a copy. A charm that SetCharm merely remembered after a failed bulk
    // download has no use counted, and its charmDesc stays.
    if (!charmObject.WasGiven()) {
        return;
    }
    const CharmDescription& charm = *std::exchange(charmDesc, nullptr);
    ReleaseUse(charm);
    if (const auto bundles = AssetBundleManager::Instance()) {
        bundles->UnloadAsset(GetConceptId(charm));
    }
    Destroy(std::exchange(charmObject, nullptr));
}

void CharmWidget::OnCharmLoaded(const std::string& conceptID, Engine::Handle<Engine::Object> asset)
{
    if (!loadingCharmDesc || conceptID != GetConceptId(*loadingCharmDesc)) {
        return;
    }
    // Counted off before the answer is handled, so an exception below cannot leave
    // AreCharmsDownloading true.
    if (std::exchange(isRequestOutstanding, false)) {
        --charmsAssetRequestsInFlight;
    }
    try {
        TakeAnswer(conceptID, asset);
    } catch (const std::exception& failure) {
        Engine::Log::Error("Tried to load concept id: {} but it failed with exception: {}", conceptID, failure.what());
    }
}

void CharmWidget::TakeAnswer(const std::string& conceptID, Engine::Handle<Engine::Object> asset)
{
    if (!asset) {
        Engine::Log::Warning("Tried to load conceptId: {} but it failed (asset bundle returned null)!", conceptID);
        ++charmsAssetRequestsFailed;
        return;
    }
    const ObjectHandle charmTemplate = TemplateIn(asset);
    if (!charmTemplate) {
        Engine::Log::Warning("Tried to load conceptId: {} but it failed (asset bundle returned the wrong type)!",
                             conceptID);
        return;
    }
    // The former charm goes only once a usable template is here, so a null or wrong answer leaves
    // it on show. If the same charm was set again, LoadCharm took its uses from 1 to 2 and this
    // takes them back to 1, so its bank stays loaded.
    ClearCharm();
    // A late answer never replaces a charm that was given since.
    if (!charmDesc) {
        // The use counted in LoadCharm passes from loadingCharmDesc to charmDesc and is not
        // counted again.
        charmDesc = std::exchange(loadingCharmDesc, nullptr);
        Show(charmTemplate);
    }
}

void CharmWidget::Show(ObjectHandle charmTemplate)
{
    HidePlaceholder();
    try {
        charmObject = Instantiate(charmTemplate, Owner());
    } catch (const std::exception& failure) {
        Engine::Log::Error("CHARMERROR: could not make a copy of {} for the concept id {}: {}", charmTemplate->Name(),
                           GetConceptId(*charmDesc), failure.what());
        return;
    }
    UpdateScale();
    UpdateLockedVisuals();
    // The bank has to be loaded before PlayPendingSounds, and charmObject set before that, or the
    // sounds would be queued again.
    LoadSoundBank(*charmDesc, *charmTemplate);
    SuppressAnimationsOnWeakDevices();
    PlayPendingSounds();
    if (std::exchange(isGreetingPending, false)) {
        Greet();
    }
    // An aux chosen before the copy existed takes effect here.
    SendCharmToAudioAux(IsActiveAndEnabled());
}

void CharmWidget::HidePlaceholder()
{
    if (placeholderGraphic) {
        placeholderGraphic->SetActive(false);
    }
}

// Stretches the copy to the widget's rectangle, each axis by itself: a 50 by 50 charm in a 100 by
// 50 widget gets the scales 2 and 1. A charm size of zero is skipped, as it would be a divisor.
void CharmWidget::UpdateScale()
{
    if (charmObject && charmObject->Size().x > 0 && charmObject->Size().y > 0) {
        charmObject->SetLocalScale(Engine::Vec3(Owner().Size() / charmObject->Size(), 1));
    }
}

void CharmWidget::ShowAsLocked(bool locked)
{
    showAsLocked = locked;
    UpdateLockedVisuals();
}

// The wish is remembered in showAsLocked, so it also reaches a copy that arrives later, when Show
// calls this.
void CharmWidget::UpdateLockedVisuals()
{
    if (const auto picture = charmObject ? charmObject->Find<Engine::Tintable>() : nullptr) {
        picture->SetColor(showAsLocked ? lockedColor : Engine::Color());
    }
}

void CharmWidget::SuppressAnimationsOnWeakDevices()
{
    const bool isWeak = App::Platform().HardwareDevice().PerfCaps() == Platform::HardwareDevice::DeviceCaps::Low;
    if (supressAnimationsForLowLOD && isWeak) {
        for (const auto& animator : charmObject->FindAllInChildren<Engine::Animator>(Engine::Inactive::Include)) {
            animator->SetEnabled(false);
        }
    }
}

// The test is on charmDesc, not charmObject, so a click also counts for a remembered charm that
// has no copy.
void CharmWidget::OnClick()
{
    if (charmDesc) {
        App::EventManager().SendEvent(Events::CharmClicked{charmDesc});
    }
}

void CharmWidget::Greet()
{
    isGreetingPending = !charmObject;
    if (const auto animator = charmObject ? charmObject->Find<Engine::Animator>() : nullptr) {
        animator->Play("Greet");
    }
}

// Plays at once on a copy, queues while a charm is set or awaited, and drops the event when there
// is no charm.
void CharmWidget::PlaySoundEvent(const std::string& eventName)
{
    if (charmObject) {
        Kestro::Audio::PlaySound(eventName, charmObject);
    } else if (charmDesc || loadingCharmDesc) {
        pendingSoundEvents.push_back(eventName);
    }
}

void CharmWidget::PlayPendingSounds()
{
    // The queue is emptied before the loop, because PlaySoundEvent may append to it.
    for (const std::string& eventName : std::exchange(pendingSoundEvents, {})) {
        PlaySoundEvent(eventName);
    }
}

// Unlike a sound event, a parameter set before the copy exists is not kept.
void CharmWidget::SetAudioParameter(const Kestro::Audio::AudioRTPC& parameter, float value)
{
    if (SoundManager* sound = SoundManager::GetInstance(); sound && charmObject) {
        sound->SetGameParameter(parameter, value, charmObject);
    }
}

void CharmWidget::SendCharmToAudioAux(bool isActive)
{
    if (SoundManager* sound = SoundManager::GetInstance(); sound && charmObject && audioAuxSend != 0) {
        sound->SendCharmToAux(audioAuxSend, isActive, charmObject);
    }
}

} // namespace Tessarine

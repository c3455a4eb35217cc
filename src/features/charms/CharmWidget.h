#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"
#include "engine/sound/SoundId.h"

namespace Kestro::Audio {
class AudioRTPC;
}

namespace Tessarine {

class CharmDescription;

/// Shows one charm in its rectangle. The charm's template comes from a bundle, and until it does, whatever was shown
/// before stays.
///
/// The class also fetches all charms' bundles ahead of need, in CharmWidgetDownloads.cpp. After a failure of that,
/// widgets only remember their charms and keep their placeholders.
class CharmWidget : public Engine::Component {
public:
    static void Describe(Engine::Fields<CharmWidget>& fields);
    static Engine::Handle<CharmWidget> CreateCharmWidget(ObjectHandle widgetTemplate, const CharmDescription* charm,
                                                         ObjectHandle parent);

    /// The blank shows nothing, not even the placeholder.
    void SetCharm(const std::string& charmName);
    void SetCharm(const CharmDescription* charm);
    void ClearCharm();
    const CharmDescription* CharmDesc() const { return charmDesc; }
    void ShowAsLocked(bool locked);
    void OnClick();
    /// The charm hops, and makes its family's sound. Waits for its template, if need be.
    void Greet();

    /// Waits for the charm's template, if need be.
    void PlaySoundEvent(const std::string& eventName);
    void SetAudioParameter(const Kestro::Audio::AudioRTPC& parameter, float value);
    /// One of AudioCharmsAuxSends, or 0.
    void SetCharmAudioAux(Engine::SoundId aux) { audioAuxSend = aux; }
    void SendCharmToAudioAux(bool isActive);

    /// Whether any widget waits for a template, or ever went without.
    static bool AreCharmsDownloading();
    static bool HaveAnyCharmsDownloadFailed();

    static void DownloadAllCharms();
    static void SkipDownloadingCharms();
    /// From 0 to 1; it never falls.
    static float GetCurrentAllCharmsDownloadProgress();
    static bool GetAllCharmsDownloadFailure();
    /// Whether it was started in this run.
    static bool HasCharmsDownloadHappened();
    /// Started, and neither complete nor failed.
    static bool IsDownloadingAllCharms();
    static Engine::Event<>& OnAllCharmsDownloadComplete();
    static Engine::Event<>& OnAllCharmsDownloadFailure();

private:
    static const std::string& GetConceptId(const CharmDescription& charm);

    void OnCreate() override;
    /// A widget that has never been active does not hear of its size.
    void OnEnable() override { UpdateScale(); }
    void OnResized() override { UpdateScale(); }
    void OnDestroy() override;

    void LoadCharm(const CharmDescription& charm);
    void CancelPendingRequest();
    void CancelAndClear();
    void OnCharmLoaded(const std::string& conceptID, Engine::Handle<Engine::Object> asset);
    void TakeAnswer(const std::string& conceptID, Engine::Handle<Engine::Object> asset);
    void Show(ObjectHandle charmTemplate);
    void HidePlaceholder();
    void UpdateScale();
    void UpdateLockedVisuals();
    void SuppressAnimationsOnWeakDevices();
    void PlayPendingSounds();

    bool supressAnimationsForLowLOD = false;
    ObjectHandle placeholderGraphic;
    Engine::Color lockedColor;

    const CharmDescription* charmDesc = nullptr;
    ObjectHandle charmObject;
    bool showAsLocked = false;

    /// Stays after a request that brought nothing, until the widget is set, cleared or destroyed.
    const CharmDescription* loadingCharmDesc = nullptr;
    bool isRequestOutstanding = false;

    std::vector<std::string> pendingSoundEvents;
    bool isGreetingPending = false;
    Engine::SoundId audioAuxSend = 0;
};

} // namespace Tessarine

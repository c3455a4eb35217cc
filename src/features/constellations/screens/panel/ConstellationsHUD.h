#pragma once

#include "app/IInitialize.h"
#include "engine/animation/Curve.h"
#include "engine/animation/Tween.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
class Animator;
}

namespace Tessarine {

class ConstellationButton;
class ConstellationController;
class ConstellationDescription;
class ConstellationShowHideButton;
class ConstellationState;
class ConstellationsHeader;
class DialogSequence;

namespace Meta {
class BackButton;
}

/// The panel on which the player sees the constellations, and pending stars are played into them.
///
/// Opening and closing are in ConstellationsHUD.cpp; browsing, zooming and filling each have a file beside it.
class ConstellationsHUD : public Engine::Component, public IInitialize {
public:
    using Callback = std::function<void()>;

    enum class State {
        Hidden,
        DraggingOpen,
        DraggingClosed,
        Opening,
        Closing,
        CancelingDraggingOpen,
        CancelingDraggingClosed,
        IdleZoomedOut,
        ZoomingIn,
        IdleZoomedIn,
        ZoomingOut,
        PanningOutLeft,
        PanningOutRight,
        PanningInLeft,
        PanningInRight,
        StarsFilling,
    };

    /// What a tutorial may lift.
    struct FUEObjects {
        static void Describe(Engine::Fields<FUEObjects>& fields);

        ObjectHandle MainTab;
        ObjectHandle Constellation;
    };

    static void Describe(Engine::Fields<ConstellationsHUD>& fields);

    /// Does not call back.
    void Initialize(Callback onInitialized) override;

    bool StateIs(State other) const { return state == other; }
    bool StateIsNot(State other) const { return state != other; }
    bool StateIsOneOf(std::initializer_list<State> states) const { return std::ranges::count(states, state) > 0; }
    void SetState(State newState);
    void RefreshButtonState();

    bool IsShowing() const { return StateIsNot(State::Hidden); }
    bool IsSlidingOrOpen() const { return IsShowing() || dragActive() || currentlySliding(); }
    /// Never between the last star of a ring and its reward.
    bool allowInput() const;
    bool dragActive() const { return StateIsOneOf({State::DraggingOpen, State::DraggingClosed}); }
    bool currentlySliding() const;
    bool isZoomedIn() const { return StateIsOneOf({State::IdleZoomedIn, State::StarsFilling}); }
    bool zoomingIn() const { return StateIs(State::ZoomingIn); }
    bool zoomingOut() const { return StateIs(State::ZoomingOut); }
    bool zooming() const { return zoomingIn() || zoomingOut(); }
    static bool isUnlocked();

    // Opening and closing.

    bool Show(bool isAuto);
    /// Destroys the panel and goes to the map. What has not been committed is played again at the next visit.
    void Hide();
    void ToggleShowing();
    void HideIfAllowed();
    /// Whether the pending stars would complete a ring.
    static bool IsInteresting();
    bool ShowIfInteresting();
    void OnSlideComplete();
    void PulseStarButton();
    void UpdateHUDButton();

    // Browsing.

    bool IsConstellationLoaded() const { return static_cast<bool>(picture); }
    Engine::Handle<ConstellationController> GetShowingConstellationController() const { return picture; }
    static const ConstellationDescription& GetCurrentConstellationDescription();
    static std::string GetConceptId(const ConstellationDescription& description);
    bool CanScrollConstellations() const { return allowInput() && !zooming() && !isZoomedIn(); }
    bool CanShowPreviousConstellation() const { return CanScrollConstellations() && showingConstellationIndex > 0; }
    bool CanShowNextConstellation() const;
    void ShowPrevious();
    void ShowNext();
    void ShowConstellation(int position);

    // Zooming and filling.

    bool CanZoomIn() const;
    bool CanZoomOut() const { return isZoomedIn() && !zooming(); }
    float GetZoomScale() const;
    void ZoomInAndBeginFill();
    void ZoomOut(bool instant, Callback onComplete = {});
    void OnZoomInClick();
    void OnZoomOutClick();
    void ShowStarsFilling();
    static void CommitStarFill();
    /// Pays and commits the full ring, and goes on to the next.
    void CompleteSubConstellation();
    void BeginFillingNewConstellation() { ZoomInAndBeginFill(); }

    FUEObjects fueObjects;

private:
    static constexpr const char* LoadingAnimationState = "Loading";
    static constexpr const char* ZoomingInAnimationState = "ZoomingIn";
    static constexpr const char* ZoomingOutAnimationState = "ZoomingOut";
    static constexpr const char* ZoomedOutAnimationState = "ZoomedOut";
    static constexpr const char* CompleteAnimationState = "ZoomedOut Complete";
    static constexpr const char* CompleteConstellationAnimationState = "CompleteAppearing";
    static constexpr const char* ZoomAnimationCompleteProperty = "DoneZooming";
    static constexpr int PAN_LEFT = -1;
    static constexpr int PAN_RIGHT = 1;
    static constexpr int NONE = -1;

    static const ConstellationDescription& DescriptionAt(int position);
    static int CurrentIndex();
    static int CurrentRingIndex();
    const ConstellationState& ShowingState() const;
    bool IsShowingCurrent() const { return showingConstellationIndex == CurrentIndex(); }
    bool HasSingleRing() const;
    bool MayToggle() const { return isUnlocked() && allowInput() && !dragActive(); }

    void OnDestroy() override;
    void OnNetworkDataLoaded();
    void OnMapLoadedComplete();
    void CompleteOpening();
    void CompleteClosing();
    void ResumeCompletionFUE();
    void OnResumedFUEFinished();
    void BeginSparkle();
    void EndSparkle();
    void DropUncommittedProgress();

    void ChangeHeader(std::string_view animationState);
    void PanOff(int direction);
    void PanIn();
    Engine::Tween PanTo(float x);
    void StopMoving();
    void LoadConstellation(int position);
    void OnConstellationLoaded(ConstellationController& loaded);
    void OnConstellationsInitialized();
    Engine::Routine EndFade();
    void DestroyContent();
    void RefreshHeaders();
    void ShowCountsOfState();
    void ShowCountsOfPicture();
    void ShowWholeCount(int stars, int total);

    void PlayZoomAnimation(std::string_view animationState);
    Engine::Tween ZoomTo(float scale, Engine::Vec3 position, float seconds, const Engine::Curve& curve);
    void OnZoomInComplete();
    void ZoomOutOfRings(bool instant, Callback onComplete);
    void OnZoomOutComplete(const Callback& onComplete);

    void GoIdle();
    void OnFillComplete();
    void ShowSubConstellationDialog();
    void OnSubConstellationClosed();
    void CelebrateConstellation();
    void ShowConstellationDialog();
    void OnConstellationDialogDismissed();
    void FinishCompletion();
    void ShowAllComplete();
    void IntroduceNextConstellation();
    void OnIntroductionClosed();
    void CommitConstellation();
    /// Plays the tutorial if there is one and it is not complete, and goes on however it ends.
    Engine::Routine PlayTutorial(DialogSequence* tutorial, std::string location, void (ConstellationsHUD::*next)());
    ObjectHandle OpenBanner(ObjectHandle prefab) const;

    ObjectHandle ConstellationAnchor;
    ObjectHandle BannerAnchor;
    Engine::Handle<ConstellationButton> NextButton;
    Engine::Handle<ConstellationButton> PreviousButton;
    ObjectHandle ShowHUDBUtton;
    Engine::Handle<ConstellationButton> ZoomInButton;
    Engine::Handle<ConstellationButton> ZoomOutButton;
    Engine::Handle<ConstellationShowHideButton> showHideButton;
    Engine::Handle<ConstellationsHeader> subConstellationsHeader;
    Engine::Handle<ConstellationsHeader> incompleteConstellationsHeader;
    Engine::Handle<ConstellationsHeader> completeConstellationsHeader;
    ObjectHandle IntroduceConstellationDialogPrefab;
    ObjectHandle SubConstellationCompleteDialogPrefab;
    ObjectHandle MapScreenButton;
    ObjectHandle ZoomArea;
    float ZoomInTime = 0;
    float ZoomOutTime = 0;
    float FadeInTime = 0;
    float PanningOffset = 0;
    float PanningTime = 0;
    float PanningZoomScale = 1;
    Engine::Curve ZoomInCurve;
    Engine::Curve ZoomOutCurve;
    Engine::Curve ShowHideStarCurve;
    Engine::Curve PanningTranslationCurve;
    Engine::Curve PanningZoomCurve;
    Engine::Handle<Engine::Animator> ZoomAnimator;
    Engine::Handle<Meta::BackButton> backButton;
    ObjectHandle HUDHeader;
    ObjectHandle HUDHeaderNotch;
    /// The tutorial that leads here. The stars wait for its end, since its overlay would lie over their dialogs.
    DialogSequence* arrivalFUE = nullptr;
    /// The tutorial that shows the way back, when the panel first comes to rest.
    DialogSequence* departureFUE = nullptr;

    State state = State::Hidden;
    int showingConstellationIndex = NONE;
    int nextConstellationIndex = NONE;
    int panningDirection = PAN_RIGHT;
    ObjectHandle constellationLoader;
    Engine::Handle<ConstellationController> picture;
    Engine::Tween pictureMove;
    Engine::Tween pictureScaling;
    bool isPictureBuilt = false;
    /// From opening until the first picture has faded in.
    bool initialShowing = false;
    /// From the last star of a ring until its commit.
    bool isRewardOwed = false;
    bool isShowNextDialogClosed = false;
    const ConstellationDescription* completedConstellation = nullptr;
    const ConstellationDescription* resumedFUEConstellationDescription = nullptr;
};

} // namespace Tessarine

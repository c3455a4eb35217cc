#pragma once

#include "engine/core/Event.h"
#include "engine/ui/events/PointerEvent.h"

namespace Engine {
class ScrollView;
}

namespace Tessarine {

/// Turns the horizontal scroll view beside it into a pager: let go, the content glides to the nearest screen, or after
/// a flick to the next one. The screens are the content's children.
class HorizontalScrollSnap : public Engine::Component, public Engine::IDragHandler, public Engine::IWheelHandler {
public:
    /// Both take the new screen, and the one that navigation last reported, which is -1 at first.
    using OnPageChangeDelegate = Engine::Event<int, int>;
    using OnNavigationChangeDelegate = Engine::Event<int, int>;

    /// A glide ends this close to its target.
    static constexpr float Epsilon = 0.005f;

    static void Describe(Engine::Fields<HorizontalScrollSnap>& fields);

    /// Measures the screens, and glides from the first to `InitialScreen`.
    void Initialize();

    /// Does nothing for a screen that does not exist.
    void GotoScreen(int screenIndex, bool instant);

    /// The nearest to where the content is; -1 without screens.
    int GetCurrentScreen() const;
    void UpdateNavigation();

    /// The screen that a glide is on its way to.
    std::optional<int> GlideTarget() const { return isLerping ? std::optional(lerpTarget) : std::nullopt; }

    /// Both count from the screen on which the drag began.
    void NextScreenCommand() { GlideTo(currentScreen + 1); }
    void PrevScreenCommand() { GlideTo(currentScreen - 1); }

    bool WantsDrag(const Engine::PointerEvent& event) const override;
    void OnBeginDrag(const Engine::PointerEvent& event) override;
    void OnDrag(const Engine::PointerEvent& event) override;
    void OnEndDrag(const Engine::PointerEvent& event) override;
    void OnWheel(const Engine::PointerEvent& event) override;

    int InitialScreen = 0;

    /// The content has come to rest on a screen.
    OnPageChangeDelegate OnPageChange;

    /// A glide is nearing another screen than the last one reported.
    OnNavigationChangeDelegate OnNavigationChange;

private:
    /// The most frames that a flick may last.
    static constexpr int fastSwipeTarget = 30;

    void OnUpdate() override;
    void OnResized() override { hasStalePositions = true; }

    void MeasureScreens();
    void FollowNewSize();
    bool HasScreen(int index) const { return index >= 0 && index < std::ssize(screenPositions); }
    Engine::Vec3 PositionOf(int screen) const { return screenPositions.at(static_cast<size_t>(screen)); }
    int FindClosestFrom(Engine::Vec3 start) const;
    void GlideTo(int screen);
    void Glide();

    Engine::Handle<Engine::ScrollView> ScrollRect;
    bool UseFastSwipe = true;
    int FastSwipeThreshold = 100;

    /// The rate at which a glide's remaining way shrinks, per second.
    float SnapSpeed = 7.5f;
    float NavUpdateThreshold = 100;

    Engine::Handle<Engine::SceneObject> screensContainer;
    std::vector<Engine::Vec3> screenPositions;
    bool hasStalePositions = false;

    bool isLerping = false;
    int lerpTarget = 0;
    /// Since the drag began.
    bool hasCutGlide = false;
    int currentActiveNav = -1;

    Engine::Vec3 startPosition{};
    int currentScreen = 0;
    bool fastSwipeTimer = false;
    int fastSwipeCounter = 0;

    /// In notches, since the wheel last rested.
    float wheelTurned = 0;
    double lastWheelTime = 0;
};

} // namespace Tessarine

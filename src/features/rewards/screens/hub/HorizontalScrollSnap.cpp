/*
 * Snaps a scroll view's content to whole screens after drags, flicks and wheel turns. Initialize
 * measures a resting position for each screen, and must run before anything else can move the
 * pager. Gestures pick a target and GlideTo records it; OnUpdate then moves the content a little
 * each frame. OnPageChange reports arrival, while OnNavigationChange reports the nearest screen as
 * soon as it changes near the target.
 */
#include "features/rewards/screens/hub/HorizontalScrollSnap.h"

#include "engine/scene/Time.h"
#include "engine/ui/controls/ScrollView.h"

#include <algorithm>

namespace Tessarine {

using Engine::PointerEvent;
using Engine::Vec3;

namespace {

constexpr double WHEEL_REST_SECONDS = 0.2;

} // namespace

void HorizontalScrollSnap::Describe(Engine::Fields<HorizontalScrollSnap>& fields)
{
    fields.Add("ScrollRect", &HorizontalScrollSnap::ScrollRect);
    fields.Add("UseFastSwipe", &HorizontalScrollSnap::UseFastSwipe);
    fields.Add("FastSwipeThreshold", &HorizontalScrollSnap::FastSwipeThreshold);
    fields.Add("SnapSpeed", &HorizontalScrollSnap::SnapSpeed);
    fields.Add("NavUpdateThreshold", &HorizontalScrollSnap::NavUpdateThreshold);
}

void HorizontalScrollSnap::Initialize()
{
    screensContainer = ScrollRect->Content();
    MeasureScreens();
    if (HasScreen(0)) {
        screensContainer->SetLocalPosition(PositionOf(0));
        GotoScreen(InitialScreen, false);
    }
}

// Scrolls to each screen in turn and notes where the content lands, which leaves it on the last
// one; callers must put it back. Three screens are measured at 0, 0.5 and 1.
void HorizontalScrollSnap::MeasureScreens()
{
    const int screenCount = screensContainer->ChildCount();
    // At least 1, so that a single screen does not divide by zero.
    const auto gaps = static_cast<float>(std::max(1, screenCount - 1));
    screenPositions.clear();
    for (int screen = 0; screen < screenCount; ++screen) {
        ScrollRect->SetHorizontalPosition(static_cast<float>(screen) / gaps);
        screenPositions.push_back(screensContainer->LocalPosition());
    }
    hasStalePositions = false;
}

void HorizontalScrollSnap::FollowNewSize()
{
    MeasureScreens();
    // Before the first navigation report this is -1, and the content stays where measuring left
    // it.
    if (HasScreen(currentActiveNav)) {
        screensContainer->SetLocalPosition(PositionOf(currentActiveNav));
    }
}

void HorizontalScrollSnap::GotoScreen(int screenIndex, bool instant)
{
    if (!HasScreen(screenIndex)) {
        return;
    }
    if (instant) {
        isLerping = false;
        // Sent before UpdateNavigation, so that listeners still get the previous screen as the
        // second value.
        OnPageChange(screenIndex, currentActiveNav);
        screensContainer->SetLocalPosition(PositionOf(screenIndex));
    } else {
        GlideTo(screenIndex);
    }
    UpdateNavigation();
}

int HorizontalScrollSnap::GetCurrentScreen() const
{
    return screenPositions.empty() ? -1 : FindClosestFrom(screensContainer->LocalPosition());
}

int HorizontalScrollSnap::FindClosestFrom(Vec3 start) const
{
    const auto distance = [start](Vec3 position) { return glm::distance(start, position); };
    // On a tie the lower index wins. Without screens this would give 0, hence the check in
    // GetCurrentScreen.
    return static_cast<int>(std::ranges::min_element(screenPositions, {}, distance) - screenPositions.begin());
}

void HorizontalScrollSnap::UpdateNavigation()
{
    if (const int nearest = GetCurrentScreen(); nearest != currentActiveNav) {
        OnNavigationChange(nearest, currentActiveNav);
        currentActiveNav = nearest;
    }
}

void HorizontalScrollSnap::GlideTo(int screen)
{
    if (HasScreen(screen)) {
        isLerping = true;
        lerpTarget = screen;
    }
}

void HorizontalScrollSnap::OnUpdate()
{
    // A resize can come before Initialize, when there is no container to measure.
    if (hasStalePositions && screensContainer) {
        FollowNewSize();
    }
    // With no time passed a step would not move, and Glide would take that for the end and jump to
    // the target.
    if (isLerping && Engine::Time::Delta() > 0) {
        Glide();
    }
    if (fastSwipeTimer) {
        ++fastSwipeCounter;
    }
}

void HorizontalScrollSnap::Glide()
{
    const Vec3 target = PositionOf(lerpTarget);
    const Vec3 from = screensContainer->LocalPosition();
    // Each step covers a share of the remaining way: at speed 7.5 and 0.02 seconds it is 0.15, so
    // 200 units shrink to 170. The clamp keeps a long frame from overshooting.
    screensContainer->SetLocalPosition(glm::mix(from, target, Engine::Clamp01(SnapSpeed * Engine::Time::Delta())));

    // At a high frame rate the last steps are too small for a float.
    const float distance = glm::distance(screensContainer->LocalPosition(), target);
    // The second test catches a step that brought the content no closer, which would otherwise
    // glide forever.
    if (distance < Epsilon || distance >= glm::distance(from, target)) {
        isLerping = false;
        screensContainer->SetLocalPosition(target);
        OnPageChange(GetCurrentScreen(), currentActiveNav);
    }
    if (distance < NavUpdateThreshold) {
        UpdateNavigation();
    }
}

bool HorizontalScrollSnap::WantsDrag(const PointerEvent& event) const
{
    return ScrollRect->WantsDrag(event);
}

void HorizontalScrollSnap::OnBeginDrag(const PointerEvent&)
{
    startPosition = ScrollRect->Content()->LocalPosition();
    fastSwipeCounter = 0;
    fastSwipeTimer = true;
    currentScreen = GetCurrentScreen();
}

void HorizontalScrollSnap::OnDrag(const PointerEvent&)
{
    // Remembered until the drag ends, because the content may now rest between two screens.
    hasCutGlide |= std::exchange(isLerping, false);
}

void HorizontalScrollSnap::OnEndDrag(const PointerEvent&)
{
    fastSwipeTimer = false;
    const bool isBetweenScreens = std::exchange(hasCutGlide, false);
    if (!ScrollRect->Scrolls(Engine::AxisX)) {
        return;
    }
    // Positive when the content moved left, towards the next screen. With a threshold of 100, a
    // travel of 120 within 10 frames turns one page, while 80 glides to the nearest.
    const float travel = startPosition.x - ScrollRect->Content()->LocalPosition().x;
    const bool fastSwipe = UseFastSwipe && fastSwipeCounter <= fastSwipeTarget &&
                           std::abs(travel) > static_cast<float>(FastSwipeThreshold);
    if (!fastSwipe) {
        GlideTo(GetCurrentScreen());
    } else if (travel > 0) {
        NextScreenCommand();
    } else {
        PrevScreenCommand();
    }

    // A flick at the edge starts no glide, but it may have cut short the one that was to end there.
    if (!isLerping && isBetweenScreens) {
        GlideTo(GetCurrentScreen());
    }
}

void HorizontalScrollSnap::OnWheel(const PointerEvent& event)
{
    const double now = Engine::Time::UnscaledNow();
    if (now - std::exchange(lastWheelTime, now) > WHEEL_REST_SECONDS) {
        wheelTurned = 0;
    }
    // A touchpad sends many small turns, of which a whole gesture turns one page.
    const float turnedBefore = std::exchange(wheelTurned, wheelTurned + event.wheel);
    if (std::abs(turnedBefore) >= 1 || std::abs(wheelTurned) < 1 || !ScrollRect->IsActiveAndEnabled()) {
        return;
    }
    // During a glide the count starts from its target, so a second gesture moves on one page
    // further.
    currentScreen = isLerping ? lerpTarget : GetCurrentScreen();
    if (wheelTurned < 0) {
        NextScreenCommand();
    } else {
        PrevScreenCommand();
    }
}

} // namespace Tessarine

/*
 * Turns a star's state into animator triggers and a zoom into changes of scale. SetState stores
 * the state and Refresh sends its trigger. OnZoomIn and OnZoomOut switch off the animator of the
 * stars they scale, SetScaleLerp then moves the scale, and the calls at the end of the zoom switch
 * the animator on again.
 */
#include "features/constellations/screens/picture/SubConstellationStar.h"

#include "engine/animation/Animator.h"

namespace Tessarine {
namespace {

/// By StarState.
constexpr std::array TRIGGER_LIST = {"lock", "unlock", "final", "constInactive", "constActive", "inactive"};
constexpr Engine::Vec3 NO_SIZE{0, 0, 0};

} // namespace

SubConstellationStar::StarList SubConstellationStar::Initialize(const std::vector<Engine::Vec3>& littleStarPositions,
                                                                Engine::Handle<SubConstellationStar> littleStarPrefab)
{
    isBigStar = true;
    // Kept as the full size to return to, since zooming can bring the scale down to nothing.
    initialScale = Owner().LocalScale();
    StarList stars{this};
    for (const Engine::Vec3& position : littleStarPositions) {
        const auto little = Instantiate(littleStarPrefab, Owner().Parent());
        little->Owner().SetLocalPosition(position);
        little->initialScale = little->Owner().LocalScale();
        stars.push_back(little);
    }
    return stars;
}

void SubConstellationStar::SetState(StarState state)
{
    // Setting the same state again sends no second trigger.
    if (std::exchange(currentState, state) != state) {
        Refresh();
    }
}

void SubConstellationStar::FillStar(const std::function<void()>& onComplete)
{
    SetState(StarState::Unlock);
    if (onComplete) {
        onComplete();
    }
}

void SubConstellationStar::Refresh()
{
    // DEFAULT is -1 and has no entry in the list; `at` would throw for it.
    if (currentState != StarState::DEFAULT) {
        SetAnimatorTrigger(TRIGGER_LIST.at(static_cast<std::size_t>(currentState)));
    }
}

Engine::Animator& SubConstellationStar::StarAnimator()
{
    if (!starAnimator) {
        starAnimator = Owner().Find<Engine::Animator>();
        starAnimator->SetEnabled(true);
    }
    return *starAnimator;
}

void SubConstellationStar::SetAnimatorTrigger(std::string_view trigger)
{
    // An inactive star drops the trigger but keeps its state, so a later Refresh can send it.
    if (Owner().IsActiveInHierarchy()) {
        StarAnimator().SetTrigger(trigger);
    }
}

void SubConstellationStar::EnableAnimator(bool enabled)
{
    // Acts only on an animator that StarAnimator has already looked up.
    if (starAnimator) {
        starAnimator->SetEnabled(enabled);
    }
}

void SubConstellationStar::OnZoomIn(bool thisIsZoomTarget, bool instant)
{
    scaleChange.reset();
    // The target's big stars keep their size. With no change recorded, SetScaleLerp passes them
    // by.
    if (thisIsZoomTarget && isBigStar) {
        return;
    }
    EnableAnimator(false);
    if (thisIsZoomTarget) {
        // ScaleTo starts from the current scale, so this makes the little stars grow from nothing.
        Owner().SetLocalScale(NO_SIZE);
    }
    ScaleTo(thisIsZoomTarget ? initialScale : NO_SIZE, instant);
}

void SubConstellationStar::OnZoomOut(bool thisIsZoomTarget, bool instant)
{
    scaleChange.reset();
    EnableAnimator(false);
    // True for the target's little stars, which shrink away, and for the other rings' big stars,
    // which grow back.
    const bool isChangedByZooming = thisIsZoomTarget != isBigStar;
    if (instant || isChangedByZooming) {
        ScaleTo(isBigStar ? initialScale : NO_SIZE, instant);
    }
}

void SubConstellationStar::ScaleTo(Engine::Vec3 scale, bool instant)
{
    if (instant) {
        Owner().SetLocalScale(scale);
    } else {
        scaleChange = {Owner().LocalScale(), scale};
    }
}

void SubConstellationStar::SetScaleLerp(float value)
{
    if (scaleChange) {
        Owner().SetLocalScale(glm::mix(scaleChange->from, scaleChange->to, value));
    }
}

} // namespace Tessarine

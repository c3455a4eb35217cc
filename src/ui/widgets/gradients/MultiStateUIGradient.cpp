/*
 * Paints three-colour states into one gradient sprite, either at once or blended over several
 * frames by a routine. Each transition runs through BlendThrough, which blends to a state and then
 * snaps to it, so that currentState is the last state reached and the start of the next blend.
 * While a transition runs, nextStateName holds its final target, which lets a new request first
 * complete the old one.
 */
#include "ui/widgets/gradients/MultiStateUIGradient.h"

#include "engine/core/Log.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Time.h"
#include "engine/ui/Image.h"

namespace Tessarine {

void NamedGradientState::Describe(Engine::Fields<NamedGradientState>& fields)
{
    fields.Add("name", &NamedGradientState::name);
    fields.Add("topColor", &NamedGradientState::topColor);
    fields.Add("centerColor", &NamedGradientState::centerColor);
    fields.Add("bottomColor", &NamedGradientState::bottomColor);
}

void MultiStateUIGradient::Describe(Engine::Fields<MultiStateUIGradient>& fields)
{
    fields.Add("states", &MultiStateUIGradient::states);
}

const NamedGradientState& MultiStateUIGradient::StateNamed(const std::string& name) const
{
    // From the back: of two states with one name, the later counts.
    const auto found = std::ranges::find(states.rbegin(), states.rend(), name, &NamedGradientState::name);
    if (found == states.rend()) {
        throw std::out_of_range(fmt::format("there is no gradient state \"{}\"", name));
    }
    return *found;
}

void MultiStateUIGradient::SnapToState(const std::string& name)
{
    currentState = StateNamed(name);
    SetColors(currentState.topColor, currentState.centerColor, currentState.bottomColor);
}

void MultiStateUIGradient::TransitionToState(const std::string& name, float duration)
{
    // Compares with the target of a running transition, or else with the present state. During a
    // blend from A to B, asking for B changes nothing, while asking for A snaps to B and blends
    // back.
    if (nextStateName.value_or(currentState.name) != name) {
        DoMultipleTransitions({name}, {duration});
    }
}

void MultiStateUIGradient::DoMultipleTransitions(const std::vector<std::string>& names,
                                                 const std::vector<float>& durations)
{
    // Must come before nextStateName is set, or it would snap straight to the new target.
    FinishRunningTransition();
    // An empty list throws here, after the running transition has been completed.
    nextStateName = names.at(names.size() - 1);
    currentCoroutine = StartRoutine(BlendThrough(names, durations));
}

void MultiStateUIGradient::FinishRunningTransition()
{
    // Stopped before the snap, so that the old routine can't paint over it. A chain jumps to its
    // last state and skips those between.
    currentCoroutine.Stop();
    if (const std::optional<std::string> target = std::exchange(nextStateName, std::nullopt)) {
        SnapToState(*target);
    }
}

// Takes the lists by value, because the routine outlives the call that started it.
Engine::Routine MultiStateUIGradient::BlendThrough(std::vector<std::string> names, std::vector<float> durations)
{
    for (size_t index = 0; index < names.size(); ++index) {
        co_await BlendTo(StateNamed(names[index]), durations.at(index));
        // Lands exactly on the state's colours, whatever fraction the last frame gave.
        SnapToState(names[index]);
    }
    nextStateName.reset();
}

Engine::Routine MultiStateUIGradient::BlendTo(const NamedGradientState& after, float duration)
{
    const NamedGradientState before = currentState;
    // A duration of zero skips the loop, leaving the change to the caller's snap. The frame time
    // is added before painting, so a duration of 1 with frames of 0.25 paints at 0.25, 0.5, 0.75
    // and 1.
    for (float elapsedTime = 0; elapsedTime < duration;) {
        elapsedTime += Engine::Time::Delta();
        const float fraction = elapsedTime / duration;
        SetColors(Engine::Lerp(before.topColor, after.topColor, fraction),
                  Engine::Lerp(before.centerColor, after.centerColor, fraction),
                  Engine::Lerp(before.bottomColor, after.bottomColor, fraction));
        co_await Engine::NextFrame();
    }
}

// Leaves currentState alone, so a later blend starts from that state's colours and not from these.
void MultiStateUIGradient::SetColors(Engine::Color topColor, Engine::Color centerColor, Engine::Color bottomColor)
{
    SetColors(std::array{topColor, centerColor, bottomColor});
}

void MultiStateUIGradient::SetColors(std::span<const Engine::Color> colors)
{
    if (std::ssize(colors) != COLORS_TO_USE) {
        Engine::Log::Error("Wrong number of colors passed to SetColors");
        return;
    }
    gradientSprite.ColorTexture(colors);
    ShowSprite();
}

void MultiStateUIGradient::ShowSprite()
{
    // Once the sprite is in place, repainting its texture is enough to change what is shown.
    if (const auto image = Owner().Find<Engine::Image>(); image && !image->GetSprite()) {
        image->SetSprite(gradientSprite.Sprite());
    }
    if (const auto renderer = Owner().Find<Engine::SpriteRenderer>(); renderer && !renderer->GetSprite()) {
        renderer->SetSprite(gradientSprite.Sprite());
    }
}

} // namespace Tessarine

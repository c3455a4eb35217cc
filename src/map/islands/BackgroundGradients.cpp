/*
 * Lets scene components drive the one shared DynamicBackgroundGradient. The first component to
 * need it initializes it with the size of its colour list. After that, the start of a map load
 * sets an island's colours at once, while a change of chunk sets a target and starts a routine
 * that moves toward it frame by frame.
 */
#include "map/islands/BackgroundGradients.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "content/meta/GradientColorList.h"
#include "engine/time/Clock.h"
#include "map/IMapController.h"
#include "ui/widgets/gradients/DynamicBackgroundGradient.h"

#include <algorithm>

namespace Tessarine {

namespace {

DynamicBackgroundGradient& BackgroundFor(const GradientColorList* list)
{
    // OnCreate comes through here before it registers any listener, so the event handlers can
    // dereference islandGradients without a check of their own.
    if (!list) {
        throw std::logic_error("a background gradient needs its islandGradients");
    }
    DynamicBackgroundGradient& background = DynamicBackgroundGradient::Instance();
    // Only the first caller's list decides the number of colours. Later callers get the background
    // as it is.
    if (!background.IsInitialized()) {
        background.Initialize(list->NumGradientColors());
    }
    return background;
}

/// Downloaded islands can be more than the skies that the game came with. The last one then serves for them.
const std::vector<Engine::Color>& ColorsOf(const GradientColorList& list, int index)
{
    // With 5 gradients, index 7 becomes 4. A negative index turns into a huge number in the cast
    // and ends at the last gradient too. The list must hold at least one gradient, or at() throws.
    const size_t last = list.Gradients().size() - 1;
    return list.Gradients().at(std::min(static_cast<size_t>(index), last)).Colors();
}

} // namespace

void BackgroundGradientController::Describe(Engine::Fields<BackgroundGradientController>& fields)
{
    fields.Add("islandGradients", &BackgroundGradientController::islandGradients);
}

void BackgroundGradientController::OnCreate()
{
    BackgroundFor(islandGradients);
    IEventManager& events = App::EventManager();
    events.RegisterListenerForEvent<Events::CurrentCampaignChunkChanged>(
        this, &BackgroundGradientController::OnCurrentCampaignChunkChanged);
    events.RegisterListenerForEvent<Events::MapLoadStart>(this, &BackgroundGradientController::OnMapLoadStart);
}

void BackgroundGradientController::OnDestroy()
{
    // Takes back the same pairs of event and method that OnCreate registered. A new listener needs
    // its line in both places.
    IEventManager& events = App::EventManager();
    events.UnregisterListenerForEvent<Events::CurrentCampaignChunkChanged>(
        this, &BackgroundGradientController::OnCurrentCampaignChunkChanged);
    events.UnregisterListenerForEvent<Events::MapLoadStart>(this, &BackgroundGradientController::OnMapLoadStart);
}

void BackgroundGradientController::OnMapLoadStart(const Events::MapLoadStart& event)
{
    DynamicBackgroundGradient::Instance().SetGradient(ColorsOf(*islandGradients, event.campaignIndex));
}

void BackgroundGradientController::OnCurrentCampaignChunkChanged(const Events::CurrentCampaignChunkChanged& event)
{
    LerpToGradient(event.campaignIndex);
}

void BackgroundGradientController::LerpToGradient(int campaignIndex)
{
    const std::vector<Engine::Color>& colors = ColorsOf(*islandGradients, campaignIndex);
    // The target belongs to the shared background and not to the routine, so a blend that is still
    // running turns toward the new colours as well.
    DynamicBackgroundGradient::Instance().SetLerpTargetGradient(colors, Map::IMapController::TransitionTime);
    StartRoutine(Blend());
}

Engine::Routine BackgroundGradientController::Blend()
{
    // Starts the count afresh, so that the time since an earlier blend ended does not go into the
    // first step.
    currentSeconds = Engine::Clock::RealSeconds();
    for (bool hasArrived = false; !hasArrived;) {
        co_await Engine::EndOfFrame();
        const double now = Engine::Clock::RealSeconds();
        // Gives the time since the last step of whichever blend, and stores now for the next. If
        // two blends wake in the same frame, the first gets the whole frame's time and the second
        // next to nothing.
        const auto deltaTime = static_cast<float>(now - std::exchange(currentSeconds, now));
        hasArrived = DynamicBackgroundGradient::Instance().LerpToSetTargetGradient(deltaTime);
    }
}

void TutorialLevelGradient::Describe(Engine::Fields<TutorialLevelGradient>& fields)
{
    fields.Add("islandGradients", &TutorialLevelGradient::islandGradients);
}

void TutorialLevelGradient::OnCreate()
{
    // BackgroundFor is evaluated before the argument of SetGradient, so its null check comes
    // before islandGradients is dereferenced.
    BackgroundFor(islandGradients).SetGradient(ColorsOf(*islandGradients, 0));
}

void BackgroundGradientRenderer::OnFirstRun()
{
    DynamicBackgroundGradient::Instance().SetActiveRenderer(Owner().Find<Engine::SpriteRenderer>());
}

} // namespace Tessarine

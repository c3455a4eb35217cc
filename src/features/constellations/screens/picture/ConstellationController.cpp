/*
 * Builds a constellation's rings, then plays their filling and completion. Initialize lays out the
 * rings if there are none, instantiates them one after another through callbacks, and only then
 * shows the progress. Later calls work on the ring at currentRing: a fill goes from star to star,
 * with its state in currentFillData, which also marks that a fill is running. The completion
 * effects are routines that wait, change the picture and then call back. Callbacks may be empty,
 * and the end of a fill and of the whole picture are also sent out as events.
 */
#include "features/constellations/screens/picture/ConstellationController.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "features/constellations/ConstellationEvents.h"
#include "features/constellations/screens/editing/SubConstellationEditController.h"
#include "features/constellations/screens/picture/StarConnection.h"
#include "features/constellations/screens/picture/SubConstellationEditorStar.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {
namespace {

constexpr float SECONDS_BEFORE_RING_SHINES = 1;

template <class Event>
void Announce(const Event& event)
{
    if (App::HasInstance()) {
        App::EventManager().SendEvent(event);
    }
}

void CallIfGiven(const std::function<void()>& callback)
{
    if (callback) {
        callback();
    }
}

} // namespace

void ConstellationController::Describe(Engine::Fields<ConstellationController>& fields)
{
    using Picture = ConstellationController;
    fields.Add("subConstellationControllers", &Picture::subConstellationControllers);
    fields.Add("completeBackground", &Picture::completeBackground);
    fields.Add("incompleteBackground", &Picture::incompleteBackground);
    fields.Add("constellationCompleteEffect", &Picture::constellationCompleteEffect);
    fields.Add("initialTimeDelay", &Picture::initialTimeDelay);
    fields.Add("_totalStarFillTime", &Picture::totalStarFillTime);
    fields.Add("constellationCompleteDelay", &Picture::constellationCompleteDelay);
    fields.Add("constellationCompleteEffectWaitTime", &Picture::constellationCompleteEffectWaitTime);
    fields.Add("holdOnCompletedBackgroundTime", &Picture::holdOnCompletedBackgroundTime);
    fields.Add("smallestRingSize", &Picture::smallestRingSize);
    fields.Add("_starConnectionPrefab", &Picture::starConnectionPrefab);
    fields.Add("_bigStarPlaceholderPrefab", &Picture::bigStarPlaceholderPrefab);
    fields.Add("_bigStarPrefab", &Picture::bigStarPrefab);
    fields.Add("_littleStarPrefab", &Picture::littleStarPrefab);
}

// Gives null for an index outside the list, which callers use as a test: the star counts become 0,
// and no ring follows the last one.
Engine::Handle<SubConstellationController> ConstellationController::Ring(int index) const
{
    const bool exists = index >= 0 && index < std::ssize(subConstellationControllers);
    return exists ? subConstellationControllers[static_cast<std::size_t>(index)] : nullptr;
}

void ConstellationController::Initialize(const ConstellationDescription& description, bool showBackground,
                                         int subConstellationIndex, int subConstellationStarCount, Callback onComplete)
{
    // Only the address is kept, and later events carry it, so the description must outlive its use
    // here.
    constellationDescription = &description;
    currentRing = subConstellationIndex;
    LayOutFigure(description.Figure);
    InstatiateSubConstellations([this, showBackground, subConstellationStarCount, onComplete] {
        // Progress can be set only now, as a finished ring's count is read from its stars. The
        // background also waits, because it dims the lines found under this object at that moment.
        ShowProgress(subConstellationStarCount);
        if (showBackground) {
            ActivateCompletedBackground();
        }
        CallIfGiven(onComplete);
    });
}

void ConstellationController::LayOutFigure(const std::vector<StarRing>& figure)
{
    if (subConstellationControllers.empty()) {
        for (const StarRing& corners : figure) {
            subConstellationControllers.push_back(LayOutRing(corners));
        }
    }
}

// The order matters: the connections and the bounding box are worked out from placeholders that
// must already stand under the ring. The minimum applies to each side by itself, so with a
// smallest size of 420 a 600 by 300 ring becomes 600 by 420.
Engine::Handle<SubConstellationController> ConstellationController::LayOutRing(const StarRing& corners)
{
    const auto ring = Engine::CreateObject("Ring", Owner());
    for (const BigStar& corner : corners) {
        const auto placeholder = Instantiate(bigStarPlaceholderPrefab, ring);
        placeholder->Owner().SetAnchoredPosition(corner.position);
        placeholder->SetNumberOfLittleStars(corner.NumberOfLittleStars);
    }
    const auto layout = ring->Add<SubConstellationEditController>();
    layout->RefreshStarConnections();
    layout->AutoAdjustBoundingBox(ring->Children());
    ring->SetSize(glm::max(ring->Size(), smallestRingSize));
    return ring->Add<SubConstellationController>();
}

// Each ring's completion starts the next. With three rings the calls run with 0, 1 and 2, and the
// call with 3 reports the end. An empty list reports at once.
void ConstellationController::InstantiateFrom(int index, Callback onComplete)
{
    if (index == std::ssize(subConstellationControllers)) {
        CallIfGiven(onComplete);
        return;
    }
    Ring(index)->InstantiateSubConstellation(bigStarPrefab, littleStarPrefab, starConnectionPrefab,
                                             [this, index, onComplete] { InstantiateFrom(index + 1, onComplete); });
}

// With three rings, currentRing 1 and a count of 4, ring 0 gets all its stars, ring 1 gets 4 and
// ring 2 is marked as not reached. A currentRing equal to the number of rings fills them all.
void ConstellationController::ShowProgress(int subConstellationStarCount)
{
    for (int index = 0; const auto& ring : subConstellationControllers) {
        if (index < currentRing) {
            ring->SetInitialAwarded(static_cast<int>(ring->Stars().size()));
        } else if (index == currentRing) {
            ring->SetInitialAwarded(subConstellationStarCount);
        } else {
            ring->SetInitialAwarded(SubConstellationController::NOT_REACHED);
        }
        ++index;
    }
}

std::vector<int> ConstellationController::CalculateSubConstellationStarCountsFromPrefab() const
{
    std::vector<int> counts;
    for (const auto& ring : subConstellationControllers) {
        counts.push_back(ring->CalculateStarCount());
    }
    return counts;
}

int ConstellationController::CurrentStarCount() const
{
    return Ring(currentRing) ? Ring(currentRing)->awardedCount() : 0;
}

int ConstellationController::CurrentStarTotal() const
{
    return Ring(currentRing) ? static_cast<int>(Ring(currentRing)->Stars().size()) : 0;
}

void ConstellationController::ShowNewStarsPopulating(int subConstellationIndex, int starsPending,
                                                     Callback constellationPopulatedAction)
{
    currentRing = subConstellationIndex;
    StartStarFillAnimation(starsPending, std::move(constellationPopulatedAction));
}

// Fewer than one star completes at once, which also keeps the division below from a zero count.
// Four stars in a total of 2 seconds get 0.5 seconds each.
void ConstellationController::StartStarFillAnimation(int pendingStarCount, Callback onComplete)
{
    if (pendingStarCount < 1) {
        CallIfGiven(onComplete);
    } else if (!currentFillData) {
        const float secondsPerStar = totalStarFillTime / static_cast<float>(pendingStarCount);
        currentFillData = CurrentFillData{std::move(onComplete), pendingStarCount, secondsPerStar};
        StartRoutine(BeginFillAfterDelay());
    }
}

Engine::Routine ConstellationController::BeginFillAfterDelay()
{
    co_await Engine::Seconds(initialTimeDelay);
    FillNextStar();
}

// Calls itself through the ring's callback until the ring is full or the count is used up. Two
// pending stars take three calls: the first two fill, and the third ends the fill.
void ConstellationController::FillNextStar()
{
    if (Ring(currentRing)->isComplete() || currentFillData->starsLeftToFill == 0) {
        EndFill();
        return;
    }
    // Counted down before the ring is asked, since the callback may come back in here at once and
    // test the number. After that call currentFillData may be empty, so nothing below it may read
    // it.
    --currentFillData->starsLeftToFill;
    // A ring's first star takes no time, so the fill may have ended by the time this returns.
    Ring(currentRing)->FillNextStar(currentFillData->secondsPerStar, [this] { FillNextStar(); });
    StarCountChanged();
}

// The callback lives inside currentFillData, so the reset must wait until it has returned, or it
// would destroy the function while it runs.
void ConstellationController::EndFill()
{
    Announce(Events::ConstellationDoneFilling{constellationDescription});
    CallIfGiven(currentFillData->onStarFillComplete);
    currentFillData.reset();
}

void ConstellationController::ShowCompleteSubConstellation(Callback constellationCompleteAction)
{
    StartRoutine(ShowCompleteSubConstellationCoroutine(std::move(constellationCompleteAction)));
}

Engine::Routine ConstellationController::ShowCompleteSubConstellationCoroutine(Callback constellationCompleteAction)
{
    // Copied because currentRing may change during the wait, and the ring to complete is the one
    // current at the start.
    const int completed = currentRing;
    co_await Engine::Seconds(SECONDS_BEFORE_RING_SHINES);
    Ring(completed)->SetToCompleted();
    CallIfGiven(constellationCompleteAction);
    if (const auto following = Ring(completed + 1)) {
        following->ActivateSubConsteallation();
    }
}

void ConstellationController::ShowCompleteConstellation(Callback constellationCompleteAction)
{
    StartRoutine(ShowCompleteConstellationCoroutine(std::move(constellationCompleteAction)));
}

// With the default times and both an effect and new art, the callback comes after 1 + 2 + 1 = 4
// seconds. Without an effect its two waits drop out, and art that is missing or already showing
// drops the last. The callback is taken by value so that it lasts through the waits.
Engine::Routine ConstellationController::ShowCompleteConstellationCoroutine(Callback constellationCompleteAction)
{
    if (constellationCompleteEffect) {
        co_await Engine::Seconds(constellationCompleteDelay);
        Instantiate(constellationCompleteEffect, Owner());
        co_await Engine::Seconds(constellationCompleteEffectWaitTime);
    }
    if (ActivateCompletedBackground()) {
        co_await Engine::Seconds(holdOnCompletedBackgroundTime);
    }
    Announce(Events::ConstellationComplete{constellationDescription});
    CallIfGiven(constellationCompleteAction);
}

// False also means there is no completed art. In either case the lines are left as they are, so
// they are not dimmed a second time.
bool ConstellationController::ActivateCompletedBackground()
{
    if (!completeBackground || completeBackground->IsActiveSelf()) {
        return false;
    }
    completeBackground->SetActive(true);
    UIUtils::SafeSetActive(incompleteBackground, false);
    for (const auto& line : Owner().FindAllInChildren<StarConnection>()) {
        line->Dim();
    }
    return true;
}

} // namespace Tessarine

/*
 * Builds one ring of stars from its placeholders, then lights the stars in order and draws the
 * lines between them. InstantiateSubConstellation has to come first, as it fills `stars`, which
 * the other steps index or loop over. `awarded` says how far the ring is lit: SetInitialAwarded
 * sets it in one go, and FillNextStar moves it on by one. For a zoom, each star picks its own
 * sizes, and one tween then moves them all.
 */
#include "features/constellations/screens/picture/SubConstellationController.h"

#include "features/constellations/screens/picture/StarConnection.h"
#include "features/constellations/screens/picture/SubConstellationEditorStar.h"

namespace Tessarine {
namespace {

using StarState = SubConstellationStar::StarState;

// Shares of a zoom's time.
constexpr float STAR_SCALING_DELAY = 0.51f;
// Delay and scaling add up to 1, so the stars reach their size just as the zoom ends. A zoom of 2
// seconds waits 1.02 and scales for 0.98.
constexpr float STAR_SCALING_TIME = 0.49f;
constexpr float CONNECTION_FADE_TIME = 0.5f;

} // namespace

// Each placeholder stands for itself and its little stars, so three with 2 little ones each make
// 9. The sum is kept, with 0 meaning not counted yet.
int SubConstellationController::CalculateStarCount()
{
    if (starCount == 0) {
        for (const auto& placeholder : SubConstellationEditorStar::ChildrenOf(Owner())) {
            starCount += placeholder->NumberOfLittleStars() + 1;
        }
    }
    return starCount;
}

void SubConstellationController::InstantiateSubConstellation(StarHandle bigStar, StarHandle littleStar,
                                                             Engine::Handle<StarConnection> connectionPrefab,
                                                             Callback onComplete)
{
    // Counts while the placeholders still exist; later calls get the stored number.
    CalculateStarCount();
    connectionTemplate = connectionPrefab;
    const auto placeholders = SubConstellationEditorStar::ChildrenOf(Owner());
    for (const auto& placeholder : placeholders) {
        const StarHandle star = Instantiate(bigStar, Owner());
        star->Owner().SetLocalPosition(placeholder->Owner().LocalPosition());
        placeholder->RefreshLittleStarsPosition();
        // Each big star is followed by its own little ones, and this order is the order of
        // filling.
        std::ranges::copy(star->Initialize(placeholder->LittleStarPositions(), littleStar), std::back_inserter(stars));
    }
    // A separate loop, because RefreshLittleStarsPosition reads the position of the `next`
    // placeholder. All of them have to stand until the last one is read.
    for (const auto& placeholder : placeholders) {
        Destroy(placeholder->Owner());
    }
    StartRoutine(ReportNextFrame(std::move(onComplete)));
}

Engine::Routine SubConstellationController::ReportNextFrame(Callback onComplete)
{
    co_await Engine::NextFrame();
    if (onComplete) {
        onComplete();
    }
}

void SubConstellationController::SetInitialAwarded(int count)
{
    const int total = static_cast<int>(stars.size());
    // NOT_REACHED ends up as 0 here, so the sign of `count` is handed on separately. `awarded`
    // must be set before InitialStateOf, which reads it.
    awarded = std::clamp(count, 0, total);
    for (int index = 0; index < total; ++index) {
        Star(index).SetState(InitialStateOf(index, count >= 0));
    }
    // Three lit stars get two lines, 0 to 1 and 1 to 2.
    for (int index = 1; index < awarded; ++index) {
        Connect(index - 1, index).SetFilled();
    }
    // A complete ring is closed by a line from its last star to its first. An empty ring also
    // counts as complete, but has no star to join.
    if (isComplete() && total > 0) {
        Connect(total - 1, 0).SetFilled();
    }
}

// Of 9 stars with 4 awarded, 0 to 3 are Unlock and the others Lock. With 8 awarded, the little
// stars are already Final while the big ones still go by their index. In a ring not reached, the
// little stars are Inactive and the big ones Lock.
StarState SubConstellationController::InitialStateOf(int index, bool isReached) const
{
    if (isComplete()) {
        return StarState::Final;
    }
    if (!Star(index).IsBigStar()) {
        if (!isReached) {
            return StarState::Inactive;
        }
        if (awarded >= std::ssize(stars) - 1) {
            return StarState::Final;
        }
    }
    return index < awarded ? StarState::Unlock : StarState::Lock;
}

StarConnection& SubConstellationController::Connect(int from, int to)
{
    const auto connection = starConnections.emplace_back(Instantiate(connectionTemplate, Owner()));
    connection->SetNode(Star(from).Owner(), Star(to).Owner());
    return *connection;
}

// Call this only while the ring is incomplete: with all stars awarded, the index lies past the end
// and `stars.at` throws.
void SubConstellationController::FillNextStar(float connectionTime, Callback onComplete)
{
    const int index = awarded++;
    if (index == 0) {
        Star(index).FillStar(onComplete);
        return;
    }
    Connect(index - 1, index).Fill(connectionTime, [this, index, connectionTime, onComplete] {
        OnStarReached(index, connectionTime, onComplete);
    });
}

void SubConstellationController::OnStarReached(int index, float connectionTime, const Callback& onComplete)
{
    if (index < std::ssize(stars) - 1) {
        Star(index).FillStar(onComplete);
        return;
    }
    // The last star gets no callback, since the ring still has to be closed. In a ring of 9, the
    // line from 8 to 0 runs next and reports when it is full.
    Star(index).FillStar({});
    Connect(index, 0).Fill(connectionTime, onComplete);
}

void SubConstellationController::SetToCompleted()
{
    for (const StarHandle& star : stars) {
        star->FinalizeStar();
    }
}

// Only the little stars need a change: in a ring not reached they are Inactive, while the big ones
// already show Lock.
void SubConstellationController::ActivateSubConsteallation()
{
    awarded = 0;
    for (const StarHandle& star : stars) {
        if (!star->IsBigStar()) {
            star->SetState(StarState::Lock);
        }
    }
}

void SubConstellationController::HideConnections()
{
    for (const auto& connection : starConnections) {
        connection->Owner().SetActive(false);
    }
}

void SubConstellationController::OnZoomIn(bool thisIsZoomTarget, float time, const Engine::Curve& curve, bool instant)
{
    for (const StarHandle& star : stars) {
        star->OnZoomIn(thisIsZoomTarget, instant);
    }
    ScaleStars(time, curve, instant);
    // The target keeps its lines; those of the other rings fade out in the first half of the zoom.
    if (!thisIsZoomTarget) {
        FadeConnectionsTo(0, CONNECTION_FADE_TIME * time, 0, instant);
    }
}

void SubConstellationController::OnZoomOut(bool thisIsZoomTarget, float time, const Engine::Curve& curve, bool instant)
{
    for (const StarHandle& star : stars) {
        star->OnZoomOut(thisIsZoomTarget, instant);
    }
    ScaleStars(time, curve, instant);
    if (!thisIsZoomTarget) {
        // Waits for the first half, so that the lines are back as the zoom ends: for 2 seconds, a
        // delay of 1 and a fade of 1.
        FadeConnectionsTo(1, CONNECTION_FADE_TIME * time, (1 - CONNECTION_FADE_TIME) * time, instant);
    }
}

void SubConstellationController::OnZoomInComplete(bool thisIsZoomTarget)
{
    for (const StarHandle& star : stars) {
        star->OnZoomInComplete(thisIsZoomTarget);
    }
}

void SubConstellationController::OnZoomOutComplete(bool thisIsZoomTarget)
{
    for (const StarHandle& star : stars) {
        star->OnZoomOutComplete(thisIsZoomTarget);
    }
}

void SubConstellationController::ScaleStars(float time, const Engine::Curve& curve, bool instant)
{
    // Cancelled even for an instant zoom, or an earlier tween would go on changing the sizes just
    // set.
    starScaling.Cancel();
    if (instant) {
        return;
    }
    const auto scale = [this](float value) {
        for (const StarHandle& star : stars) {
            star->SetScaleLerp(value);
        }
    };
    starScaling = Engine::Tween::Value(Owner(), 0, 1, STAR_SCALING_TIME * time, scale)
                      .Delay(STAR_SCALING_DELAY * time)
                      .SetEase(curve);
}

void SubConstellationController::FadeConnectionsTo(float alpha, float seconds, float delay, bool instant)
{
    connectionFade.Cancel();
    if (instant) {
        SetConnectionsAlpha(alpha);
        return;
    }
    const auto fade = [this](float value) { SetConnectionsAlpha(value); };
    // Starts from the opposite end, whatever the alpha is now: a fade to 0 begins at 1.
    connectionFade = Engine::Tween::Value(Owner(), 1 - alpha, alpha, seconds, fade).Delay(delay);
}

void SubConstellationController::SetConnectionsAlpha(float alpha)
{
    for (const auto& connection : starConnections) {
        connection->SetAlpha(alpha);
    }
}

} // namespace Tessarine

#pragma once

#include "engine/animation/Curve.h"
#include "engine/animation/Tween.h"
#include "features/constellations/screens/picture/SubConstellationStar.h"

namespace Tessarine {

class StarConnection;

/// One ring of a picture: its stars in the order in which they fill, and the lines between those that are lit.
class SubConstellationController : public Engine::Component {
public:
    using Callback = std::function<void()>;
    using StarHandle = Engine::Handle<SubConstellationStar>;

    /// For SetInitialAwarded: the ring's turn has not come.
    static constexpr int NOT_REACHED = -1;

    /// Puts stars in place of the placeholders, and reports a frame later.
    void InstantiateSubConstellation(StarHandle bigStar, StarHandle littleStar,
                                     Engine::Handle<StarConnection> connectionPrefab, Callback onComplete);
    int CalculateStarCount();
    /// Shows that many stars lit and joined, at once.
    void SetInitialAwarded(int count);

    const SubConstellationStar::StarList& Stars() const { return stars; }
    int awardedCount() const { return awarded; }
    bool isComplete() const { return awarded == std::ssize(stars); }
    bool isAnimating() const { return false; }

    /// The star counts at once, and is lit when the line has reached it. The first one has no line to wait for.
    void FillNextStar(float connectionTime, Callback onComplete);
    void SetToCompleted();
    /// Makes this the ring that fills next.
    void ActivateSubConsteallation();
    void HideConnections();

    void OnZoomIn(bool thisIsZoomTarget, float time, const Engine::Curve& curve, bool instant);
    void OnZoomOut(bool thisIsZoomTarget, float time, const Engine::Curve& curve, bool instant);
    void OnZoomInComplete(bool thisIsZoomTarget);
    void OnZoomOutComplete(bool thisIsZoomTarget);

private:
    static Engine::Routine ReportNextFrame(Callback onComplete);
    SubConstellationStar::StarState InitialStateOf(int index, bool isReached) const;
    SubConstellationStar& Star(int index) const { return *stars.at(static_cast<std::size_t>(index)); }
    StarConnection& Connect(int from, int to);
    void OnStarReached(int index, float connectionTime, const Callback& onComplete);
    void ScaleStars(float time, const Engine::Curve& curve, bool instant);
    void FadeConnectionsTo(float alpha, float seconds, float delay, bool instant);
    void SetConnectionsAlpha(float alpha);

    int awarded = 0;
    int starCount = 0;
    Engine::Handle<StarConnection> connectionTemplate;
    SubConstellationStar::StarList stars;
    std::vector<Engine::Handle<StarConnection>> starConnections;
    Engine::Tween starScaling;
    Engine::Tween connectionFade;
};

} // namespace Tessarine

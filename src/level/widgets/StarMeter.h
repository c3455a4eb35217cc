#pragma once

#include "engine/animation/Curve.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
class Image;
} // namespace Engine

namespace Tessarine {

/// An arc that fills with the score, anticlockwise from its start to its end, and pops a star at each threshold.
class StarMeter : public Engine::Component {
public:
    static void Describe(Engine::Fields<StarMeter>& fields);

    /// False outside a level.
    static Engine::Handle<StarMeter> Instance();

    /// Seconds for each unit of fill.
    float meterSpeed = 1;

private:
    using ImageHandle = Engine::Handle<Engine::Image>;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    void Clear();
    void ComputeSweepAngles();
    void PlaceStars();
    int MaxScore() const { return scoreBreaks.back(); }
    float ShareOfMaxScore(int score) const;
    Engine::Vec3 PointOnArc(float share) const;

    void OnScoreChanged(int score);
    float TargetFill() const;
    void ShowSparkle() const;
    void ShowFill(float fill);
    void SetStars();
    void FillStar(std::size_t index);
    void PopStar(Engine::SceneObject& star);

    ImageHandle fillMeter;
    std::vector<ImageHandle> stars;
    /// Each is enabled when its star is earned.
    std::vector<ImageHandle> starFillers;
    ObjectHandle center;
    ObjectHandle meterStart;
    ObjectHandle meterEnd;
    /// Radians; worked out from the three markers when all are there.
    float meterStartAngle = 0;
    float meterEndAngle = 0;

    // The fill amounts of an empty meter, of the first and the last point of progress, and of a full meter.
    float underfill = 0;
    float fillMin = 0;
    float fillMax = 1;
    float overfill = 1;
    Engine::Curve meterEase = Engine::Curve::Eased(Engine::Ease::Linear);

    ObjectHandle starPopFXPrefab;
    float starPopDuration = 1;
    float starPopMaxScale = 0.75f;
    ObjectHandle SparkleObject;

    std::vector<int> scoreBreaks;
    int latestScore = 0;
    std::vector<ObjectHandle> activeFX;
};

} // namespace Tessarine

/*
 * Moves a fill along an arc as the score changes and lights a star at each score break. OnEnable
 * resets the meter, takes the level's breaks, works out the arc and places the stars before it
 * subscribes to the score. Each change then starts an animation from the present fill to a new
 * target: ShowFill lights stars on the way, and SetStars lights those still due at the end. The
 * scoring methods index scoreBreaks by star and read its last entry, so they need one break for
 * each star and at least one star.
 */
#include "level/widgets/StarMeter.h"

#include "app/App.h"
#include "app/flow/IGameStateProvider.h"
#include "app/flow/ISceneNavigator.h"
#include "audio/SoundManager.h"
#include "board/view/BoardProperties.h"
#include "content/levels/LevelDescription.h"
#include "engine/animation/Tween.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/ui/Image.h"

namespace Tessarine {

using Engine::Tween;
using Engine::Vec3;
using Kestro::Audio::AudioEventList;

namespace {

constexpr float SPARKLE_LEAD = 0.03f;
constexpr float SPARKLE_SECONDS = 2;
constexpr float POP_END_SCALE = 0.25f;

constinit Engine::Handle<StarMeter> starMeter;

float RadiansOf(Vec3 offset)
{
    return std::atan2(offset.y, offset.x);
}

} // namespace

void StarMeter::Describe(Engine::Fields<StarMeter>& fields)
{
    fields.Add("fillMeter", &StarMeter::fillMeter);
    fields.Add("stars", &StarMeter::stars);
    fields.Add("starFillers", &StarMeter::starFillers);
    fields.Add("center", &StarMeter::center);
    fields.Add("meterStart", &StarMeter::meterStart);
    fields.Add("meterEnd", &StarMeter::meterEnd);
    fields.Add("meterStartAngle", &StarMeter::meterStartAngle);
    fields.Add("meterEndAngle", &StarMeter::meterEndAngle);
    fields.Add("underfill", &StarMeter::underfill);
    fields.Add("fillMin", &StarMeter::fillMin);
    fields.Add("fillMax", &StarMeter::fillMax);
    fields.Add("overfill", &StarMeter::overfill);
    fields.Add("meterEase", &StarMeter::meterEase);
    fields.Add("meterSpeed", &StarMeter::meterSpeed);
    fields.Add("starPopFXPrefab", &StarMeter::starPopFXPrefab);
    fields.Add("starPopDuration", &StarMeter::starPopDuration);
    fields.Add("starPopMaxScale", &StarMeter::starPopMaxScale);
    fields.Add("SparkleObject", &StarMeter::SparkleObject);
}

Engine::Handle<StarMeter> StarMeter::Instance()
{
    return starMeter;
}

void StarMeter::OnCreate()
{
    starMeter = this;
}

void StarMeter::OnEnable()
{
    Clear();
    const LevelDescription* level = App::SceneNavigator().CurrentLevel();
    // Without exactly one break for each star, the stars are hidden and no listener is added, so
    // the meter stays empty.
    const bool hasThresholds = level && !stars.empty() && level->ScoreBreaks.size() == stars.size();
    for (const ImageHandle& star : stars) {
        star->SetEnabled(hasThresholds);
    }
    if (hasThresholds) {
        scoreBreaks = level->ScoreBreaks;
        ComputeSweepAngles();
        PlaceStars();
        App::GameState().OnScoreChanged.Add(this, &StarMeter::OnScoreChanged);
    }
}

void StarMeter::OnDisable()
{
    Clear();
    App::GameState().OnScoreChanged.RemoveAll(this);
}

void StarMeter::Clear()
{
    // Cancelled before the reset below, or a running animation could fill the meter and light
    // stars again.
    Tween::CancelAll(Owner());
    for (const ObjectHandle& effect : std::exchange(activeFX, {})) {
        Destroy(effect);
    }
    fillMeter->SetFillAmount(underfill);
    for (const ImageHandle& filler : starFillers) {
        filler->SetEnabled(false);
    }
}

void StarMeter::ComputeSweepAngles()
{
    // With a marker missing, the angles set through the described fields stay in use.
    if (!center || !meterStart || !meterEnd) {
        return;
    }
    meterStartAngle = RadiansOf(meterStart->Position() - center->Position());
    meterEndAngle = RadiansOf(meterEnd->Position() - center->Position());
    // Angles from atan2 jump from pi to -pi, which an arc may cross. A start of 2.36 and an end of
    // -2.36 would sweep the wrong way; with the start moved to -3.93, the angle rises by 1.57, a
    // quarter turn anticlockwise.
    if (meterEndAngle < meterStartAngle) {
        meterStartAngle -= 2 * Engine::PI;
    }
}

void StarMeter::PlaceStars()
{
    for (std::size_t index = 0; center && index < stars.size(); ++index) {
        // Breaks of 100, 200 and 400 put the stars at 0.25, 0.5 and 1 of the sweep. The radius
        // comes from the first star, whose distance from the center is unchanged by its own move.
        stars[index]->Owner().SetPosition(PointOnArc(ShareOfMaxScore(scoreBreaks[index])));
    }
}

float StarMeter::ShareOfMaxScore(int score) const
{
    // A top break of 0 counts as a full share, which avoids a division by zero.
    return MaxScore() > 0 ? static_cast<float>(score) / static_cast<float>(MaxScore()) : 1;
}

Vec3 StarMeter::PointOnArc(float share) const
{
    const float radius = glm::distance(stars.front()->Owner().Position(), center->Position());
    const float angle = Engine::Lerp(meterStartAngle, meterEndAngle, share);
    return center->Position() + radius * Vec3(std::cos(angle), std::sin(angle), 0);
}

void StarMeter::OnScoreChanged(int score)
{
    // Capped, so that every score past the last break equals MaxScore() and gets the overfill
    // amount.
    latestScore = std::min(score, MaxScore());
    ShowSparkle();
    const float from = fillMeter->FillAmount();
    const float to = TargetFill();
    Tween::CancelAll(Owner());
    // The time follows the distance: from 0.2 to 0.5 takes 0.3 seconds at a meterSpeed of 1.
    Tween::Value(Owner(), from, to, meterSpeed * std::abs(to - from), [this](float fill) { ShowFill(fill); })
        .SetEase(meterEase)
        .OnComplete([this] { SetStars(); });
}

float StarMeter::TargetFill() const
{
    if (latestScore <= 0) {
        return underfill;
    }
    // With fillMin 0.1 and fillMax 0.9, half the top score fills to 0.5.
    return latestScore == MaxScore() ? overfill : Engine::Lerp(fillMin, fillMax, ShareOfMaxScore(latestScore));
}

void StarMeter::ShowSparkle() const
{
    if (SparkleObject && center && View::BoardProperties::IsHighDetail()) {
        const ObjectHandle sparkle = Instantiate(SparkleObject, Owner());
        sparkle->SetPosition(PointOnArc(fillMeter->FillAmount() + SPARKLE_LEAD));
        Destroy(sparkle, SPARKLE_SECONDS);
    }
}

void StarMeter::ShowFill(float fill)
{
    for (std::size_t index = 0; index < stars.size(); ++index) {
        const bool isLast = index + 1 == stars.size();
        // The last star has a share of 1, which the fill may never reach if fillMax and overfill
        // are lower, so fillMax is enough for it.
        const bool isReached = fill >= ShareOfMaxScore(scoreBreaks[index]) || (isLast && fill >= fillMax);
        // The fill can run ahead of the score. With fillMin 0.1 and fillMax 0.9, 80 of 400 points
        // fill to 0.26, past a star at 0.25 that needs 100.
        if (isReached && latestScore >= scoreBreaks[index]) {
            FillStar(index);
        }
    }
    fillMeter->SetFillAmount(fill);
}

void StarMeter::SetStars()
{
    // The fill can also stop short of an earned star: with those same limits a share of 0.75 fills
    // only to 0.7. The score alone decides here.
    for (std::size_t index = 0; index < stars.size(); ++index) {
        if (latestScore >= scoreBreaks[index]) {
            FillStar(index);
        }
    }
}

void StarMeter::FillStar(std::size_t index)
{
    // ShowFill asks again at each step of the animation; the enabled filler keeps the sound and
    // the pop to one time.
    if (starFillers.at(index)->IsEnabled()) {
        return;
    }
    starFillers[index]->SetEnabled(true);
    Kestro::Audio::PlaySoundOfRow(AudioEventList::PLAY_UI_HUD_OBJECTIVE_STARFILLED, static_cast<int>(index));
    if (starPopFXPrefab) {
        PopStar(stars[index]->Owner());
    }
}

void StarMeter::PopStar(Engine::SceneObject& star)
{
    const ObjectHandle pop = activeFX.emplace_back(Instantiate(starPopFXPrefab, star));
    pop->SetPosition(star.Position());
    pop->SetRotation(Engine::NO_ROTATION);
    pop->SetLocalScale(0);

    // A duration of 1 grows the pop for 0.5 seconds and shrinks it for 0.5. With particles it also
    // fades over the last 0.25 and is then destroyed; otherwise it stays until Clear.
    const float half = starPopDuration / 2;
    Tween::Scale(pop, Vec3(starPopMaxScale), half).SetEase(Engine::Ease::OutElastic);
    Tween::Scale(pop, Vec3(POP_END_SCALE), half).Delay(half);
    if (const auto particles = pop->FindInChildren<Engine::ParticleSystem>()) {
        const float quarter = starPopDuration / 4;
        particles->Play();
        Tween::Alpha(pop, 0, quarter).From(1.0f).Delay(starPopDuration - quarter);
        Destroy(pop, starPopDuration);
    }
}

} // namespace Tessarine

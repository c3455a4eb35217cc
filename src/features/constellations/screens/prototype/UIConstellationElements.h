/*
 * Gives the stars and lines of a constellation one interface, so that their owner can offer a
 * count to each without knowing which kind it is. An element keeps its own tally, and IsFilled
 * tells from it whether there is room left.
 */
#pragma once

#include "engine/scene/SceneObject.h"

namespace Tessarine::Proto::Constellations {

class UIConstellation;

/// A part of a UIConstellation that takes stars.
class UIConstellationElement : public Engine::Component {
public:
    // Init uses Immediate for stars already earned, and the pending ones come in with Animate.
    enum class ComsumeStarsEffect { Immediate, Animate };

    virtual int GetTotalStarsToComplete() const = 0;
    /// Tells whether it took any.
    virtual bool ConsumeStars(ComsumeStarsEffect effect, int starCount, int& unconsumedStarsRemaining) = 0;
    virtual bool IsFilled() const = 0;

protected:
    // Searches upwards, so an element has to sit beneath its UIConstellation.
    Engine::Handle<UIConstellation> FindConstellation() const;
};

/// A line, which holds its constellation's `StarsPerLine` from its first frame on.
class UIConstellationLine : public UIConstellationElement {
public:
    int GetTotalStarsToComplete() const override { return TotalStarsToFillLine; }
    bool ConsumeStars(ComsumeStarsEffect effect, int starCount, int& unconsumedStarsRemaining) override;
    // Also true before the first run, when both numbers are 0.
    bool IsFilled() const override { return StarsConsumed == TotalStarsToFillLine; }

    // Does not check for room. ConsumeStars caps the number; going beyond the total would make
    // IsFilled false again.
    void Fill(int stars) { StarsConsumed += stars; }
    // A line has no animation of its own and fills at once.
    void Animate(int stars) { Fill(stars); }

private:
    void OnFirstRun() override;

    int TotalStarsToFillLine = 0;
    int StarsConsumed = 0;
};

/// A place for one star.
class UIConstellationStar : public UIConstellationElement {
public:
    static void Describe(Engine::Fields<UIConstellationStar>& fields);

    int GetTotalStarsToComplete() const override { return 1; }
    bool ConsumeStars(ComsumeStarsEffect effect, int starCount, int& unconsumedStarsRemaining) override;
    bool IsFilled() const override { return StarConsumed; }

private:
    void OnCreate() override;
    void PlayFill();
    void ShowFilled(bool isFilled);

    Engine::Handle<Engine::SceneObject> EmptyStar;
    Engine::Handle<Engine::SceneObject> FilledStar;
    Engine::Handle<UIConstellation> uiConstellation;
    // Tells whether the star is taken, which can be true before `FilledStar` shows.
    bool StarConsumed = false;
};

} // namespace Tessarine::Proto::Constellations

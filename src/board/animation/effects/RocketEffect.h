#pragma once

#include "board/view/effects/ViewEffect.h"

namespace Tessarine::View {

/// A rocket's flight, which knocks the gems on its path loose, and its blast. The effect's object flies along.
class RocketEffect : public ViewEffect {
public:
    static void Describe(Engine::Fields<RocketEffect>& fields);

    /// False when the template carries no rocket effect.
    static Engine::Handle<RocketEffect> Create(ObjectHandle effectTemplate, FixtureHandle rocketFixture,
                                               CellHandle explosionCell, ViewPieces verticalPieces,
                                               ViewPieces explosionPieces, ViewFixtures explosionFixtures);

    /// Not before the blast has taken hold of its gems, however far the rocket has to fly.
    bool IsFinished() const override
    {
        return ViewEffect::IsFinished() && !rocketIsFlying && (!flames || flames->IsActive());
    }

protected:
    void OnFirstRun() override;
    void OnUpdate() override;

private:
    void Explode();
    void ThrowFixtures() const;

    /// Cells a second.
    float rocketSpeed = 5;
    float fixtureForce = 1;
    FixtureHandle rocketFixture;
    Engine::Vec3 explosionPosition{};
    ViewPieces explosionTargets;
    ViewFixtures explosionFixtures;
    ObjectHandle rocket;
    Engine::Handle<ViewEffect> flames;
    bool rocketIsFlying = true;
};

} // namespace Tessarine::View

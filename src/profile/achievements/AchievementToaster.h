#pragma once

#include "app/events/PlayerEvents.h"
#include "engine/scene/SceneObject.h"

#include <deque>

namespace Engine {
class Animator;
class Label;
} // namespace Engine

namespace Tessarine {

class CharmWidget;

/// Shows a banner for each tier that the player completes, one after another, and grants the tier's rewards.
/// Tiers that were earned while it was not there are granted silently when it starts.
class AchievementToaster : public Engine::Component {
public:
    static void Describe(Engine::Fields<AchievementToaster>& fields);

    /// Whether a banner is on the screen.
    static bool IsShowing();

private:
    struct Banner {
        const IAchievement* achievement = nullptr;
        int tier = 0;
    };

    static void ClaimAllPendingAchievementTiers(const IAchievement& achievement, bool claimedDuringPendingCatchUp);

    void OnCreate() override;
    void OnFirstRun() override;
    void OnUpdate() override;
    void OnAchievementTierCompleted(const Events::AchievementTierCompleted& event);
    void ProcessAchievementQueue();
    void Fill(const Banner& banner);
    void Show();
    ObjectHandle LocationForCurrentScreen() const;
    /// Whether a dialog that has come up since may have its place.
    bool MayMakeWay() const;
    void Hide();
    /// The animation's report that the banner has gone.
    void IdleOffScreenBegin();

    ObjectHandle toaster;
    ObjectHandle iconParent;
    ObjectHandle charmPrefab;
    Engine::Handle<Engine::Label> descriptionText;
    Engine::Handle<Engine::Animator> animator;
    float showTime = 3;

    /// Each gives the banner's height and size over one screen.
    ObjectHandle sagaMapToasterLocation;
    ObjectHandle constellationsToasterLocation;
    ObjectHandle craftingToasterLocation;
    ObjectHandle levelToasterLocation;
    ObjectHandle chickenToasterLocation;

    std::deque<Banner> achievementQueue;
    Engine::Handle<CharmWidget> charmWidget;
    bool showing = false;
    /// In game time: while the game is paused, nobody reads it.
    double shownSince = 0;
    ObjectHandle dialogBeneath;
};

} // namespace Tessarine

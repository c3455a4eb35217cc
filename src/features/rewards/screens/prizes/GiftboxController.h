#pragma once

#include "engine/animation/Animator.h"

namespace Engine {
class ParticleSystem;
}

namespace Tessarine {

class RewardMoment;

enum class GiftboxState { None, IdleClosed, ReadyToCollect, OpenBox, Remove };

/// The animated prize box. Whenever it is enabled it goes back to idling.
class GiftboxWidget : public Engine::Component {
public:
    static constexpr const char* idleAnimName = "GiftBox_Llama_Idle";
    static constexpr const char* readyToCollectAnimName = "GiftBox_Llama_Collect";
    static constexpr const char* openAnimName = "GiftBox_Llama_Open";

    static void Describe(Engine::Fields<GiftboxWidget>& fields);

    void PlayIdle() { PlayAnimation(idleAnimName); }
    void PlayReady() { PlayAnimation(readyToCollectAnimName); }
    void PlayOpen() { PlayAnimation(openAnimName); }
    void PlayAnimation(std::string_view name);
    void StopParticles();

private:
    void OnEnable() override { PlayIdle(); }

    Engine::Handle<Engine::ParticleSystem> sparkles;
    Engine::Handle<Engine::Animator> giftboxAnimator;
};

/// Makes a gift box as its child, and tells it what to show.
class GiftboxController : public Engine::Component {
public:
    /// How long the box takes to open.
    static constexpr float OpenAnimRevealTime = 2;

    static void Describe(Engine::Fields<GiftboxController>& fields);

    /// Up to the owner, unless there is an `initialState`.
    void LoadContent();

    GiftboxState CurrentState() const { return currentState; }
    void SetState(GiftboxState state);

private:
    void OnFirstRun() override;

    void Open();
    void Remove();

    Engine::Handle<RewardMoment> rewardMoment;
    Engine::Handle<GiftboxWidget> giftboxPrefab;
    std::string animSortingLayerName;
    int animSortingOrder = 0;
    GiftboxState initialState = GiftboxState::None;

    Engine::Handle<GiftboxWidget> giftbox;
    GiftboxState currentState = GiftboxState::None;
};

/// A mark for authors, which has no effect on the game.
class UISizemosisRegulatorWidget : public Engine::Component {};

} // namespace Tessarine

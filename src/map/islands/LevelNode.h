#pragma once

#include "engine/scene/Component.h"
#include "store/promotions/EventPromotionIconAvailableDisplay.h"

#include <functional>
#include <vector>

namespace Engine {
class Animator;
class TextRenderer;
} // namespace Engine

namespace Tessarine {
class FriendsOnNode;
class LevelDescription;
} // namespace Tessarine

namespace Tessarine::Map {

/// The marker of one level on an island: its number, its stars, and whether it can be played.
class LevelNode : public Engine::Component {
public:
    enum class NodeAnimationState { Locked, Current, Complete, Complete3Stars };

    struct NodeStateData {
        int starCount = 0;
        int levelNumber = 0;
        NodeAnimationState animationState = NodeAnimationState::Locked;
    };

    static void Describe(Engine::Fields<LevelNode>& fields);

    /// A promotion answers with the icon of a level whose reward is still to be earned.
    static EventPromotionIconAvailableDisplay::GetPromotionLevelStartRewardAvailableDelegate&
    GetPromotionLevelRewardAvailable();

    void Initialize(LevelDescription* level, const NodeStateData& state);
    /// Whether it has come to look like this by now.
    bool Shows(const NodeStateData& state) const;
    /// Lifts the whole node over those with a lower index.
    void AdjustRenderLayers(int layerIndex);
    void SetLevelText(int number);
    void PlayAnimation(NodeAnimationState state);
    void ShowPromotionReward();

    bool IsLocked() const { return isLocked; }
    LevelDescription* Level() const { return levelDescription; }
    Engine::Handle<Tessarine::FriendsOnNode> FriendsOnNode() const { return friendsOnNode; }

    void OnClick();
    /// Jumps once, to draw the eye.
    void Hop(float delaySeconds);
    void PlayUnlockAnimation(std::function<void()> onComplete);
    /// Pops the stars that the level just won has added.
    void PlayStarAnimations(std::function<void()> onComplete);

private:
    Engine::Routine Unlock(std::function<void()> onComplete);
    Engine::Routine AnimateStars(std::function<void()> onComplete);
    static void CountStarInTheSky();
    Engine::Routine PopStars(int newStars);

    Engine::Handle<Engine::SceneObject> starContainer;
    std::vector<Engine::Handle<Engine::Animator>> starAnimators;
    Engine::Handle<Engine::TextRenderer> levelNumber;
    /// Stands in for the number of the intro level.
    Engine::Handle<Engine::SceneObject> introEmblem;
    Engine::Handle<Engine::Animator> animator;
    Engine::Handle<Tessarine::FriendsOnNode> friendsOnNode;
    float timeDelayBetweenStars = 0.5f;
    EventPromotionIconAvailableDisplay promotionEventDisplay;

    LevelDescription* levelDescription = nullptr;
    bool isLocked = true;
    int activeStars = 0;
    NodeAnimationState lastPlayed = NodeAnimationState::Locked;
};

} // namespace Tessarine::Map

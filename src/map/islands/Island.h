#pragma once

#include "engine/scene/Component.h"
#include "map/islands/LevelNode.h"

#include <functional>
#include <vector>

namespace Tessarine {
class CampaignDescription;
}

namespace Tessarine::Map {

/// Marks the object whose children are the places of an island's levels, in order.
class Path : public Engine::Component {};

/// One island of the map. It puts a node for each level on its path, and slides on and off the screen.
class Island : public Engine::Component {
public:
    void Initialize(const CampaignDescription& chunk, Engine::Handle<LevelNode> nodePrefab);

    /// False for a level of another island.
    Engine::Handle<LevelNode> GetNodeForLevel(const LevelDescription* level) const;
    /// The nodes, in level order.
    const std::vector<Engine::Handle<LevelNode>>& GetCurrentLevelBatch() const { return nodeList; }
    int GetStartingLevelIndex() const;

    static int GetStarsForLevel(const LevelDescription& level);
    LevelNode::NodeAnimationState GetAnimationStateForLevel(const LevelDescription& level, int starCount) const;

    /// For progress that was made elsewhere.
    void RefreshNodes() const;

    /// Makes the nodes hop one after another, which shows the way that the path runs.
    void RippleNodes() const;

    void TransitionOut(bool movingNext, std::function<void()> onComplete);
    void TransitionIn(bool movingNext, std::function<void()> onComplete);
    /// The dialog that follows is all the celebration there is.
    void PlayIslandCompleteAnimation(const std::function<void()>& onComplete) { onComplete(); }

private:
    static constexpr float AllowablePctOfScreenSpace = 0.85f;
    static constexpr float MinPctScale = 0.5f;

    Engine::Handle<Engine::SceneObject> GetLevelNodeParentTransform() const;
    void PlaceNodes(Engine::Handle<LevelNode> nodePrefab);
    LevelNode::NodeStateData NodeStateOf(const LevelDescription& level) const;
    static bool WasJustReached(const LevelDescription& level);
    void StackNodes() const;
    static bool CompareNodeYPositions(Engine::Handle<LevelNode> first, Engine::Handle<LevelNode> second);

    void ScaleIslandToFitScreen();
    Engine::Vec2 DetermineIslandSize() const;

    const CampaignDescription* campaignDescription = nullptr;
    std::vector<Engine::Handle<LevelNode>> nodeList;
};

} // namespace Tessarine::Map

/*
 * Builds one island of level nodes and keeps them in step with the player's progress. Initialize
 * must come first, since it stores the chunk and fills nodeList, on which nearly everything else
 * rests. A node's place in nodeList is its level's place in the chunk. Building and refreshing
 * both get a node's state from NodeStateOf, which holds back what the last won level has just
 * earned, so that the node can celebrate it. The slides are left to the MapSwipeController.
 */
#include "map/islands/Island.h"

#include "content/levels/CampaignDescription.h"
#include "content/levels/CampaignList.h"
#include "content/levels/LevelDescription.h"
#include "devtools/automation/AutomationGameObjectUtils.h"
#include "engine/platform/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "map/input/MapSwipeController.h"
#include "profile/IMetagame.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "social/friends/FriendsOnNode.h"

#include <fmt/format.h>

#include <algorithm>

namespace Tessarine::Map {
namespace {

using Engine::Handle;
using NodeAnimationState = LevelNode::NodeAnimationState;

/// Screens at least this many times as wide as high get a smaller island.
constexpr int WIDE_SCREEN_RATIO = 2;
// The tenth node thus hops 0.81 seconds after the first.
constexpr float RIPPLE_SECONDS_PER_NODE = 0.09f;

} // namespace

void Island::Initialize(const CampaignDescription& chunk, Handle<LevelNode> nodePrefab)
{
    // The order matters: PlaceNodes reads the description, StackNodes sorts the nodes that were
    // placed, and the scaling comes last, so that it measures the island with its nodes.
    campaignDescription = &chunk;
    PlaceNodes(nodePrefab);
    StackNodes();
    Owner().Add<FriendsOnIslandLoader>();
    Owner().Add<Automation::AutomationFindable>()->AutomationId = "Island";
    ScaleIslandToFitScreen();
}

Handle<Engine::SceneObject> Island::GetLevelNodeParentTransform() const
{
    const Handle<Path> path = Owner().FindInChildren<Path>();
    return path ? &path->Owner() : nullptr;
}

void Island::PlaceNodes(Handle<LevelNode> nodePrefab)
{
    const Handle<Engine::SceneObject> path = GetLevelNodeParentTransform();
    // Surplus levels or places are left out: 20 levels on 18 places give 18 nodes, and an island
    // without a Path gets none. The count is taken before the loop because each node becomes a
    // child of the path itself.
    const int count = path ? std::min(campaignDescription->GetLevelCount(), path->ChildCount()) : 0;
    for (int index = 0; index < count; ++index) {
        LevelDescription* level = campaignDescription->LevelDescriptionFromIndex(index);
        const LevelNode::NodeStateData state = NodeStateOf(*level);
        const Handle<LevelNode> node = Instantiate(nodePrefab, path->Child(index)->Position());
        node->Owner().SetName(fmt::format("MapNode_{:04}", state.levelNumber));
        node->Initialize(level, state);
        node->Owner().SetParent(path);
        nodeList.push_back(node);
    }
}

LevelNode::NodeStateData Island::NodeStateOf(const LevelDescription& level) const
{
    const Meta::IMetagame& metagame = Metagame();
    int starCount = GetStarsForLevel(level);
    // Stars that were just won are held back, for the node to pop.
    const auto& result = metagame.postLevelStateData();
    // Levels are compared by address, so the caller must pass the campaign's own description and
    // not a copy. With 3 stars on record of which 1 is new, the node starts with 2.
    if (result && result->level == &level && result->won) {
        starCount -= result->newStars;
    }
    // The reduced star count also goes into the animation state. A level that has just reached its
    // full stars therefore starts as Complete, and the node moves on to Complete3Stars when the
    // last one has popped.
    return {.starCount = starCount,
            .levelNumber = metagame.GetDisplayIndexFromDescription(&level, true),
            .animationState =
                WasJustReached(level) ? NodeAnimationState::Locked : GetAnimationStateForLevel(level, starCount)};
}

/// Such a node stays locked until the stars have popped, and then opens before the player's eyes.
bool Island::WasJustReached(const LevelDescription& level)
{
    const Meta::IMetagame& metagame = Metagame();
    const auto& result = metagame.postLevelStateData();
    // Only a first win can open a level, and a level that was itself won before is not new to the
    // player.
    if (!result || !result->won || !result->firstTime || Progress().HasWonLevel(level.SceneFilename)) {
        return false;
    }
    // A daily challenge leads nowhere, and neither does the campaign's last level.
    const bool leadsOn = result->lastNodeIndex >= 0 && result->nextNodeIndex > result->lastNodeIndex;
    // With a last index of 4 and a next index of 5, only the level at 5 is held back as Locked.
    // All others get their state from GetAnimationStateForLevel.
    return leadsOn && result->nextNodeIndex == metagame.IndexFromDescription(&level);
}

bool Island::CompareNodeYPositions(Handle<LevelNode> first, Handle<LevelNode> second)
{
    return first->Owner().Position().y > second->Owner().Position().y;
}

/// Lower nodes are nearer, and draw over higher ones.
void Island::StackNodes() const
{
    // A copy is sorted, because GetNodeForLevel and RippleNodes need nodeList to stay in level
    // order. Nodes of equal height keep that order among themselves.
    std::vector<Handle<LevelNode>> fromTop = nodeList;
    std::ranges::stable_sort(fromTop, CompareNodeYPositions);
    int layerIndex = 0;
    for (const Handle<LevelNode>& node : fromTop) {
        // AdjustRenderLayers adds to the sorting orders that are there, so this must run only once
        // for the same nodes. A second run would raise them again.
        node->AdjustRenderLayers(layerIndex++);
    }
}

Handle<LevelNode> Island::GetNodeForLevel(const LevelDescription* level) const
{
    // With a starting index of 20, the level at 23 is nodeList[3]. The range check also covers
    // levels of this chunk that found no place on the path.
    const int index = Metagame().IndexFromDescription(level) - GetStartingLevelIndex();
    return index >= 0 && index < std::ssize(nodeList) ? nodeList[static_cast<size_t>(index)] : nullptr;
}

int Island::GetStartingLevelIndex() const
{
    return campaignDescription->GetStartingLevelIndex();
}

int Island::GetStarsForLevel(const LevelDescription& level)
{
    return Progress().GetStarsEarnedForLevel(level.SceneFilename);
}

// The star count comes from the caller and is not looked up, since NodeStateOf may be holding
// stars back.
NodeAnimationState Island::GetAnimationStateForLevel(const LevelDescription& level, int starCount) const
{
    const Meta::IMetagame& metagame = Metagame();
    const CampaignList* campaign = metagame.ActiveCampaign();
    const int index = campaignDescription->IndexFromLevelDescription(&level);
    const int currentLevel = metagame.GetCurrentLevel(campaign);

    // In such a campaign a level that was won closes again: only the current one can be open, and
    // none once the campaign is completed.
    if (campaign->OnlyPlayCurrentStage) {
        const bool isOpen = index == currentLevel && !metagame.IsCampaignCompleted(campaign);
        return isOpen ? NodeAnimationState::Current : NodeAnimationState::Locked;
    }
    // Asked before the wins, so a level beyond the current one is locked even if it is on record
    // as won.
    if (currentLevel < index) {
        return NodeAnimationState::Locked;
    }
    // This also takes in earlier levels that were passed without a win, so more than one node can
    // show as Current.
    if (!Progress().HasWonLevel(level.SceneFilename)) {
        return NodeAnimationState::Current;
    }
    return starCount == CampaignDescription::STARS_PER_LEVEL ? NodeAnimationState::Complete3Stars
                                                             : NodeAnimationState::Complete;
}

void Island::RefreshNodes() const
{
    for (const Handle<LevelNode>& node : nodeList) {
        const LevelNode::NodeStateData state = NodeStateOf(*node->Level());
        // Initialize would start the node's animations again, so a node that already shows this
        // state is spared it.
        if (node->Shows(state)) {
            // A level that was won again can still have earned an event's reward.
            node->ShowPromotionReward();
        } else {
            node->Initialize(node->Level(), state);
        }
    }
}

void Island::RippleNodes() const
{
    float delay = 0;
    for (const Handle<LevelNode>& node : nodeList) {
        node->Hop(delay);
        delay += RIPPLE_SECONDS_PER_NODE;
    }
}

void Island::TransitionOut(bool movingNext, std::function<void()> onComplete)
{
    MapSwipeController::Instance()->TransitionOut(Owner(), movingNext, std::move(onComplete));
}

void Island::TransitionIn(bool movingNext, std::function<void()> onComplete)
{
    MapSwipeController::Instance()->TransitionIn(Owner(), movingNext, std::move(onComplete));
}

void Island::ScaleIslandToFitScreen()
{
    const Engine::Screen& screen = Engine::Screen::Instance();
    // Whole-number division: 2400 by 1080 gives 2 and goes on, while 1920 by 1080 gives 1 and
    // keeps its size. The view's width below is reckoned from this whole number too.
    const int wholeRatio = screen.Width() / screen.Height();
    if (wholeRatio < WIDE_SCREEN_RATIO) {
        return;
    }
    const float viewHeight = 2 * Engine::Camera::Main()->OrthographicSize();
    const Engine::Vec2 share =
        DetermineIslandSize() / Engine::Vec2(viewHeight * static_cast<float>(wholeRatio), viewHeight);
    // The tighter direction decides. In a view of 20 by 10 units, an island of 12 by 9.5 takes
    // shares of 0.6 and 0.95. The excess is 0.1, and the island is scaled by 0.9.
    const float excess = std::max(share.x, share.y) - AllowablePctOfScreenSpace;
    if (excess > 0) {
        // Multiplies the scale that the prefab came with. However large the excess, the factor
        // does not fall below MinPctScale.
        Owner().SetLocalScale(Owner().LocalScale() * std::max(1 - excess, MinPctScale));
    }
}

Engine::Vec2 Island::DetermineIslandSize() const
{
    // Both corners start at the origin, so the measured area always includes it. An island without
    // sprites measures zero and is not scaled.
    Engine::Vec2 least{0};
    Engine::Vec2 most{0};
    for (const Handle<Engine::SpriteRenderer>& sprite : Owner().FindAllInChildren<Engine::SpriteRenderer>()) {
        const Engine::Rect bounds = sprite->Bounds();
        least = glm::min(least, bounds.min);
        most = glm::max(most, bounds.Max());
    }
    return most - least;
}

} // namespace Tessarine::Map

/*
 * Shows one level on the map and answers taps on it. Initialize sets the whole look from a
 * NodeStateData, and the unlock and star routines later carry the node on from there. What it
 * shows is kept in activeStars, lastPlayed and isLocked, which these routines must update along
 * with the picture. A caller that has to wait passes onComplete, which runs once the animation has
 * played out.
 */
#include "map/islands/LevelNode.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "audio/SoundManager.h"
#include "content/levels/LevelDescription.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/TextRenderer.h"
#include "features/constellations/ConstellationsPlayerProfile.h"
#include "level/autoplay/AutoPlayTarget.h"
#include "map/MapEvents.h"
#include "profile/IMetagame.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "social/friends/FriendsOnNode.h"

#include <algorithm>

namespace Tessarine::Map {
namespace {

using Engine::Handle;

/// The sorting orders that one node may use.
constexpr int ORDERS_PER_NODE = 20;
/// The intro comes before level 1, and its stars count toward nothing.
constexpr int INTRO_LEVEL_NUMBER = 0;
constexpr float HOP_HEIGHT = 0.45f;
constexpr float HOP_SECONDS = 0.45f;

} // namespace

void LevelNode::Describe(Engine::Fields<LevelNode>& fields)
{
    fields.Add("starContainer", &LevelNode::starContainer);
    fields.Add("starAnimators", &LevelNode::starAnimators);
    fields.Add("levelNumber", &LevelNode::levelNumber);
    fields.Add("introEmblem", &LevelNode::introEmblem);
    fields.Add("animator", &LevelNode::animator);
    fields.Add("friendsOnNode", &LevelNode::friendsOnNode);
    fields.Add("timeDelayBetweenStars", &LevelNode::timeDelayBetweenStars);
    fields.Add("promotionEventDisplay", &LevelNode::promotionEventDisplay);
    fields.Method("OnClick", &LevelNode::OnClick);
}

void LevelNode::Initialize(LevelDescription* level, const NodeStateData& state)
{
    levelDescription = level;
    SetLevelText(state.levelNumber);
    // Without a level there is no progress to ask for, and the star container stays as it was.
    if (level) {
        const bool isWon = Progress().HasWonLevel(level->SceneFilename);
        starContainer->SetActive(isWon && state.levelNumber != INTRO_LEVEL_NUMBER);
    }

    activeStars = 0;
    for (const Handle<Engine::Animator>& star : starAnimators) {
        // activeStars counts up as the loop runs: for a starCount of 2, the first two stars turn
        // on and a third stays off. It ends as the number of stars lit, never more than there are
        // animators.
        const bool isEarned = activeStars < state.starCount;
        star->Owner().SetActive(isEarned);
        star->Play(isEarned ? "On" : "Off");
        activeStars += isEarned ? 1 : 0;
    }

    PlayAnimation(state.animationState);
    isLocked = state.animationState == NodeAnimationState::Locked;
    ShowPromotionReward();
}

bool LevelNode::Shows(const NodeStateData& state) const
{
    // Both values also change when stars pop or the node unlocks, so this compares with the
    // present look and not with the last Initialize.
    return activeStars == state.starCount && lastPlayed == state.animationState;
}

EventPromotionIconAvailableDisplay::GetPromotionLevelStartRewardAvailableDelegate&
LevelNode::GetPromotionLevelRewardAvailable()
{
    // One hook for all nodes. It is returned by reference so that other code can set it.
    static EventPromotionIconAvailableDisplay::GetPromotionLevelStartRewardAvailableDelegate hook;
    return hook;
}

void LevelNode::ShowPromotionReward()
{
    promotionEventDisplay.SetupPromotionRewards(GetPromotionLevelRewardAvailable(), levelDescription);
}

void LevelNode::AdjustRenderLayers(int layerIndex)
{
    // Stars that are not yet earned are inactive. Left out here, they would later pop up at the
    // wrong depth.
    for (const Handle<Engine::Renderer>& part :
         Owner().FindAllInChildren<Engine::Renderer>(Engine::Inactive::Include)) {
        // A part of order 3 on layer 2 gets 43. The parts of a node keep their order among
        // themselves, and stay clear of the next node as long as their own orders span less than
        // ORDERS_PER_NODE.
        part->SetSortingOrder(part->SortingOrder() + ORDERS_PER_NODE * layerIndex);
    }
}

void LevelNode::SetLevelText(int number)
{
    const bool isIntro = number == INTRO_LEVEL_NUMBER;
    levelNumber->SetText(isIntro ? "" : std::to_string(number));
    introEmblem->SetActive(isIntro);
}

void LevelNode::PlayAnimation(NodeAnimationState state)
{
    // Every change of state goes through here, which keeps lastPlayed and the autoplay target in
    // line with the animation. isLocked is not touched: the callers set it.
    lastPlayed = state;
    Owner().FindOrAdd<AutoPlayTarget>()->SetEnabled(state == NodeAnimationState::Current);
    switch (state) {
    case NodeAnimationState::Locked:
        return animator->Play("Locked");
    case NodeAnimationState::Current:
        return animator->Play("Current");
    case NodeAnimationState::Complete:
        return animator->Play("Complete");
    case NodeAnimationState::Complete3Stars:
        return animator->Play("Complete3x");
    }
}

void LevelNode::OnClick()
{
    if (isLocked) {
        return;
    }
    App::EventManager().SendEvent(Events::LevelNodeClicked{levelDescription});
    Kestro::Audio::PlaySound(Kestro::Audio::AudioEventList::PLAY_UI_BUTTON_LEVELSELECT);
}

void LevelNode::Hop(float delaySeconds)
{
    // The ground is taken when Hop is called and not when the delay ends. A second call while the
    // node is in the air would take the lifted place for the ground. Being local, it is not
    // disturbed by the island's slide.
    const auto lift = [this, ground = Owner().LocalPosition()](float progress) {
        // A parabola that is zero at both ends, so the node lands where it stood. Halfway it is 4
        // * 0.45 * 0.25, the full height of 0.45.
        Owner().SetLocalPosition(ground + Engine::Vec3(0, 4 * HOP_HEIGHT * progress * (1 - progress), 0));
    };
    CallAfter(delaySeconds, [this, lift] { Engine::Tween::Value(Owner(), 0, 1, HOP_SECONDS, lift); });
}

void LevelNode::PlayUnlockAnimation(std::function<void()> onComplete)
{
    StartRoutine(Unlock(std::move(onComplete)));
}

Engine::Routine LevelNode::Unlock(std::function<void()> onComplete)
{
    // Opened before the animation plays, so a tap counts from its first moment.
    isLocked = false;
    PlayAnimation(NodeAnimationState::Current);
    // After the next animation phase, which enters that state. The next frame's routines can come before it.
    co_await Engine::EndOfFrame();
    co_await Engine::Seconds(animator->CurrentState().length);
    if (onComplete) {
        onComplete();
    }
}

void LevelNode::PlayStarAnimations(std::function<void()> onComplete)
{
    StartRoutine(AnimateStars(std::move(onComplete)));
}

Engine::Routine LevelNode::AnimateStars(std::function<void()> onComplete)
{
    const auto& result = Metagame().postLevelStateData();
    const int emptyPlaces = static_cast<int>(starAnimators.size()) - activeStars;
    // Limits the new stars to the places still dark: with 3 places, 2 of them lit, at most 1 pops.
    // PopStars relies on this to stay within starAnimators. Without a won result nothing pops, but
    // onComplete still runs.
    const int newStars = result && result->won ? std::min(result->newStars, emptyPlaces) : 0;
    if (newStars > 0) {
        co_await PopStars(newStars);
    }
    if (onComplete) {
        onComplete();
    }
}

/// Stars of a campaign's first level are counted from the start.
void LevelNode::CountStarInTheSky()
{
    // A reference into the profile, so the decrement is kept there. Each popped star takes one off
    // until none is left to count.
    int& yetToCount = Meta::ConstellationsPlayerProfile::Local().constellationsController().HighlightAddedStarCount;
    if (yetToCount > 0) {
        --yetToCount;
        App::EventManager().SendEvent<Events::StarTotalAnimateUpdate>();
    }
}

Engine::Routine LevelNode::PopStars(int newStars)
{
    // Both ends are fixed before the loop, because activeStars grows inside it.
    const auto first = starAnimators.begin() + activeStars;
    const auto end = first + newStars;
    for (auto star = first; star != end; ++star) {
        co_await Engine::Seconds(timeDelayBetweenStars);
        (*star)->Owner().SetActive(true);
        (*star)->Play("Pop");
        ++activeStars;
        CountStarInTheSky();
    }
    // Only when the last place is filled does the node move on to the look that Island held back.
    // A locked node keeps its lock.
    if (end == starAnimators.end() && !isLocked) {
        PlayAnimation(NodeAnimationState::Complete3Stars);
    }
    // The last star enters its state only in this frame's animation phase.
    co_await Engine::NextFrame();
    // Waits until the last star has played out. There must be one for std::prev, which is why
    // AnimateStars calls this only for a count above zero.
    co_await Engine::Seconds((*std::prev(end))->CurrentState().length);
}

} // namespace Tessarine::Map

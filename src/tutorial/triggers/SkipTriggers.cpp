/*
 * Chooses the element a tutorial goes on with, from the state of the player's profile, the social
 * login, the scene or an earlier run. SkipTrigger holds the common path: a frame after Watch it
 * asks ShouldSkip, then jumps or advances, so a new condition needs only that one method. The
 * triggers at the end have no condition of that kind and override Watch themselves.
 */
#include "tutorial/triggers/SkipTriggers.h"

#include "app/App.h"
#include "app/flow/ISceneNavigator.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "level/boosts/BoostDescription.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "social/SocialFactory.h"
#include "tutorial/DialogSequence.h"

namespace Tessarine {

namespace {

/// Up to here, resuming is the same as advancing from a first element.
constexpr int FIRST_RESUMABLE_INDEX = 2;

// A null item counts as locked, so a trigger that finds no item advances and does not jump.
bool IsUnlocked(const IUnlockableItem* item)
{
    return item && Inventory().IsUnlocked(item);
}

} // namespace

void SkipTrigger::Watch()
{
    // The condition is asked within the callback, so it sees the state of that later frame.
    NextFrame([this] {
        if (ShouldSkip()) {
            JumpTo(IntParameter(0));
        } else {
            Advance();
        }
    });
}

bool SkipToWhenConnectedToFBTrigger::ShouldSkip() const
{
    const auto& facebook = SocialFactory::Facebook();
    return facebook.IsAuthenticated() || !facebook.IsCompliantForSocialFeatures();
}

bool SkipToIndexWhenTooYoung::ShouldSkip() const
{
    return !SocialFactory::Facebook().IsCompliantForSocialFeatures();
}

bool SkipToIndexIfPowerInInventory::ShouldSkip() const
{
    // The amount itself is enough: with 3 as the third parameter, a player with 3 skips and one
    // with 2 advances.
    return Inventory().QuantityInInventory(BoostParameter(1)) >= IntParameter(2);
}

bool SkipToIndexIfPowerUnlocked::ShouldSkip() const
{
    return IsUnlocked(BoostParameter(1));
}

bool SkipToIndexIfFeatureUnlocked::ShouldSkip() const
{
    return IsUnlocked(ConstellationUnlockables::FromKey(TextParameter(1)));
}

bool SkipToIndexIfInLevel::ShouldSkip() const
{
    return !App::SceneNavigator().IsOnMap();
}

void ResumeInsteadOfRestartTrigger::Watch()
{
    NextFrame([this] {
        // The inventory already holds this element's index, so it is the run that knows how far the player came.
        const int reached = Sequence().HighestCompletedIndex();
        // Jumps only forward. At element 0 with 5 reached it goes to 5; with 1 reached, or already
        // at 5, it advances.
        if (reached >= FIRST_RESUMABLE_INDEX && reached > Sequence().CurrentIndex()) {
            JumpTo(reached);
        } else {
            Advance();
        }
    });
}

void SkipToEndTrigger::Watch()
{
    NextFrame([this] { JumpTo(Sequence().ElementCount()); });
}

void FinishInsteadOfRestartTrigger::Watch()
{
    NextFrame([this] {
        Sequence().CompleteSequence();
        Advance();
    });
}

} // namespace Tessarine

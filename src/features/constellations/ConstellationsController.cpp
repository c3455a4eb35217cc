/*
 * Takes stars from the pending pool to filled rings and paid rewards. The working state is rebuilt
 * from the saved record, then runs ahead of it as stars are added and moved. AdvancePayAndCommit
 * finds what to pay by comparing the two, and Commit then copies the state over the record.
 * Payment must therefore come before the copy, which erases the difference.
 */
#include "features/constellations/ConstellationsController.h"

#include "content/items/InventoryItem.h"
#include "content/maps/Counters.h"
#include "features/constellations/ConstellationData.h"
#include "features/constellations/Constellations.h"
#include "features/constellations/ConstellationsPlayerProfile.h"
#include "features/rewards/loot/SurpriseLootTableItems.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/files/FileTransaction.h"
#include "profile/save/LocalStorage.h"

namespace Tessarine {
namespace {

const std::vector<ConstellationDescription*>& Sequence()
{
    return Constellations::All()->Items();
}

/// Null for a position outside the content.
const ConstellationDescription* ConstellationAt(int position)
{
    return position >= 0 && position < std::ssize(Sequence()) ? Sequence()[static_cast<std::size_t>(position)]
                                                              : nullptr;
}

// Rings fill in order, so one position describes them all. With the record at (1, 2) and 4 stars,
// ring (1, 1) is full, ring (1, 2) holds 4 and ring (2, 0) holds none.
int SavedStarsIn(const Meta::ConstellationData& record, int position, int sub, int starTotal)
{
    const std::pair asked(position, sub);
    const std::pair current(record.CurrentConstellationIndex, record.CurrentSubConstellationIndex);
    if (asked == current) {
        // Content may have changed since the save: 9 saved stars in a ring that now has 7 count as
        // 7.
        return std::clamp(record.CurrentStarCount, 0, starTotal);
    }
    return asked < current ? starTotal : 0;
}

} // namespace

ConstellationsController& LocalConstellations()
{
    return Meta::ConstellationsPlayerProfile::Local().constellationsController();
}

ConstellationsController::ConstellationsController(std::shared_ptr<Meta::ConstellationData> record,
                                                   Meta::IPlayerProfile* profile)
    : data(std::move(record))
{
    SynchronizeFromData(profile);
}

void ConstellationsController::SynchronizeFromData(Meta::IPlayerProfile* profile)
{
    // Read before the check below, since ReopenProgress may have to clear it again.
    allComplete = data->AreConstellationsComplete;
    CreateConstellationsState();
    if (!progress.isComplete()) {
        ReopenProgress();
    }
    pendingStars = data->PendingStars;
    if (profile) {
        CatchUpCounter(*profile);
    }
}

void ConstellationsController::CreateConstellationsState()
{
    progress = {};
    // ConstellationAt returns null just past the last constellation, which ends the loop.
    for (int position = 0; const ConstellationDescription* description = ConstellationAt(position); ++position) {
        ConstellationState constellation;
        for (int sub = 0; sub < description->SubConstellationsCount(); ++sub) {
            const int total = description->GetSubConstellationStarCount(sub);
            constellation.AddSubConstelation({SavedStarsIn(*data, position, sub, total), total});
        }
        progress.AddConstellation(std::move(constellation));
    }
}

/// Constellations may have been added since the record was written.
void ConstellationsController::ReopenProgress()
{
    allComplete = false;
    data->AreConstellationsComplete = false;
    const int saved = data->CurrentConstellationIndex;
    // Suppose the record stopped on constellation 4, full and then the last, and a fifth index now
    // exists: it moves to (5, 0, 0). A next one must exist, because all before the saved position
    // count as full and the whole is not complete.
    if (ConstellationAt(saved) && progress.GetConstellationState(saved).isComplete()) {
        data->CurrentConstellationIndex = saved + 1;
        data->CurrentSubConstellationIndex = 0;
        data->CurrentStarCount = 0;
    }
    data->OnDataChanged();
}

void ConstellationsController::CatchUpCounter(Meta::IPlayerProfile& profile) const
{
    Meta::IPlayerCounters& counters = profile.GetCounters();
    // The index equals the number of constellations before it, so index 3 means three passed. The
    // limit leaves out positions that this content does not have.
    const int passed = std::min(data->CurrentConstellationIndex, progress.constellationCount());
    const int counted = counters.GetProfileValue(Counters::ConstellationsCompleted()).value_or(0);
    // The counter is only raised: with 1 counted and 3 passed, 2 are added.
    if (counted < passed) {
        counters.Increment(Counters::ConstellationsCompleted(), passed - counted);
    }
}

void ConstellationsController::Reset()
{
    data->AreConstellationsComplete = false;
    data->CurrentConstellationIndex = 0;
    data->CurrentSubConstellationIndex = 0;
    data->CurrentStarCount = 0;
    data->PendingStars = 0;
    Save();
    // Runs after the record is cleared, as the state is rebuilt from it. Passing no profile leaves
    // the count of completed constellations alone.
    SynchronizeFromData(nullptr);
    PendingStarCountChanged();
}

int ConstellationsController::currentConstellationIndex() const
{
    // The saved index may lie beyond the list, so it is brought back to the last entry. This needs
    // at least one constellation.
    return std::clamp(data->CurrentConstellationIndex, 0, progress.constellationCount() - 1);
}

int ConstellationsController::currentSubConstellationIndex() const
{
    const int count = progress.GetConstellationState(currentConstellationIndex()).subConstellationCount();
    return std::clamp(data->CurrentSubConstellationIndex, 0, count - 1);
}

bool ConstellationsController::IsConstellationComplete(const ConstellationDescription& description) const
{
    const auto position = static_cast<int>(std::ranges::find(Sequence(), &description) - Sequence().begin());
    // Checking the last ring is enough, because it fills after all the others.
    const int lastSub = description.SubConstellationsCount() - 1;
    const int total = description.GetSubConstellationStarCount(lastSub);
    return SavedStarsIn(*data, position, lastSub, total) == total;
}

bool ConstellationsController::CanCompleteSubConstellation() const
{
    const SubConstellationState& ring = progress.GetCurrentConstellationState().GetCurrentSubConstellationState();
    // A ring of 10 that holds 6 needs 4 pending stars. The completion test comes first because a
    // full last ring needs 0, which any pool would satisfy.
    return !allComplete && pendingStars >= ring.starTotal() - ring.starCount();
}

void ConstellationsController::AddPendingStars(int count, bool highlightAdd)
{
    pendingStars += count;
    // Replaced and not summed, so adding stars without a highlight also clears an earlier one.
    HighlightAddedStarCount = highlightAdd ? count : 0;
    PendingStarCountChanged();
}

void ConstellationsController::Commit()
{
    // A position beyond this build's constellations comes from a newer one, whose progress must survive.
    if (data->CurrentConstellationIndex < progress.constellationCount()) {
        const ConstellationState& current = progress.GetCurrentConstellationState();
        data->AreConstellationsComplete = allComplete;
        data->CurrentConstellationIndex = progress.constellationIndex();
        data->CurrentSubConstellationIndex = current.subConstellationIndex();
        data->CurrentStarCount = current.GetCurrentSubConstellationState().starCount();
    }
    // Written even when the position above is left alone, so stars won or spent are kept in that
    // case too.
    data->PendingStars = pendingStars;
    Save();
    PendingStarCountChanged();
}

void ConstellationsController::AdvancePayAndCommit()
{
    // A ring that is only partly full stays current, and the call still commits its stars.
    if (progress.GetCurrentConstellationState().GetCurrentSubConstellationState().isComplete()) {
        progress.AdvanceSubConstellation();
    }
    if (progress.GetCurrentConstellationState().isComplete()) {
        progress.AdvanceConstellation();
    }
    AdvanceConstellations();

    // Must stay a named local: it lives until the function returns, so the payments and the save
    // inside Commit fall within the same transaction.
    const Persistence::FileTransaction transaction;
    // Both ends are included, since either may hold newly filled rings. If the last commit was in
    // constellation 2 and the state is now in 3, both are looked at.
    for (int position = currentConstellationIndex(); position <= progress.constellationIndex(); ++position) {
        PayForNewlyCompleted(position);
    }
    Commit();
}

// Relies on the record still holding the last commit. Something is due when the state shows it
// full and the record does not.
void ConstellationsController::PayForNewlyCompleted(int position) const
{
    const ConstellationDescription& description = *ConstellationAt(position);
    const ConstellationState& constellation = progress.GetConstellationState(position);
    // The unlocks come first: what is added to a locked item does not show.
    if (constellation.isComplete() && !IsConstellationComplete(description)) {
        GrantConstellationUnlocks(position);
        GrantStaticRewards(description.ConstellationCompleteRewards);
    }
    for (int sub = 0; sub < constellation.subConstellationCount(); ++sub) {
        const SubConstellationState& ring = constellation.GetSubConstellationState(sub);
        // A ring of 7 saved with 4 stars and now full is paid. After the commit the record gives 7
        // for it, so it is not paid again.
        if (ring.isComplete() && SavedStarsIn(*data, position, sub, ring.starTotal()) < ring.starTotal()) {
            GrantSubConstellationReward(position, sub);
        }
    }
}

void ConstellationsController::Save()
{
    data->OnDataChanged();
    Persistence::LocalStorage::Instance().DoLocalSavesImmediately(false);
}

bool ConstellationsController::IsValidConstellation(int subConstellationIndex,
                                                    const ConstellationDescription& description)
{
    // Tests the ring's index against the reward packs and not against the figure, so a ring
    // without a pack pays nothing.
    return subConstellationIndex >= 0 && subConstellationIndex < std::ssize(description.SubConstellationRewards);
}

void ConstellationsController::GrantSubConstellationReward(int constellationIndex, int subConstellationIndex)
{
    const ConstellationDescription* description = ConstellationAt(constellationIndex);
    if (description && IsValidConstellation(subConstellationIndex, *description)) {
        const RewardPack& pack = description->SubConstellationRewards[static_cast<std::size_t>(subConstellationIndex)];
        GrantStaticRewards(pack);
        GrantSilverEggReward(pack);
    }
}

void ConstellationsController::GrantConstellationUnlocks(int constellationIndex)
{
    if (const ConstellationDescription* description = ConstellationAt(constellationIndex)) {
        for (const Engine::Asset* item : description->UnlockableItems) {
            // The cast finds the unlockable side of an asset at run time, and gives null for one
            // that has none.
            Inventory().Unlock(dynamic_cast<const IUnlockableItem*>(item));
        }
    }
}

void ConstellationsController::CountAsCompleted(int constellationIndex)
{
    Meta::IPlayerCounters& counters = Profile().GetCounters();
    // Constellation 2 is the third, so a count of 2 rises to 3, while a count of 3 already
    // includes it. This works because constellations are completed in order.
    if (constellationIndex >= counters.GetProfileValue(Counters::ConstellationsCompleted()).value_or(0)) {
        counters.Increment(Counters::ConstellationsCompleted());
    }
}

void ConstellationsController::GrantStaticRewards(const RewardPack& rewardPack)
{
    for (const ItemCount& reward : rewardPack.ItemCounts) {
        Inventory().AddInventory(reward.item, reward.count);
    }
}

void ConstellationsController::GrantSilverEggReward(const RewardPack& rewardPack)
{
    // Kept apart from the static rewards because this prize comes from a loot table and not from
    // the pack's own list.
    if (rewardPack.IncludesSilverEgg) {
        SurpriseLootTableItems::SubconstellationLootTable()->GrantPendingReward("Subconstellation");
    }
}

} // namespace Tessarine

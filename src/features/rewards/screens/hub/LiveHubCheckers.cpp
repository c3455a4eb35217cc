/*
 * Shows badges and locks from the answers of the checkers on the same object. The badge controller
 * collects its checkers once and asks them again when one raises OnBadgeUpdate or when it is
 * enabled itself. The locker looks its checkers up afresh each time: on its first run, through
 * OnEnabled, and when an inventory item is unlocked.
 */
#include "features/rewards/screens/hub/LiveHubCheckers.h"

#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"

#include <algorithm>

namespace Tessarine {

void LiveHubBadgeController::Describe(Engine::Fields<LiveHubBadgeController>& fields)
{
    fields.Add("badge", &LiveHubBadgeController::badge);
}

void LiveHubBadgeController::OnCreate()
{
    // The list is not renewed, so a checker added to the object later has no say.
    checkers = Owner().FindAll<LiveHubBadgeChecker>();
    for (const auto& checker : checkers) {
        checker->OnBadgeUpdate.Add(this, &LiveHubBadgeController::RefreshBadge);
    }
    RefreshBadge();
}

void LiveHubBadgeController::RefreshBadge()
{
    // One yes is enough, and without checkers the badge stays hidden.
    badge->SetActive(std::ranges::any_of(checkers, [](const auto& checker) { return checker->CheckBadge(); }));
}

void LiveHubNavButtonLocker::Describe(Engine::Fields<LiveHubNavButtonLocker>& fields)
{
    fields.Add("unlockedButton", &LiveHubNavButtonLocker::unlockedButton);
    fields.Add("lockedButton", &LiveHubNavButtonLocker::lockedButton);
    fields.Method("OnEnabled", &LiveHubNavButtonLocker::OnEnabled);
}

void LiveHubNavButtonLocker::OnFirstRun()
{
    UpdateLockedState();

    // A page may unlock its own feature as it starts.
    Inventory().OnInventoryItemUnlocked.Add(this, [this](auto) { UpdateLockedState(); });
}

void LiveHubNavButtonLocker::UpdateLockedState()
{
    const bool isLocked = std::ranges::any_of(Owner().FindAll<LiveHubNavButtonLockChecker>(),
                                              [](const auto& checker) { return checker->IsLocked(); });
    unlockedButton->SetActive(!isLocked);
    lockedButton->SetActive(isLocked);
}

} // namespace Tessarine

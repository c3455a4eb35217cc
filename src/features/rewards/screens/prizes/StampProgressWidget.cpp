/*
 * Draws a stamp card as a row of cells made from one prefab, and animates stamps going on and
 * coming off. It stores no progress: the count comes from virtual getters and is asked for at each
 * refresh or animation. Rebuild has to fill the cells before the other methods have anything to
 * draw on.
 */
#include "features/rewards/screens/prizes/StampProgressWidget.h"

#include "audio/AudioEventList.h"
#include "audio/SoundManager.h"
#include "engine/ui/layout/GridLayout.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {

using Engine::Ease;
using Engine::Tween;
using Engine::Vec3;

namespace {

constexpr float BOUNCE_SECONDS = 0.15f;
constexpr float SECONDS_PER_REMOVAL = 0.1f;

/// The server can tune the number, and no card has room for more.
constexpr int MOST_CELLS = 30;

} // namespace

void StampProgressCell::Describe(Engine::Fields<StampProgressCell>& fields)
{
    fields.Add("unlockedImage", &StampProgressCell::unlockedImage);
    fields.Add("progressBarImage", &StampProgressCell::progressBarImage);
    fields.Add("newText", &StampProgressCell::newText);
}

void StampProgressCell::SetLockView(bool isUnlocked)
{
    unlockedImage->Owner().Parent()->SetActive(isUnlocked);
    if (progressBarImage) {
        progressBarImage->Owner().Parent()->SetActive(isUnlocked);
    }
}

void StampProgressCell::ShowNewText(bool show)
{
    UIUtils::SafeSetActive(newText, show);
}

void StampProgressCell::PlayUnlocked()
{
    SetLockView(true);
    ShowNewText(false);
    Owner().SetLocalScale(Vec3(0.8f, 0.8f, 1));
    // From 0.8 the cell grows to 1.2 and then settles at 1, in 0.3 seconds. The second tween waits
    // for the first because both drive the same scale.
    Tween::Scale(Owner(), Vec3(1.2f, 1.2f, 1), BOUNCE_SECONDS).SetEase(Ease::OutBounce).OnComplete([this] {
        Tween::Scale(Owner(), Vec3(1), BOUNCE_SECONDS).SetEase(Ease::OutBounce);
    });
    Kestro::Audio::PlaySound(Kestro::Audio::AudioEventList::PLAY_UI_QUESTIONOFTHEDAY_STAMPUNLOCKED, Owner());
}

void StampProgressWidget::Describe(Engine::Fields<StampProgressWidget>& fields)
{
    fields.Add("gridLayoutGroup", &StampProgressWidget::gridLayoutGroup);
    fields.Add("cellPrefab", &StampProgressWidget::cellPrefab);
}

void StampProgressWidget::Rebuild()
{
    cells.clear();
    for (const auto& child : gridLayoutGroup->Owner().Children()) {
        DestroyNow(child);
    }
    while (std::ssize(cells) < std::min(GetStampsRequired(), MOST_CELLS)) {
        cells.push_back(Instantiate(cellPrefab, gridLayoutGroup->Owner()));
    }
    Refresh();
}

void StampProgressWidget::Refresh()
{
    const int earned = GetUnlockedCount();
    for (int index = 0; const auto& cell : cells) {
        cell->SetLockView(index < earned);
        // With 2 earned, cells 0 and 1 are stamped and cell 2 may be marked as new.
        cell->ShowNewText(index == earned && !HasAlreadyEarnedStamp());
        ++index;
    }
}

Engine::Handle<StampProgressCell> StampProgressWidget::GetCellFromIndex(int index) const
{
    return index >= 0 && index < std::ssize(cells) ? cells[static_cast<size_t>(index)] : nullptr;
}

void StampProgressWidget::UnlockNextStamp()
{
    // Indexes start at 0, so the count is also the index of the first empty cell. Raise the count
    // only after this call, or the bounce lands one cell too far. On a full card nothing plays.
    if (const auto cell = GetCellFromIndex(GetUnlockedCount())) {
        cell->PlayUnlocked();
    }
}

void StampProgressWidget::ClearAllStampsVisually()
{
    // The count is taken before the routine first waits, so the caller may reset the stamps right
    // after this call.
    StartRoutine(RemoveStamps(std::min(GetUnlockedCount(), static_cast<int>(cells.size()))));
}

Engine::Routine StampProgressWidget::RemoveStamps(int count)
{
    for (int left = count; left > 0; --left) {
        co_await Engine::Seconds(SECONDS_PER_REMOVAL);
        if (const auto cell = GetCellFromIndex(left - 1)) {
            cell->SetLockView(false);
        }
    }
}

} // namespace Tessarine

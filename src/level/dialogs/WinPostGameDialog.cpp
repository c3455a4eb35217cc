/*
 * Runs the dialog after a won level: once set up it may begin a tutorial sequence, and its buttons
 * lead to the map or into a replay, both by way of HandleButtonClickedWithAction.
 */
#include "level/dialogs/WinPostGameDialog.h"

#include "content/levels/LevelDescription.h"
#include "engine/reflect/Fields.h"
#include "profile/meta/DynamicDifficulty.h"
#include "tutorial/DialogSequence.h"

namespace Tessarine {

void WinPostGameDialog::Describe(Engine::Fields<WinPostGameDialog>& fields)
{
    fields.Base<GameOverDialog>();
    fields.Method("HandleOnNextLevelClickCallback", &WinPostGameDialog::HandleOnNextLevelClickCallback);
    fields.Method("HandleReplayLevelButtonClicked", &WinPostGameDialog::HandleReplayLevelButtonClicked);
    fields.Method("HandleBackButtonClicked", &WinPostGameDialog::HandleBackButtonClicked);
}

void WinPostGameDialog::Initialize()
{
    GameOverDialog::Initialize();
    DynamicDifficulty::Instance().LoadDynamicDifficulty(currentLevel);

    const auto& triggers = currentLevel->FUETriggers;
    const auto trigger = std::ranges::find(triggers, LevelDescription::FUETriggerType::AtWinDialog,
                                           &LevelDescription::FUETrigger::Trigger);
    // Only the level's first AtWinDialog trigger is looked at. If it has no sequence, or one that
    // is not due, nothing begins, even where a later trigger of the same kind has one that is.
    if (trigger != triggers.end() && trigger->Sequence && trigger->Sequence->IsDue()) {
        trigger->Sequence->Begin("LevelEnd");
    }
}

void WinPostGameDialog::HandleOnNextLevelClickCallback()
{
    HandleButtonClickedWithAction([this] { CloseThenReturnToMap(true); });
}

void WinPostGameDialog::HandleReplayLevelButtonClicked()
{
    HandleButtonClickedWithAction([this] { ReplayLevel(); });
}

} // namespace Tessarine

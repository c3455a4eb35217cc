#include "level/dialogs/WinPostGameDialog.h"

#include "engine/reflect/Fields.h"
#include "profile/meta/DynamicDifficulty.h"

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
    // TODO(map): the first AtWinDialog trigger's sequence begins at "LevelEnd", unless it is unlocked and complete.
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

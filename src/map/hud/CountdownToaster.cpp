/*
 * Counts the levels that are left until an unlock down by one, in a short animation on the map.
 * OnFirstRun() decides whether a count is due and sets the old number, and StartAfterDelay()
 * starts the animation. ChangeTheNumber(), registered by name, puts in the new number and records
 * the level in the preferences, which keeps it from being counted again.
 */
#include "map/hud/CountdownToaster.h"

#include "audio/SoundManager.h"
#include "engine/animation/Animator.h"
#include "engine/io/Preferences.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/Label.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "shell/loading/LoadingScreen.h"
#include "tutorial/DialogBubble.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine::Map {
namespace {

constexpr std::string_view COUNTED_LEVEL_KEY = "CraftingCountdownLevel";

bool IsMapCovered()
{
    return LoadingScreen::IsShowing() || DialogBubble::Any() || DialogManager::Instance()->AreDialogsOpen();
}

} // namespace

void CountdownToaster::Describe(Engine::Fields<CountdownToaster>& fields)
{
    fields.Add("animationDelayTime", &CountdownToaster::animationDelayTime);
    fields.Add("StartLevelShowToaster", &CountdownToaster::StartLevelShowToaster);
    fields.Add("FinalUnlockLevel", &CountdownToaster::FinalUnlockLevel);
    fields.Add("anim", &CountdownToaster::anim);
    fields.Add("Counter", &CountdownToaster::Counter);
    fields.Method("ChangeTheNumber", &CountdownToaster::ChangeTheNumber);
}

int CountdownToaster::GetCurrentPlayerLevel()
{
    return Progress().GetHighestLevelCompleted() + 1;
}

void CountdownToaster::OnFirstRun()
{
    const int level = GetCurrentPlayerLevel();
    const bool isCounted = Engine::Preferences::GetInt(COUNTED_LEVEL_KEY) == level;
    if (level >= StartLevelShowToaster && level < FinalUnlockLevel && !isCounted) {
        // Starts one too high. With the default fields and 9 levels completed, the level is 10 and
        // 8 remain: the label shows 9 until ChangeTheNumber() makes it 8.
        Counter->SetText(std::to_string(GetLevelsRemaining() + 1));
        StartRoutine(StartAfterDelay());
    }
}

Engine::Routine CountdownToaster::StartAfterDelay()
{
    co_await Engine::Seconds(animationDelayTime);
    // Asked only after the delay, as something may have opened meanwhile. A skipped start records
    // nothing, so the level stays due.
    if (!IsMapCovered()) {
        anim->SetTrigger("start");
    }
}

void CountdownToaster::ChangeTheNumber()
{
    using namespace Kestro::Audio;
    Counter->SetText(std::to_string(GetLevelsRemaining()));
    // Something can also cover the map while the animation runs. The number still changes, but the
    // level is not recorded and can be counted again.
    if (!IsMapCovered()) {
        Engine::Preferences::SetInt(COUNTED_LEVEL_KEY, GetCurrentPlayerLevel());
    }
    PlaySound(AudioEventList::PLAY_CRAFTINGTOASTERMAP_COUNTDOWN_TICK);
    if (SoundManager* sound = SoundManager::GetInstance()) {
        sound->SetGameParameter(AudioRTPCList::CRAFTING_UNLOCKCOUNTDOWN, static_cast<float>(GetLevelsRemaining()));
    }
}

} // namespace Tessarine::Map

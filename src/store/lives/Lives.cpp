#include "store/lives/Lives.h"

#include <fmt/format.h>

#include "app/App.h"
#include "app/flow/IGameStateProvider.h"
#include "content/levels/LevelDescription.h"
#include "content/maps/TemporalItems.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"

namespace Tessarine::Lives {

bool AreInfinite()
{
    return Profile().GetTemporals().IsActive(TemporalItems::InfiniteLives());
}

bool AreUsedUp()
{
    // Not LivesEmpty: a life may have come back that nobody has counted, as when the device has just woken up.
    Engine::TimeSpan untilNextLife;
    return Metagame().LifeCheck(untilNextLife) == 0 && !AreInfinite();
}

bool IsOneAtStake()
{
    const LevelDescription* level = App::GameState().Level();
    // Endless lives that begin during the level give back the one that it has cost.
    return level && level->RequiresLives && !Metagame().IsInfiniteLivesActiveThisGame() && !AreInfinite();
}

std::string CountdownText(Engine::TimeSpan time)
{
    return time > Engine::TimeSpan::Zero() ? fmt::format("{}:{:02}", time.Minutes(), time.Seconds()) : "";
}

std::string CountdownTextWithHours(Engine::TimeSpan time)
{
    const int64_t hours = time.Ticks() / Engine::TimeSpan::TICKS_PER_HOUR;
    if (hours < 1) {
        return CountdownText(time);
    }
    return fmt::format("{}:{:02}:{:02}", hours, time.Minutes(), time.Seconds());
}

} // namespace Tessarine::Lives

/*
 * Shows the text of a seconds limit in a HUD label on levels where no moves limit is found; on the
 * others only the caption is set. The first run subscribes to limit updates and then passes the
 * current limits through the same handler, so the label need not wait for the first update.
 */
#include "level/hud/TimeLimitDisplay.h"

#include "app/App.h"
#include "app/flow/IGameStateProvider.h"
#include "app/localization/ILocalizer.h"
#include "content/levels/LevelDescription.h"
#include "content/levels/LimitDescription.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/Label.h"
#include "level/LevelQueries.h"

namespace Tessarine {

void TimeLimitDisplay::Describe(Engine::Fields<TimeLimitDisplay>& fields)
{
    fields.Add("timeLabel", &TimeLimitDisplay::timeLabel);
    fields.Add("caption", &TimeLimitDisplay::caption);
    fields.Add("warningColor", &TimeLimitDisplay::warningColor);
}

void TimeLimitDisplay::OnFirstRun()
{
    // The caption has no localiser of its own, whose later first run would turn "Time" back into "Moves".
    App::Localizer().UpdateTextWithLocalizedString(*caption, "HudMoves");
    IGameStateProvider& hub = App::GameState();
    if (!hub.Level() || FindMovesLimit(*hub.Level())) {
        return;
    }
    hub.OnGameplayLimitUpdated.Add(this, &TimeLimitDisplay::Show);
    for (ILimitState* limit : hub.Limits()) {
        Show(*limit);
    }
}

void TimeLimitDisplay::Show(ILimitState& limit)
{
    // The limit's index picks its description in the level's list. A limit that does not count
    // seconds changes neither label nor caption.
    const LimitItem& item = App::GameState().Level()->Limits.at(static_cast<size_t>(limit.Index()));
    if (item.Limit->Variable == LimitDescription::LimitVariable::Seconds) {
        App::Localizer().UpdateTextWithLocalizedString(*caption, "HudTime");
        timeLabel->SetText(limit.DisplayString());
        timeLabel->SetColor(limit.IsWarning() ? warningColor : Engine::Color::White());
    }
}

} // namespace Tessarine

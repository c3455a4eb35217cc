#include "profile/ui/TemporalItemText.h"

#include "app/App.h"
#include "app/IPlayer.h"
#include "content/maps/TemporalItems.h"
#include "engine/ui/Label.h"
#include "profile/IPlayerProfile.h"

#include <fmt/format.h>

namespace Tessarine {

void TemporalItemText::Describe(Engine::Fields<TemporalItemText>& fields)
{
    fields.Add("timerText", &TemporalItemText::timerText);
}

Engine::Routine TemporalItemText::Refresh()
{
    while (true) {
        const Engine::TimeSpan left =
            App::LocalPlayer().Profile().GetTemporals().TimeRemaining(TemporalItems::FreeChickenTreat());
        const std::string clock =
            fmt::format("{:02}:{:02}:{:02}", static_cast<int>(left.TotalHours()), left.Minutes(), left.Seconds());
        timerText->SetText(left > Engine::TimeSpan::Zero() ? clock : "");
        co_await Engine::Seconds(1);
    }
}

} // namespace Tessarine

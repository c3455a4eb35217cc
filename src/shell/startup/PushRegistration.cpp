/*
 * Registers the player with the push service, or tells it why push stays disabled. The constructor
 * prepares the age and the sandbox flag, and Start passes them on with the player's id and the
 * mode that ChooseMode finds at that moment.
 */
#include "shell/startup/PushRegistration.h"

#include "app/App.h"
#include "app/debug/Logger.h"
#include "engine/time/Clock.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/save/GamePersistableManager.h"
#include "profile/save/ID.h"
#include "sdk/notifications/CorvelBridge_PushQLM.h"
#include "shell/platform/PlugIns.h"

namespace Tessarine {

PushRegistration::PushRegistration(int ageInYears) : ApplicationSandboxType(!AppEnvironment::IsReleaseBuild())
{
    if (ageInYears > 0) {
        // Only the age in whole years is known, so today's day and month stand in for the
        // birthday. Births before 1970 give negative seconds, and an unknown age leaves the field
        // at 0.
        const Engine::DateTime birth = Engine::Clock::UtcNow().AddYears(-ageInYears);
        ageFromEpochInSec = (birth - Engine::DateTime::UnixEpoch()).TotalSeconds();
    }
}

PushRegistration::Mode PushRegistration::ChooseMode()
{
    auto* android = dynamic_cast<PlugIns*>(&App::PlugIns());
    // The cast gives null when the plug-ins are of another type, which skips the version test.
    // This test comes before the opt-out, so at level 26 a player who has opted out is still
    // reported as a registration failure.
    if (android && android->GetAndroidAPILevel() >= ANDROID_O_API_LEVEL) {
        return Mode::RegisterFailure;
    }
    return Profile().GetHasOptedOut() ? Mode::OptedOut : Mode::Enabled;
}

void PushRegistration::Start() const
{
    Logger::SetFormat("QLM", Logger::FormatStyle::Blue);
    using enum CorvelBridge_PushQLM::DisabledReason;
    const auto push = CorvelBridge_PushQLM::GetComponent();
    const std::string alias = Persistence::GamePersistableManager::PlayerID().StringValue();
    const Mode mode = ChooseMode();
    if (mode == Mode::Enabled) {
        push.Start(alias, ageFromEpochInSec, ApplicationSandboxType);
    } else {
        push.StartDisabled(alias, ageFromEpochInSec, mode == Mode::OptedOut ? OPT_OUT : REGISTER_FAILURE,
                           ApplicationSandboxType);
    }
}

} // namespace Tessarine

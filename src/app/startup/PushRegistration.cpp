#include "app/startup/PushRegistration.h"

#include "app/App.h"
#include "app/IPlayer.h"
#include "app/debug/Logger.h"
#include "app/platform/PlugIns.h"
#include "engine/time/Clock.h"
#include "profile/IPlayerProfile.h"

namespace Tessarine {

PushRegistration::PushRegistration(int ageInYears) : ApplicationSandboxType(!AppEnvironment::IsReleaseBuild())
{
    if (ageInYears > 0) {
        const Engine::DateTime birth = Engine::Clock::UtcNow().AddYears(-ageInYears);
        ageFromEpochInSec = (birth - Engine::DateTime::UnixEpoch()).TotalSeconds();
    }
}

PushRegistration::Mode PushRegistration::ChooseMode()
{
    auto* android = dynamic_cast<PlugIns*>(&App::PlugIns());
    if (android && android->GetAndroidAPILevel() >= ANDROID_O_API_LEVEL) {
        return Mode::RegisterFailure;
    }
    return App::LocalPlayer().Profile().GetHasOptedOut() ? Mode::OptedOut : Mode::Enabled;
}

void PushRegistration::Start() const
{
    Logger::SetFormat("QLM", Logger::FormatStyle::Blue);
    // TODO(sdk): with the alias GamePersistableManager::PlayerID().StringValue() and this record, by ChooseMode():
    // CorvelBridge_PushQLM::Start, or StartDisabled with OPT_OUT or REGISTER_FAILURE and four callbacks that do
    // nothing.
}

} // namespace Tessarine

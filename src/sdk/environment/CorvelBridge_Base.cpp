#include "sdk/environment/CorvelBridge_Base.h"

#include "engine/io/Settings.h"

namespace Tessarine {

namespace {

template <Sdk::Name entry, class... Args>
void CallUnlessAndroid(const Args&... arguments)
{
    if (Engine::Settings::Get("platform") != "Android") {
        Sdk::Core::Call<entry>(arguments...);
    }
}

} // namespace

void CorvelBridge_ApplicationConfiguration::LoadConfig(const Text& jsonString)
{
    CallUnlessAndroid<"CorvelBridge_ApplicationConfiguration_loadConfig">(jsonString);
}

bool CorvelBridge_ApplicationConfiguration::GetConfigValue(const Text& configName, int32_t& value)
{
    return Sdk::Base2::Call<"CorvelBridge_ApplicationConfiguration_getConfigValueInt", bool>(configName, &value);
}

bool CorvelBridge_ApplicationConfiguration::GetConfigValue(const Text& configName, double& value)
{
    return Sdk::Base2::Call<"CorvelBridge_ApplicationConfiguration_getConfigValueDouble", bool>(configName, &value);
}

bool CorvelBridge_ApplicationConfiguration::GetConfigValue(const Text& configName, bool& value)
{
    int32_t slot = 0;
    const bool found =
        Sdk::Base2::Call<"CorvelBridge_ApplicationConfiguration_getConfigValueBool", bool>(configName, &slot);
    value = slot != 0;
    return found;
}

bool CorvelBridge_ApplicationConfiguration::GetConfigValue(const Text& configName, OptionalText& value)
{
    char* slot = nullptr;
    const bool found =
        Sdk::Base2::Call<"CorvelBridge_ApplicationConfiguration_getConfigValueString", bool>(configName, &slot);
    value = MarshalUtility::ConvertPtrToString(slot, MarshalUtility::MarshalType::OutParam);
    return found;
}

void CorvelBridge_ApplicationLifeCycle::NotifyApplicationLaunch(const TextMap& launchOptions) const
{
    CallUnlessAndroid<"CorvelBridge_ApplicationLifeCycle_notifyApplicationLaunch">(launchOptions);
}

void CorvelBridge_ApplicationLifeCycle::NotifyApplicationSuspend() const
{
    CallUnlessAndroid<"CorvelBridge_ApplicationLifeCycle_notifyApplicationSuspend">();
}

void CorvelBridge_ApplicationLifeCycle::NotifyApplicationResume() const
{
    CallUnlessAndroid<"CorvelBridge_ApplicationLifeCycle_notifyApplicationResume">();
}

void CorvelBridge_ApplicationLifeCycle::NotifyApplicationQuit() const
{
    CallUnlessAndroid<"CorvelBridge_ApplicationLifeCycle_notifyApplicationQuit">();
}

void* CorvelBridge_ModuleLoader::LoadPlatformLibrary(const std::string& /*libraryName*/, std::string& error)
{
    error = "Unknown platform";
    return nullptr;
}

} // namespace Tessarine

#include "sdk/environment/CorvelBridge_LifeCycleHelper.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/util/Text.h"
#include "sdk/environment/CorvelBridge_Base.h"
#include "sdk/frame/CorvelBridge_Log.h"

namespace Tessarine {

namespace {

void Trace(const std::string& message)
{
    CorvelBridge_Log::LOGVS("[Orrery] CorvelBridge_LifeCycleHelper", message);
}

void Suspend()
{
    Trace("OnPause(): Suspending...");
    CorvelBridge_ApplicationLifeCycle::GetComponent().NotifyApplicationSuspend();
}

} // namespace

void CorvelBridge_LifeCycleHelper::Describe(Engine::Fields<CorvelBridge_LifeCycleHelper>& fields)
{
    fields.Add("bundleId", &CorvelBridge_LifeCycleHelper::bundleId);
    fields.Add("appName", &CorvelBridge_LifeCycleHelper::appName);
    fields.Add("appVersion", &CorvelBridge_LifeCycleHelper::appVersion);
    fields.Add("serverEnvironment", &CorvelBridge_LifeCycleHelper::serverEnvironment);
    fields.Add("releaseType", &CorvelBridge_LifeCycleHelper::releaseType);
    fields.Add("platformOverride", &CorvelBridge_LifeCycleHelper::platformOverride);
    fields.Add("qorLintLevel", &CorvelBridge_LifeCycleHelper::qorLintLevel);
    fields.Add("ostrelAPIVersion", &CorvelBridge_LifeCycleHelper::ostrelAPIVersion);
    fields.Add("companyName", &CorvelBridge_LifeCycleHelper::companyName);
    fields.Add("defaultTrackingEnableFlag", &CorvelBridge_LifeCycleHelper::defaultTrackingEnableFlag);
    fields.Add("defaultTrackingPostFlag", &CorvelBridge_LifeCycleHelper::defaultTrackingPostFlag);
    fields.Add("storagePath", &CorvelBridge_LifeCycleHelper::storagePath);
    fields.Add("logLevel", &CorvelBridge_LifeCycleHelper::logLevel);
    fields.Add("logFile", &CorvelBridge_LifeCycleHelper::logFile);
    fields.Add("logMaxFileSize", &CorvelBridge_LifeCycleHelper::logMaxFileSize);
}

std::string CorvelBridge_LifeCycleHelper::ConfigurationDocument() const
{
    using Keys = CorvelBridge_ApplicationConfiguration;
    Engine::Json document;
    const auto addUnlessEmpty = [&](const char* key, const std::string& value) {
        if (!value.empty()) {
            document[key] = value;
        }
    };
    document[Keys::CORVEL_CONFIG_APP_BUNDLE_ID] = bundleId;
    document[Keys::CORVEL_CONFIG_APP_NAME] = appName;
    document[Keys::CORVEL_CONFIG_APP_VERSION] = appVersion;
    document[Keys::CORVEL_CONFIG_SERVER_ENV] = serverEnvironment;
    addUnlessEmpty(Keys::CORVEL_CONFIG_RELEASE_TYPE, releaseType);
    addUnlessEmpty(Keys::CORVEL_CONFIG_COMPANY_NAME, companyName);
    document[Keys::CORVEL_CONFIG_DEFAULT_TRACKING_ENABLE_FLAG] = defaultTrackingEnableFlag;
    document[Keys::CORVEL_CONFIG_DEFAULT_TRACKING_POST_FLAG] = defaultTrackingPostFlag;
    addUnlessEmpty(Keys::CORVEL_CONFIG_STORAGE_PATH, storagePath);
    addUnlessEmpty(Keys::CORVEL_CONFIG_LOG_LEVEL, logLevel);
    addUnlessEmpty(Keys::CORVEL_CONFIG_LOG_FILE, logFile);
    if (logMaxFileSize != NOT_SET) {
        document[Keys::CORVEL_CONFIG_LOG_MAX_FILE_SIZE] = logMaxFileSize;
    }
    addUnlessEmpty(Keys::CORVEL_CONFIG_PLATFORM_OVERRIDE, platformOverride);
    addUnlessEmpty(Keys::CORVEL_CONFIG_QOR_LINT_LEVEL, qorLintLevel);
    addUnlessEmpty(Keys::CORVEL_CONFIG_OSTREL_API_VERSION, ostrelAPIVersion);
    return Engine::ToText(document);
}

void CorvelBridge_LifeCycleHelper::OnCreate()
{
    Owner().KeepAcrossScenes();
    CorvelBridge_ModuleLoader::LoadBase();
    CorvelBridge_ApplicationConfiguration::LoadConfig(ConfigurationDocument());
    CorvelBridge_ModuleLoader::LoadTracking2();
    CorvelBridge_ModuleLoader::LoadSocialConnector();
    CorvelBridge_ModuleLoader::LoadPlinth2();
    CorvelBridge_ModuleLoader::LoadMessaging();
    CorvelBridge_ModuleLoader::LoadFriends2();
    CorvelBridge_ModuleLoader::LoadOstrel();
    CorvelBridge_ApplicationLifeCycle::GetComponent().NotifyApplicationLaunch({});
}

void CorvelBridge_LifeCycleHelper::OnApplicationFocus(bool focused)
{
    Trace("OnApplicationFocus(): " + Engine::Text::FromBool(focused));
    OnPause(!focused);
}

void CorvelBridge_LifeCycleHelper::OnApplicationPause(bool paused)
{
    Trace("OnApplicationPause(): " + Engine::Text::FromBool(paused));
    OnPause(paused);
}

void CorvelBridge_LifeCycleHelper::OnApplicationQuit()
{
    Trace("OnApplicationQuit()");
    CorvelBridge_ApplicationLifeCycle::GetComponent().NotifyApplicationQuit();
}

void CorvelBridge_LifeCycleHelper::OnPause(bool paused)
{
    if (std::exchange(m_paused, paused) == paused) {
        return;
    }
    if (paused) {
        Trace("OnPause(): Suspend scheduled on thread");
        suspendThread = std::jthread([] { Engine::Log::Guard("Suspending the SDK", Suspend); });
        return;
    }
    // A quick resume must not overtake its suspend.
    suspendThread.join();
    Trace("OnPause(): Resuming...");
    CorvelBridge_ApplicationLifeCycle::GetComponent().NotifyApplicationResume();
}

} // namespace Tessarine

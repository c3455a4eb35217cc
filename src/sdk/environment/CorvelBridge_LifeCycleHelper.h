#pragma once

#include "engine/scene/Component.h"

#include <string>
#include <thread>

namespace Tessarine {

/// Hands the SDK its configuration, and then tells it of every pause, resume and quit.
class CorvelBridge_LifeCycleHelper : public Engine::Component {
public:
    static void Describe(Engine::Fields<CorvelBridge_LifeCycleHelper>& fields);

    /// The settings as the JSON text that the SDK takes.
    std::string ConfigurationDocument() const;

private:
    static constexpr int NOT_SET = -1;

    void OnCreate() override;
    void OnApplicationFocus(bool focused) override;
    void OnApplicationPause(bool paused) override;
    void OnApplicationQuit() override;
    void OnPause(bool paused);

    std::string bundleId;
    std::string appName;
    std::string appVersion;
    std::string serverEnvironment;
    std::string releaseType;
    std::string platformOverride;
    std::string qorLintLevel;
    std::string ostrelAPIVersion;
    std::string companyName;
    std::string defaultTrackingEnableFlag;
    std::string defaultTrackingPostFlag;
    std::string storagePath;
    std::string logLevel;
    std::string logFile;
    int logMaxFileSize = NOT_SET;

    bool m_paused = false;
    std::jthread suspendThread;
};

} // namespace Tessarine

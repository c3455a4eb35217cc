#pragma once

#include "app/AppEnvironment.h"
#include "app/GameFwd.h"
#include "engine/core/Handle.h"

#include <memory>
#include <optional>
#include <string>

namespace Engine {
class SceneObject;
} // namespace Engine

namespace Tessarine::Performance {
class CpuUsageTracker;
class GpuUsageTracker;
class MemoryTracker;
} // namespace Tessarine::Performance

namespace OrreryPlatform {

/// Answers what depends on the operating system that the game was built for. See StaticOrreryPlatform.
class TessarineLumensOrreryPlatform {
public:
    using Template = Engine::Handle<Engine::SceneObject>;

    virtual ~TessarineLumensOrreryPlatform() = default;

    /// Must come before any question about the version or the build. Creating PlugIns calls it.
    virtual void Initialize() = 0;
    virtual void OnFBReady(const std::string& userID) = 0;
    virtual void OnSplashDone() = 0;

    virtual std::string GetLocalUID() = 0;
    virtual std::string GetGeneratedGUID() = 0;

    virtual std::string GetVersionString() = 0;
    virtual std::string GetPrettyVersionString() = 0;
    virtual std::string GetBuildType() = 0;
    virtual std::string GetBuildNumber() = 0;
    virtual Tessarine::AppEnvironment::EnvironmentType GetEnvironmentType() = 0;
    virtual std::string GetFacebookAppId() = 0;
    virtual std::string GetPlatformIdentifier() = 0;

    /// A browser tells none of these three.
    virtual std::optional<std::string> GetOSVersion() = 0;
    virtual std::optional<std::string> GetHardwareVersion() = 0;
    virtual std::optional<std::string> GetVendorID() = 0;

    virtual bool ShouldSendLocalNotesTelemetry() = 0;
    /// The player's five notification settings as a bit mask.
    virtual int GetLocalNoteStats() = 0;
    virtual std::string GetLanguageCode() = 0;
    virtual std::string GetCountryCode() = 0;

    virtual std::string GetSupersonicAppKey() = 0;
    virtual void InitializeSupersonic() = 0;

    virtual std::unique_ptr<Tessarine::IFile> GetFileHandle() = 0;
    virtual std::string GetPackagedBundleFileName() = 0;
    virtual Template PickHockeyAppPrefabForPlatform(Template androidAlpha, Template iosAlpha, Template androidStore,
                                                    Template iosStore) = 0;
    virtual bool IsMobile() = 0;

    /// Trackers that show nothing, unless the platform has something to tell.
    virtual std::unique_ptr<Tessarine::Performance::CpuUsageTracker> CreateCpuUsageTracker();
    virtual std::unique_ptr<Tessarine::Performance::MemoryTracker> CreateMemoryTracker();
    virtual std::unique_ptr<Tessarine::Performance::GpuUsageTracker> CreateGpuUsageTracker();

    /// With `usePackageName` the address names another app instead of a page.
    virtual bool CanOpenURL(const std::string& url, bool usePackageName) = 0;
    virtual bool OpenURL(const std::string& url, bool usePackageName) = 0;
    virtual void RequestReview() = 0;
    virtual std::string GetUserAgentString() = 0;
    virtual std::string GetPlatformString() = 0;
};

} // namespace OrreryPlatform

/*
 * Lays out the platform objects in layers. The base forwards to the plug-in adapter unless editor
 * values apply, the mobile layer adds what both phones share, and the final classes fill in what
 * differs. The web class skips the mobile layer and has no values for the device data that phones
 * report. An adapter must be given at construction, since the forwarding methods use it without a
 * test.
 */
#pragma once

#include "app/platform/os/EditorAdapter.h"
#include "app/platform/os/PluginAdapters.h"
#include "app/platform/os/TessarineLumensOrreryPlatform.h"

namespace OrreryPlatform {

/// What every platform object leaves to its plug-in adapter, unless the editor's values are in force.
class AdaptedOrreryPlatform : public TessarineLumensOrreryPlatform {
public:
    using EnvironmentType = Tessarine::AppEnvironment::EnvironmentType;

    // Takes over the adapter but only refers to the editor adapter, which must outlive this
    // object.
    AdaptedOrreryPlatform(const TessarineLumensEditorAdapter& editor, std::unique_ptr<Plugin::PluginAdapter> adapter)
        : editorAdapter(editor), pluginAdapter(std::move(adapter))
    {
    }

    // The constructor does not start the adapter; that waits for this call, which PlugIns makes on
    // its platform object.
    void Initialize() override { pluginAdapter->Initialize(); }
    void OnFBReady(const std::string& userID) override { pluginAdapter->OnFBReady(userID); }
    void OnSplashDone() override { pluginAdapter->OnSplashDone(); }
    std::string GetVersionString() override;
    std::string GetPrettyVersionString() override;
    std::string GetBuildNumber() override;
    std::string GetFacebookAppId() override;
    std::unique_ptr<Tessarine::IFile> GetFileHandle() override;
    bool CanOpenURL(const std::string& url, bool usePackageName) override;
    bool OpenURL(const std::string& url, bool usePackageName) override;
    void RequestReview() override { pluginAdapter->RequestReview(); }
    std::string GetUserAgentString() override { return pluginAdapter->GetUserAgentString(); }
    std::string GetPlatformString() override { return pluginAdapter->GetPlatformString(); }

protected:
    const TessarineLumensEditorAdapter& editorAdapter;
    std::unique_ptr<Plugin::PluginAdapter> pluginAdapter;
};

/// What the two kinds of phone have in common.
class MobileOrreryPlatform : public AdaptedOrreryPlatform {
public:
    // Passes the adapter up to the base and keeps a share in the ID persistor, which must not be
    // null because the ID getters use it untested.
    MobileOrreryPlatform(const TessarineLumensEditorAdapter& editor, std::unique_ptr<Plugin::PluginAdapter> adapter,
                         std::shared_ptr<Tessarine::IDPersistor> ids)
        : AdaptedOrreryPlatform(editor, std::move(adapter)), idPersistor(std::move(ids))
    {
    }

    std::string GetLocalUID() override;
    std::string GetGeneratedGUID() override;
    std::string GetBuildType() override;
    // Neither the editor nor the adapter is asked, so GetFacebookAppId looks up Live's setting on
    // phones whatever the editor says.
    EnvironmentType GetEnvironmentType() override { return EnvironmentType::Live; }
    std::optional<std::string> GetOSVersion() override;
    std::optional<std::string> GetHardwareVersion() override;
    std::optional<std::string> GetVendorID() override;
    bool ShouldSendLocalNotesTelemetry() override { return true; }
    int GetLocalNoteStats() override;
    std::string GetLanguageCode() override;
    std::string GetCountryCode() override;
    std::string GetSupersonicAppKey() override;
    void InitializeSupersonic() override;
    // Android and iOS share this one bundle name, while GetPlatformIdentifier tells them apart.
    std::string GetPackagedBundleFileName() override { return "Mobile"; }
    bool IsMobile() override { return true; }
    std::unique_ptr<Tessarine::Performance::CpuUsageTracker> CreateCpuUsageTracker() override;
    std::unique_ptr<Tessarine::Performance::MemoryTracker> CreateMemoryTracker() override;

private:
    std::shared_ptr<Tessarine::IDPersistor> idPersistor;
};

/// The platform object of the Android build.
class AndroidOrreryPlatform final : public MobileOrreryPlatform {
public:
    using MobileOrreryPlatform::MobileOrreryPlatform;

    std::string GetPlatformIdentifier() override { return "Android"; }
    std::unique_ptr<Tessarine::Performance::GpuUsageTracker> CreateGpuUsageTracker() override;
    // The candidates differ only by position: the third is Android's and the fourth iOS's. All
    // have one type, so the compiler would not notice if two were swapped.
    Template PickHockeyAppPrefabForPlatform(Template, Template, Template androidStore, Template) override
    {
        return androidStore;
    }
};

/// The platform object of the iOS build.
class iOSOrreryPlatform final : public MobileOrreryPlatform {
public:
    using MobileOrreryPlatform::MobileOrreryPlatform;

    std::string GetPlatformIdentifier() override { return "iOS"; }
    Template PickHockeyAppPrefabForPlatform(Template, Template, Template, Template iosStore) override
    {
        return iosStore;
    }
};

/// The platform object of the web build, which knows the player only through the social network.
class WebGLOrreryPlatform final : public AdaptedOrreryPlatform {
public:
    // Each character separates on its own, so "en-US" and "en_US" split alike.
    static constexpr std::string_view LOCALE_DELIMS = "-_";

    using AdaptedOrreryPlatform::AdaptedOrreryPlatform;

    std::string GetLocalUID() override;
    // The web build makes no GUID of its own; both IDs are the social profile's uid and change
    // together.
    std::string GetGeneratedGUID() override { return GetLocalUID(); }
    std::string GetBuildType() override;
    EnvironmentType GetEnvironmentType() override;
    // Names the social network, whereas the bundle file name below is "WebGL"; one cannot stand
    // for the other.
    std::string GetPlatformIdentifier() override { return "Facebook"; }
    // An empty optional means that the value is not known here, so callers must test before use.
    std::optional<std::string> GetOSVersion() override { return std::nullopt; }
    std::optional<std::string> GetHardwareVersion() override { return std::nullopt; }
    std::optional<std::string> GetVendorID() override { return std::nullopt; }
    bool ShouldSendLocalNotesTelemetry() override { return false; }
    int GetLocalNoteStats() override { return 0; }
    std::string GetLanguageCode() override;
    std::string GetCountryCode() override;
    std::string GetSupersonicAppKey() override { return ""; }
    void InitializeSupersonic() override {}
    std::string GetPackagedBundleFileName() override { return "WebGL"; }
    // No candidate is chosen for the web, so a caller must expect null here.
    Template PickHockeyAppPrefabForPlatform(Template, Template, Template, Template) override { return nullptr; }
    bool IsMobile() override { return false; }
};

} // namespace OrreryPlatform

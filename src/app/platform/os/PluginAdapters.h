#pragma once

#include "app/AppEnvironment.h"
#include "engine/native/NativeBridge.h"

#include <string>

namespace Plugin {

/// The thin layer that talks to the native side of one operating system. What an adapter does not override, its
/// system has no answer to.
class PluginAdapter {
public:
    using EnvironmentType = Tessarine::AppEnvironment::EnvironmentType;

    virtual ~PluginAdapter() = default;

    virtual void Initialize() {}
    virtual void OnFBReady(const std::string& /*userID*/) {}
    virtual void OnSplashDone() {}
    virtual std::string GetVersionString() { return ""; }
    virtual std::string GetPrettyVersionString() { return ""; }
    virtual std::string GetBuildType() { return ""; }
    virtual std::string GetBuildNumber() { return ""; }
    virtual EnvironmentType GetEnvironmentType() { return EnvironmentType::Live; }
    virtual bool OpenURL(const std::string& /*url*/, bool /*usePackageName*/) { return false; }
    virtual bool CanOpenURL(const std::string& /*url*/, bool /*usePackageName*/) { return false; }
    virtual std::string GetUserAgentString() { return ""; }
    virtual std::string GetPlatformString() { return ""; }
    virtual void RequestReview() {}
};

namespace Android {

/// Asks an instance of its own of the game's Android plug-in.
class AndroidPluginAdapter final : public PluginAdapter {
public:
    static constexpr const char* GAME_ANDROID_PLUGINS_NAMESPACE = "com.kestro.TessarineVales.Plugins";

    void Initialize() override;
    std::string GetVersionString() override;
    std::string GetPrettyVersionString() override;
    std::string GetBuildType() override;
    std::string GetBuildNumber() override;
    bool OpenURL(const std::string& url, bool usePackageName) override;
    bool CanOpenURL(const std::string& url, bool usePackageName) override;

private:
    Engine::NativeObject androidPlugin;
};

} // namespace Android

namespace iOS {

/// There is no native side for iOS yet, so every answer is the empty one.
class iOSPluginAdapter final : public PluginAdapter {};

} // namespace iOS

namespace WebGL {

/// A browser has no native side: the facts of the build come from the settings "web.*".
class WebGLPluginAdapter final : public PluginAdapter {
public:
    WebGLPluginAdapter();

    std::string GetVersionString() override { return buildVersion; }
    std::string GetPrettyVersionString() override;
    std::string GetBuildType() override { return buildType; }
    std::string GetBuildNumber() override { return buildNumber; }
    EnvironmentType GetEnvironmentType() override;
    bool OpenURL(const std::string& url, bool usePackageName) override;
    bool CanOpenURL(const std::string& /*url*/, bool /*usePackageName*/) override { return true; }

private:
    std::string buildVersion;
    std::string environment;
    std::string buildType;
    std::string buildNumber;
};

} // namespace WebGL

} // namespace Plugin

#pragma once

#include "engine/core/JsonFwd.h"

#include <functional>
#include <memory>
#include <string_view>

namespace Kestro::FennixClient {

/// Called once, when a shown ad closes.
using ShowCompletedDelegate = std::function<void(bool wasClicked)>;

/// Something that can be shown over the game, once.
class IAd {
public:
    virtual ~IAd() = default;

    virtual void Show(ShowCompletedDelegate showCompleted) = 0;
    virtual bool IsLoaded() const = 0;
    virtual bool HasReward() const { return false; }
};

/// Turns the payloads of one kind of ad into ads.
class IAdProvider {
public:
    /// Called once, at once or on a later frame, with an ad that may not be loaded.
    using CreateAdCallback = std::function<void(std::shared_ptr<IAd>)>;

    virtual ~IAdProvider() = default;

    /// What the server's ads name as their "provider".
    virtual std::string_view AdType() const = 0;
    /// The payload is an object, or null.
    virtual void CreateAd(const Engine::Json& payload, CreateAdCallback callback) = 0;
};

/// The client's current ad while it has none. It never calls back.
class EmptyAd final : public IAd {
public:
    static std::shared_ptr<IAd> Instance()
    {
        static const auto instance = std::make_shared<EmptyAd>();
        return instance;
    }

    void Show(ShowCompletedDelegate) override {}
    bool IsLoaded() const override { return false; }
};

/// Serves the ads whose provider is unknown, so that the next one is tried.
class NullAdProvider final : public IAdProvider {
public:
    class NullAd final : public IAd {
    public:
        void Show(ShowCompletedDelegate showCompleted) override { showCompleted(false); }
        bool IsLoaded() const override { return false; }
    };

    static NullAdProvider& Instance()
    {
        static NullAdProvider instance;
        return instance;
    }

    std::string_view AdType() const override { return "null"; }
    void CreateAd(const Engine::Json&, CreateAdCallback callback) override { callback(nullAd); }

private:
    std::shared_ptr<IAd> nullAd = std::make_shared<NullAd>();
};

} // namespace Kestro::FennixClient

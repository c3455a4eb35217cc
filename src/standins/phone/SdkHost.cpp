/*
 * Connects the SDK's runtime to the engine through a host object that answers for settings, files,
 * clock and log. SdkHost owns that host, starts the runtime on it and passes on the phone's
 * network changes. A payment question takes a round trip: the host posts the sheet to the main
 * thread, and the player's decision goes back to the SDK's store.
 */
#include "standins/phone/SdkHost.h"

#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/io/Settings.h"
#include "engine/platform/Device.h"
#include "engine/platform/Screen.h"
#include "engine/scene/World.h"
#include "engine/time/Clock.h"
#include "engine/util/MainThread.h"
#include "standins/phone/PaymentSheet.h"
#include "standins/phone/Phone.h"
#include "standins/sdk/runtime/Runtime.h"

namespace StandIns {

namespace {

namespace Files = Engine::Files;
using Engine::Settings;

// A snapshot taken when the host is built: a later change of the window size does not show in
// displayWidth or displayHeight.
Corvel::TextMap FactsOf(const PhoneLocale& locale)
{
    const Engine::Device& device = Engine::Device::Instance();
    return {
        {"bundleId", Settings::Get("phone.bundleId")},
        {"applicationVersion", Settings::Get("phone.version")},
        {"platform", Settings::Get("platform")},
        {"languageCode", locale.Code()},
        {"deviceLanguage", locale.Language()},
        {"deviceLocale", locale.Code()},
        {"countryCode", locale.Country()},
        {"currencyCode", locale.CurrencyCode()},
        {"systemVersion", device.operatingSystem},
        {"deviceModel", device.model},
        {"deviceProduct", Settings::Get("phone.deviceName")},
        {"cpuCoreCount", std::to_string(device.processorCount)},
        {"displayWidth", std::to_string(Engine::Screen::Instance().Width())},
        {"displayHeight", std::to_string(Engine::Screen::Instance().Height())},
    };
}

/// Answers the SDK's questions from the engine's clock, settings and files.
class DesktopHost : public Corvel::Host {
public:
    explicit DesktopHost(const PhoneLocale& locale) : locale(locale), facts(FactsOf(locale)) {}

    double Now() const override { return static_cast<double>(Engine::Clock::UtcNow().ToUnixSeconds()); }

    std::string Fact(const std::string& key) const override
    {
        const auto found = facts.find(key);
        // A key outside the table falls back to the settings under a prefix, so "configuration" is
        // read from "sdk.configuration".
        return found == facts.end() ? Settings::Get("sdk." + key) : found->second;
    }

    std::string Catalog() const override
    {
        const std::string packaged = Files::ProgramDirectory() + "/../assets/store/StoreCatalog.json";
        // A catalog that cannot be read becomes an empty text.
        return Files::Read(Settings::Get("sdk.catalogFile", packaged)).value_or("");
    }

    std::string FormatPrice(double amount, const std::string& currencyCode) const override
    {
        return locale.FormatPrice(amount, currencyCode);
    }

    void AskToPay(const std::string& question, const Corvel::CatalogItem& item) const override
    {
        const std::string price = FormatPrice(item.price.amount, item.price.currency);
        // Captures the question by value, because the decision comes after this call has returned.
        // The same question goes back to Decide, which ties the decision to its purchase.
        const auto decide = [question](bool isPaying) { Corvel::Sdk()->store.Decide(question, isPaying); };
        Engine::MainThread::Post(std::bind_front(&PaymentSheet::Ask, item.title, price, locale.Language(), decide));
    }

    void Print(int level, const std::string& line) const override
    {
        using enum Engine::Log::Level;
        constexpr int WARNING_LEVEL = 400;
        constexpr int ERROR_LEVEL = 500;
        // Tested from the top down: 500 and above is an error, 400 to 499 a warning, and 399 or
        // less is information.
        Engine::Log::Write(level >= ERROR_LEVEL ? Error : level >= WARNING_LEVEL ? Warning : Info, line);
    }

    std::string Folder() const override { return folder; }
    std::optional<std::string> Read(const std::string& path) const override { return Files::Read(path); }
    bool Write(const std::string& path, const std::string& contents) const override
    {
        return Files::WritePrivate(path, contents);
    }

    void WipeAndQuit() const override
    {
        Files::DeleteDirectory(folder);
        // The quit is requested on the main thread, after the folder has been deleted here.
        Engine::MainThread::Post([] { Engine::World::Instance().RequestQuit(); });
    }

private:
    PhoneLocale locale;
    Corvel::TextMap facts;
    std::string folder = Files::DataPath("sdk");
};

/// Simulated frames take no real time, so they would otherwise outrun the SDK's thread by chance amounts.
class AnswerWaiter : public Engine::System {
public:
    void Run(Phase phase) override
    {
        // Waits in the input phase alone, once a frame. On a real clock the frame does not block.
        if (phase == Phase::Input && Engine::Clock::IsSimulated()) {
            Corvel::Worker::Instance().WaitUntilIdle();
        }
    }
};

} // namespace

SdkHost::SdkHost(Phone& phone) : phone(phone), host(std::make_unique<DesktopHost>(phone.Locale()))
{
    phone.Network().OnChanged.Add(this, &SdkHost::OnNetworkChanged);
    Engine::World::Get<AnswerWaiter>();
    Restart();
}

SdkHost::~SdkHost()
{
    // Runs before the members are destroyed, so the host still exists while the runtime stops.
    Corvel::Runtime::Stop();
}

void SdkHost::Restart()
{
    // The start comes first, since the configuration and the network status below are set on the
    // SDK that Sdk() returns.
    Corvel::Runtime::Start(*host);
    // As on a phone, the SDK is configured by the package that it comes in.
    Corvel::Sdk()->configuration = {{"ApplicationBundleId", host->Fact("bundleId")},
                                    {"CorvelConfiguration", host->Fact("configuration")}};
    // The event only reports later changes, so the present state has to be passed on by hand after
    // each start.
    OnNetworkChanged(phone.Network().IsOnline());
}

void SdkHost::OnNetworkChanged(bool isOnline)
{
    Corvel::Sdk()->SetStatus(isOnline ? Corvel::NetworkStatus::Ok : Corvel::NetworkStatus::None);
}

} // namespace StandIns

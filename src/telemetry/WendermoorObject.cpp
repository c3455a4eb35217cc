#include "telemetry/WendermoorObject.h"

#include "app/App.h"
#include "app/AppEnvironment.h"
#include "app/IPlayer.h"
#include "app/platform/IPlugIns.h"
#include "app/platform/os/TessarineLumensOrreryPlatform.h"
#include "content/levels/LevelDescription.h"
#include "content/maps/Counters.h"
#include "engine/io/Settings.h"
#include "engine/scene/Lasting.h"
#include "engine/time/Clock.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/IPlayerStats.h"
#include "profile/save/GamePersistableManager.h"
#include "sdk/tracking/CorvelBridge_Tracking.h"
#include "shell/platform/StaticOrreryPlatform.h"
#include "store/OfferDescription.h"
#include "store/purchase/IMTX.h"
#include "telemetry/Wendermoor.h"

namespace Tessarine {
namespace {

constexpr const char* CDNGameName = "tzvvales";
constexpr const char* ProductId = "TessarineVales";
constexpr const char* MetricsVersion = "1.1";

const char* Environment()
{
    if (AppEnvironment::IsStagingBuild()) {
        return "STAGE";
    }
    return AppEnvironment::IsReleaseBuild() ? "LIVE" : "TEST";
}

int DaysSince(const std::string& dateText)
{
    const std::optional<Engine::DateTime> date = Engine::DateTime::Parse(dateText);
    return date ? (Engine::Clock::UtcNow() - *date).Days() : -1;
}

} // namespace

WendermoorObject::WendermoorObject() = default;

WendermoorObject::~WendermoorObject() = default;

WendermoorObject& WendermoorObject::Instance()
{
    static const auto instance = Engine::CreateLasting<WendermoorObject>("WendermoorObject");
    return *instance;
}

void WendermoorObject::OnCreate()
{
    auto& platform = OrreryPlatform::StaticOrreryPlatform::Get();
    const Kestro::Wendermoor::ClientIdentity identity{.metricsServiceUrl =
                                                          Engine::Settings::Get("telemetry.collectorUrl"),
                                                      .product = ProductId,
                                                      .platform = platform.GetPlatformIdentifier(),
                                                      .productVersion = App::PlugIns().GetInternalVersionString(),
                                                      .metricsVersion = MetricsVersion,
                                                      .deviceID = platform.GetVendorID()};
    wendermoor = std::make_unique<Kestro::Wendermoor::Wendermoor>(identity, CDNGameName, Environment());
    frameRateCounter = Owner().Add<FrameRateCounter>();
    // TODO(telemetry): keep sessions, and turn the game's events into records.
}

void WendermoorObject::OnUpdate()
{
    wendermoor->Update();
}

void WendermoorObject::OnApplicationPause(bool paused)
{
    if (paused) {
        wendermoor->Close();
    }
}

void WendermoorObject::OnApplicationQuit()
{
    wendermoor->Close();
}

void WendermoorObject::SendMetric(const std::string& type, Engine::Json record)
{
    if (CorvelBridge_Tracking::GetComponent().IsEnabled()) {
        wendermoor->SendMetric(type, std::move(record));
    }
}

WendermoorData& WendermoorObject::GetTrackedData()
{
    if (!data) {
        data = Persistence::GamePersistableManager::GetPersistable<WendermoorData>(this);
        data->CurrencyAmount = -1;
    }
    if (data->DateOfInstallationString.empty()) {
        data->DateOfInstallationString = Engine::Clock::UtcNow().ToString();
        data->OnDataChanged();
    }
    return *data;
}

void WendermoorObject::OnNetworkDataLoaded(const Persistence::PersistableType&,
                                           const std::shared_ptr<Persistence::IPersistable>& newData)
{
    data = std::dynamic_pointer_cast<WendermoorData>(newData);
}

int WendermoorObject::DaysSinceInstall()
{
    return DaysSince(GetTrackedData().DateOfInstallationString);
}

int WendermoorObject::DaysSinceLastPurchase()
{
    return DaysSince(GetTrackedData().LastPurchaseDateString);
}

int WendermoorObject::DaysSinceLastSpend()
{
    return DaysSince(GetTrackedData().LastSpendDateString);
}

int WendermoorObject::GetLevelNumber(const LevelDescription* level)
{
    const bool isOnMap = level && level->levelType == LevelType::Normal;
    return isOnMap ? App::LocalPlayer().Metagame().IndexFromDescription(level) + 1 : 0;
}

int WendermoorObject::GetMaxLevel()
{
    const Meta::IMetagame& metagame = App::LocalPlayer().Metagame();
    return metagame.GetCurrentLevel(metagame.MainCampaign());
}

void WendermoorObject::ReportMTXRestored(const std::vector<OfferDescription*>& offers)
{
    if (offers.empty()) {
        return;
    }
    float sum = 0;
    for (const OfferDescription* offer : offers) {
        sum += std::max(0.0f, MTX::GetManager().TryGetMTXItemPrice(offer->Key()));
    }
    const int count = static_cast<int>(offers.size());
    WendermoorData& figures = GetTrackedData();
    figures.NumOfPurchases = std::max(figures.NumOfPurchases, count);
    figures.TotalPurchases = std::max(figures.TotalPurchases, sum);
    figures.OnDataChanged();

    Meta::IPlayerCounters& counters = App::LocalPlayer().Profile().GetCounters();
    if (const int missing = count - counters.GetProfileValue(Counters::Purchases()).value_or(0); missing > 0) {
        counters.Increment(Counters::Purchases(), missing);
    }
}

} // namespace Tessarine

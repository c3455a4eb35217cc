#include "telemetry/WendermoorObject.h"

#include "app/AppEnvironment.h"
#include "app/IHeartbeatProvider.h"
#include "app/platform/IPlugIns.h"
#include "app/platform/os/TessarineLumensOrreryPlatform.h"
#include "devtools/cheats/CheatEvents.h"
#include "engine/io/Settings.h"
#include "engine/scene/Lasting.h"
#include "engine/time/Clock.h"
#include "engine/util/Numbers.h"
#include "profile/IPlayerProfile.h"
#include "profile/player/InventoryData.h"
#include "profile/save/GamePersistableManager.h"
#include "sdk/tracking/CorvelBridge_Tracking.h"
#include "services/links/PartnerAffiliations.h"
#include "social/SocialFacebookManager.h"
#include "social/SocialFactory.h"
#include "telemetry/Reporting.h"
#include "telemetry/client/Wendermoor.h"

namespace Tessarine {

using namespace Reporting;

namespace {

constexpr const char* CDNGameName = "tzvvales";
constexpr const char* MetricsVersion = "1.1";
constexpr const char* sessionStartKey = "sessionstart";
constexpr Engine::TimeSpan NewSessionIdleTime(10 * Engine::TimeSpan::TICKS_PER_MINUTE);
constexpr int SESSION_WAIT_HEARTBEATS = 3;

bool ExternalDependenciesInitialized()
{
    const auto* facebook = dynamic_cast<const SocialFacebookManager*>(&SocialFactory::Facebook());
    return App::PlugIns().GetAdvertiserID() && facebook && facebook->Initialized;
}

std::string DayOrNull(const std::string& dateText)
{
    const std::optional<Engine::DateTime> date = Engine::DateTime::Parse(dateText);
    return date ? date->ToString("yyyy-MM-dd") : "null";
}

} // namespace

WendermoorObject::WendermoorObject()
    : Environment(AppEnvironment::IsReleaseBuild() ? "LIVE" : "TEST"),
      enteredBackgroundAtTime(Engine::Clock::LocalNow())
{
}

WendermoorObject::~WendermoorObject() = default;

WendermoorObject& WendermoorObject::Instance()
{
    static Engine::Handle<WendermoorObject> instance;
    if (!instance) {
        instance = Engine::CreateLasting<WendermoorObject>("_wendermoor");
        instance->frameRateCounter = instance->Owner().Add<FrameRateCounter>();
    }
    return *instance;
}

void WendermoorObject::OnFirstRun()
{
    StartRoutine(StartOnceThereIsAPlayer());
}

Engine::Routine WendermoorObject::StartOnceThereIsAPlayer()
{
    while (!App::Instance().HasLocalPlayer()) {
        co_await Engine::NextFrame();
    }
    Initialize();
    ReportSessionStart();

    Profile().OnMTXSuccess.Add(this, &WendermoorObject::OnMTXSuccessEvent);
    Profile().GetInventory().OnInventoryChanged.Add(this, &WendermoorObject::HandleCurrencyOnInventoryChanged);
    Persistence::GamePersistableManager::RegisterConsumer<Meta::InventoryData>(this);
    TakeGoldBalance();
}

void WendermoorObject::Initialize()
{
    if (wendermoor) {
        return;
    }
    CreateClient();
    Listen(this, &WendermoorObject::HandleForceNewWendermoorSessionCheatEvent);
    SubscribeToLevels();
    SubscribeToEconomy();
    SubscribeToInterface();
}

void WendermoorObject::CreateClient()
{
    const Kestro::Wendermoor::ClientIdentity identity{
        .metricsServiceUrl = Engine::Settings::Get("telemetry.collectorUrl"),
        .product = ProductId,
        .platform = Device().GetPlatformIdentifier(),
        .productVersion = App::PlugIns().GetInternalVersionString(),
        .metricsVersion = MetricsVersion,
        .deviceID = Device().GetVendorID(),
    };
    // A staging build fetches its own throttles, but its records say "TEST".
    const std::string environment = AppEnvironment::IsStagingBuild() ? "STAGE" : Environment;
    wendermoor = std::make_unique<Kestro::Wendermoor::Wendermoor>(identity, CDNGameName, environment);
}

void WendermoorObject::HandleForceNewWendermoorSessionCheatEvent(const Events::ForceNewWendermoorSessionCheat&)
{
    ReportSessionStart();
}

Kestro::Wendermoor::Wendermoor& WendermoorObject::GetClient()
{
    Initialize();
    return *wendermoor;
}

void WendermoorObject::SendMetric(const std::string& type, Record record)
{
    if (CorvelBridge_Tracking::GetComponent().IsEnabled()) {
        GetClient().SendMetric(type, std::move(record));
    }
}

void WendermoorObject::SaveQueuedData()
{
    if (wendermoor) {
        wendermoor->Close();
    }
}

void WendermoorObject::OnUpdate()
{
    if (wendermoor) {
        wendermoor->Update();
    }
}

void WendermoorObject::OnApplicationPause(bool paused)
{
    if (paused) {
        ComputeSessionLength();
        enteredBackgroundAtTime = Engine::Clock::LocalNow();
        SaveQueuedData();
        return;
    }
    craftedOrPlayedSinceSessionStart = false;
    if (enteredBackgroundAtTime + NewSessionIdleTime < Engine::Clock::LocalNow()) {
        ReportSessionStart();
    } else {
        sessionLength.SetStartTime();
    }
}

void WendermoorObject::ComputeSessionLength()
{
    sessionLength.SetEndTime();
    sessionLengthInSec += Engine::Numbers::RoundToInt(sessionLength.GetDelta());
    sessionLength.SetStartTime();
}

void WendermoorObject::ReportSessionStart()
{
    sessionLengthInSec = 0;
    sessionLength.SetStartTime();
    StartRoutine(ReportSessionStartInTime());
}

/// Two waits can overlap. They then share the counter, and the end of one ends the other.
Engine::Routine WendermoorObject::ReportSessionStartInTime()
{
    AdvertiserIdTimeOutCounter = SESSION_WAIT_HEARTBEATS;
    App::Heartbeat().OnHeartbeatPerSecond.Add(this, &WendermoorObject::AdvertiserIdTimeOut);
    while (!ExternalDependenciesInitialized() && AdvertiserIdTimeOutCounter >= 0) {
        co_await Engine::NextFrame();
    }
    App::Heartbeat().OnHeartbeatPerSecond.Remove(this, &WendermoorObject::AdvertiserIdTimeOut);
    AdvertiserIdTimeOutCounter = -1;
    ReportSessionStartWhenExternalDependenciesInitialized();
}

void WendermoorObject::ReportSessionStartWhenExternalDependenciesInitialized()
{
    const WendermoorData& figures = GetTrackedData();
    Record record{
        {"ProductName", ProductId},
        {"OSVersion", TextOrNull(Device().GetOSVersion())},
        {"HardwareVersion", TextOrNull(Device().GetHardwareVersion())},
        {"LoadTime", Engine::Numbers::RoundToInt(Engine::Clock::RealSeconds() * 1000)},
        {"MaxLevel", GetMaxLevel()},
        {"LastPlayed", figures.DateOfLastGamePlayedString},
        {"FUECompleted", figures.FUECompleted},
        {"TotalXP", 0},
        {"TransactionCount", figures.NumOfPurchases},
        {"LastPurchaseDate", DayOrNull(figures.LastPurchaseDateString)},
        {"PaidOrOrganic", "Organic"},
        {"LocalNotesEnabled", std::to_string(Device().GetLocalNoteStats())},
        {"VendorID", App::PlugIns().GetVendorID()},
        {"AdID", App::PlugIns().GetAdvertiserID().value_or("")},
        {"Connected", IsConnected()},
        {"UserAgentString", Device().GetUserAgentString()},
        {"PlatformString", Device().GetPlatformString()},
    };
    if (const PartnerAffiliations* partners = PartnerAffiliations::Instance()) {
        record["PromotionFlag"] = partners->GetPartnerAffiliationsAsBinary();
    }
    SendWithSharedStats(sessionStartKey, std::move(record));
}

} // namespace Tessarine

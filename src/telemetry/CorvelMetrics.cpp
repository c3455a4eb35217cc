/*
 * Turns what happens in the game into numbered events for the tracking SDK. An event starts as a
 * CorvelParameters, often prefilled by Identity or Social, gets its own slots added, and goes to
 * LogEvent, which stamps it and sends it only while tracking is enabled. The two standard events
 * go round LogEvent and its check, straight to SendToSdk. Initialize connects the one shared
 * instance to the level events and to the use of charms, which fans out into several events.
 */
#include "telemetry/CorvelMetrics.h"

#include "app/platform/IPlugIns.h"
#include "content/maps/Counters.h"
#include "engine/time/Clock.h"
#include "features/charms/CharmEvents.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/save/GamePersistableManager.h"
#include "profile/save/ID.h"
#include "sdk/environment/CorvelBridge_TarquelEnvironment.h"
#include "sdk/tracking/CorvelBridge_Tracking.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "telemetry/Reporting.h"

namespace Tessarine {

using namespace Reporting;
using CorvelParameters = CorvelMetrics::CorvelParameters;

namespace {

constexpr int SOCIAL_EVENT = 3453;
constexpr int AD_SERVER_EVENT = 3597;
constexpr int CHARMS_USED_EVENT = 3660;
constexpr int CHARM_DETAIL_EVENT = 3661;
constexpr int REWARDED_VIDEO_EVENT = 3697;

std::string PlayerId()
{
    return Persistence::GamePersistableManager::PlayerID().StringValue();
}

// Fills slots 2 to 6 alike for requests, accepts and invites, which share one event number and are
// told apart by the action in slot 4.
CorvelParameters Social(const std::string& lastLevel, const std::string& action, const std::string& subject, int count)
{
    CorvelParameters parameters;
    parameters.AddParameterString(2, PlayerId());
    parameters.AddParameterString(3, lastLevel);
    parameters.AddParameterString(4, action);
    parameters.AddParameterString(5, subject);
    parameters.AddParameterInt(6, count);
    return parameters;
}

void SendToSdk(const std::string& type, const Engine::OrderedMap<std::string, std::string>& parameters)
{
    CorvelBridge_Tracking::GetComponent().LogEvent(type, parameters);
}

} // namespace

void CorvelParameters::AddParameterString(int index, const std::string& value, int type)
{
    // Each slot becomes two entries, with the index padded to two digits: index 2 with the default
    // type gives keyType02 = 15 and keyValue02 = the value.
    emplace(fmt::format("keyType{:02}", index), std::to_string(type));
    emplace(fmt::format("keyValue{:02}", index), value);
}

void CorvelParameters::AddParameterInt(int index, int value, int type)
{
    AddParameterString(index, std::to_string(value), type);
}

void CorvelParameters::AddParameterObject(int index, const Engine::Json& value, int type)
{
    // The JSON travels as text inside a string slot, since the SDK's map holds nothing but
    // strings.
    AddParameterString(index, Engine::ToText(value), type);
}

CorvelMetrics& CorvelMetrics::Instance()
{
    static CorvelMetrics instance;
    return instance;
}

void CorvelMetrics::Initialize()
{
    SubscribeToLevels();
    Listen(this, &CorvelMetrics::HandlePlayerUsedCharms);
}

void CorvelMetrics::LogEvent(int eventNumber, CorvelParameters parameters) const
{
    // The parameters were taken by value, so these additions never reach a set that the caller
    // goes on using. A profile without the counter reports 0 levels played.
    parameters["eventType"] = std::to_string(eventNumber);
    parameters.AddParameterInt(1, Profile().GetCounters().GetProfileValue(Counters::LevelsPlayed()).value_or(0));
    if (CorvelBridge_Tracking::GetComponent().IsEnabled()) {
        SendToSdk("TARQUELTRACKING::CUSTOM", parameters);
    }
}

void CorvelMetrics::LogGameCompletedLevelUp(int duration, int sessionTime, int gamesPlayed) const
{
    SendToSdk("CORVELSTANDARD::LEVEL_UP", {{"CORVELSTANDARD::KEY_DURATION", std::to_string(duration)},
                                           {"CORVELSTANDARD::KEY_GAMEPLAY_DURATION", std::to_string(sessionTime)},
                                           {"CORVELSTANDARD::KEY_USER_LEVEL", std::to_string(gamesPlayed)}});
}

void CorvelMetrics::LogTutorialComplete() const
{
    SendToSdk("CORVELSTANDARD::TUTORIAL_COMPLETE", {});
}

CorvelParameters CorvelMetrics::Identity(const std::string& deviceId)
{
    CorvelParameters parameters;
    parameters.AddParameterString(2, Persistence::ID::GetGeneratedGUID());
    parameters.AddParameterString(3, deviceId);
    // When the player is logged out, slot 4 is absent rather than empty.
    if (IsConnected()) {
        parameters.AddParameterString(4, PlayerId());
    }
    return parameters;
}

void CorvelMetrics::LogSocialRequest(const std::string& item, int count) const
{
    if (IsConnected()) {
        const std::string lastLevel = Profile().LastLevel();
        // A request sends the word "null" in place of an empty level name.
        LogEvent(SOCIAL_EVENT, Social(lastLevel.empty() ? "null" : lastLevel, "Request", item, count));
    }
}

void CorvelMetrics::LogSocialAccept(const std::string& item, int count, const std::string& senderId) const
{
    if (IsConnected()) {
        CorvelParameters parameters = Social(Profile().LastLevel(), "Accept", "Request for " + item, count);
        // Slot 7 comes on top of the five that Social fills, and only an accept has it.
        parameters.AddParameterString(7, senderId);
        LogEvent(SOCIAL_EVENT, std::move(parameters));
    }
}

void CorvelMetrics::LogSocialInvite(int count) const
{
    if (IsConnected()) {
        LogEvent(SOCIAL_EVENT, Social(Profile().LastLevel(), "Invite", "Friends", count));
    }
}

void CorvelMetrics::LogWUB2VideoEvent(const std::string& source, const std::string& subtype,
                                      const std::string& eventType) const
{
    // The device here is the vendor ID, as in LogFennixEvent; the charm events pass Identity the
    // environment's device ID instead.
    CorvelParameters parameters = Identity(App::PlugIns().GetVendorID());
    parameters.AddParameterString(5, Profile().LastLevel());
    parameters.AddParameterString(6, source);
    parameters.AddParameterString(7, subtype);
    parameters.AddParameterString(9, eventType);
    parameters.AddParameterString(10, ServerSideTunablesManager::Instance().GetTestAssignmentSummaryString());
    LogEvent(REWARDED_VIDEO_EVENT, std::move(parameters));
}

void CorvelMetrics::LogFennixEvent(const std::optional<std::string>& lastLevel, bool success,
                                   const std::string& adId) const
{
    CorvelParameters parameters = Identity(App::PlugIns().GetVendorID());
    // An unknown level or an empty ad ID leaves its slot out, so the slots after it keep their
    // numbers.
    if (lastLevel) {
        parameters.AddParameterString(5, *lastLevel);
    }
    if (!adId.empty()) {
        parameters.AddParameterString(7, adId);
    }
    parameters.AddParameterString(8, success ? "success" : "failure");
    parameters.AddParameterString(10, ServerSideTunablesManager::Instance().GetTestAssignmentSummaryString());
    LogEvent(AD_SERVER_EVENT, std::move(parameters));
}

void CorvelMetrics::HandlePlayerUsedCharms(const Events::PlayerUsedCharms& event)
{
    const Meta::IMetagame& metagame = Metagame();
    // These slots, up to 6, are the same for the summary and the details. Both methods take them
    // by value and add their own from 7 on, so one event's slots cannot leak into the next.
    CorvelParameters shared = Identity(CorvelBridge_TarquelEnvironment::GetComponent().GetWUBDeviceId());
    shared.AddParameterInt(5, metagame.GetHighestLevelCompleted(metagame.MainCampaign()));
    shared.AddParameterString(6, TimeStamp(Engine::Clock::LocalNow()));
    LogCharmEvent(event, shared);

    int position = 0;
    for (const std::string& charm : event.charms) {
        // Positions start at 1: three charms give one summary event and then details numbered 1, 2
        // and 3.
        LogCharmEventDetails(charm, ++position, shared);
    }
}

void CorvelMetrics::LogCharmEvent(const Events::PlayerUsedCharms& event, CorvelParameters parameters) const
{
    parameters.AddParameterString(7, TypeName(event));
    parameters.AddParameterString(8, SubTypeName(event));
    parameters.AddParameterString(9, IsConnected() ? "TRUE" : "FALSE");
    parameters.AddParameterString(10, event.recipientPlayerUid);
    LogEvent(CHARMS_USED_EVENT, std::move(parameters));
}

void CorvelMetrics::LogCharmEventDetails(const std::string& charm, int position, CorvelParameters parameters) const
{
    parameters.AddParameterString(7, charm);
    parameters.AddParameterInt(8, position);
    LogEvent(CHARM_DETAIL_EVENT, std::move(parameters));
}

} // namespace Tessarine

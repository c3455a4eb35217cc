#pragma once

#include "engine/core/Json.h"
#include "sdk/frame/CorvelBridge_Error.h"

namespace Tessarine::Tracking {

/// Builds one standard event of the tracking service. Building never fails: each problem adds a line to the event's
/// error, and the service refuses an event that has one.
class QorEvent : protected Sdk::Vocabulary {
public:
    using Json = Engine::Json;
    using FloatList = std::vector<float>;

    explicit QorEvent(const Text& eventName);

    // For these an empty text, list, map or node is a problem.
    void addRequiredParameterAsString(const Text& key, const Text& value);
    void addRequiredParameterAsUInt(const Text& key, uint32_t value);
    void addRequiredParameterAsBool(const Text& key, bool value);
    void addRequiredParameterAsStringArray(const Text& key, const TextList& value);
    void addRequiredParameterAsStringMap(const Text& key, const TextMap& value);
    void addRequiredParameterAsJsonNode(const Text& key, const Json& value);
    void addCoreParameter(const Text& key, const Json& value);

    // These leave out what is empty, zero or false, unless it is allowed. All numbers pass through a 32-bit float.
    void addParameterAsString(const Text& key, const Text& value, bool allowEmpty = false);
    void addParameterAsUInt(const Text& key, uint32_t value, bool allowZero = false);
    void addParameterAsLong(const Text& key, int64_t value, bool allowZero = false);
    void addParameterAsFloat(const Text& key, float value, bool allowZero = false);
    void addParameterAsBool(const Text& key, bool value, bool allowFalse = false);
    void addParameterAsStringArray(const Text& key, const TextList& value, bool allowEmpty = false);
    void addParameterAsFloatArray(const Text& key, const FloatList& value, bool allowEmpty = false);
    void addParameterAsStringMap(const Text& key, const TextMap& value, bool allowEmpty = false);
    void addParameterAsJsonNode(const Text& key, const Json& value, bool allowNull = false);
    void addParameterAsTimestamp(const Text& key, Engine::DateTime value, bool allowZero = false);

    void setStatusCode(const Text& statusCode) { addParameterAsString("status_code", statusCode); }
    void setCritical() { addParameterAsBool("_corvelFlagCritical", true); }

    Text getJsonString() const { return Engine::ToText(m_eventData); }
    CorvelBridge_Error getError() const;

protected:
    /// For a value that is to be written even when it is empty, zero or false.
    static constexpr bool KEPT = true;

    /// What a scalar says; nothing for a container or null.
    static Text TextOf(const Json& node);

    Json m_eventData = Json::object();

private:
    bool AcceptsKey(const Text& key);
    bool AcceptsRequired(const Text& key, bool hasValue);
    void AddRequired(const Text& key, const Json& value, bool hasValue);
    void AddOptional(const Text& key, const Json& value, bool isWanted);

    Text m_error;
};

/// The keys of the tracking service's context attributes.
struct ContextParameters {
    static constexpr char TRACKING_QOR_KEY_LEVEL[] = "lev";
    static constexpr char TRACKING_QOR_KEY_LEVEL_NAME[] = "lev_name";
    static constexpr char TRACKING_QOR_KEY_MODE_TYPE[] = "mode_type";
    static constexpr char TRACKING_QOR_KEY_GAME_TYPE[] = "game_type";
    static constexpr char TRACKING_QOR_KEY_GAME_MODE[] = "game_mode";
    static constexpr char TRACKING_QOR_KEY_GAME_MAP[] = "map";
    static constexpr char TRACKING_QOR_KEY_PLAY_SESSION_ID[] = "psid";
    static constexpr char TRACKING_QOR_KEY_EXPERIMENT_INFO[] = "exp_info";
    static constexpr char TRACKING_QOR_KEY_SUBSCRIPTIONS[] = "subs";
};

/// The keys of the tracking service's player ids.
struct PlayerId {
    static constexpr char TRACKING_QOR_KEY_DRUMLIN_ID[] = "drumlin";
    static constexpr char TRACKING_QOR_KEY_PERSONA_ID[] = "persona";
    static constexpr char TRACKING_QOR_KEY_TARQUEL_ID[] = "tarquel";
    static constexpr char TRACKING_QOR_KEY_ACCOUNT_ID[] = "account_id";
    static constexpr char TRACKING_QOR_KEY_GAME_ID[] = "game_id";
    static constexpr char TRACKING_QOR_KEY_STORE_ID[] = "store_id";
};

} // namespace Tessarine::Tracking

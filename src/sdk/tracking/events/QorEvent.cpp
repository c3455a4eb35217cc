#include "sdk/tracking/events/QorEvent.h"

#include "engine/time/Clock.h"

namespace Tessarine::Tracking {

namespace {

template <class T>
Engine::Json Number(T value)
{
    const auto rounded = static_cast<float>(value);
    constexpr float LARGEST_WHOLE = 1e18f;
    const bool isWhole = std::abs(rounded) < LARGEST_WHOLE && rounded == std::trunc(rounded);
    return isWhole ? Engine::Json(static_cast<int64_t>(rounded)) : Engine::Json(rounded);
}

Engine::Json ObjectOf(const Sdk::TextMap& map)
{
    Engine::Json object = Engine::Json::object();
    for (const auto& [key, value] : map) {
        object[key] = value;
    }
    return object;
}

std::string TimeText(Engine::DateTime time)
{
    return Engine::Clock::ToUtc(time).ToString("yyyy-MM-ddTHH:mm:ssZ");
}

} // namespace

QorEvent::QorEvent(const Text& eventName)
{
    if (eventName.empty()) {
        m_error += "Invalid event name.\n";
    } else {
        addCoreParameter("en", eventName);
    }
}

void QorEvent::addRequiredParameterAsString(const Text& key, const Text& value)
{
    AddRequired(key, value, !value.empty());
}

void QorEvent::addParameterAsString(const Text& key, const Text& value, bool allowEmpty)
{
    AddOptional(key, value, allowEmpty || !value.empty());
}

void QorEvent::addRequiredParameterAsUInt(const Text& key, uint32_t value)
{
    AddRequired(key, Number(value), true);
}

void QorEvent::addParameterAsUInt(const Text& key, uint32_t value, bool allowZero)
{
    AddOptional(key, Number(value), allowZero || value != 0);
}

void QorEvent::addParameterAsLong(const Text& key, int64_t value, bool allowZero)
{
    AddOptional(key, Number(value), allowZero || value != 0);
}

void QorEvent::addParameterAsFloat(const Text& key, float value, bool allowZero)
{
    AddOptional(key, Number(value), allowZero || value != 0);
}

void QorEvent::addRequiredParameterAsBool(const Text& key, bool value)
{
    AddRequired(key, value, true);
}

void QorEvent::addParameterAsBool(const Text& key, bool value, bool allowFalse)
{
    AddOptional(key, value, allowFalse || value);
}

void QorEvent::addRequiredParameterAsStringArray(const Text& key, const TextList& value)
{
    AddRequired(key, value, !value.empty());
}

void QorEvent::addParameterAsStringArray(const Text& key, const TextList& value, bool allowEmpty)
{
    AddOptional(key, value, allowEmpty || !value.empty());
}

void QorEvent::addParameterAsFloatArray(const Text& key, const FloatList& value, bool allowEmpty)
{
    AddOptional(key, value, allowEmpty || !value.empty());
}

void QorEvent::addRequiredParameterAsStringMap(const Text& key, const TextMap& value)
{
    AddRequired(key, ObjectOf(value), !value.empty());
}

void QorEvent::addParameterAsStringMap(const Text& key, const TextMap& value, bool allowEmpty)
{
    AddOptional(key, ObjectOf(value), allowEmpty || !value.empty());
}

void QorEvent::addRequiredParameterAsJsonNode(const Text& key, const Json& value)
{
    AddRequired(key, value, !value.is_null());
}

void QorEvent::addParameterAsJsonNode(const Text& key, const Json& value, bool allowNull)
{
    AddOptional(key, value, allowNull || !value.is_null());
}

void QorEvent::addParameterAsTimestamp(const Text& key, Engine::DateTime value, bool allowZero)
{
    AddOptional(key, TimeText(value), allowZero || value != Engine::DateTime::MinValue());
}

void QorEvent::addCoreParameter(const Text& key, const Json& value)
{
    if (!AcceptsRequired(key, !value.is_null())) {
        return;
    }
    Json& core = m_eventData["core"];
    if (!core.is_object()) {
        core = Json::object();
    }
    core[key] = value;
}

CorvelBridge_Error QorEvent::getError() const
{
    return m_error.empty() ? CorvelBridge_Error::None()
                           : CorvelBridge_Error(CorvelBridge_Error::Code::INVALID_ARGUMENT, m_error);
}

std::string QorEvent::TextOf(const Json& node)
{
    if (node.is_string()) {
        return node.get<Text>();
    }
    return node.is_number() || node.is_boolean() ? Engine::ToText(node) : "";
}

bool QorEvent::AcceptsKey(const Text& key)
{
    if (key.empty()) {
        m_error += "Null/empty key\n";
    }
    return !key.empty();
}

bool QorEvent::AcceptsRequired(const Text& key, bool hasValue)
{
    if (!AcceptsKey(key)) {
        return false;
    }
    if (!hasValue) {
        m_error += "Null/empty value for key " + key + "\n";
    }
    return hasValue;
}

void QorEvent::AddRequired(const Text& key, const Json& value, bool hasValue)
{
    if (AcceptsRequired(key, hasValue)) {
        m_eventData[key] = value;
    }
}

void QorEvent::AddOptional(const Text& key, const Json& value, bool isWanted)
{
    if (AcceptsKey(key) && isWanted) {
        m_eventData[key] = value;
    }
}

} // namespace Tessarine::Tracking

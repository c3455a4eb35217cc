#include "sdk/tracking/events/QorHardwareProfileEvent.h"

#include "engine/util/Numbers.h"
#include "engine/util/Text.h"
#include "sdk/environment/CorvelBridge_ApplicationEnvironment.h"

namespace Tessarine::Tracking {

namespace {

using Device = CorvelBridge_ApplicationEnvironment;

std::string Parameter(const char* key)
{
    return Device::GetComponent().GetParameter(key);
}

} // namespace

QorHardwareProfileEvent::QorHardwareProfileEvent() : QorEvent("hardware_profile")
{
    DescribeCpu();
    DescribeDisplay();
    DescribeSystem();
}

void QorHardwareProfileEvent::setAttribute(const Text& category, const Text& name, const Json& value)
{
    Json& attributes = m_eventData[category];
    if (!attributes.is_object()) {
        attributes = Json::object();
    }
    attributes[name] = value;
}

Engine::Json QorHardwareProfileEvent::getAttribute(const Text& category, const Text& name) const
{
    const auto attributes = m_eventData.find(category);
    return attributes != m_eventData.end() && attributes->contains(name) ? attributes->at(name) : Json();
}

void QorHardwareProfileEvent::DescribeCpu()
{
    SetWholeNumber(CPU, CpuAttribute::CORE_COUNT, Parameter(Device::CORVEL_PARAMETER_CPU_CORE_COUNT));
    SetChipset(CPU);
}

void QorHardwareProfileEvent::DescribeDisplay()
{
    const int64_t width = SetWholeNumber(DISPLAY, "pixel_width", Parameter(Device::CORVEL_PARAMETER_DISPLAY_WIDTH));
    const int64_t height = SetWholeNumber(DISPLAY, "pixel_height", Parameter(Device::CORVEL_PARAMETER_DISPLAY_HEIGHT));
    if (width != 0 && height != 0) {
        setDisplayAttribute(DisplayAttribute::RESOLUTION, fmt::format("{}x{}", width, height));
    }
    if (const auto density = Engine::Numbers::ParseDouble(Parameter(Device::CORVEL_PARAMETER_DISPLAY_DENSITY))) {
        setDisplayAttribute(DisplayAttribute::DENSITY, *density);
    }
}

void QorHardwareProfileEvent::DescribeSystem()
{
    setSystemAttribute(SystemAttribute::MODEL_ID, Parameter(Device::CORVEL_PARAMETER_DEVICE_MODEL));
    setSystemAttribute(SystemAttribute::MODEL_NAME, Parameter(Device::CORVEL_PARAMETER_DEVICE_PRODUCT));
    SetChipset(SYSTEM);
    setSystemAttribute(SystemAttribute::MEMORY, Parameter(Device::CORVEL_PARAMETER_DEVICE_MEMORY));
    setSystemAttribute(SystemAttribute::DEVICE_ID, Parameter(Device::CORVEL_PARAMETER_ANDROID_ID));
    setSystemAttribute(SystemAttribute::DEVICE_NAME, Parameter(Device::CORVEL_PARAMETER_DEVICE_CODENAME));
    setSystemAttribute("manufacturer", Parameter(Device::CORVEL_PARAMETER_DEVICE_MANUFACTURER));
    setSystemAttribute(SystemAttribute::OS, Parameter(Device::CORVEL_PARAMETER_SYSTEM_NAME));
    setSystemAttribute(SystemAttribute::OS_VERSION, Parameter(Device::CORVEL_PARAMETER_SYSTEM_VERSION));
    setSystemAttribute(SystemAttribute::ABIS,
                       Engine::Text::Split(Parameter(Device::CORVEL_PARAMETER_DEVICE_ABIS), ','));
}

void QorHardwareProfileEvent::SetChipset(const Text& category)
{
    const Text chipset = Parameter(Device::CORVEL_PARAMETER_CPU_CHIPSET);
    if (!chipset.empty()) {
        setAttribute(category, CpuAttribute::CHIPSET, chipset);
    }
}

int64_t QorHardwareProfileEvent::SetWholeNumber(const Text& category, const Text& name, const Text& text)
{
    const std::optional<int64_t> number = Engine::Numbers::ParseInt64(text);
    if (number) {
        setAttribute(category, name, static_cast<float>(*number));
    }
    return number.value_or(0);
}

} // namespace Tessarine::Tracking

#pragma once

#include "sdk/tracking/events/QorEvent.h"

namespace Tessarine::Tracking {

/// The device, as the SDK describes it.
class QorHardwareProfileEvent : public QorEvent {
public:
    struct SystemAttribute {
        static constexpr char MODEL_ID[] = "model_id";
        static constexpr char MODEL_NAME[] = "model_name";
        static constexpr char CHIPSET[] = "chipset";
        static constexpr char MEMORY[] = "memory";
        static constexpr char DEVICE_ID[] = "device_id";
        static constexpr char DEVICE_NAME[] = "device_name";
        static constexpr char OS[] = "os";
        static constexpr char OS_VERSION[] = "os_version";
        static constexpr char ABIS[] = "abis";
    };

    struct CpuAttribute {
        static constexpr char NAME[] = "name";
        static constexpr char CORE_COUNT[] = "core_cnt";
        static constexpr char THREAD_COUNT[] = "thread_cnt";
        static constexpr char BASE_FREQ[] = "base_freq";
        static constexpr char CHIPSET[] = "chipset";
    };

    struct GpuAttribute {
        static constexpr char NAME[] = "name";
        static constexpr char RENDERER[] = "renderer";
        static constexpr char VENDOR[] = "vendor";
        static constexpr char VERSION[] = "version";
        static constexpr char MEMORY[] = "memory";
        static constexpr char CORE_COUNT[] = "cores_cnt";
        static constexpr char SPEED[] = "speed";
    };

    struct DisplayAttribute {
        static constexpr char WIDTH[] = "width";
        static constexpr char HEIGHT[] = "height";
        static constexpr char DENSITY[] = "density";
        static constexpr char RESOLUTION[] = "resolution";
        static constexpr char CONNECTION[] = "connection";
    };

    QorHardwareProfileEvent();

    void setAttribute(const Text& category, const Text& name, const Json& value);
    void setCpuAttribute(const Text& name, const Json& value) { setAttribute(CPU, name, value); }
    void setGpuAttribute(const Text& name, const Json& value) { setAttribute(GPU, name, value); }
    void setDisplayAttribute(const Text& name, const Json& value) { setAttribute(DISPLAY, name, value); }
    void setSystemAttribute(const Text& name, const Json& value) { setAttribute(SYSTEM, name, value); }

    /// Null when it is absent.
    Json getAttribute(const Text& category, const Text& name) const;
    Json getCpuAttribute(const Text& name) const { return getAttribute(CPU, name); }
    Json getGpuAttribute(const Text& name) const { return getAttribute(GPU, name); }
    Json getDisplayAttribute(const Text& name) const { return getAttribute(DISPLAY, name); }
    Json getSystemAttribute(const Text& name) const { return getAttribute(SYSTEM, name); }

private:
    static constexpr char CPU[] = "cpu_attr";
    static constexpr char GPU[] = "gpu_attr";
    static constexpr char DISPLAY[] = "display_attr";
    static constexpr char SYSTEM[] = "system_attr";

    void DescribeCpu();
    void DescribeDisplay();
    void DescribeSystem();
    void SetChipset(const Text& category);
    /// Gives the number, or 0 when the text is none and nothing was written.
    int64_t SetWholeNumber(const Text& category, const Text& name, const Text& text);
};

} // namespace Tessarine::Tracking

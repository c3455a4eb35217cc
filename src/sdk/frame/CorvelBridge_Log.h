#pragma once

#include "sdk/frame/Library.h"

namespace Tessarine {

/// Something that writes to the SDK's log under a title of its own.
class CorvelBridge_LogSource {
public:
    virtual ~CorvelBridge_LogSource() = default;
    virtual std::string GetLogSourceTitle() const = 0;
};

/// The SDK's log. Any thread may write to it.
class CorvelBridge_Log : public Sdk::Wrapper<CorvelBridge_Log> {
public:
    enum class CorvelBridge_Log_Level : int32_t {
        LEVEL_ALL = 0,
        LEVEL_VERBOSE = 100,
        LEVEL_DEBUG = 200,
        LEVEL_INFO = 300,
        LEVEL_WARN = 400,
        LEVEL_ERROR = 500,
        LEVEL_FATAL = 600,
    };
    using enum CorvelBridge_Log_Level;
    using Level = CorvelBridge_Log_Level;
    using Source = CorvelBridge_LogSource;

    using LogCallback = std::function<void(Level level, const OptionalText& title, const Text& message)>;

    void WriteWithTitle(Level level, const OptionalText& title, const Text& message) const
    {
        Core::Call<"CorvelBridge_Log_writeWithTitle">(level, title, message);
    }
    void WriteWithSource(Level level, const Source& source, const Text& message) const
    {
        WriteWithTitle(level, source.GetLogSourceTitle(), message);
    }

    /// The SDK drops lines below its threshold.
    Level GetThreshold() const { return Core::Call<"CorvelBridge_Log_getThresholdLevel", Level>(); }
    void SetThreshold(Level level) const { Core::Call<"CorvelBridge_Log_setThreshold">(level); }
    Text GetLogFilePath() const { return Core::Call<"CorvelBridge_Log_getLogFilePath", Text>(); }

    /// Forwards the log's lines, on the main thread.
    void SetCallback(LogCallback callback) const;

    static void LOG(Level level, const Text& message) { GetComponent().WriteWithTitle(level, std::nullopt, message); }

    static void LOGV(const Source& source, const Text& message) { LOGVS(source.GetLogSourceTitle(), message); }
    static void LOGD(const Source& source, const Text& message) { LOGDS(source.GetLogSourceTitle(), message); }
    static void LOGI(const Source& source, const Text& message) { LOGIS(source.GetLogSourceTitle(), message); }
    static void LOGW(const Source& source, const Text& message) { LOGWS(source.GetLogSourceTitle(), message); }
    static void LOGE(const Source& source, const Text& message) { LOGES(source.GetLogSourceTitle(), message); }
    static void LOGF(const Source& source, const Text& message) { LOGFS(source.GetLogSourceTitle(), message); }

    static void LOGVS(const Text& title, const Text& message) { Write(LEVEL_VERBOSE, title, message); }
    static void LOGDS(const Text& title, const Text& message) { Write(LEVEL_DEBUG, title, message); }
    static void LOGIS(const Text& title, const Text& message) { Write(LEVEL_INFO, title, message); }
    static void LOGWS(const Text& title, const Text& message) { Write(LEVEL_WARN, title, message); }
    static void LOGES(const Text& title, const Text& message) { Write(LEVEL_ERROR, title, message); }
    static void LOGFS(const Text& title, const Text& message) { Write(LEVEL_FATAL, title, message); }

private:
    static void Write(Level level, const Text& title, const Text& message);
};

} // namespace Tessarine

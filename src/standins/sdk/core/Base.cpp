#include "standins/sdk/runtime/Runtime.h"

#include <fmt/chrono.h>
#include <fmt/ranges.h>
#include <openssl/sha.h>

using namespace StandIns::Corvel;

namespace {

const std::vector<std::string> CONFIGURATION_NAMES = {"unknown", "integration", "stage", "live", "customized"};

constexpr int32_t LEVEL_DEBUG = 200;

int32_t ConfigurationNamed(const std::string& name)
{
    const auto found = std::ranges::find(CONFIGURATION_NAMES, name);
    return found == CONFIGURATION_NAMES.end() ? 0 : static_cast<int32_t>(found - CONFIGURATION_NAMES.begin());
}

void Trace(const std::string& message)
{
    Sdk()->Log(LEVEL_DEBUG, "Corvel", message);
}

ErrorPtr CauseAt(Ref error)
{
    return error ? Reference::Get<Error>(error) : nullptr;
}

} // namespace

extern "C" {

void CorvelBridge_setInvalidateCallback(void (*hook)(void*))
{
    Token::invalidateHook = hook;
}

void CorvelBridge_setDisposeCallbackOnMainThread(void (*hook)(void*))
{
    Token::disposeHook = hook;
}

void CorvelBridge_notifyApplicationQuit()
{
    Worker::Instance().Stop();
}

void CorvelBridge_Base_setupCorvel()
{
    Sdk()->isSetUp = true;
}

void CorvelBridge_Base_teardownCorvel()
{
    Sdk()->isSetUp = false;
}

char** CorvelBridge_Base_getComponentList()
{
    const std::vector<std::string> components = {"environment", "network", "mtx", "persistence", "push", "tracking"};
    return Sdk()->isSetUp ? Out(components) : nullptr;
}

int32_t CorvelBridge_Base_getConfiguration()
{
    return ConfigurationNamed(TextAt(Sdk()->configuration, "CorvelConfiguration"));
}

char* CorvelBridge_Base_configurationToName(int32_t configuration)
{
    const bool isKnown = configuration >= 0 && configuration < std::ssize(CONFIGURATION_NAMES);
    return Out(CONFIGURATION_NAMES[isKnown ? configuration : 0]);
}

int32_t CorvelBridge_Base_configurationFromName(CText name)
{
    return ConfigurationNamed(In(name));
}

char* CorvelBridge_Base_getSdkVersion()
{
    return Out("1.0.0");
}

char* CorvelBridge_Base_getReleaseVersion()
{
    return Out("1.0.0-desktop");
}

void CorvelBridge_ApplicationConfiguration_loadConfig(CText json)
{
    const Json document = Parse(In(json));
    if (document.is_object()) {
        Sdk()->configuration.update(document);
    }
}

void CorvelBridge_ApplicationLifeCycle_notifyApplicationLaunch(CorvelBridge_Map /*options*/)
{
    Trace("The application has been launched");
}

void CorvelBridge_ApplicationLifeCycle_notifyApplicationSuspend()
{
    Trace("The application has been suspended");
}

void CorvelBridge_ApplicationLifeCycle_notifyApplicationResume()
{
    Trace("The application has been resumed");
}

void CorvelBridge_ApplicationLifeCycle_notifyApplicationQuit()
{
    Trace("The application is quitting");
}

// Errors. The null pointer is the error that stands for success.

Ref CorvelBridge_Error_Error(int32_t code, CText reason)
{
    return Out(Failure(code, In(reason)));
}

Ref CorvelBridge_Error_ErrorWithCause(int32_t code, CText reason, Ref cause)
{
    return Reference::ToCopy(Error{.code = code, .reason = In(reason), .cause = CauseAt(cause)});
}

Ref CorvelBridge_Error_ErrorWithDomain(int32_t code, CText reason, Ref cause, CText domain)
{
    return Reference::ToCopy(Error{code, In(reason), In(domain), CauseAt(cause)});
}

void CorvelBridge_Error_Dispose(Ref error)
{
    delete error;
}

int32_t CorvelBridge_Error_isNull(Ref error)
{
    return error == nullptr;
}

int32_t CorvelBridge_Error_getCode(Ref error)
{
    return error ? Reference::Get<Error>(error)->code : INT32_MIN;
}

char* CorvelBridge_Error_getReason(Ref error)
{
    return Out(Reference::Get<Error>(error)->reason);
}

Ref CorvelBridge_Error_getCause(Ref error)
{
    return Out(Reference::Get<Error>(error)->cause);
}

char* CorvelBridge_Error_getDomain(Ref error)
{
    return error ? Out(Reference::Get<Error>(error)->domain) : nullptr;
}

// The log goes to the host's, so it has no file of its own.

void CorvelBridge_Log_writeWithTitle(int32_t level, CText title, CText message)
{
    Sdk()->Log(level, title, In(message));
}

void CorvelBridge_Log_setThreshold(int32_t level)
{
    Sdk()->log.threshold = level;
}

int32_t CorvelBridge_Log_getThresholdLevel()
{
    return Sdk()->log.threshold;
}

char* CorvelBridge_Log_getLogFilePath()
{
    return Out("");
}

void CorvelBridge_Log_Set_Callback(decltype(LogState::forward)::Function function, void* token)
{
    Sdk()->log.forward = {function, token};
}

char* CorvelBridge_Utility_getUTCDateStringFormat(double seconds)
{
    constexpr double YEAR_10000 = 253'402'300'800;
    const auto time = static_cast<std::time_t>(std::abs(seconds) < YEAR_10000 ? seconds : 0);
    return Out(fmt::format("{:%Y%m%d_%H%M%S}", fmt::gmtime(time)));
}

char* CorvelBridge_Utility_SHA256HashString(CText text)
{
    const std::string bytes = In(text);
    std::array<unsigned char, SHA256_DIGEST_LENGTH> digest;
    SHA256(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), digest.data());
    return Out(fmt::format("{:02x}", fmt::join(digest, "")));
}

} // extern "C"

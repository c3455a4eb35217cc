#include "sdk/frame/CorvelBridge_Log.h"

#include "sdk/frame/CorvelBridge_CallbackHelper.h"

namespace Tessarine {

namespace {

using BridgeLogCallback = void (*)(int32_t level, const char* title, const char* message, void* callbackDataPtr);

void OnLogCallback(int32_t level, const char* title, const char* message, void* callbackDataPtr)
{
    Sdk::Callbacks::Relay<CorvelBridge_Log::LogCallback>(callbackDataPtr, CorvelBridge_Log::Level{level},
                                                         title ? Sdk::OptionalText(title) : std::nullopt,
                                                         Sdk::Borrowed(message));
}

} // namespace

void CorvelBridge_Log::SetCallback(LogCallback callback) const
{
    Core::Call<"CorvelBridge_Log_Set_Callback">(BridgeLogCallback{OnLogCallback},
                                                Sdk::Callbacks::MakeCallbackData(callback));
}

void CorvelBridge_Log::Write(Level level, const Text& title, const Text& message)
{
    GetComponent().WriteWithTitle(level, title, message);
}

} // namespace Tessarine

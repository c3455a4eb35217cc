/*
 * Keeps the device's performance class and frame rate and passes both on to the engine. Each
 * setter stores the choice first and then applies it, the class as a quality level and the rate on
 * the screen. Extensions converts between classes and quality levels in both directions.
 */
#include "app/platform/HardwareDevice.h"

#include "engine/input/Input.h"
#include "engine/platform/Device.h"
#include "engine/platform/Screen.h"

namespace Tessarine::Platform {

void HardwareDevice::SetPerfCaps(DeviceCaps caps)
{
    perfCaps = caps;
    Extensions::Apply(caps);
}

void HardwareDevice::LockFrameRate(bool lock)
{
    locked = lock;
    UpdateTargetFrameRate();
}

void HardwareDevice::SetFrameRate(FrameRates frameRate)
{
    currentFrameRate = frameRate;
    UpdateTargetFrameRate();
}

void HardwareDevice::UpdateTargetFrameRate() const
{
    const int wanted = currentFrameRate == FrameRates::High ? HighFrameRate() : LowFrameRate();
    // A rate asked for while locked is still remembered: after SetFrameRate(High) under a lock,
    // unlocking applies HighFrameRate().
    Engine::Screen::Instance().SetTargetFrameRate(locked ? Engine::Screen::DEFAULT_FRAME_RATE : wanted);
}

MobileHardwareDevice::MobileHardwareDevice()
{
    // Current() reads each level but 0 as High, and SetPerfCaps writes the level back, so a level
    // of 2 becomes 1.
    SetPerfCaps(Extensions::Current());
}

std::vector<Engine::Vec3> MobileHardwareDevice::GetTouches() const
{
    if (const auto& touch = Engine::Input::Instance().CurrentTouch()) {
        return {Engine::Vec3(touch->position, 0.0f)};
    }
    return {};
}

std::vector<Engine::Vec3> DesktopHardwareDevice::GetTouches() const
{
    const Engine::Input& input = Engine::Input::Instance();
    // A touch that is over no longer counts, so a release gives an empty list.
    if (input.CurrentTouch() && !input.CurrentTouch()->IsOver()) {
        return {Engine::Vec3(input.PointerPosition(), 0.0f)};
    }
    return {};
}

int Extensions::GetQualityLevel(HardwareDevice::DeviceCaps caps)
{
    // Medium, High and None share level 1, so a Medium device reads back as High from Current().
    return caps == HardwareDevice::DeviceCaps::Low ? 0 : 1;
}

void Extensions::Apply(HardwareDevice::DeviceCaps caps)
{
    Engine::Device::Instance().qualityLevel = GetQualityLevel(caps);
}

HardwareDevice::DeviceCaps Extensions::Current()
{
    const bool isPlainest = Engine::Device::Instance().qualityLevel == 0;
    return isPlainest ? HardwareDevice::DeviceCaps::Low : HardwareDevice::DeviceCaps::High;
}

} // namespace Tessarine::Platform

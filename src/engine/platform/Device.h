#pragma once

#include <string>

namespace Engine {

/// The machine that the game runs on, and the wishes that the game has of it.
struct Device {
    enum class Orientation { Any, Portrait };

    static Device& Instance();

    /// Shows an http(s) address in the browser. Any other is refused, since it could start an arbitrary program.
    static bool OpenUrl(const std::string& url);
    static bool CanOpenUrl(const std::string& url);

    /// Lets pictures share memory that is already in use: its first touch costs far more than drawing them, and in one
    /// frame. To be called before any thread starts.
    static void TuneAllocator();

    /// Such as "Linux 6.1.0".
    std::string operatingSystem;
    std::string model;
    /// Empty when the driver does not tell.
    std::string graphicsName;
    int processorCount = 1;

    /// 0 asks for the plainest effects.
    int qualityLevel = 1;
    Orientation orientation = Orientation::Any;
};

} // namespace Engine

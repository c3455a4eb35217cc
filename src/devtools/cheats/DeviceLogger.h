#pragma once

#include "engine/scene/Component.h"

namespace Tessarine {

/// Writes dated lines to a file in the player's folder, for a device without a console. The first line of a run empties
/// the file. Throws when the file cannot be written.
class DeviceLogger {
public:
    static constexpr std::string_view outputFileName = "deviceLogOutput.txt";

    /// Also empties the file.
    static void SetOutputPath();
    static void ClearLogFile();
    static void LogToFile(std::string_view text, bool sendToConsole = false);
};

/// Has no behaviour: put it on an object while looking into that object's life, and give it the callbacks to watch.
class LifecycleLog : public Engine::Component {};

} // namespace Tessarine

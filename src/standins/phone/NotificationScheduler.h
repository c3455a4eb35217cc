#pragma once

#include "engine/native/NativeBridge.h"
#include "standins/phone/Receiver.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace StandIns {

/// The phone's scheduler of local notifications. What is scheduled survives restarts; showing one is a log line.
class NotificationScheduler {
public:
    struct Notification {
        /// In Unix seconds.
        std::int64_t due = 0;
        std::string title;
        std::string body;
        std::string userData;
        int category = 0;
        std::string channel;
    };

    /// What fell due while the game was closed goes to the tray without the game hearing of it.
    explicit NotificationScheduler(std::string filePath);

    /// Moves what has fallen due to the tray, and tells the game if it is in the foreground.
    void DeliverDue();

    const std::vector<Notification>& Scheduled() const { return scheduled; }
    /// Shown during this run, and not cleared since.
    const std::vector<Notification>& Tray() const { return tray; }
    const std::vector<std::string>& Channels() const { return channels; }

    Engine::NativeMethods Methods();

private:
    int Schedule(Notification notification);
    int Cancel(std::optional<int> category);
    void Show(const Notification& notification);
    void Load();
    void Save() const;

    std::string path;
    std::vector<Notification> scheduled;
    std::vector<Notification> tray;
    std::vector<std::string> channels;
    std::optional<Receiver> receiver;
    bool paused = false;
};

} // namespace StandIns

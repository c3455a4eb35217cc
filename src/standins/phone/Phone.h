#pragma once

#include "engine/core/Event.h"
#include "standins/phone/DeepLinks.h"
#include "standins/phone/NetworkMonitor.h"
#include "standins/phone/NotificationScheduler.h"
#include "standins/phone/PhoneLocale.h"
#include "standins/phone/Registry.h"

#include <string>
#include <vector>

namespace StandIns {

/// What kind of phone to play.
struct PhoneOptions {
    /// Such as "de-DE"; empty for the machine's.
    std::string locale;
    bool online = true;
    /// Whether someone sits at the screen: only then does a link reach the browser, or an alert the desktop.
    bool interactive = false;
};

/// Plays the phone that the game runs on: while it lives, its plug-in classes answer on the native bridge.
/// It keeps its files in the player's folder, which must be set first.
class Phone : public Engine::Tracked {
public:
    explicit Phone(const PhoneOptions& options = {});
    ~Phone();
    Phone(const Phone&) = delete;
    Phone& operator=(const Phone&) = delete;

    /// Call once a frame.
    void Update() { notifications.DeliverDue(); }

    const PhoneLocale& Locale() const { return locale; }
    Registry& Store() { return registry; }
    NetworkMonitor& Network() { return network; }
    DeepLinks& Links() { return links; }
    NotificationScheduler& Notifications() { return notifications; }

    /// As when the player taps a notification of the tray, which opens the game through a link.
    void TapNotification(const NotificationScheduler::Notification& notification, bool wasGameRunning);

    /// The pages and alerts that the game has asked for, oldest first.
    const std::vector<std::string>& OpenedUrls() const { return openedUrls; }
    const std::vector<std::string>& Alerts() const { return alerts; }

    /// The game wants to go to the background.
    Engine::Event<> OnMinimize;

private:
    void RegisterActivity();
    void RegisterPlugins();
    void AddLocaleMethods(Engine::NativeMethods& methods);
    void AddDeviceMethods(Engine::NativeMethods& methods);
    void AddVersionMethods(Engine::NativeMethods& methods);
    void AddSystemMethods(Engine::NativeMethods& methods);

    /// An id that is made up on first use and stays the same for this phone.
    std::string LastingId(const std::string& key);
    bool CanOpen(const std::string& url, bool usePackageName) const;
    bool OpenUrl(const std::string& url, bool usePackageName);
    void ShowAlert(const std::string& text);

    bool interactive;
    PhoneLocale locale;
    Registry registry;
    NetworkMonitor network;
    DeepLinks links;
    NotificationScheduler notifications;
    std::vector<std::string> openedUrls;
    std::vector<std::string> alerts;
};

} // namespace StandIns

#pragma once

#include <string>
#include <vector>

#include "app/localization/LocalText.h"
#include "engine/scene/SceneObject.h"
#include "social/ISocial.h"
#include "telemetry/Counters.h"

// What most of the social screens need.
namespace Tessarine {

inline constexpr const char* FRIENDS_PERMISSION = "user_friends";

/// Empty until the network's data is loaded.
std::string OwnUid();

/// The player's own for no id, and a stand-in for someone unknown.
std::string FirstNameOf(const ISocial::UserId& uid);
bool GrantsFriends(const std::optional<ISocial::Permissions>& granted);
void LogInIfPossible();
void ReportUIBehavior(std::string source, std::string subtype, std::string subtype2, std::string eventType);

/// It leaves its layout at once and is destroyed with the frame, so one of its own handlers may ask for this.
void Discard(Engine::Handle<Engine::SceneObject> object);
void DiscardChildren(const Engine::SceneObject& parent);

/// Adds a widget for each charm.
void ShowCharms(const std::vector<std::string>& keys, Engine::Handle<Engine::SceneObject> charmPrefab,
                Engine::Handle<Engine::SceneObject> container, std::uint32_t audioAux);

} // namespace Tessarine

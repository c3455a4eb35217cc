#pragma once

#include "engine/core/Json.h"
#include "support/driver/Wires.h"

// What a driver says to the game, and how it reads the answers.
namespace Testing {

std::string Request(const std::string& type, Engine::Json members = Engine::Json::object());

/// Sends a request and waits for its answer.
Engine::Json Ask(Wire& wire, const std::string& type, Engine::Json members = Engine::Json::object());

/// The trees of objects that are on the screen.
Engine::Json ListScreen(Wire& wire);

/// The first object of that name in those trees, or null. In "A/B", B is sought at any depth below A.
const Engine::Json* FindNamed(const Engine::Json& objects, std::string_view path);

/// Lists the screen until that object has come and stands still. Throws if it never does.
Engine::Json WaitFor(Wire& wire, const std::string& path);

/// Waits for the object, and taps it where it is. The answer, which comes once the tap has had its effect, is "Pass".
void SendTap(Wire& wire, const std::string& path);
void Tap(Wire& wire, const std::string& path);

} // namespace Testing

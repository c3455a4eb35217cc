#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/core/JsonFwd.h"

namespace StandIns {

/// The people of the stand-in social network, from assets/social/server. Everyone is a friend of everyone else.
class SampleAccounts {
public:
    /// A list of objects, each with an "id". Read once, and safe to use from any thread.
    static const Engine::Json& All();

    /// A guest, for an id that is not listed.
    static Engine::Json Find(const std::string& id);

    /// The public part of the cloud document of a sample friend who has never really played.
    static std::optional<Engine::Json> CloudDocumentOf(const std::string& id);

    /// The bytes of a PNG file.
    std::optional<std::string> PortraitOf(const std::string& id);

private:
    std::map<std::string, std::string> portraits;
};

} // namespace StandIns

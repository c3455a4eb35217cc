#pragma once

#include "app/GameFwd.h"
#include "engine/core/Event.h"

#include <memory>
#include <string>

namespace Engine {
class Texture;
} // namespace Engine

namespace Tessarine {

/// How a player is shown to others: a name and a picture.
class IIdentity {
public:
    virtual ~IIdentity() = default;

    virtual Meta::IPlayerProfile& Profile() const = 0;
    /// Null while the player has no picture.
    virtual std::shared_ptr<Engine::Texture> Picture() const = 0;
    virtual std::string FirstName() const = 0;

    Engine::Event<> OnPictureUpdated;
};

/// A player: who they are, and what they have achieved.
class IPlayer {
public:
    virtual ~IPlayer() = default;

    virtual IIdentity& Identity() = 0;
    virtual Meta::IMetagame& Metagame() const = 0;
    virtual Meta::IPlayerProfile& Profile() const = 0;
};

} // namespace Tessarine

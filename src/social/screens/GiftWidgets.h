#pragma once

#include "engine/scene/SceneObject.h"
#include "social/ISocial.h"

namespace Engine {
class Image;
}

namespace Tessarine {

/// Shows the gift that a friend can have today, or that it has been sent.
class GiftOfTheDayWidget : public Engine::Component {
public:
    static void Describe(Engine::Fields<GiftOfTheDayWidget>& fields);

    void SetUID(const ISocial::UserId& friendId);
    void Refresh() { SetUID(uid); }

private:
    void OnFirstRun() override;

    Engine::Handle<Engine::Image> giftIcon;
    Engine::Handle<Engine::SceneObject> giftCompletedObject;
    ISocial::UserId uid;
};

/// Opens the network's dialog for friends who do not play yet.
class InviteFriendsButton : public Engine::Component {
public:
    static void Describe(Engine::Fields<InviteFriendsButton>& fields);

    void HandleClick();
};

} // namespace Tessarine

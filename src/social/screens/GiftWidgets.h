#pragma once

#include "engine/scene/SceneObject.h"
#include "social/ISocial.h"

namespace Engine {
class Image;
class Label;
} // namespace Engine

namespace Tessarine {

class GiftDescription;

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

/// Tells for a moment where an accepted gift has gone. Its icon flies there from the gift's row.
class GiftReceipt : public Engine::Component {
public:
    static void Describe(Engine::Fields<GiftReceipt>& fields);

    /// On the receipt that lives; messages bring nothing, and need none.
    static void Show(const GiftDescription& gift, Engine::Vec3 rowPosition);

private:
    void OnCreate() override;

    Engine::Handle<Engine::Image> icon;
    Engine::Handle<Engine::Label> text;
};

/// Opens the network's dialog for friends who do not play yet.
class InviteFriendsButton : public Engine::Component {
public:
    static void Describe(Engine::Fields<InviteFriendsButton>& fields);

    void HandleClick();
};

} // namespace Tessarine

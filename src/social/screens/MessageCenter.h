#pragma once

#include "app/IInitialize.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
class Label;
}

namespace Tessarine {

class GiftsPage;

/// The gifts and the asks of friends or, for a player who is not logged in, the way to connect.
class MessageCenter : public Engine::Component {
public:
    static void Describe(Engine::Fields<MessageCenter>& fields);

    void Refresh();

private:
    void OnFirstRun() override;
    void AskAgain();

    Engine::Handle<Engine::SceneObject> notConnectedObject;

    // One of these shows until the mail has come.
    Engine::Handle<Engine::SceneObject> waitingObject;
    Engine::Handle<Engine::SceneObject> failureObject;

    Engine::Handle<GiftsPage> giftsPage;
};

/// Shows a badge with the number of gifts, of asks, or of both that are waiting.
class MessagesBadge : public Engine::Component {
public:
    static void Describe(Engine::Fields<MessagesBadge>& fields);

private:
    void OnFirstRun() override;
    void Refresh();

    Engine::Handle<Engine::SceneObject> badge;
    Engine::Handle<Engine::Label> count;
    bool countsGifts = true;
    bool countsAsks = true;
};

namespace Map {

/// Makes the message centre inside a page of the side bar or of the live hub.
class MessageCenterContent : public Engine::Component, public IInitialize {
public:
    static void Describe(Engine::Fields<MessageCenterContent>& fields);

    void Initialize(std::function<void()> onInitializationComplete) override;

private:
    Engine::Handle<Engine::SceneObject> contentParent;
};

} // namespace Map

} // namespace Tessarine

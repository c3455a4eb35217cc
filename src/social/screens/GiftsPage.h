#pragma once

#include "engine/scene/SceneObject.h"
#include "social/gifts/GiftGroupUtils.h"

namespace Engine {
class Label;
}

namespace Tessarine {

class MessageCell;

/// The gifts that wait, in rows that a tap accepts. Lives come first, as many as are missing; the rest wait their turn.
class GiftsPage : public Engine::Component {
public:
    using ObjectHandle = Engine::Handle<Engine::SceneObject>;

    static constexpr const char* LIFE_GIFT_KEY = "Life";
    static constexpr const char* FAVORITE_GIFT_KEY = "Favorite";
    static constexpr int MAX_GROUP_SIZE = 5;

    static void Describe(Engine::Fields<GiftsPage>& fields);
    static GiftGroupUtils::Policies GiftGroupPolicies(int missingLives);

    void Refresh();
    void Clear();
    bool IsFull() const { return std::ssize(giftObjects) >= showCount; }
    bool HasGifts() const { return !giftObjects.empty(); }
    bool hasAcceptableGifts() const { return acceptableGiftCount > 0; }

    Engine::Event<> hasGiftsChanged;
    ObjectHandle visualObject;

private:
    void OnFirstRun() override;

    /// Returns how many groups had no room.
    int AddRows();

    // These are false when the page is full.
    bool AddGiftGroup(GiftGroup group);
    bool AddGiftObject(const GiftObject& gift);
    bool AddLivesFull(const GiftGroup& group);
    Engine::Handle<MessageCell> AddCell(Engine::Handle<MessageCell> prefab);
    void AddMoreMessagesText(int count);

    Engine::Handle<MessageCell> messageCellPrefab;
    Engine::Handle<MessageCell> messageCellCharmsPrefab;
    Engine::Handle<Engine::Label> moreMessagesCellPrefab;
    ObjectHandle giftMessagesParent;
    ObjectHandle noGiftsText;

    /// Tells from which level on the gifts can be accepted.
    ObjectHandle lockedNote;
    ObjectHandle inviteButtonObject;
    int showCount = 0;

    std::vector<ObjectHandle> giftObjects;
    int acceptableGiftCount = 0;
};

} // namespace Tessarine

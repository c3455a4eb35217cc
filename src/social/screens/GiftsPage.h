#pragma once

#include "social/gifts/GiftGroupUtils.h"
#include "social/screens/MessageRows.h"

namespace Tessarine {

/// The gifts that wait, in rows that a tap accepts. Lives come first, as many as are missing; the rest wait their turn.
class GiftsPage : public Engine::Component {
public:
    static constexpr const char* LIFE_GIFT_KEY = "Life";
    static constexpr const char* FAVORITE_GIFT_KEY = "Favorite";
    static constexpr int MAX_GROUP_SIZE = 5;

    static void Describe(Engine::Fields<GiftsPage>& fields);
    static GiftGroupUtils::Policies GiftGroupPolicies(int missingLives);

    void Refresh();
    bool IsFull() const { return giftObjects.Count() >= showCount; }
    bool HasGifts() const { return giftObjects.Count() > 0; }
    bool hasAcceptableGifts() const { return acceptableGiftCount > 0; }

    Engine::Event<> hasGiftsChanged;
    ObjectHandle visualObject;

private:
    void OnFirstRun() override;

    /// Returns how many groups had no room.
    int AddRows();
    void AddMoreMessagesText(int count);

    // These are false when the page is full.
    bool AddGiftGroup(GiftGroup group);
    bool AddGiftObject(const GiftObject& gift);
    bool AddLivesFull(const GiftGroup& group);

    Engine::Handle<MessageCell> messageCellPrefab;
    Engine::Handle<MessageCell> messageCellCharmsPrefab;
    Engine::Handle<Engine::Label> moreMessagesCellPrefab;
    ObjectHandle giftMessagesParent;
    ObjectHandle noGiftsText;

    /// Tells from which level on the gifts can be accepted.
    ObjectHandle lockedNote;
    ObjectHandle inviteButtonObject;
    int showCount = 0;

    MessageRows giftObjects;
    int acceptableGiftCount = 0;
};

} // namespace Tessarine

#pragma once

#include "features/charms/chests/TreasureChestInstance.h"
#include "store/screens/StoreCell.h"

namespace Tessarine {

class TreasureChest;

/// A chest for sale. Its charm is granted with the payment and then revealed, and the cell gets a new chest.
class StoreChestCell : public StoreCell {
public:
    static void Describe(Engine::Fields<StoreChestCell>& fields);

    void HandleBuyButtonClicked() override;
    /// Show and hide what the chest may hold.
    void ActivateEmojiInfo() { ShowEmojiInfo(true); }
    void DeactivateEmojiInfo() { ShowEmojiInfo(false); }

    /// Its slot on the page.
    int chestNumber = 0;

private:
    void OnFirstRun() override { CreateChest(); }
    void CreateChest();
    /// Reads the colour and the rarity from a key such as "chest_blue_0_base".
    void KeyToChest(const std::string& offerKey);
    void ShowEmojiInfo(bool isShown);
    void OnOfferSuccessful(IOffer* bought) override;
    void OnOfferFailed(IOffer* refused, int code) override;

    ObjectHandle rewardMomentPrefab;
    Engine::Handle<TreasureChest> treasureChestPrefab;
    Engine::Handle<Engine::Label> emojiInfoText;
    ObjectHandle darkOverlay;

    std::shared_ptr<TreasureChestInstance> chestInstance;
    Engine::Handle<TreasureChest> treasureChest;
};

} // namespace Tessarine

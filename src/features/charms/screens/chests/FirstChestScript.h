#pragma once

#include "tutorial/scripts/DialogSequenceController.h"

namespace Tessarine {

class InventoryItem;

/// Gives the player the key for the first chest. When the lesson is started over, only a player who has none gets one.
/// A player who has already opened that chest is told another lesson instead.
class FirstChestScript : public DialogSequenceController {
public:
    static void Describe(Engine::Fields<FirstChestScript>& fields);

    void Begin() override;

private:
    InventoryItem* key = nullptr;
    DialogSequence* lessonWithoutChest = nullptr;
};

} // namespace Tessarine

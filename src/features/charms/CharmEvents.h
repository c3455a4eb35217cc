#pragma once

#include <string>
#include <vector>

namespace Tessarine {
class CharmCategoryDescription;
class CharmDescription;
class IOffer;
} // namespace Tessarine

// Events about winning and using charms. CharmTagUpdated is with the social record, which sends it.
namespace Tessarine::Events {

/// The player was given a charm, which is unlocked by now.
struct CharmAwarded {
    enum class Type { TreasureChest, SetCompletion, Achievement, Cheat, PurchasedChest };

    const CharmDescription* charm = nullptr;
    int quantity = 0;
    bool firstUnlock = false;
    Type type = Type::TreasureChest;
    const IOffer* offer = nullptr;
};

/// A charm widget was tapped.
struct CharmClicked {
    const CharmDescription* description = nullptr;
};

/// A category of the charm keyboard was tapped.
struct CharmCategoryClicked {
    const CharmCategoryDescription* category = nullptr;
};

/// The player has written something in charms.
struct PlayerUsedCharms {
    enum class Type { SetTag, SendGiftWithMessage, SendMessage };
    enum class SubType { Normal, ClearTag, SendEmptyMessage };

    Type type = Type::SetTag;
    SubType subType = SubType::Normal;
    std::vector<std::string> charms;
    std::string recipientPlayerUid;
};

} // namespace Tessarine::Events

#pragma once

#include "devtools/cheats/CheatItems.h"
#include "engine/assets/Asset.h"

namespace Tessarine::Cheats {

/// A catalogue of cheats, the tree of menus that their keys spell out, and the tester's pins.
class CheatList : public Engine::Asset {
public:
    static constexpr std::string_view ResourceFile = "SagaCheatList";
    /// A cheat below a menu of this name is for drivers only.
    static constexpr std::string_view HideThisEntry = "HIDE_THIS";
    static constexpr std::string_view PlayerPrefPrefix = "CheatMenu_";

    static void Describe(Engine::Fields<CheatList>& fields);

    /// By the last part of its key, in any letter case; null when there is none.
    CheatItem* GetItem(std::string_view key);
    /// Builds `CheatSet` anew.
    void PopulateCheatSet();

    /// These two append to `found`: first the container's own entries, then those of each branch.
    static void FindCheatsByName(std::string_view text, CheatItemContainer& found, const CheatItemContainer& container);
    static void PopulatePinnedCheats(const CheatItemContainer& container, CheatItemContainer& found);
    static CheatItemContainer::Pointer FindCheatContainerByName(const std::string& name,
                                                                const CheatItemContainer& container);

    /// Pins are kept from run to run.
    static bool IsPinned(const std::string& key);
    static void PinCheat(bool pin, const std::string& key);
    static std::string GetPlayerPrefKey(const std::string& key) { return std::string(PlayerPrefPrefix) + key; }

    std::vector<CheatItem> Cheats;
    CheatItemContainer::Pointer CheatSet;
};

} // namespace Tessarine::Cheats

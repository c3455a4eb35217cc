/*
 * Turns a flat list of cheats into a tree of menu pages and searches that tree. The slashes in
 * each key name the pages, which are made as they are first met. PopulateCheatSet must run before
 * the tree is used; the searches by text and by pin then share one recursive walk, while GetItem
 * reads the flat list and needs no tree. Pins live in the preferences, apart from the tree.
 */
#include "devtools/cheats/CheatList.h"

#include "engine/io/Preferences.h"
#include "engine/reflect/Fields.h"
#include "engine/util/Text.h"

namespace Tessarine::Cheats {
namespace {

// Takes one menu name off the path per call. "Lives/add5lives" finds or makes the page "Lives",
// then calls itself with "add5lives", which has no slash and so is added there.
void PopulateCheatSetInternal(CheatItemContainer& container, CheatItem& cheat, std::string_view path)
{
    const size_t slash = path.find('/');
    if (slash == std::string_view::npos) {
        // The list owns the cheat, and lasts for the run.
        container.AddCheat({std::shared_ptr<void>(), &cheat});
        return;
    }
    const std::string menu(path.substr(0, slash));
    // Pages named earlier in the path exist by now. If nothing else fills them they stay empty,
    // and an empty page counts as excluded on the map and off it.
    if (menu == CheatList::HideThisEntry) {
        return;
    }
    if (!container.GetCheatContainerByName(menu)) {
        container.AddCheatContainer(std::make_shared<CheatItemContainer>(menu));
    }
    PopulateCheatSetInternal(*container.GetCheatContainerByName(menu), cheat, path.substr(slash + 1));
}

void Collect(const CheatItemContainer& container, CheatItemContainer& found,
             const std::function<bool(const ICheatItem&)>& isWanted)
{
    for (const std::shared_ptr<ICheatItem>& entry : container.CheatItems()) {
        // Sub-menus are tested like cheats, so a page can be found as well as the entries inside
        // it.
        if (isWanted(*entry)) {
            found.AddCheat(entry);
        }
    }
    for (const CheatItemContainer::Pointer& branch : container.Branches()) {
        Collect(*branch, found, isWanted);
    }
}

} // namespace

void CheatList::Describe(Engine::Fields<CheatList>& fields)
{
    fields.Add("Cheats", &CheatList::Cheats);
}

CheatItem* CheatList::GetItem(std::string_view key)
{
    // The first match in list order wins when two keys end alike. Cheats kept out of the tree are
    // found here too.
    const auto found = std::ranges::find_if(Cheats, [key](const CheatItem& cheat) {
        return Engine::Text::EqualsIgnoreCase(Engine::Text::Split(cheat.Key, '/').back(), key);
    });
    return found != Cheats.end() ? &*found : nullptr;
}

void CheatList::PopulateCheatSet()
{
    // The tree points into the Cheats vector, so after adding or removing cheats it must be built
    // again.
    CheatSet = std::make_shared<CheatItemContainer>();
    for (CheatItem& cheat : Cheats) {
        PopulateCheatSetInternal(*CheatSet, cheat, cheat.Key);
    }
}

void CheatList::FindCheatsByName(std::string_view text, CheatItemContainer& found, const CheatItemContainer& container)
{
    Collect(container, found, [sought = Engine::Text::ToLower(text)](const ICheatItem& entry) {
        return Engine::Text::Contains(Engine::Text::ToLower(entry.PrettyName()), sought);
    });
}

void CheatList::PopulatePinnedCheats(const CheatItemContainer& container, CheatItemContainer& found)
{
    Collect(container, found, [](const ICheatItem& entry) { return IsPinned(entry.CheatKey()); });
}

CheatItemContainer::Pointer CheatList::FindCheatContainerByName(const std::string& name,
                                                                const CheatItemContainer& container)
{
    // A page directly below wins over one of the same name deeper down; after that, the branches
    // are searched depth first.
    if (CheatItemContainer::Pointer direct = container.GetCheatContainerByName(name)) {
        return direct;
    }
    for (const CheatItemContainer::Pointer& branch : container.Branches()) {
        if (CheatItemContainer::Pointer found = FindCheatContainerByName(name, *branch)) {
            return found;
        }
    }
    return nullptr;
}

bool CheatList::IsPinned(const std::string& key)
{
    // The presence of the key is what counts, not its value, which is why unpinning deletes it.
    return Engine::Preferences::HasKey(GetPlayerPrefKey(key));
}

void CheatList::PinCheat(bool pin, const std::string& key)
{
    if (pin) {
        Engine::Preferences::SetInt(GetPlayerPrefKey(key), 1);
    } else {
        Engine::Preferences::DeleteKey(GetPlayerPrefKey(key));
    }
}

} // namespace Tessarine::Cheats

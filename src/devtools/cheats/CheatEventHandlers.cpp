/*
 * Supplies the cheat menu with a list, loading the default from resources only when none is set.
 */
#include "devtools/cheats/CheatEventHandlers.h"

#include "devtools/cheats/CheatList.h"
#include "engine/assets/Resources.h"

namespace Tessarine::Cheats {

CheatList* CheatEventHandlers::DefaultCheats() const
{
    return Cheats ? Cheats : Engine::Resources::Load<CheatList>(CheatList::ResourceFile);
}

} // namespace Tessarine::Cheats

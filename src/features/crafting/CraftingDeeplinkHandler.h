#pragma once

#include <optional>

#include "engine/scene/Component.h"
#include "features/crafting/CraftingEvents.h"

namespace Tessarine {

/// Brings up crafting for a CraftingDeeplink, and keeps the link until the panel or the map takes it.
class CraftingDeeplinkHandler : public Engine::Component {
public:
    using Link = Events::CraftingDeeplink;

    /// False until the Hud, which carries it, has run.
    static Engine::Handle<CraftingDeeplinkHandler> Instance();
    /// The boost wheel only leads to a recipe, and some boosts have none.
    static bool CanTransitionToCrafting(const Link& link);
    /// Clears it.
    static std::optional<Link> TakePendingDeeplink();
    /// The first unlocked recipe that makes what the link asks for; null when there is none.
    static const RecipeDescription* RecipeFor(const Link& link);

    bool IsReturningFromDeepLink() const { return PendingDeeplink.has_value(); }
    void ClearDeepLink() { PendingDeeplink.reset(); }

    std::optional<Link> PendingDeeplink;

private:
    void OnFirstRun() override;
    void OnCraftingDeeplink(const Link& link);
    void OnPanelGone();
};

} // namespace Tessarine

/*
 * Finds the recipes that become craftable during a level by comparing two looks at them. The start
 * of the board records which ones can be crafted already, and each dropped ingredient repeats the
 * test and announces a recipe that has gone from no to yes. GoToState handles the animation and
 * the wait that hides the tooltip again.
 */
#include "features/crafting/screens/signs/CraftingTooltip.h"

#include "app/flow/IGameStateProvider.h"
#include "app/localization/ILocalizer.h"
#include "content/items/InventoryItem.h"
#include "engine/animation/Animator.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "features/crafting/Recipes.h"
#include "profile/ProfileEvents.h"

namespace Tessarine {

void CraftingTooltip::Describe(Engine::Fields<CraftingTooltip>& fields)
{
    fields.Add("icon", &CraftingTooltip::icon);
    fields.Add("text", &CraftingTooltip::text);
    fields.Add("animator", &CraftingTooltip::animator);
    fields.Add("ignoreRecipeDescriptions", &CraftingTooltip::ignoreRecipeDescriptions);
    fields.Add("showForSeconds", &CraftingTooltip::showForSeconds);
}

void CraftingTooltip::OnEnable()
{
    // The component may be enabled with a level already under way, whose begin event it has
    // missed.
    if (App::GameState().Level()) {
        HandleBoardBeginGame();
    }
    listening.To(App::GameState().OnBoardBeginGame, [this] { HandleBoardBeginGame(); });
    listening.To(App::GameState().OnGameplayExit, [this] { GoToState(State::Hidden); });
    listening.To<Events::IngredientDropped>([this] { HandleInventoryDrop(); });
}

void CraftingTooltip::OnDisable()
{
    listening.Stop();
    // Set without an animation, so that the next Showing counts as a change and plays the intro.
    state = State::Hidden;
}

bool CraftingTooltip::GetIsCraftable(const RecipeDescription& recipe)
{
    // An output that is no unlockable item gives null here, and then only the recipe's own unlock
    // counts.
    const auto* output = dynamic_cast<const IUnlockableItem*>(recipe.Output);
    const bool isKnown = Inventory().IsUnlocked(&recipe) && (!output || Inventory().IsUnlocked(output));
    return isKnown && Crafting::Crafter().CanCraft(recipe);
}

void CraftingTooltip::HandleBoardBeginGame()
{
    isCraftables.clear();
    for (const RecipeDescription* recipe : Recipes::All()->Items()) {
        if (std::ranges::count(ignoreRecipeDescriptions, recipe) == 0) {
            isCraftables[recipe] = GetIsCraftable(*recipe);
        }
    }
}

void CraftingTooltip::HandleInventoryDrop()
{
    const RecipeDescription* richest = nullptr;
    for (auto& [recipe, isCraftable] : isCraftables) {
        // Stores the new answer while handing back the old one, so a recipe is not announced again
        // on later drops unless it has stopped being craftable in between.
        const bool wasCraftable = std::exchange(isCraftable, GetIsCraftable(*recipe));
        // Of several new recipes, the one with the most inputs wins: 3 beats 2. On a tie the later
        // one in the map's order wins.
        if (isCraftable && !wasCraftable && (!richest || recipe->Inputs.size() >= richest->Inputs.size())) {
            richest = recipe;
        }
    }
    if (richest) {
        icon->SetSprite(richest->Output->SpriteSupplemental());
        App::Localizer().UpdateTextWithLocalizedString(*text, "CraftingTooltipBody",
                                                       {{ILocalizer::ITEM_NAME, richest->DisplayName()}});
        GoToState(State::Showing);
    }
}

void CraftingTooltip::GoToState(State newState)
{
    if (std::exchange(state, newState) != newState) {
        animator->Play(newState == State::Showing ? ShowAnimationState : HideAnimationState);
    }
    // A recipe announced while the tooltip is showing restarts the wait without replaying the
    // intro. Left running, the old wait would hide the new text early.
    KillCoroutine();
    if (newState == State::Showing) {
        waitToHideCoroutine = StartRoutine(WaitToHide());
    }
}

Engine::Routine CraftingTooltip::WaitToHide()
{
    co_await Engine::Seconds(showForSeconds);
    GoToState(State::Hidden);
}

} // namespace Tessarine

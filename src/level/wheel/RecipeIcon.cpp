/*
 * Shows one boost as a button and turns a tap into its use. UpdateState drives the look: it picks
 * a state from the active boost and the board, plays the sound, swaps the visuals and updates the
 * stock. Inventory and network changes lead to the same path one frame later. A tap uses the boost
 * at once, arms it when it needs cells, or asks for more when there is none. After arming, mode
 * changes of the touch control are passed on through SetActiveEvent, and the look waits for the
 * next UpdateState.
 */
#include "level/wheel/RecipeIcon.h"

#include "app/App.h"
#include "app/ObjectPoolManager.h"
#include "app/events/EventManager.h"
#include "app/flow/IGameStateProvider.h"
#include "audio/SoundManager.h"
#include "board/view/ViewBoard.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/WhileAlive.h"
#include "engine/input/Input.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "features/crafting/CraftingDeeplinkHandler.h"
#include "features/crafting/screens/panel/SelectARecipe.h"
#include "level/boosts/BoostDescription.h"
#include "profile/IPlayerInventory.h"
#include "profile/LocalRecords.h"
#include "tutorial/tooltips/TooltipHelper.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {

using View::ViewBoard;

namespace {

constexpr float SCALE_SECONDS = 0.2f;
constexpr float ARRIVAL_SECONDS = 0.35f;

bool HasBoard()
{
    return ViewBoard::Instance() && ViewBoard::Instance()->IsInitialized();
}

// The check in UpdateCount and the event in AskForMore share this link, so the plus sign and the
// tap ask about the same thing.
Events::CraftingDeeplink LinkToRecipeOf(const BoostDescription* boost)
{
    return {.boostDescription = boost, .fromBoostWheel = true};
}

} // namespace

void RecipeIcon::StateConfiguration::Describe(Engine::Fields<StateConfiguration>& fields)
{
    fields.Add("state", &StateConfiguration::state);
    fields.Add("background", &StateConfiguration::background);
    fields.Add("foreground", &StateConfiguration::foreground);
    fields.Add("foregroundIsPooledObject", &StateConfiguration::foregroundIsPooledObject);
    fields.Add("parentForPooledObject", &StateConfiguration::parentForPooledObject);
    fields.Add("iconAlpha", &StateConfiguration::iconAlpha);
    fields.Add("counterIconAlpha", &StateConfiguration::counterIconAlpha);
    fields.Add("counterShadowEnabled", &StateConfiguration::counterShadowEnabled);
    fields.Add("scale", &StateConfiguration::scale);
}

void RecipeIcon::Describe(Engine::Fields<RecipeIcon>& fields)
{
    fields.Add("contentContainer", &RecipeIcon::contentContainer);
    fields.Add("iconImage", &RecipeIcon::iconImage);
    fields.Add("stateConfigurations", &RecipeIcon::stateConfigurations);
    fields.Add("plusIcon", &RecipeIcon::plusIcon);
    fields.Add("inventoryCount", &RecipeIcon::inventoryCount);
    fields.Add("counterImage", &RecipeIcon::counterImage);
    fields.Add("IconAnimator", &RecipeIcon::IconAnimator);
    fields.Add("tooltipHelper", &RecipeIcon::tooltipHelper);
    fields.Method("OnClick", &RecipeIcon::OnClick);
}

void RecipeIcon::OnEnable()
{
    Inventory().OnInventoryChanged.Add(this, [this](const IInventoryItem*, int) { RefreshNextFrame(); });
    App::EventManager().RegisterListenerForEvent<Events::NetworkDataLoaded>(this, &RecipeIcon::OnNetworkDataLoaded);
    // Catches up with stock changes missed while the button was disabled and not listening.
    RefreshNextFrame();
}

void RecipeIcon::OnDisable()
{
    Inventory().OnInventoryChanged.RemoveAll(this);
    App::EventManager().UnregisterListenerForEvent<Events::NetworkDataLoaded>(this, &RecipeIcon::OnNetworkDataLoaded);
}

void RecipeIcon::RefreshNextFrame()
{
    StartRoutine(DeferredRefresh());
}

Engine::Routine RecipeIcon::DeferredRefresh()
{
    co_await Engine::NextFrame();
    if (boost) {
        UpdateState(lastActiveBoost);
    }
}

void RecipeIcon::SetBoost(BoostDescription* newBoost)
{
    // Must not be null. The state and count stay those of the earlier boost until UpdateState
    // runs.
    boost = newBoost;
    iconImage->SetSprite(boost->SpriteSupplemental());
    tooltipHelper->SetTooltipText(boost->NameSingular(), boost->TextDescription());
}

void RecipeIcon::SetVisibility(bool visible)
{
    contentContainer->SetActive(visible);
    // Hiding drops the earlier look, so the next state that is set appears without a fade; showing
    // does not bring it back.
    hasLook = hasLook && visible;
}

void RecipeIcon::GlideFrom(Engine::Vec3 position)
{
    contentContainer->SetPosition(position);
    Engine::Tween::MoveLocal(contentContainer, {}, ARRIVAL_SECONDS).SetEase(Engine::Ease::InOutQuad);
}

void RecipeIcon::Grow()
{
    contentContainer->SetLocalScale(0);
    Engine::Tween::Scale(contentContainer, Engine::Vec3(1), ARRIVAL_SECONDS).SetEase(Engine::Ease::OutBack);
}

std::string RecipeIcon::AutomationNameSuffix() const
{
    return boost ? boost->Key() : "";
}

void RecipeIcon::UpdateState(const BoostDescription* activeBoost)
{
    // Stored first because ChooseState reads it, also on later refreshes that bring no active
    // boost of their own.
    lastActiveBoost = activeBoost;
    if (HasBoard()) {
        const State newState = ChooseState();
        // Has to come before SetState, which overwrites the currentState it compares with.
        PlayChangeSound(newState);
        SetState(newState);
    }
    UpdateCount();
}

bool RecipeIcon::CanBeUsed() const
{
    return boost && !boost->Passive && HasBoard() && boost->Effect()->CanAct(*ViewBoard::Instance());
}

RecipeIcon::State RecipeIcon::ChooseState() const
{
    // Disabled outranks the rest, so even the active boost shows as Disabled once it cannot act.
    if (!CanBeUsed()) {
        return State::Disabled;
    }
    if (!lastActiveBoost) {
        return State::Normal;
    }
    return lastActiveBoost == boost ? State::Selected : State::Dimmed;
}

void RecipeIcon::PlayChangeSound(State newState) const
{
    Kestro::Audio::SoundManager* sounds = App::SoundManager();
    // Going straight from one boost to another makes no sound here, as the two buttons pass
    // between Selected and Dimmed.
    if (sounds && currentState == State::Selected && newState == State::Normal) {
        sounds->GamePlayBoostDeselected();
    } else if (sounds && currentState == State::Normal && newState == State::Selected) {
        sounds->GamePlayBoostSelected(boost);
    }
}

void RecipeIcon::SetState(State newState)
{
    const bool hasChanged = std::exchange(currentState, newState) != newState;
    // The picture has to be taken before the loop below changes the look. hasLook becomes true in
    // any case, so the next change can fade.
    if (std::exchange(hasLook, true) && hasChanged) {
        LetLookFade();
    }
    // The loop runs even when the state is unchanged, so that a new button, whose state starts as
    // Normal, gets its background. The scale stays 1 if no configuration matches.
    float scale = 1;
    for (StateConfiguration& look : stateConfigurations) {
        const bool isShown = look.state == newState;
        look.background->SetActive(isShown);
        ShowForeground(look, isShown);
        if (isShown) {
            ApplyAlphas(look);
            scale = look.scale;
        }
    }
    if (hasChanged) {
        Engine::Tween::CancelAll(Owner());
        Engine::Tween::Scale(Owner(), {scale, scale, 1}, SCALE_SECONDS);
    }
}

void RecipeIcon::LetLookFade() const
{
    if (const auto picture = LeavingPicture::Of(*contentContainer)) {
        // It goes at once when the wheel turns the button out of view.
        picture->Owner().SetParent(contentContainer);
    }
}

void RecipeIcon::ShowForeground(StateConfiguration& look, bool isShown)
{
    if (!look.foreground) {
        return;
    }
    if (!look.foregroundIsPooledObject) {
        look.foreground->SetActive(isShown);
    } else if (isShown && !look.pooledInstance) {
        // Borrowed once and kept while the state lasts; repeated calls find pooledInstance set and
        // borrow no more.
        look.pooledInstance = ObjectPoolManager::Instance()->GetObjectFromPool(look.foreground);
        look.pooledInstance->SetParent(look.parentForPooledObject, Engine::Keep::Local);
        look.pooledInstance->CopyPlacementFrom(*look.foreground);
    } else if (!isShown && look.pooledInstance) {
        ObjectPoolManager::Instance()->ReleaseObjectToPool(look.foreground, std::exchange(look.pooledInstance, {}));
    }
}

void RecipeIcon::ApplyAlphas(const StateConfiguration& look)
{
    iconImage->SetAlpha(look.iconAlpha);
    counterImage->SetAlpha(look.counterIconAlpha);
    plusIcon->SetAlpha(look.counterIconAlpha);
    inventoryCount->SetAlpha(look.counterIconAlpha);
    Engine::Color outline = inventoryCount->OutlineColor();
    outline.a = look.counterShadowEnabled ? 1 : 0;
    inventoryCount->SetOutlineColor(outline);
}

void RecipeIcon::UpdateCount()
{
    // Three cases: in stock shows the number; out of stock with a recipe to go to shows a plus in
    // colour; with neither, picture and plus turn grey and the text is the quantity held.
    const bool isInStock = Inventory().CanSpendInventory(boost);
    const bool offersCrafting = !isInStock && CraftingDeeplinkHandler::CanTransitionToCrafting(LinkToRecipeOf(boost));
    iconImage->SetGrey(!isInStock && !offersCrafting);
    plusIcon->SetGrey(!offersCrafting);
    counterImage->Owner().SetActive(isInStock);
    plusIcon->Owner().SetActive(!isInStock);
    inventoryCount->SetText(offersCrafting ? "+" : std::to_string(Inventory().QuantityInInventory(boost)));
}

void RecipeIcon::OnClick()
{
    if (boostsLocked || boardInMotion || App::GameState().GameOver() || !CanBeUsed()) {
        return;
    }
    if (!Inventory().CanSpendInventory(boost)) {
        AskForMore();
        return;
    }
    // A boost that needs cells waits for the board; one that needs none is invoked right away
    // without them.
    if (boost->Effect()->ActiveCellsRequired() > 0) {
        Arm();
        return;
    }
    ViewBoard::Instance()->InvokeActiveBoost(boost, {});
    PlayExplosion();
}

void RecipeIcon::AskForMore()
{
    if (!lastActiveBoost) {
        IconAnimator->Play("Empty");
        App::EventManager().SendEvent(LinkToRecipeOf(boost));
        // Asked after the event, so a panel that a listener opens at once keeps the fail sound
        // silent.
        if (!Ui::SelectARecipe::IsShowing()) {
            Kestro::Audio::PlaySound(Kestro::Audio::AudioEventList::PLAY_GEM_SWAP_FAIL);
        }
    }
}

void RecipeIcon::Arm()
{
    BoardTouchControl& touch = *BoardTouchControl::Instance();
    // A tap on an armed boost can come here while still subscribed, and a second handler would
    // raise SetActiveEvent twice. Subscribing before the toggle lets this button hear the change
    // it causes.
    if (!touch.OnModeChange.Has(this, &RecipeIcon::OnTouchControllerModeChange)) {
        touch.OnModeChange.Add(this, &RecipeIcon::OnTouchControllerModeChange);
    }
    touch.ToggleHammerMode(boost);
    Engine::Input::Instance().NoteNewMeaning();
    ViewBoard::Instance()->BoostIconExplode = Engine::WhileAlive(this, &RecipeIcon::PlayExplosion);
}

void RecipeIcon::OnTouchControllerModeChange(BoardTouchControl::Mode newMode, BoostDescription* /*pendingBoost*/)
{
    if (newMode == BoardTouchControl::Mode::Hammer) {
        SetActiveEvent(this);
        return;
    }
    SetActiveEvent(nullptr);
    // Leaving the mode ends this button's interest, so it no longer reacts when another one arms.
    BoardTouchControl::Instance()->OnModeChange.RemoveAll(this);
}

void RecipeIcon::PlayExplosion()
{
    // The dial may have turned the button out of view since the boost was armed.
    if (IsVisible()) {
        IconAnimator->Play("Boost_Icon_Expode");
    }
}

} // namespace Tessarine

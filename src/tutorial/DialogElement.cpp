/*
 * Ties the members of a tutorial step to the keys they are read by, and answers two questions
 * about how the step ends. DialogBubble later reads the filled element to choose its speaker,
 * transitions, arrow and taps. PassesAtOnce and EndsInPlay both look only at triggerToAdvance and
 * share no trigger, so at most one of them is true for an element. FromJson is a separate way in,
 * which fills only the face.
 */
#include "tutorial/DialogElement.h"

#include "content/items/CounterDescription.h"
#include "content/items/InventoryItem.h"
#include "engine/reflect/ReadContext.h"
#include "engine/render/Sprite.h"
#include "features/charms/CharmDescription.h"
#include "features/crafting/RecipeDescription.h"
#include "level/boosts/BoostDescription.h"
#include "tutorial/DialogSequence.h"

#include <algorithm>

namespace Tessarine {

void DialogElement::RewardInfo::Describe(Engine::Fields<RewardInfo>& fields)
{
    fields.Add("item", &RewardInfo::item);
    fields.Add("quantity", &RewardInfo::quantity);
}

void DialogElement::MapInputDisabler::Describe(Engine::Fields<MapInputDisabler>& fields)
{
    fields.Add("MapSwipe", &MapInputDisabler::MapSwipe);
    fields.Add("MapTap", &MapInputDisabler::MapTap);
    fields.Add("HudButtons", &MapInputDisabler::HudButtons);
}

void DialogElement::Describe(Engine::Fields<DialogElement>& fields)
{
    // The key is a string apart from the member, so renaming a member leaves the key as it is,
    // while changing the string changes what the data has to say.
    fields.Add("Text", &DialogElement::Text);
    fields.Add("charmSpeech", &DialogElement::charmSpeech);
    // When this is empty the bubble uses the sequence's default template, and when that is empty
    // too no bubble is made.
    fields.Add("BubbleTemplateOverride", &DialogElement::BubbleTemplateOverride);
    fields.Add("triggerToAdvance", &DialogElement::triggerToAdvance);
    fields.Add("triggerParams", &DialogElement::triggerParams);
    fields.Add("blockerType", &DialogElement::blockerType);
    fields.Add("mapInputDisabler", &DialogElement::mapInputDisabler);

    fields.Add("IntroTransition", &DialogElement::IntroTransition);
    fields.Add("OutroTransition", &DialogElement::OutroTransition);
    fields.Add("CharacterSprite", &DialogElement::CharacterSprite);
    // The sprite goes into the speaker's layout, and its name is also part of the voice sounds'
    // names, so renaming the sprite changes which sounds are asked for.
    fields.Add("CharacterFace", &DialogElement::CharacterFace);
    fields.Add("CharacterLayoutOverride", &DialogElement::CharacterLayoutOverride);
    // This hides only the speaker and the words: the arrow is still made, and a Match trigger is
    // still listened for.
    fields.Add("DontShowDialog", &DialogElement::DontShowDialog);
    fields.Add("waitToShow", &DialogElement::waitToShow);
    fields.Add("DialogXOffset", &DialogElement::DialogXOffset);
    fields.Add("DialogYOffset", &DialogElement::DialogYOffset);

    fields.Add("ActivateChickenBadge", &DialogElement::ActivateChickenBadge);
    fields.Add("ActivateEmojiBadge", &DialogElement::ActivateEmojiBadge);
    fields.Add("ActivateDailyBadge", &DialogElement::ActivateDailyBadge);
    fields.Add("ActivateQuestionBadge", &DialogElement::ActivateQuestionBadge);
    fields.Add("ActivateChallengeBadge", &DialogElement::ActivateChallengeBadge);

    fields.Add("HaloGemsToUnlock", &DialogElement::HaloGemsToUnlock);
    fields.Add("FUEEventsToUnlock", &DialogElement::FUEEventsToUnlock);
    fields.Add("RecipesToUnlock", &DialogElement::RecipesToUnlock);
    fields.Add("BoostsToUnlock", &DialogElement::BoostsToUnlock);
    fields.Add("CountersToIncrement", &DialogElement::CountersToIncrement);
    fields.Add("ItemRewards", &DialogElement::ItemRewards);
    fields.Add("RecipeToGrantIngredients", &DialogElement::RecipeToGrantIngredients);
    fields.Add("GrantBoostIngredients", &DialogElement::GrantBoostIngredients);

    fields.Add("HighlightOverride", &DialogElement::HighlightOverride);
    fields.Add("HighlightCells", &DialogElement::HighlightCells);
    fields.Add("WhitelistCells", &DialogElement::WhitelistCells);
    fields.Add("WhitelistObjectNames", &DialogElement::WhitelistObjectNames);
    fields.Add("PreservePositionWhitelistItems", &DialogElement::PreservePositionWhitelistItems);

    // Without a prefab no arrow is made, whatever the target fields hold.
    fields.Add("ArrowPrefab", &DialogElement::ArrowPrefab);
    fields.Add("ArrowTargetNameIfNotCell", &DialogElement::ArrowTargetNameIfNotCell);
    fields.Add("ArrowCellTarget", &DialogElement::ArrowCellTarget);
    fields.Add("ArrowOffset", &DialogElement::ArrowOffset);
    fields.Add("ArrowRotation", &DialogElement::ArrowRotation);
}

bool DialogElement::PassesAtOnce() const
{
    using enum AdvancementTrigger;
    // A trigger missing from this list counts as one that waits, so a new one that waits for
    // nothing has to be added by hand. Match, for example, is not found, the count is 0 and the
    // result is false.
    constexpr AdvancementTrigger WAITING_FOR_NOTHING[] = {ResumeInsteadOfRestart,
                                                          SkipToIndexWhenConnectedToFB,
                                                          SkipToEndOfSequence,
                                                          SkipToWhenEggIsWaiting,
                                                          SetFreeHurryOffer,
                                                          SkipToIndexWhenAlreadyCrafting,
                                                          SkipToIndexIfPowerInInventory,
                                                          SkipToIndexIfCraftComplete,
                                                          FinishInsteadOfRestartTrigger,
                                                          SkipToIndexIfPowerUnlocked,
                                                          SkipToIndexIfFeatureUnlocked,
                                                          SetLiveHubOpeningTab,
                                                          SkipToIndexIfInLevel,
                                                          SkipToIndexWhenTooYoung};
    return std::ranges::count(WAITING_FOR_NOTHING, triggerToAdvance) > 0;
}

bool DialogElement::EndsInPlay() const
{
    // CloudDropped gives true here and false in PassesAtOnce, while SkipToEndOfSequence gives the
    // reverse. A trigger named in neither gives false in both.
    return triggerToAdvance == AdvancementTrigger::Match || triggerToAdvance == AdvancementTrigger::CloudDropped ||
           triggerToAdvance == AdvancementTrigger::ActiveBoostUsed;
}

DialogElement DialogElement::FromJson(const Engine::Json& json, Engine::ReadContext& context)
{
    DialogElement element;
    // The whole JSON value is read as a sprite, not as an object with the keys above, so the other
    // members keep their defaults. The read writes through the member's address, so the type named
    // here has to match that of CharacterFace.
    Engine::TypeOf<Engine::Sprite*>().Read(&element.CharacterFace, json, context);
    return element;
}

} // namespace Tessarine

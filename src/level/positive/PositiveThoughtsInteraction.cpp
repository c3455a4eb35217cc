/*
 * Chooses a character and the numbers of its texts, then moves from Sealed through Open to Leaving
 * as ChangeState is called. The choice comes from Randomizer or from the cheat, and both store it
 * in the same fields, which ReleaseState later turns into string keys. Control of the board is
 * taken in the first run and given back on destruction, so it stays off while the exit plays.
 */
#include "level/positive/PositiveThoughtsInteraction.h"

#include <fmt/format.h>

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "app/localization/ILocalizer.h"
#include "board/view/ViewBoard.h"
#include "devtools/cheats/PositiveThinkingCheatUtil.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/Label.h"
#include "engine/util/Random.h"

namespace Tessarine {
namespace {

constexpr float EXIT_SECONDS = 1.5f;
constexpr int NO_TEXT = -1;

int RandomIndex(int count)
{
    // A character without texts of a kind gets NO_TEXT, which ShowNumberedText shows as an empty
    // label instead of looking up a key.
    return count > 0 ? Engine::Random::Range(0, count) : NO_TEXT;
}

void ShowSpeech(Engine::Label& label, const std::string& key)
{
    App::Localizer().UpdateTextWithLocalizedString(label, key);
}

void ShowNumberedText(Engine::Label& label, const std::string& keyPrefix, int index)
{
    if (index == NO_TEXT) {
        label.SetText("");
    } else {
        // The index is appended as it is: prefix "PositiveThoughtsGreetingsCat" and index 3 give
        // the key "PositiveThoughtsGreetingsCat3".
        ShowSpeech(label, keyPrefix + std::to_string(index));
    }
}

} // namespace

void PositiveThoughtsInteraction::Character::Describe(Engine::Fields<Character>& fields)
{
    fields.Add("rig", &Character::rig);
    fields.Add("greetings", &Character::greetings);
    fields.Add("messages", &Character::messages);
}

void PositiveThoughtsInteraction::Describe(Engine::Fields<PositiveThoughtsInteraction>& fields)
{
    using Self = PositiveThoughtsInteraction;
    fields.Add("Cat", &Self::Cat);
    fields.Add("Crow", &Self::Crow);
    fields.Add("Content", &Self::Content);
    fields.Add("Message", &Self::Message);
    fields.Add("GreetingObject", &Self::GreetingObject);
    fields.Add("MessageObject", &Self::MessageObject);
    fields.Add("SalutationObject", &Self::SalutationObject);
    fields.Add("TapToOpen", &Self::TapToOpen);
    fields.Add("TapToContinue", &Self::TapToContinue);
    fields.Method("ChangeState", &Self::ChangeState);
}

void PositiveThoughtsInteraction::OnFirstRun()
{
    // The cheat may have chosen before the first run, and a random choice here would overwrite it.
    if (!hasChosen) {
        Randomizer();
    }
    ShowSpeech(*TapToOpen, "PositiveThoughtsTapToOpen");
    ShowSpeech(*TapToContinue, "PositiveThoughtsTapToContinue");
    // The handle is kept so that OnDestroy gives control back to the same board that lost it here.
    board = View::ViewBoard::InstanceOrNull();
    if (board) {
        board->DisableControl();
    }
    // Unloading the level removes the object at once, without the exit animation.
    App::EventManager().RegisterListenerForEvent<Events::LevelUnloaded>(this, [this](auto&) { Destroy(Owner()); });
}

void PositiveThoughtsInteraction::OnDestroy()
{
    if (board) {
        board->EnableControl();
    }
}

void PositiveThoughtsInteraction::Randomizer()
{
    IsCat = Engine::Random::Value() < 0.5f;
    // The character must be settled before the indexes are drawn, because the two may have
    // different numbers of texts.
    const Character& character = IsCat ? Cat : Crow;
    RandomGreeting = RandomIndex(character.greetings);
    RandomMessage = RandomIndex(character.messages);
    ShowCharacter();
}

void PositiveThoughtsInteraction::CycleMessagesForCheat()
{
    PositiveThinkingCheatUtil& walk = PositiveThinkingCheatUtil::Instance();
    // Called before GetIsCat, because it may change the character. The next indexes are then taken
    // for that one.
    walk.CheckToSwitchCharacters(Cat.messages, Cat.greetings, Crow.messages, Crow.greetings);
    IsCat = walk.GetIsCat();
    const Character& character = IsCat ? Cat : Crow;
    RandomGreeting = character.greetings > 0 ? walk.GetNextGreetingIndex() : NO_TEXT;
    RandomMessage = character.messages > 0 ? walk.GetNextMessageIndex() : NO_TEXT;
    ShowCharacter();
}

void PositiveThoughtsInteraction::ShowCharacter()
{
    // Both ways of choosing pass through here, so OnFirstRun can tell that a choice exists.
    hasChosen = true;
    Cat.rig->SetActive(IsCat);
    Crow.rig->SetActive(!IsCat);
}

// A call in the Leaving state does nothing, so the exit is triggered and the destruction scheduled
// just once.
void PositiveThoughtsInteraction::ChangeState()
{
    if (currentState == State::Sealed) {
        ReleaseState();
    } else if (currentState == State::Open) {
        CloseMessage();
    }
}

void PositiveThoughtsInteraction::ReleaseState()
{
    for (const auto& animator : (IsCat ? Cat : Crow).rig->FindAllInChildren<Engine::Animator>()) {
        animator->SetTrigger("release");
    }
    TapToOpen->Owner().SetActive(false);
    Message->Owner().SetActive(true);
    Message->SetBool(IsCat ? "cat" : "crow", true);

    const std::string name = IsCat ? "Cat" : "Crow";
    // The labels are filled only now, so a new choice made while the letter is still sealed takes
    // effect.
    ShowNumberedText(*GreetingObject, "PositiveThoughtsGreetings" + name, RandomGreeting);
    ShowNumberedText(*MessageObject, "PositiveThoughtsMessage" + name, RandomMessage);
    ShowSpeech(*SalutationObject, fmt::format("PositiveThoughtsSalutation{}", name));
    currentState = State::Open;
}

void PositiveThoughtsInteraction::CloseMessage()
{
    Message->SetTrigger("close");
    Content->SetTrigger("cloudexit");
    // The delay leaves 1.5 seconds for the exit animations. The board gets its control back when
    // the object is destroyed, not at the tap.
    Destroy(Owner(), EXIT_SECONDS);
    currentState = State::Leaving;
}

} // namespace Tessarine

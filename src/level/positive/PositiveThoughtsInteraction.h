#pragma once

#include "app/GameFwd.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
class Animator;
class Label;
} // namespace Engine

namespace Tessarine {

/// A cat or a crow drifts in on a cloud with a kind word. One tap opens the letter, and the next sends them off.
/// Meanwhile the board takes no input.
class PositiveThoughtsInteraction : public Engine::Component {
public:
    static void Describe(Engine::Fields<PositiveThoughtsInteraction>& fields);

    void ChangeState();
    /// For a tester who wants to read them all: takes the next texts in order, in place of random ones.
    void CycleMessagesForCheat();

private:
    enum class State { Sealed, Open, Leaving };

    /// One of the two who may come.
    struct Character {
        static void Describe(Engine::Fields<Character>& fields);

        Engine::Handle<Engine::SceneObject> rig;
        /// How many texts of each kind the string table has for them.
        int greetings = 0;
        int messages = 0;
    };

    void OnFirstRun() override;
    void OnDestroy() override;

    void Randomizer();
    void ShowCharacter();
    void ReleaseState();
    void CloseMessage();

    Character Cat;
    Character Crow;
    /// The cloud, and the letter.
    Engine::Handle<Engine::Animator> Content;
    Engine::Handle<Engine::Animator> Message;
    Engine::Handle<Engine::Label> GreetingObject;
    Engine::Handle<Engine::Label> MessageObject;
    Engine::Handle<Engine::Label> SalutationObject;
    Engine::Handle<Engine::Label> TapToOpen;
    Engine::Handle<Engine::Label> TapToContinue;

    State currentState = State::Sealed;
    bool hasChosen = false;
    bool IsCat = false;
    int RandomGreeting = -1;
    int RandomMessage = -1;
    /// The board whose control it has taken.
    Engine::Handle<View::ViewBoard> board;
};

} // namespace Tessarine

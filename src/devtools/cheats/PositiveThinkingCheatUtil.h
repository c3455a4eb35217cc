#pragma once

#include "engine/scene/Component.h"

namespace Tessarine {

/// Walks through all the kind words of the cat and then of the crow, from level to level, for a tester to read.
class PositiveThinkingCheatUtil : public Engine::Component {
public:
    /// Made on first use. It begins with the cat at its first run, so the showing that has made it is the crow's.
    static PositiveThinkingCheatUtil& Instance();
    static Engine::Handle<PositiveThinkingCheatUtil> InstanceOrNull();

    void Reset(int messagesCount, int greetingsCount);
    /// Goes on to the other character once all the texts of this one have been shown.
    void CheckToSwitchCharacters(int catMessages, int catGreetings, int crowMessages, int crowGreetings);

    bool GetIsCat() const { return IsCat; }
    /// The shorter list repeats its last text.
    int GetNextGreetingIndex() { return greetings.Advance(); }
    int GetNextMessageIndex() { return messages.Advance(); }

private:
    /// A place in one list of texts.
    struct Cursor {
        int Advance();

        int count = 0;
        int current = 0;
        int next = 0;
    };

    void OnFirstRun() override;

    Cursor greetings;
    Cursor messages;
    bool IsCat = false;
};

} // namespace Tessarine

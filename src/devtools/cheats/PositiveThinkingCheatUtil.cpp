/*
 * Deals out text indices for two characters in turn, with one cursor for messages and one for
 * greetings. The caller passes the current list sizes to CheckToSwitchCharacters, and then takes
 * indices from the cursors.
 */
#include "devtools/cheats/PositiveThinkingCheatUtil.h"

#include "engine/scene/Lasting.h"

namespace Tessarine {
namespace {

constinit Engine::Handle<PositiveThinkingCheatUtil> instance;

} // namespace

int PositiveThinkingCheatUtil::Cursor::Advance()
{
    // With a count of 2 the calls return 0, 1, 1 and so on; with a count of 0 they return 0.
    if (next < count) {
        current = next++;
    }
    return current;
}

PositiveThinkingCheatUtil& PositiveThinkingCheatUtil::Instance()
{
    if (!instance) {
        instance = Engine::CreateLasting<PositiveThinkingCheatUtil>("PositiveThinkingCheatUtil");
    }
    return *instance;
}

Engine::Handle<PositiveThinkingCheatUtil> PositiveThinkingCheatUtil::InstanceOrNull()
{
    return instance;
}

void PositiveThinkingCheatUtil::OnFirstRun()
{
    Reset(0, 0);
    IsCat = true;
}

void PositiveThinkingCheatUtil::Reset(int messagesCount, int greetingsCount)
{
    // The fields not named here, current and next, go back to 0.
    messages = {.count = messagesCount};
    greetings = {.count = greetingsCount};
}

void PositiveThinkingCheatUtil::CheckToSwitchCharacters(int catMessages, int catGreetings, int crowMessages,
                                                        int crowGreetings)
{
    // The counts must be set before the test: after the first run both are 0, as is next, and the
    // cat would be left at once.
    messages.count = IsCat ? catMessages : crowMessages;
    greetings.count = IsCat ? catGreetings : crowGreetings;
    if (messages.next == messages.count && greetings.next == greetings.count) {
        IsCat = !IsCat;
        Reset(IsCat ? catMessages : crowMessages, IsCat ? catGreetings : crowGreetings);
    }
}

} // namespace Tessarine

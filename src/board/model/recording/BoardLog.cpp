/*
 * Writes one log line for each step, named after its runtime type and indented by kind: nothing
 * for commands, two spaces for transitions, four for view actions. Each Tell builds its channel on
 * the first call and keeps it for later ones.
 */
#include "board/model/recording/BoardLog.h"

#include "app/debug/Logger.h"
#include "board/model/commands/ICommand.h"
#include "board/model/commands/IModelTransition.h"
#include "board/model/scheduling/ViewAction.h"
#include "engine/reflect/ValueType.h"

namespace Tessarine::Model::BoardLog {
namespace {

/// Thousands of boards may be played at once, so a channel that is off must cost next to nothing.
class Channel {
public:
    Channel(std::string_view tag, std::string_view indent) : tag(tag), indent(indent), style(Logger::StyleOf(tag)) {}

    void Tell(const std::type_info& step) const
    {
        if (style != Logger::FormatStyle::Off) {
            Logger::Log(tag, "{}{}", indent, Engine::NameOfType(step));
        }
    }

private:
    // Neither view owns its text, so both must outlive the channel, as the string literals passed
    // below do.
    std::string_view tag;
    std::string_view indent;
    const Logger::FormatStyle& style;
};

} // namespace

void Tell(const ICommand& command)
{
    static const Channel commands("Commands", "");
    commands.Tell(typeid(command));
}

void Tell(const IModelTransition& transition)
{
    static const Channel transitions("Transitions", "  ");
    transitions.Tell(typeid(transition));
}

void Tell(const ScheduledAction& action)
{
    static const Channel actions("Actions", "    ");
    actions.Tell(typeid(action));
}

} // namespace Tessarine::Model::BoardLog

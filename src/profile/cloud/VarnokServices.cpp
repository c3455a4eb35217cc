#include "profile/cloud/VarnokServices.h"

#include "engine/core/Log.h"
#include "engine/time/Clock.h"
#include "engine/util/Text.h"

namespace Varnok {

bool IntervalChecker::tooSoon(Engine::TimeSpan interval) const
{
    const Engine::TimeSpan elapsed = Engine::Clock::LocalNow() - lastEvent;
    // A clock that was put back must not hold the next request up.
    return elapsed >= Engine::TimeSpan::Zero() && elapsed < interval;
}

void IntervalChecker::setLastEventTime()
{
    lastEvent = Engine::Clock::LocalNow();
}

void VarnokConsoleLogger::WriteLine(const std::string& message)
{
    fmt::print("{}\n", message);
}

} // namespace Varnok

namespace Tessarine::Persistence {

Logger& Logger::Instance()
{
    static Logger instance;
    return instance;
}

void Logger::Error(const std::string& message)
{
    // A message can quote a whole answer.
    constexpr std::size_t LONGEST_LINE = 300;
    Engine::Log::Warning("{}", Engine::Text::Left(message, LONGEST_LINE));
}

} // namespace Tessarine::Persistence

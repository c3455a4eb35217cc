#include "app/App.h"

#include <stdexcept>
#include <utility>

namespace Tessarine {
namespace {

std::shared_ptr<IApplication>& Current()
{
    // Never destroyed: at exit the engine that the services lean on may already be gone.
    static auto* const current = new std::shared_ptr<IApplication>();
    return *current;
}

} // namespace

bool App::HasInstance()
{
    return Current() != nullptr;
}

IApplication& App::Instance()
{
    if (!HasInstance()) {
        throw std::logic_error("The application was used before its root was created");
    }
    return *Current();
}

void App::SetInstance(std::shared_ptr<IApplication> application)
{
    Current() = std::move(application);
}

} // namespace Tessarine

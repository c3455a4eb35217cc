/*
 * Decides which part of the screen answers the back key. BackButton components put themselves, or
 * are put, into one stack shared by the whole file, and the monitor searches it from the top when
 * the key is released. Error dialogs keep the top and the application's own declaration the
 * bottom, whatever order they register in. The stack drops destroyed entries whenever it is
 * fetched, so it should be reached only through BackButtonStack.
 */
#include "ui/BackButton.h"

#include "app/App.h"
#include "app/platform/IPlugIns.h"
#include "engine/input/Input.h"
#include "engine/scene/Binding.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine::Meta {
namespace {

constinit Engine::Handle<BackButtonMonitor> monitor;
constinit bool isPaused = false;

/// The last is the top. Declarations that were destroyed have left it.
std::vector<Engine::Handle<BackButton>>& BackButtonStack()
{
    static std::vector<Engine::Handle<BackButton>> stack;
    // Callers dereference the entries without a null test, and this line is what allows it.
    std::erase(stack, nullptr);
    return stack;
}

} // namespace

// These strings are the keys under which templates set the fields, so renaming one breaks the
// templates that use it.
void BackButton::Describe(Engine::Fields<BackButton>& fields)
{
    fields.Add("mode", &BackButton::mode);
    fields.Add("action", &BackButton::action);
    fields.Add("disable", &BackButton::disable);
    fields.Add("targetObject", &BackButton::targetObject);
    fields.Add("methodName", &BackButton::methodName);
}

void BackButton::OnFirstRun()
{
    if (mode != BackButtonMode::Manually) {
        BackButtonMonitor::Register(this);
    }
}

void BackButton::RegisterBackButton()
{
    // The other modes have registered on their first run. Register does not look for duplicates,
    // so a second call would add a second entry.
    if (mode == BackButtonMode::Manually) {
        BackButtonMonitor::Register(this);
    }
}

void BackButton::UnregisterBackButton()
{
    if (mode == BackButtonMode::Manually) {
        BackButtonMonitor::Unregister(this);
    }
}

void BackButton::MoveToTop()
{
    BackButtonMonitor::MoveToTop(this);
}

void BackButton::Fire()
{
    if (action == BackButtonAction::InvokeTargetMethod) {
        Engine::Binding{.target = targetObject, .method = methodName}.Call(Owner());
    } else if (action == BackButtonAction::BackgroundApp) {
        App::PlugIns().MinimizeApp();
    }
}

void BackButtonMonitor::Register(Engine::Handle<BackButton> button)
{
    // What comes up beneath an error message must not take the key from it.
    auto& stack = BackButtonStack();
    const auto stays = [](const auto& other) { return DialogManager::IsAboveOthers(other->Owner()); };
    // Goes in beneath the first entry that stays on top. With A, B and an error E in the stack, C
    // gives A, B, C, E, while a second error F goes to the very end.
    stack.insert(stays(button) ? stack.end() : std::ranges::find_if(stack, stays), button);
}

void BackButtonMonitor::RegisterBelowOthers(Engine::Handle<BackButton> button)
{
    auto& stack = BackButtonStack();
    const auto isGlobal = [](const auto& other) { return other->mode == BackButton::BackButtonMode::GlobalButton; };
    // The base of a reverse iterator is the place just after the element found. With a global G
    // below A, N gives G, N, A; without a global one, N goes to the bottom.
    stack.insert(std::find_if(stack.rbegin(), stack.rend(), isGlobal).base(), button);
}

void BackButtonMonitor::Unregister(Engine::Handle<BackButton> button)
{
    auto& stack = BackButtonStack();
    if (const auto found = std::ranges::find(stack, button); found != stack.end()) {
        stack.erase(found);
    }
}

void BackButtonMonitor::MoveToTop(Engine::Handle<BackButton> button)
{
    auto& stack = BackButtonStack();
    if (const auto found = std::ranges::find(stack, button); found != stack.end()) {
        // Moves the one entry to the end and keeps the order of the rest: B in A, B, C, D gives A,
        // C, D, B.
        std::rotate(found, found + 1, stack.end());
    }
}

void BackButtonMonitor::Pause(bool paused)
{
    isPaused = paused;
}

bool BackButtonMonitor::IsPaused()
{
    return isPaused;
}

void BackButtonMonitor::ForceBackButton()
{
    if (!BackButtonStack().empty()) {
        BackButtonStack().front()->Fire();
    }
}

void BackButtonMonitor::OnCreate()
{
    if (monitor) {
        // The first monitor stays, and a later one takes its whole object away with it.
        Destroy(Owner());
    } else {
        monitor = this;
    }
}

void BackButtonMonitor::OnUpdate()
{
    if (!Engine::Input::Instance().BackReleased() || isPaused || monitor != this) {
        return;
    }
    const auto& stack = BackButtonStack();
    // A disabled entry that blocks input ends the search, and the test below then fires nothing. A
    // disabled one that passes the key on is stepped over.
    const auto target = std::find_if(stack.rbegin(), stack.rend(), [](const Engine::Handle<BackButton>& button) {
        return button->IsEnabled() || button->disable == BackButton::DisableMode::BlockInput;
    });
    if (target != stack.rend() && (*target)->IsEnabled()) {
        (*target)->Fire();
    }
}

void BackButtonMonitor::OnDestroy()
{
    // A surplus monitor must not empty the stack that the first one still uses.
    if (monitor == this) {
        BackButtonStack().clear();
    }
}

} // namespace Tessarine::Meta

/*
 * Owns the states by exact class and moves between them. A state's own request arrives through its
 * ChangeStateEvent and takes the same path as a direct call, so blocking holds for both.
 */
#include "app/states/StateMachine.h"

#include <cstdlib>
#include <cxxabi.h>

namespace Kestro::States {
namespace {

std::string FullNameOf(std::type_index type)
{
    // The demangled name is allocated with malloc, hence std::free; if demangling fails, the raw
    // name is used.
    const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                           std::free);
    return name ? name.get() : type.name();
}

} // namespace

void StateMachine::AddState(std::unique_ptr<IState> state)
{
    if (!state) {
        throw std::invalid_argument("Cannot add a null state.");
    }
    // The reference makes typeid give the dynamic class, not IState.
    const IState& added = *state;
    const std::type_index stateClass = typeid(added);
    if (ContainsState(stateClass)) {
        throw std::invalid_argument("Already have a state with type '" + FullNameOf(stateClass) + "'.");
    }
    state->ChangeStateEvent.Add(this, &StateMachine::OnChangeRequested);
    states.emplace(stateClass, std::move(state));
}

bool StateMachine::ChangeState(std::type_index next, const std::any& payload)
{
    const auto found = states.find(next);
    if (found == states.end() || !CanChangeState()) {
        return false;
    }
    // The new state becomes current before the old one exits, so a change requested during Exit is
    // checked against the new state's blocking.
    previous = std::exchange(current, found->second.get());
    if (previous) {
        previous->Exit(payload);
    }
    // The exit may have asked for another change: whichever state is current now is the one to enter.
    current->Enter(payload);
    OnStateChange(next, payload);
    return true;
}

bool StateMachine::IsCurrent(std::initializer_list<std::type_index> classes) const
{
    // Classes must match exactly: a state derived from a listed class does not count.
    return current && std::ranges::find(classes, std::type_index(typeid(*current))) != classes.end();
}

void StateMachine::Update()
{
    if (current) {
        current->Update();
    }
}

void StateMachine::OnChangeRequested(std::type_index next, const std::any& payload)
{
    ChangeState(next, payload);
}

} // namespace Kestro::States

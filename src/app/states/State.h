#pragma once

#include "engine/core/Event.h"

#include <any>
#include <string>
#include <typeindex>

namespace Kestro::States {

/// The class of the next state, and the payload of the change.
using ChangeStateDelegate = Engine::Event<std::type_index, const std::any&>;

/// A state of a StateMachine, which knows it by its exact class.
class IState {
public:
    virtual ~IState() = default;

    /// While the current state blocks, the machine refuses every change, also one that the state asks for itself.
    virtual bool IsBlocking() const = 0;
    virtual void Enter(const std::any& payload) = 0;
    virtual void Update() = 0;
    virtual void Exit(const std::any& payload) = 0;
    /// Asks the machine for a change.
    virtual void ChangeState(std::type_index next, const std::any& payload) = 0;

    ChangeStateDelegate ChangeStateEvent;
};

/// A state that does nothing and never blocks, for others to override what they need.
class State : public IState {
public:
    bool IsBlocking() const override { return false; }
    virtual void SetIsBlocking(bool /*blocking*/) {}
    void Enter(const std::any& /*payload*/) override {}
    void Update() override {}
    void Exit(const std::any& /*payload*/) override {}
    void ChangeState(std::type_index next, const std::any& payload) override { ChangeStateEvent(next, payload); }

    template <typename Next>
    void ChangeState(const std::any& payload = {})
    {
        ChangeState(typeid(Next), payload);
    }

    /// The name of the state's class, without its namespace.
    std::string ToString() const;
};

} // namespace Kestro::States

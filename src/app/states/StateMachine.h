#pragma once

#include "app/states/State.h"

#include <initializer_list>
#include <memory>
#include <unordered_map>

namespace Kestro::States {

/// Holds one state of each class and keeps one of them current.
class IStateMachine {
public:
    virtual ~IStateMachine() = default;

    virtual IState* Current() const = 0;
    virtual IState* Previous() const = 0;
    virtual bool CanChangeState() const = 0;
    /// Throws std::invalid_argument for no state, or a second one of the same class.
    virtual void AddState(std::unique_ptr<IState> state) = 0;
    /// False, and nothing happens, when the class is unknown or the current state blocks.
    virtual bool ChangeState(std::type_index next, const std::any& payload) = 0;
    /// Whether the current state is of exactly one of the classes.
    virtual bool IsCurrent(std::initializer_list<std::type_index> classes) const = 0;
    virtual bool ContainsState(std::type_index stateClass) const = 0;
    virtual void Update() = 0;
};

/// A change runs at once, also when it is asked for in the middle of another.
class StateMachine final : public IStateMachine, public Engine::Tracked {
public:
    IState* Current() const override { return current; }
    IState* Previous() const override { return previous; }
    bool CanChangeState() const override { return current == nullptr || !current->IsBlocking(); }
    void AddState(std::unique_ptr<IState> state) override;
    bool ChangeState(std::type_index next, const std::any& payload) override;
    bool IsCurrent(std::initializer_list<std::type_index> classes) const override;
    bool ContainsState(std::type_index stateClass) const override { return states.contains(stateClass); }
    void Update() override;

    template <typename Next>
    bool ChangeState(const std::any& payload = {})
    {
        return ChangeState(typeid(Next), payload);
    }

    template <typename... Classes>
    bool IsCurrent() const
    {
        return IsCurrent({std::type_index(typeid(Classes))...});
    }

    /// Raised after the new state has been entered.
    ChangeStateDelegate OnStateChange;

private:
    void OnChangeRequested(std::type_index next, const std::any& payload);

    std::unordered_map<std::type_index, std::unique_ptr<IState>> states;
    IState* current = nullptr;
    IState* previous = nullptr;
};

} // namespace Kestro::States

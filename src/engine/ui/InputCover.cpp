/*
 * Keeps the enabled covers in the order they were enabled; input stays covered until the list is
 * empty.
 */
#include "engine/ui/InputCover.h"

#include "engine/input/Input.h"

namespace Engine {

namespace {

/// The last is on top.
std::vector<Handle<InputCover>>& Covers()
{
    static std::vector<Handle<InputCover>> covers;
    return covers;
}

} // namespace

void InputCover::Describe(Fields<InputCover>& fields)
{
    fields.Add("onBack", &InputCover::onBack);
}

void InputCover::OnEnable()
{
    Covers().emplace_back(this);
    Input::Instance().SetCovered(true);
    Input::Instance().IgnoreHastyPresses();
}

void InputCover::OnUpdate()
{
    // The order of the tests matters: a cover that is not on top never gets to call
    // TakeCoveredBack.
    if (Covers().back().Get() != this || !Input::Instance().TakeCoveredBack()) {
        return;
    }
    if (onBack) {
        onBack.Call(Owner());
    }
    BackPressed();
}

void InputCover::OnDisable()
{
    std::erase(Covers(), Handle<InputCover>(this));
    Input::Instance().SetCovered(!Covers().empty());
}

} // namespace Engine

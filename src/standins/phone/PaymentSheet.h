#pragma once

#include "engine/scene/SceneObject.h"

#include <functional>

namespace StandIns {

/// The phone's own question before money is spent: what is bought, for how much, and a way out. It slides up over
/// whatever the game shows, and nothing but its two buttons and the back key answers it.
class PaymentSheet : public Engine::Component {
public:
    using Callback = std::function<void(bool isPaying)>;

    /// The callback runs once, unless the game quits first.
    static void Ask(const std::string& title, const std::string& price, std::string_view language, Callback onAnswer);

private:
    void Answer(bool isPaying);

    Callback onAnswer;
};

} // namespace StandIns

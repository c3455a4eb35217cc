#pragma once

#include <string>

namespace StandIns {

/// Where the game wants an answer: a method of a scene object, both by name.
struct Receiver {
    /// The message arrives on a later frame. It is lost when there is no such object then.
    void SendLater(std::string text) const;

    std::string object;
    std::string method;
};

} // namespace StandIns

#pragma once

#include <memory>
#include <string>
#include <string_view>

struct UCollator;

namespace Engine {

/// Orders texts as the readers of one locale expect, such as "Émile" before "Zoe".
class Collator {
public:
    /// Such as "de-DE". One that is unknown gets the order that most languages share.
    explicit Collator(const std::string& locale);

    bool IsBefore(std::string_view first, std::string_view second) const;

private:
    std::shared_ptr<UCollator> rules;
};

} // namespace Engine

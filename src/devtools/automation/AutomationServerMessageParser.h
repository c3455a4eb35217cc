#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Tessarine::Automation {

/// Cuts a stream of bytes into texts, each of which follows its length as a little-endian 32-bit number.
class AutomationServerMessageParser {
public:
    static constexpr size_t MessageLengthIdentifierInBytes = 4;
    static constexpr size_t MessageLengthMaximumBytes = 1'048'576;

    /// A text with its length before it.
    static std::string Frame(std::string_view text);

    /// The texts that these bytes complete; an empty text completes only with the byte after it.
    /// Throws for a length that is negative or too large.
    std::vector<std::string> ConsumeBytes(std::string_view data);

private:
    enum class MessageParserState { ReadingMessageLength, ReadingMessage };

    size_t DecodeLength() const;

    MessageParserState state = MessageParserState::ReadingMessageLength;
    size_t expectedBytes = MessageLengthIdentifierInBytes;
    std::string collected;
};

} // namespace Tessarine::Automation

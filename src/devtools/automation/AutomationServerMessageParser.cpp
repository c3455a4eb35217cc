/*
 * Translates between texts and length-prefixed frames. Frame builds one for sending, while
 * ConsumeBytes accepts input in pieces of any size and alternates between collecting a length and
 * collecting a text. What is still incomplete stays in the object, so one parser must serve one
 * stream from its beginning.
 */
#include "devtools/automation/AutomationServerMessageParser.h"

#include <climits>
#include <stdexcept>
#include <utility>

namespace Tessarine::Automation {

std::string AutomationServerMessageParser::Frame(std::string_view text)
{
    std::string frame;
    for (size_t index = 0; index < MessageLengthIdentifierInBytes; ++index) {
        // The lowest byte goes first: a text of 300 bytes starts with 2C 01 00 00.
        frame.push_back(static_cast<char>(text.size() >> (index * CHAR_BIT)));
    }
    return frame.append(text);
}

std::vector<std::string> AutomationServerMessageParser::ConsumeBytes(std::string_view data)
{
    std::vector<std::string> messages;
    while (!data.empty()) {
        // Takes no more than the current piece lacks; the rest is left for the next round, so one
        // call may complete several texts.
        const std::string_view taken = data.substr(0, expectedBytes - collected.size());
        collected.append(taken);
        data.remove_prefix(taken.size());
        if (collected.size() < expectedBytes) {
            break;
        }
        if (state == MessageParserState::ReadingMessageLength) {
            state = MessageParserState::ReadingMessage;
            // If this throws, the parser is left between two states and cannot go on; the server
            // drops it together with the connection.
            expectedBytes = DecodeLength();
        } else {
            state = MessageParserState::ReadingMessageLength;
            expectedBytes = MessageLengthIdentifierInBytes;
            messages.push_back(collected);
        }
        collected.clear();
    }
    return messages;
}

size_t AutomationServerMessageParser::DecodeLength() const
{
    size_t length = 0;
    for (size_t index = 0; index < MessageLengthIdentifierInBytes; ++index) {
        // Without the cast to unsigned char, a byte above 127 could be sign-extended and set all
        // the higher bits.
        length |= size_t{static_cast<unsigned char>(collected[index])} << (index * CHAR_BIT);
    }
    // A length of -1 arrives as FF FF FF FF and reads as 4294967295, so this one test also catches
    // negative lengths.
    if (length > MessageLengthMaximumBytes) {
        throw std::length_error("the frame's length is negative or too large");
    }
    return length;
}

} // namespace Tessarine::Automation

/*
 * Turns the dialog's raw answer into an error type and a list of recipient IDs. A failure or a
 * missing text keeps the default Error, a cancel is told apart, and any other text counts as
 * success, even if no recipients can be read from it.
 */
#include "social/gifts/FacebookRequestResult.h"

#include "engine/core/Json.h"
#include "social/GraphJson.h"

namespace Kestro::Facebook {
namespace {

using Engine::Json;

std::vector<std::string> RecipientsIn(const Json& answer)
{
    if (!answer.contains("request") || !answer.contains("to")) {
        return {};
    }
    // The IDs come as an array or as one string joined by commas: "12,,34" gives 12 and 34.
    if (!answer["to"].is_array()) {
        return Engine::Text::Split(Tessarine::GetStringFromDict(answer, "to").value_or(""), ',',
                                   Engine::Text::Empties::Remove);
    }
    std::vector<std::string> ids;
    for (const Json& id : answer["to"]) {
        if (id.is_string()) {
            ids.push_back(id);
        }
    }
    return ids;
}

} // namespace

FacebookRequestResult::FacebookRequestResult(bool success, const std::optional<std::string>& text)
{
    if (!success || !text) {
        return;
    }
    const Json answer = Engine::TryParseJson(*text).value_or(Json());
    // The bare word is not valid JSON, so it is compared as raw text.
    if (*text == "canceled" || IsTrueOrStringTrue(Tessarine::GetObjectFromDict(answer, "cancelled"))) {
        errorType = RequestErrorType::UserCanceled;
    } else {
        errorType = RequestErrorType::None;
        recipients = RecipientsIn(answer);
    }
}

bool FacebookRequestResult::IsTrueOrStringTrue(const Json& value)
{
    return value == true || value == "true";
}

} // namespace Kestro::Facebook

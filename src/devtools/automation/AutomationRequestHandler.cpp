/*
 * Turns a driver's text into an action in the game and an answer to it. OnMessageReceived parses
 * the text, answers what could not be read, and hands the rest to HandleRequest, which chooses by
 * the request's Type. Taps, cheats and the hierarchy are answered before HandleRequest returns,
 * while drags and screenshots run as routines that hold their own copy of the sender and answer
 * later. Answers leave through Answer, which also logs them.
 */
#include "devtools/automation/AutomationRequestHandler.h"

#include "devtools/automation/AutomationDrag.h"
#include "devtools/automation/AutomationScreen.h"
#include "devtools/automation/AutomationTaps.h"
#include "devtools/cheats/AutomationCheatRequestHandler.h"
#include "engine/core/Log.h"
#include "engine/scene/World.h"
#include "engine/util/Text.h"

namespace Tessarine::Automation {
namespace {

using enum AutomationRequestType;
using Response = AutomationResponseMessage;

/// What drivers expect as the kind of an answer to a text that could not be used.
constexpr const char* ERROR_KIND = "Assets.Scripts.AutomationServer.AutomationRequestError";
// This limit shortens only the log entry; the driver still gets the whole text. A screenshot's
// Base64 would otherwise fill the log.
constexpr size_t LONGEST_LOGGED_ANSWER = 500;

void Answer(const Send& send, const Response& response)
{
    // The test looks at the finished JSON, so an answer that merely mentions this word in its text
    // is not logged either.
    const std::string text = response.SerializeResponseMessageToJson();
    if (!Engine::Text::Contains(text, "GetMessageHierarchy")) {
        Engine::Log::Info("RESPONSE   \n{}", text.substr(0, LONGEST_LOGGED_ANSWER));
    }
    send(text);
}

// Gives the Type that the JSON carried, not the alternative that the key picked; the two can
// differ. Alternatives that are not requests give None.
AutomationRequestType TypeOf(const ParsedRequest& parsed)
{
    const auto typeOf = []<class Request>(const Request& request) {
        if constexpr (std::is_base_of_v<AutomationRequest, Request>) {
            return request.Type;
        }
        return None;
    };
    return std::visit(typeOf, parsed);
}

// Matches the exact alternative, not a base class. For {"Tap": {"Type": "Scroll"}} the variant
// holds an AutomationTapRequest, so the Scroll case asks for an AutomationScrollRequest and this
// throws; OnMessageReceived then sends the text as an error.
template <class Request>
const Request& As(const ParsedRequest& parsed)
{
    const auto* request = std::get_if<Request>(&parsed);
    if (!request) {
        throw std::invalid_argument("The request's Type does not match its key");
    }
    return *request;
}

} // namespace

void AutomationRequestHandler::OnMessageReceived(const std::string& message, const Send& send)
{
    const ParsedRequest request = AutomationRequestParser::Parse(message);
    if (std::holds_alternative<std::monostate>(request)) {
        Answer(send, Response::To(Error, "AutomationReuqest was null"));
    } else if (const auto* error = std::get_if<AutomationRequestError>(&request)) {
        Answer(send, {ERROR_KIND, error->ErrorMessage});
    } else {
        // An exception thrown while the request is handled becomes an answer, so that the driver
        // does not wait in vain.
        try {
            HandleRequest(TypeOf(request), request, send);
        } catch (const std::exception& failure) {
            Answer(send, {ERROR_KIND, failure.what()});
        }
    }
}

void AutomationRequestHandler::HandleRequest(AutomationRequestType type, const ParsedRequest& request, const Send& send)
{
    switch (type) {
    case Tap:
        Answer(send, AutomationTapRequestHandler::HandleRequest(As<AutomationTapRequest>(request)));
        break;
    case TapMoving:
        Answer(send, AutomationTapMovingRequestHandler::HandleRequest(As<AutomationTapRequest>(request)));
        break;
    case Scroll:
    case Slide:
        StartRoutine(Drag(As<AutomationScrollRequest>(request), send));
        break;
    case Screenshot:
        StartRoutine(CaptureScreen(send));
        break;
    case GetMessageHierarchy:
        Answer(send, AutomationGetGameHierarchyRequestHandler::HandleRequest());
        break;
    case Cheat:
        Answer(send, AutomationCheatRequestHandler::HandleRequest(As<AutomationCheatRequest>(request)));
        break;
    // No answer is needed: the arrival of the bytes has already renewed the server's time-out.
    case KeepAlive:
        break;
    case Quit:
        Engine::World::Instance().RequestQuit();
        break;
    // A request whose Type is still None ends here too.
    default:
        Answer(send, {std::nullopt, "Unsupported Request Type or Invalid Json"});
    }
}

// The parameters are copies because the routine goes on after OnMessageReceived has returned and
// its local request is gone. The copied sender also keeps the connection waiting for this answer.
Engine::Routine AutomationRequestHandler::Drag(AutomationScrollRequest request, Send send)
{
    const bool isScroll = request.Type == Scroll;
    // A failure to start and a failure while playing both only replace this text, so the one
    // Answer after the try block serves all outcomes.
    std::string result = PASS;
    try {
        const AutomationDrag drag = isScroll ? AutomationScrollRequestHandler::StartScroll(request)
                                             : AutomationSlideRequestHandler::StartSlide(request);
        co_await drag.Play();
    } catch (const std::exception& failure) {
        result = fmt::format("Fail: Unable to process {} {}", isScroll ? "scroll" : "slide", failure.what());
    }
    Answer(send, Response::To(request.Type, result));
}

Engine::Routine AutomationRequestHandler::CaptureScreen(Send send)
{
    co_await Engine::EndOfFrame();
    Answer(send, AutomationScreenshotRequestHandler::TakeScreenshot());
}

} // namespace Tessarine::Automation

#include "standins/sdk/runtime/Runtime.h"

#include <utility>

using namespace StandIns::Corvel;

namespace {

using AnswerListener = Callback<int32_t>;
using CodeQuestion = Callback<CText, void*>;
using CodeAnswer = Callback<CText, Ref>;

constexpr int32_t CONNECTED = 0;
constexpr int32_t DISCONNECTED = 1;
constexpr CText GOOGLE = "Google";

int32_t StateOf(CText service)
{
    return Sdk()->connectors[service].isConnected ? CONNECTED : DISCONNECTED;
}

CorvelBridge_Map ParametersOf(CText service)
{
    return Out(Sdk()->connectors[service].parameters);
}

TextMap SourcesOf(CText registration, CText authentication)
{
    TextMap sources;
    if (registration) {
        sources["registrationSource"] = registration;
    }
    if (authentication) {
        sources["authenticationSource"] = authentication;
    }
    return sources;
}

void SetConnected(CText service, bool isConnected, const TextMap& parameters = {})
{
    const Sdk sdk;
    Connector& connector = sdk->connectors[service];
    connector.parameters = parameters;
    if (std::exchange(connector.isConnected, isConnected) != isConnected) {
        for (const auto& listener : connector.listeners) {
            Answer(*listener, StateOf(service));
        }
    }
}

/// Any credentials will do as long as none is empty. They are not kept.
void Connect(CText service, const std::vector<std::string>& credentials, const TextMap& sources)
{
    if (!credentials.empty() && std::ranges::count(credentials, "") == 0 && Sdk()->IsOnline()) {
        SetConnected(service, true, sources);
    }
}

/// The sources wait on the heap until the game hands their address back with its answer.
void AskForCode(const CodeQuestion& question, const TextMap& sources)
{
    Worker::Instance().Post([question, sources] { question("stand-in-client", new TextMap(sources)); });
}

} // namespace

extern "C" {

void CorvelBridge_FacebookConnect(CText token, CText registration, CText authentication)
{
    Connect("Facebook", {In(token)}, SourcesOf(registration, authentication));
}

void CorvelBridge_FacebookDisconnect()
{
    SetConnected("Facebook", false);
}

int32_t CorvelBridge_FacebookGetState()
{
    return StateOf("Facebook");
}

CorvelBridge_Map CorvelBridge_FacebookGetParameters()
{
    return ParametersOf("Facebook");
}

void CorvelBridge_GameCenterConnect(CText playerId, CText salt, CText signature, CText timestamp, CText publicKeyUrl,
                                    CText registration, CText authentication)
{
    Connect("GameCenter", {In(playerId), In(salt), In(signature), In(timestamp), In(publicKeyUrl)},
            SourcesOf(registration, authentication));
}

void CorvelBridge_GameCenterDisconnect()
{
    SetConnected("GameCenter", false);
}

int32_t CorvelBridge_GameCenterGetState()
{
    return StateOf("GameCenter");
}

CorvelBridge_Map CorvelBridge_GameCenterGetParameters()
{
    return ParametersOf("GameCenter");
}

void CorvelBridge_KakaoConnect(CText token, CText registration, CText authentication)
{
    Connect("Kakao", {In(token)}, SourcesOf(registration, authentication));
}

void CorvelBridge_KakaoDisconnect()
{
    SetConnected("Kakao", false);
}

int32_t CorvelBridge_KakaoGetState()
{
    return StateOf("Kakao");
}

CorvelBridge_Map CorvelBridge_KakaoGetParameters()
{
    return ParametersOf("Kakao");
}

void CorvelBridge_LineConnect(CText token, CText registration, CText authentication)
{
    Connect("Line", {In(token)}, SourcesOf(registration, authentication));
}

void CorvelBridge_LineDisconnect()
{
    SetConnected("Line", false);
}

int32_t CorvelBridge_LineGetState()
{
    return StateOf("Line");
}

CorvelBridge_Map CorvelBridge_LineGetParameters()
{
    return ParametersOf("Line");
}

void CorvelBridge_TwitchConnect(CText token, CText registration, CText authentication)
{
    Connect("Twitch", {In(token)}, SourcesOf(registration, authentication));
}

void CorvelBridge_TwitchDisconnect()
{
    SetConnected("Twitch", false);
}

int32_t CorvelBridge_TwitchGetState()
{
    return StateOf("Twitch");
}

CorvelBridge_Map CorvelBridge_TwitchGetParameters()
{
    return ParametersOf("Twitch");
}

void CorvelBridge_TwitterConnect(CText token, CText secret, CText registration, CText authentication)
{
    Connect("Twitter", {In(token), In(secret)}, SourcesOf(registration, authentication));
}

void CorvelBridge_TwitterDisconnect()
{
    SetConnected("Twitter", false);
}

int32_t CorvelBridge_TwitterGetState()
{
    return StateOf("Twitter");
}

CorvelBridge_Map CorvelBridge_TwitterGetParameters()
{
    return ParametersOf("Twitter");
}

void* CorvelBridge_SocialConnectorGoogle_addStateChangedListener(AnswerListener::Function function, void* token)
{
    return Sdk()->connectors[GOOGLE].listeners.emplace_back(std::make_unique<AnswerListener>(function, token)).get();
}

void CorvelBridge_SocialConnectorGoogle_removeStateChangedListener(void* listener)
{
    std::erase_if(Sdk()->connectors[GOOGLE].listeners, [&](const auto& each) { return each.get() == listener; });
}

void CorvelBridge_SocialConnectorGoogle_connectBase(CorvelBridge_Map parameters, CText registration,
                                                    CText authentication)
{
    std::vector<std::string> credentials;
    for (const auto& [name, value] : In(parameters)) {
        credentials.push_back(value);
    }
    Connect(GOOGLE, credentials, SourcesOf(registration, authentication));
}

void CorvelBridge_SocialConnectorGoogle_connect(CodeQuestion::Function function, void* token)
{
    AskForCode({function, token}, {});
}

void CorvelBridge_SocialConnectorGoogle_connectWithSources(CodeQuestion::Function function, void* token,
                                                           CText registration, CText authentication)
{
    AskForCode({function, token}, SourcesOf(registration, authentication));
}

void CorvelBridge_SocialConnectorGoogle_RequestCallback_Invoke(void* question, CText data, Ref error)
{
    const std::unique_ptr<TextMap> sources(static_cast<TextMap*>(question));
    if (!error) {
        Connect(GOOGLE, {TextAt(Parse(In(data)), "serverAuthCode")}, *sources);
    }
}

void CorvelBridge_SocialConnectorGoogle_requestServerAuthCode(CText clientId, CodeAnswer::Function function,
                                                              void* token)
{
    const CodeAnswer answer(function, token);
    if (In(clientId).empty()) {
        Answer(answer, std::string(), Failure(INVALID_ARGUMENT, "There is no client id"));
    } else {
        Answer(answer, Print({{"serverAuthCode", NewId()}}), ErrorPtr());
    }
}

void CorvelBridge_SocialConnectorGoogle_disconnect()
{
    SetConnected(GOOGLE, false);
}

int32_t CorvelBridge_SocialConnectorGoogle_getState()
{
    return StateOf(GOOGLE);
}

CorvelBridge_Map CorvelBridge_SocialConnectorGoogle_getParameters()
{
    return ParametersOf(GOOGLE);
}

} // extern "C"

/*
 * Wraps the SDK's account links for six services, one class each, as direct calls into the native
 * library. The caller gets the credentials from the service first and passes them to Connect,
 * which returns nothing. No method here takes a callback, so a caller learns of a change by asking
 * GetState again. The classes share the base's types but no virtual methods, so code has to name
 * the service it wants.
 */
#pragma once

#include "sdk/connectors/CorvelBridge_SocialConnectorBase.h"

namespace Tessarine {

// The services that connect with credentials of their own. GetState tells how that went.

/// Links the account to Facebook.
class CorvelBridge_FacebookConnectorService : public CorvelBridge_SocialConnectorBase {
public:
    // The class adds no fields, so a fresh object can be made for each use and none has to be
    // kept.
    static CorvelBridge_FacebookConnectorService GetComponent() { return CorvelBridge_FacebookConnectorService(); }

    // The sources are optional but positional: to give only the second, write Connect(token, {},
    // source).
    void Connect(const Text& fbToken, const OptionalText& registrationSource = {},
                 const OptionalText& authenticationSource = {}) const
    {
        // The entry's name is a template argument, fixed at compile time, and the arguments follow
        // in the order the library takes them.
        Connector::Call<"CorvelBridge_FacebookConnect">(fbToken, registrationSource, authenticationSource);
    }
    void Disconnect() const { Connector::Call<"CorvelBridge_FacebookDisconnect">(); }
    // By the order in the base class, CONNECTED is 0 and DISCONNECTED is 1, so reordering that
    // enum would change what the library's number means.
    State GetState() const { return Connector::Call<"CorvelBridge_FacebookGetState", State>(); }
    TextMap GetParameters() const { return Connector::Call<"CorvelBridge_FacebookGetParameters", TextMap>(); }
};

/// Links the account to Game Center.
class CorvelBridge_GameCenterConnectorService : public CorvelBridge_SocialConnectorBase {
public:
    static CorvelBridge_GameCenterConnectorService GetComponent() { return CorvelBridge_GameCenterConnectorService(); }

    // The salt, signature, timestamp and key address belong to one Game Center identity signature,
    // so take them all from the same request. All five credentials have the same type, so the
    // compiler will not notice two that are swapped.
    void Connect(const Text& gcPid, const Text& salt, const Text& signature, const Text& timestamp,
                 const Text& publicKeyUrl, const OptionalText& registrationSource = {},
                 const OptionalText& authenticationSource = {}) const
    {
        Connector::Call<"CorvelBridge_GameCenterConnect">(gcPid, salt, signature, timestamp, publicKeyUrl,
                                                          registrationSource, authenticationSource);
    }
    void Disconnect() const { Connector::Call<"CorvelBridge_GameCenterDisconnect">(); }
    State GetState() const { return Connector::Call<"CorvelBridge_GameCenterGetState", State>(); }
    TextMap GetParameters() const { return Connector::Call<"CorvelBridge_GameCenterGetParameters", TextMap>(); }
};

/// Links the account to Kakao.
class CorvelBridge_KakaoConnectorService : public CorvelBridge_SocialConnectorBase {
public:
    static CorvelBridge_KakaoConnectorService GetComponent() { return CorvelBridge_KakaoConnectorService(); }

    // The sources have no defaults here, unlike in the other classes, because the overload below
    // also takes a second text. A call with two arguments therefore means token and secret, and a
    // source can be given only by passing all three.
    void Connect(const Text& kakaoToken, const OptionalText& registrationSource,
                 const OptionalText& authenticationSource) const
    {
        Connector::Call<"CorvelBridge_KakaoConnect">(kakaoToken, registrationSource, authenticationSource);
    }
    /// The SDK has no use for the secret.
    void Connect(const Text& kakaoToken, const Text& /*kakaoTokenSecret*/) const { Connect(kakaoToken, {}, {}); }
    void Disconnect() const { Connector::Call<"CorvelBridge_KakaoDisconnect">(); }
    State GetState() const { return Connector::Call<"CorvelBridge_KakaoGetState", State>(); }
    TextMap GetParameters() const { return Connector::Call<"CorvelBridge_KakaoGetParameters", TextMap>(); }
};

/// Links the account to LINE.
class CorvelBridge_LineConnectorService : public CorvelBridge_SocialConnectorBase {
public:
    static CorvelBridge_LineConnectorService GetComponent() { return CorvelBridge_LineConnectorService(); }

    // A second argument is taken as the registration source, not as a secret as in the Kakao and
    // Twitter classes.
    void Connect(const Text& lineToken, const OptionalText& registrationSource = {},
                 const OptionalText& authenticationSource = {}) const
    {
        Connector::Call<"CorvelBridge_LineConnect">(lineToken, registrationSource, authenticationSource);
    }
    void Disconnect() const { Connector::Call<"CorvelBridge_LineDisconnect">(); }
    State GetState() const { return Connector::Call<"CorvelBridge_LineGetState", State>(); }
    TextMap GetParameters() const { return Connector::Call<"CorvelBridge_LineGetParameters", TextMap>(); }
};

/// Links the account to Twitch.
class CorvelBridge_TwitchConnectorService : public CorvelBridge_SocialConnectorBase {
public:
    static CorvelBridge_TwitchConnectorService GetComponent() { return CorvelBridge_TwitchConnectorService(); }

    // One token is the whole credential, so a refreshed token needs no other value with it.
    void Connect(const Text& twitchToken, const OptionalText& registrationSource = {},
                 const OptionalText& authenticationSource = {}) const
    {
        Connector::Call<"CorvelBridge_TwitchConnect">(twitchToken, registrationSource, authenticationSource);
    }
    void Disconnect() const { Connector::Call<"CorvelBridge_TwitchDisconnect">(); }
    State GetState() const { return Connector::Call<"CorvelBridge_TwitchGetState", State>(); }
    TextMap GetParameters() const { return Connector::Call<"CorvelBridge_TwitchGetParameters", TextMap>(); }
};

/// Links the account to Twitter.
class CorvelBridge_TwitterConnectorService : public CorvelBridge_SocialConnectorBase {
public:
    static CorvelBridge_TwitterConnectorService GetComponent() { return CorvelBridge_TwitterConnectorService(); }

    // Twitter's token and secret are a pair, and both are sent. The secret has no default, so the
    // sources start at the third argument.
    void Connect(const Text& twitterToken, const Text& twitterTokenSecret, const OptionalText& registrationSource = {},
                 const OptionalText& authenticationSource = {}) const
    {
        Connector::Call<"CorvelBridge_TwitterConnect">(twitterToken, twitterTokenSecret, registrationSource,
                                                       authenticationSource);
    }
    void Disconnect() const { Connector::Call<"CorvelBridge_TwitterDisconnect">(); }
    State GetState() const { return Connector::Call<"CorvelBridge_TwitterGetState", State>(); }
    TextMap GetParameters() const { return Connector::Call<"CorvelBridge_TwitterGetParameters", TextMap>(); }
};

} // namespace Tessarine

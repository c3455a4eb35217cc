#pragma once

#include "standins/server/Database.h"
#include "standins/server/Service.h"
#include "standins/social/SampleAccounts.h"

namespace StandIns {

/// The social network: logins, profiles, friends, pictures, and a lasting mailbox of requests for each account.
///
/// Everything below /social/graph needs the header "Authorization: Bearer <account>:<token>".
class SocialService : public Service {
public:
    explicit SocialService(const std::string& dataDirectory);

    void AddRoutes(Routes& routes) override;

    /// Puts a request into a mailbox, whatever its data says.
    void Deliver(const std::string& sender, const std::string& recipient, const std::string& data);

private:
    using GraphMethod = Engine::Json (SocialService::*)(const std::string& account, const Request& request);

    Handler Authorized(GraphMethod method);
    Response LogIn(const Request& request);
    Response Picture(const Request& request);
    void Admit(const std::string& account);

    Engine::Json Me(const std::string& account, const Request& request);
    Engine::Json Friends(const std::string& account, const Request& request);
    Engine::Json Mailbox(const std::string& account, const Request& request);
    Engine::Json Send(const std::string& account, const Request& request);
    Engine::Json Invite(const std::string& account, const Request& request);
    Engine::Json Delete(const std::string& account, const Request& request);

    Database database;
    SampleAccounts samples;
};

} // namespace StandIns

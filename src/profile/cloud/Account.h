#pragma once

#include <memory>
#include <optional>
#include <string>

namespace Varnok {

/// The player as the cloud's requests name them.
class Account {
public:
    static std::shared_ptr<const Account> CreateNoAuth(std::string id);
    static std::shared_ptr<const Account> CreateFacebook(std::string id, std::optional<std::string> token);

    virtual ~Account() = default;

    const std::string& Id() const { return id; }
    virtual std::optional<std::string> Token() const = 0;
    virtual std::string AccountType() const = 0;

protected:
    explicit Account(std::string accountId) : id(std::move(accountId)) {}

private:
    std::string id;
};

/// A player known only by the id of their device.
class NoAuthAccount final : public Account {
public:
    explicit NoAuthAccount(std::string accountId) : Account(std::move(accountId)) {}

    std::optional<std::string> Token() const override { return ""; }
    std::string AccountType() const override { return ""; }
};

/// A player who has logged in. The token is absent when the social layer has none.
class FacebookAccount final : public Account {
public:
    FacebookAccount(std::string accountId, std::optional<std::string> accessToken)
        : Account(std::move(accountId)), token(std::move(accessToken))
    {
    }

    std::optional<std::string> Token() const override { return token; }
    std::string AccountType() const override { return "fb"; }

private:
    std::optional<std::string> token;
};

inline std::shared_ptr<const Account> Account::CreateNoAuth(std::string id)
{
    return std::make_shared<NoAuthAccount>(std::move(id));
}

inline std::shared_ptr<const Account> Account::CreateFacebook(std::string id, std::optional<std::string> token)
{
    return std::make_shared<FacebookAccount>(std::move(id), std::move(token));
}

} // namespace Varnok

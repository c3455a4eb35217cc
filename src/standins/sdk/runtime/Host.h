#pragma once

#include <nlohmann/json.hpp>
#include <optional>
#include <string>

namespace StandIns::Corvel {

using Json = nlohmann::ordered_json;

struct CatalogItem;

/// What the SDK asks of the device that it runs on, from any thread. This one has nothing and keeps nothing.
class Host {
public:
    virtual ~Host() = default;

    /// In seconds from 1970.
    virtual double Now() const { return 0; }
    /// A fact about the device or the application, or the address of a service; empty when there is none.
    virtual std::string Fact(const std::string& /*key*/) const { return {}; }
    /// What the store sells, as JSON text.
    virtual std::string Catalog() const { return {}; }
    /// As the device's locale writes it.
    virtual std::string FormatPrice(double /*amount*/, const std::string& /*currencyCode*/) const { return {}; }
    /// Asks the person at the device whether to pay for it. `Store::Decide` takes the answer to that question.
    virtual void AskToPay(const std::string& /*question*/, const CatalogItem& /*item*/) const {}
    virtual void Print(int /*level*/, const std::string& /*line*/) const {}

    virtual std::string Folder() const { return {}; }
    virtual std::optional<std::string> Read(const std::string& /*path*/) const { return {}; }
    virtual bool Write(const std::string& /*path*/, const std::string& /*contents*/) const { return true; }
    /// Deletes the SDK's folder and asks the application to end.
    virtual void WipeAndQuit() const {}

    /// A file of the SDK's folder; an empty object when it is missing or damaged.
    Json Load(const std::string& name) const;
    bool Save(const std::string& name, const Json& object) const;
};

/// Null for a malformed text.
Json Parse(const std::string& text);
/// Never throws, whatever bytes the strings hold.
std::string Print(const Json& value);
/// The member when it is a text, else an empty one.
std::string TextAt(const Json& object, const std::string& key);

/// Random decimal digits.
std::string NewId();

} // namespace StandIns::Corvel

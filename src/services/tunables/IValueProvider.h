#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Tessarine {

/// Typed lookups of tunables. A lookup never fails: an absent key, or one of another type, gives the caller's default.
class IValueProvider {
public:
    virtual ~IValueProvider() = default;

    virtual bool HasKey(std::string_view key) const = 0;

    /// For readers to whom an absent text differs from an empty one.
    virtual std::optional<std::string> FindStringProperty(std::string_view key) const = 0;

    std::string GetStringProperty(std::string_view key, std::string_view defaultValue) const
    {
        return FindStringProperty(key).value_or(std::string(defaultValue));
    }

    std::optional<std::string> GetStringProperty(std::string_view key, std::nullopt_t) const
    {
        return FindStringProperty(key);
    }

    virtual int GetIntProperty(std::string_view key, int defaultValue) const = 0;
    virtual bool GetBoolProperty(std::string_view key, bool defaultValue) const = 0;
    virtual float GetFloatProperty(std::string_view key, float defaultValue) const = 0;
};

/// A source of tunables whose data arrives some time after it is made.
class ISSTProvider : public IValueProvider {
public:
    /// True once there is data, cached or downloaded.
    virtual bool HasOnlineData() const = 0;

    /// Drops the provider's subscriptions.
    virtual void OnDestroy() = 0;
};

} // namespace Tessarine

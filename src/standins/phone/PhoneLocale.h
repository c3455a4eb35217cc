#pragma once

#include <string>

namespace StandIns {

/// The phone's language and region, and how numbers are written there.
class PhoneLocale {
public:
    /// Takes "de-DE", "de_DE.UTF-8" or just "de"; an empty name means the machine's locale.
    explicit PhoneLocale(const std::string& name);

    const std::string& Language() const { return language; }
    const std::string& Country() const { return country; }
    std::string Code() const { return language + "-" + country; }
    std::string CurrencyCode() const;
    std::string CurrencySymbol() const;

    std::string FormatNumber(double number, int groupingSize) const;
    std::string FormatMoney(double amount, int groupingSize, bool withSymbol) const;
    /// An amount of any currency, such as "EUR", as it is written here.
    std::string FormatPrice(double amount, const std::string& currencyCode) const;

private:
    std::string language = "en";
    std::string country = "US";
};

} // namespace StandIns
